# Sourced by `run` and `test`: installs what is missing, and builds.
set -euo pipefail
cd -P "$(dirname "${BASH_SOURCE[0]}")/.."

# Only a terminal hears how far it is.
quietly() {
    if [ -t 1 ]; then "$@"; else "$@" >/dev/null; fi
}

install_packages() {
    if ! command -v dpkg-query >/dev/null; then
        echo "This needs Debian 12 or 13, for it installs and uses their packages." >&2
        exit 1
    fi
    local installed missing
    installed=$(dpkg-query -W -f='${db:Status-Status} ${Package}\n' | sed -n 's/^installed //p')
    missing=$(grep -v '^#' scripts/packages.txt | while read -r line; do
        grep -qxF "${line// | /$'\n'}" <<<"$installed" || echo "$line"
    done)
    [ -n "$missing" ] || return 0
    missing=${missing//$'\n'/, }
    echo "Installing Debian packages: $missing"
    # An earlier installation may have been cut short: an install without names mends what it was
    # just unpacking, and brings what a package of hers still lacks, which would else be removed.
    # Another apt may be at work, and for its lists apt doesn't wait by itself. A source that has
    # nothing to do with these packages may fail to answer. Nobody would see dpkg ask about changed
    # settings, so these stay as they are.
    local apt="DEBIAN_FRONTEND=noninteractive apt-get -y -o DPkg::Lock::Timeout=600"
    apt+=" -o DPkg::Options::=--force-confold"
    local install="lslocks -o PATH | grep -q dpkg/lock ||"
    install+=" DEBIAN_FRONTEND=noninteractive dpkg --force-confold --configure -a;"
    install+=" while lslocks -o PATH | grep -q apt/lists/lock; do sleep 1; done; apt-get update;"
    install+=" $apt --fix-broken install; $apt satisfy --no-install-recommends '$missing'"
    trap 'exit 130' INT  # apt may end as if nothing had happened
    # A Debian whose root has a password comes without sudo, or doesn't let her use it. Without a
    # terminal su would wait for that password, but sudo says what is wrong.
    if [ "$(id -u)" = 0 ]; then
        PATH+=:/usr/sbin:/sbin quietly sh -c "$install"  # dpkg wants them, and plain su has none
    elif command -v sudo >/dev/null && { [ ! -t 0 ] || sudo true; }; then
        quietly sudo sh -c "$install"
    else
        echo "This takes root's password."
        quietly su - -c "$install"
    fi || { printf 'That has failed. Have root run this, and try again:\n  %s\n' "$install" >&2; exit 1; }
}

# Configures at the first time, and anew where the folder was made for another compiler or in another
# place, from which this checkout was moved or copied; afterwards the build sees to it itself.
configure() {
    local cache=build/$1/CMakeCache.txt
    if ! grep -qs '^CMAKE_CXX_COMPILER:.*clang++-19$' "$cache" ||
        ! [ "$(sed -n 's/^CMAKE_HOME_DIRECTORY:INTERNAL=//p' "$cache")" -ef . ]; then
        rm -rf "build/$1"
    fi
    [ -f "build/$1/build.ninja" ] || cmake --preset "$1" >/dev/null
}

# Builds go by dates, and would pass over what has come with an older one since the last (out of an
# archive, or by `cp -p`): it has changed a while after it was written. Each preset has its own last.
# Where that mark comes first, all has been copied together, and the dates still hold.
redate() {
    local begun=build/$1/begun
    [ ! -f "$begun" ] || find "$begun" src world resources tests bench fuzz cmake -type f \
        -cnewer "$begun" -printf '%C@ %T@ %p\n' | awk -v begun="$begun" '
            $1 <= $2 + 1 || isCopy { next }
            $3 == begun { isCopy = 1; next }
            { sub(/^[^ ]* [^ ]* /, ""); print }' | xargs -r -d '\n' touch -c
    touch "$begun"
}

# build PRESET [targets]
# Builds of one checkout wait for one another. The lock ends with the build, and nothing inherits it.
build() {
    local preset=$1
    shift
    [ "$preset" = dev ] || build dev art  # the others take its pictures and sounds
    mkdir -p build
    (
        flock -n 9 || { echo "Waiting for another build of this folder to end."; flock 9; }
        configure "$preset" 9>&-
        redate "$preset"
        cmake --build "build/$preset" ${1:+--target "$@"} 9>&-
    ) 9>build/lock
}

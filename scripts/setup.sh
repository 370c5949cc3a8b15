# Sourced by `run` and `test`: installs what is missing, and builds.
set -euo pipefail
cd "$(dirname "${BASH_SOURCE[0]}")/.."

install_packages() {
    local missing
    missing=$(comm -23 <(grep -v '^#' scripts/packages.txt | sort -u) \
        <(dpkg-query -W -f='${db:Status-Status} ${Package}\n' | sed -n 's/^installed //p' | sort -u))
    [ -n "$missing" ] || return 0
    echo "Installing Debian packages:" $missing
    local install="apt-get update -qq && DEBIAN_FRONTEND=noninteractive"
    install+=" apt-get install -y -qq --no-install-recommends $(echo $missing)"
    # A Debian whose root has a password comes without sudo.
    if [ "$(id -u)" = 0 ]; then
        sh -c "$install" >/dev/null
    elif command -v sudo >/dev/null; then
        sudo sh -c "$install" >/dev/null
    else
        su - -c "$install"
    fi || { printf 'That has failed. Have root run this, and try again:\n  %s\n' "$install" >&2; exit 1; }
}

# Configures at the first time, and anew where the folder was made for another compiler; afterwards
# the build sees to it itself.
configure() {
    if ! grep -qs '^CMAKE_CXX_COMPILER:.*clang++-19$' "build/$1/CMakeCache.txt"; then
        rm -rf "build/$1"
    fi
    [ -f "build/$1/build.ninja" ] || cmake --preset "$1" >/dev/null
}

# build PRESET [targets]
build() {
    local preset=$1
    shift
    [ "$preset" = dev ] || build dev art  # the others take its pictures and sounds
    configure "$preset"
    cmake --build "build/$preset" ${1:+--target "$@"}
}

#!/usr/bin/env bash
# run.sh [NAME] [SECONDS]: runs the fuzzers that `./test fuzz` has built, three at a time.
set -euo pipefail
cd "$(dirname "$0")/.."
names=$(build/fuzz/bin/fuzzers) seconds=120
for word in "$@"; do
    if [[ $word =~ ^[1-9][0-9]*$ ]]; then
        seconds=$word
    elif grep -qxF -- "$word" <<<"$names"; then
        names=$word
    else
        echo "There is no fuzzer $word, only:" $names >&2
        exit 2
    fi
done

# Fresh memory is slow, and so is the running again with which libFuzzer looks for leaks.
export ASAN_OPTIONS=quarantine_size_mb=48:allocator_release_to_os_interval_ms=-1
run() {
    local name=$1 corpus=build/fuzz/corpus/$1 log=build/fuzz/$1.log words=()
    mkdir -p "$corpus" build/fuzz/found
    [ ! -f "fuzz/words/$name.dict" ] || words=("-dict=fuzz/words/$name.dict")
    if UBSAN_OPTIONS=print_stacktrace=1 build/fuzz/bin/fuzzers --target="$name" --seeds="$corpus" \
        "$corpus" "${words[@]}" -max_total_time="$2" -max_len=16384 -len_control=20 -timeout=30 \
        -print_funcs=0 -detect_leaks=0 -artifact_prefix="build/fuzz/found/$name-" >"$log" 2>&1; then
        echo "$name: nothing found. $(tail -n 1 "$log")"
    else
        echo "$name: FOUND something; all of it is in $log"
        grep -aE -A 8 -m 1 'ERROR|runtime error|terminate called' "$log" | cut -c 1-200
        grep -a 'Test unit written' "$log"
        return 1
    fi
}
export -f run
xargs -P 3 -I NAME bash -c "run NAME $seconds" <<<"$names"

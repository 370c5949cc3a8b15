#!/usr/bin/env bash
# gather-tool-resources.sh SOURCE BUILD: puts what only the development build reads into BUILD/tools.
set -euo pipefail
tools=$1/src/devtools target=$2/tools
mkdir -p "$target/layouts"
rsync -a --exclude '*.svg' "$2/world/tools/" "$tools/resources/" "$target"
find "$tools" -path "$tools/resources" -prune -o -name '*.xml' -print |
    rsync -a --no-relative --files-from=- / "$target/layouts"

cd "$tools/resources"
find . -name '*.svg' | while read -r drawing; do
    picture=$target/${drawing%.svg}.png
    [ ! "$picture" -nt "$drawing" ] || continue
    mkdir -p "$(dirname "$picture")"
    rsvg-convert --stylesheet "$2/palette.css" --output "$picture.new" "$drawing"
    mv "$picture.new" "$picture"
done

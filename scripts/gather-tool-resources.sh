#!/usr/bin/env bash
# gather-tool-resources.sh SOURCE BUILD: puts what only the development build reads into BUILD/tools.
set -euo pipefail
tools=$1/src/devtools target=$2/tools
mkdir -p "$target/layouts"
cp -rpu "$2/world/tools/." "$target"
find "$tools" -path "$tools/resources" -prune -o -name '*.xml' -exec cp -pu -t "$target/layouts" {} +

cd "$tools/resources"
find . -type f ! -name '*.svg' -exec cp -pu --parents -t "$target" {} +
find . -name '*.svg' | while read -r drawing; do
    picture=$target/${drawing%.svg}.png
    [ ! "$picture" -nt "$drawing" ] || continue
    mkdir -p "$(dirname "$picture")"
    rsvg-convert --stylesheet "$2/palette.css" --output "$picture" "$drawing"
done

#!/usr/bin/env bash
# gather-resources.sh SOURCE BUILD: puts what ships inside the program into BUILD/resources, beside
# the skin's pictures. What hasn't changed is left alone, so that no bundle is packed again; the rest
# is replaced at once, for a game may be reading it.
set -euo pipefail
export LC_ALL=C
source=$1 target=$2/resources
mkdir -p "$target"/{layouts,gallery,App/Texts,Datas}

rsync -a --exclude '*.svg' "$source/resources/" "$2/world/inside/" "$target"
rsync -a "$2/world/master.json" "$target/Datas/all.json.decompression"
rsync -a "$source"/tests/gallery/*.xml "$target/gallery"

# Layouts stand beside their classes, and are found by their file names alone.
game=("$source/src" -path "$source/src/devtools" -prune -o)  # the tools have a folder of their own
layouts=$(find "${game[@]}" -name '*.xml' -printf '%f\n' | sort)
twice=$(find "$source/src" -name '*.xml' -printf '%f\n' | sort | uniq -d)
if [ -n "$twice" ]; then
    echo "error: two layouts in src have the same name:" $twice >&2
    exit 1
fi
find "${game[@]}" -name '*.xml' -print | rsync -a --no-relative --files-from=- / "$target/layouts"
ls "$target/layouts" | sort | comm -23 - <(echo "$layouts") | (cd "$target/layouts" && xargs -r rm)

# A line in another encoding has bytes that stand for no letter. The first of each file is told.
foreign=$(find "${game[@]}" -name '*.csv' -print0 |
    LC_ALL=C.UTF-8 xargs -0 grep -m 1 -naHxv '.*' | cut -d: -f1,2) || true
if [ -n "$foreign" ]; then
    sed 's/$/: error: this is not UTF-8, in which texts are saved/' <<<"$foreign" >&2
    exit 1
fi

# The rows of a text table stand beside their screens, in files with the table's name.
for table in $(find "${game[@]}" -name '*.csv' -printf '%f\n' | sort -u); do
    case $table in
        Localize*) cells=2 ;;
        Dialog*) cells=5 ;;
        NetworkError*) cells=6 ;;
        *) echo "$0: error: how many cells has a row of $table?" >&2; exit 1 ;;
    esac
    find "${game[@]}" -name "$table" -print0 | sort -z | xargs -0 awk -F, -v cells=$cells '
        FNR == 1 { sub(/^\357\273\277/, "") }  # the mark with which spreadsheets begin
        { sub(/\r$/, "") }
        /^,*$/ { next }
        NF != cells {
            print FILENAME ":" FNR ": error: cells: " NF ", not " cells \
                "; each comma ends one, so that a text can\047t hold any" >"/dev/stderr"
            failed = 1
        }
        $1 in first {
            print FILENAME ":" FNR ": error: " $1 " is given twice; also in " first[$1] >"/dev/stderr"
            failed = 1
        }
        { first[$1] = FILENAME; print }
        END { exit failed }' >"$2/$table"
    rsync -c "$2/$table" "$target/App/Texts"
    rm "$2/$table"
done

#!/usr/bin/env bash
# Part of every build: refuses an include that points upwards. A folder of src includes only what
# stands on its own floor or below; the sample world, but for world/play, only the engine.
set -euo pipefail
cd "${1:-$(dirname "$0")/..}"

floors="engine base assets shell records pool net common
    startup,battle,battle_view,story,characters,equipment,shop,social,events,meta app devtools"

grep -rnIE --exclude='*.md' '^\s*#\s*include\s*["<][^">]*/' src world |
    awk -F: -v floors="$(echo $floors)" -v world="$(ls world)" '
    BEGIN {
        for (n = split(floors, all, " "); n > 0; n--) {
            for (i = split(all[n], names, ","); i > 0; i--) floor[names[i]] = n
        }
        for (i = split(world, names, "\n"); i > 0; i--) inWorld[names[i]] = 1
    }
    function refuse(why) {
        print $1 ":" $2 ": error: " why " (see docs/architecture.md)"
        failed = 1
    }
    {
        split($1, path, "/")
        split($3, quoted, /["<>]/)
        own = path[2]
        other = substr(quoted[2], 1, index(quoted[2], "/") - 1)
        if (quoted[2] ~ /^\/|(^|\/)\.\.?\//) {
            refuse("name " quoted[2] " by its path from src or world")
        } else if (path[1] == "world") {
            isClient = floor[other] > 1 || other == "play"
            if (own != "play" && isClient) refuse("the sample world must not include the client: " quoted[2])
        } else if (!floor[own]) {
            refuse("src/" own " is no floor")
        } else if (other in inWorld) {
            refuse("the client must not include the sample world: " quoted[2])
        } else if (floor[other] > floor[own]) {
            refuse(own " must not include " quoted[2] ", for " other " stands above it")
        }
    }
    END { exit failed }' >&2

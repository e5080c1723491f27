#!/bin/bash
# A link that the player opens while the game runs leads there, and starts no second one.
. "$(dirname "$0")/saves.sh"
save running 5 100
play running <<<'wait scene SandboxScene 3000' &
until [ -S "$saves/running/link" ]; do sleep 0.05; done
"$program" --save "$saves/running" "https://www.zandrel.example/Zandrel/sandbox?loadout=torn"
wait $!

# Of those that the player starts at once only one plays.
for _ in 1 2 3; do SDL_VIDEODRIVER=offscreen timeout 60 "$program" --save "$saves/together" 2>"$saves/log" & done
wait -n || fail "$(cat "$saves/log")"
wait -n || fail "several play with the same save"
kill "$(jobs -pr)"

#!/bin/bash
# Only one program plays with a save; a link that the player opens meanwhile leads there.
. "$(dirname "$0")/saves.sh"
save running 5 100
play running <<<'wait scene SandboxScene 3000' &
until [ -S "$saves/running/link" ]; do sleep 0.05; done
"$program" --save "$saves/running" "https://www.zandrel.example/Zandrel/sandbox?loadout=torn"
wait $!

# Of those that he starts at once only one plays, also when it has no time to answer; after a crash another one does.
start() { SDL_VIDEODRIVER=offscreen exec timeout 40 "$program" --save "$saves/together" 2>>"$saves/log"; }
for _ in 1 2 3; do start & done
wait -n || fail "$(cat "$saves/log")"
wait -n || fail "several play with the same save"
limited=$(jobs -pr) playing=$(cat "/proc/$(jobs -pr)/task/$(jobs -pr)/children")
kill -STOP $playing
for _ in {1..12}; do (start) || fail "a second one plays as well"; done
kill -KILL $playing
wait "$limited" || true
start &
sleep 2
kill $! || fail "nobody can play any more"
wait

#!/bin/bash
# Only one program plays with a save; a link that the player opens meanwhile leads there.
. "$(dirname "$0")/saves.sh"
save running 5 100
play running <<<'wait scene SandboxScene 3000' &
until [ -S "$saves/running/link" ]; do sleep 0.05; done
"$program" --save "$saves/running" "https://www.zandrel.example/Zandrel/sandbox?loadout=torn"
wait $!

start() { SDL_VIDEODRIVER=offscreen exec timeout 60 "$program" --save "$saves/together" 2>>"$saves/log"; }
for _ in 1 2 3; do start & done
wait -n || fail "$(cat "$saves/log")"
wait -n || fail "several play with the same save"
playing=$(jobs -pr)
kill -STOP -- "-$playing"
for _ in {1..12}; do (start) || fail "another one plays while the first has no time"; done

kill -KILL -- "-$playing"
start &
sleep 2
kill $! || fail "after a crash nobody can play"
wait

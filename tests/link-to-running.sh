#!/bin/bash
# A link that the player opens while the game runs leads there, and starts no second one.
. "$(dirname "$0")/saves.sh"
save running 5 100
play running <<<'wait scene SandboxScene 3000' &
until [ -S "$saves/running/link" ]; do sleep 0.05; done
"$program" --save "$saves/running" "https://www.zandrel.example/Zandrel/sandbox?loadout=torn"
wait $!

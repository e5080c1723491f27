#!/bin/bash
# Who can't save any more is told so in the game, and only once.
. "$(dirname "$0")/saves.sh"
save full 500 9000
mkdir "$saves/full/save.json.new"  # no file can be written there
play full <<'SCRIPT'
expect The game can't be saved
wait scene Menu 30
wait 3
if close tap close
wait 1
if close tap close
wait 1
pause
resume
wait object close-hint 3
wait 1
shot full-disk.png
tap 640 650
wait 1
pause
resume
wait 1
tap arcade/play
SCRIPT
[ "$(gold full)" = 500 ] || fail "what was saved before is gone"

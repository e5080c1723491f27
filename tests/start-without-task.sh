#!/bin/bash
# Whichever of the tasks at the start breaks off, the player comes home, can play, and keeps what he has.
. "$(dirname "$0")/saves.sh"
# without TASK
without() {
    save "$1" 500 9000
    play "$1" <<SCRIPT
break-off $1
wait scene Menu 30
wait 3
if close tap close
wait 1
if close tap close
wait 1
tap arcade/play
wait object start 30
wait 1
tap start
play 3
SCRIPT
    [ "$(gold "$1")" -ge 500 ] || fail "$1: gold is lost"
}
play tasks <<<'print starting'
tasks=$(grep '^Zandrel\.' "$saves/tasks.out" | grep -v '\.Preloader$') # which runs the others
[ "$(wc -w <<<"$tasks")" -gt 20 ] || fail "there should be more tasks: $tasks"
export -f fail save value gold play without
export program saves
xargs -P4 -I{} bash -euc 'without {}' <<<"$tasks"

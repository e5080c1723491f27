# For tests that start the program on prepared saves, each in a folder of its own. Use: TEST.sh ZANDREL
set -euo pipefail
program=$1
saves=$(mktemp -d)
trap 'rm -rf "$saves"' EXIT

fail() { echo "$*"; exit 1; }
# save NAME GOLD PLAYTIME [FILE]: of a player who knows the game
save() {
    mkdir -p "$saves/$1"
    echo "{\"bools\": {\"_tutorial_completed2\": true}, \"ints\": {\"_coins\": $2}, \"floats\": {\"_total_play_time\": $3}, \"texts\": {}}" >"$saves/$1/${4:-save}.json"
}
# value NAME KEY [FILE]: empty if there is none
value() { sed -n "s/.*\"$2\": \([^,}]*\).*/\1/p" "$saves/$1/${3:-save}.json"; }
gold() { value "$1" _coins "${2:-save}"; }
# play NAME: the script comes from the standard input
play() {
    cat >"$saves/$1.txt"
    "$program" --run "$saves/$1.txt" --save "$saves/$1" --seed 5 >"$saves/$1.out" 2>&1 || { cat "$saves/$1.txt" "$saves/$1.out"; fail "$1 failed"; }
}

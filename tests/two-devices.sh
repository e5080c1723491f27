#!/bin/bash
# Two machines share a cloud folder: whoever has played longer brings his save to the other. Use: two-devices.sh ZANDREL
set -eu
folder=$(mktemp -d)
trap 'rm -rf "$folder"' EXIT
export ZANDREL_CLOUD=$folder/cloud
start() { "$1" --run "$2" --save "$folder/$3" --seed 5 >"$folder/out" 2>&1 || { cat "$folder/out"; exit 1; }; }
value() { grep -o "\"$2\": [0-9]*" "$folder/$1/save.json" | grep -o '[0-9]*$'; }
save() { mkdir -p "$folder/$1"; echo "{\"bools\": {\"_tutorial_completed2\": true}, \"ints\": {\"_coins\": $2}, \"floats\": {\"_total_play_time\": $3}, \"texts\": {}}" >"$folder/$1/save.json"; }
printf 'wait scene Menu 60\nwait 3\n' >"$folder/home"

save here 70 5000
save there 20 100
start "$1" "$folder/home" here
start "$1" "$folder/home" there
[ "$(value there _coins)" = 70 ] || { echo "the longer save didn't reach the other machine"; exit 1; }
save there 90 9000
start "$1" "$folder/home" there
start "$1" "$folder/home" here
[ "$(value here _coins)" = 90 ] || { echo "it didn't come back"; exit 1; }

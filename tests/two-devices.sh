#!/bin/bash
# Two machines share a cloud folder: whoever has played longer brings his whole save to the other. Use: two-devices.sh ZANDREL
set -eu
program=$1
folder=$(mktemp -d)
trap 'rm -rf "$folder"' EXIT
export ZANDREL_CLOUD=$folder/cloud
fail() { echo "$*"; exit 1; }
start() { "$program" --run "$folder/home" --save "$folder/$1" --seed 5 >"$folder/out" 2>&1 || { cat "$folder/out"; exit 1; }; }
value() { sed -n "s/^ *\"$2\": \(.*[^,]\),*$/\1/p" "$folder/$1/save.json"; }
played() { sed -i "s/\"_total_play_time\": .*/\"_total_play_time\": $2,/" "$folder/$1/save.json"; }
keys() { grep -o '^ *"_*[a-z][^"]*": [^{]' "$1" | cut -d'"' -f2 | sort; }

# These belong to the device, count every start, or say when it was.
own='"(_games_played_this_install|_notification_permission_requested|_privacy_policy_consent_new|_tutorial_completed2|_weapon_control_mode'
own+='|_app_start_count|_money_funnel_menu_counter|_total_play_time|ad_limit_day_[-0-9a-f]*)"'
same() { diff <(grep -Ev "$own" "$folder/here/save.json" | tr -d ,) <(grep -Ev "$own" "$folder/there/save.json" | tr -d ,) || fail "$*"; }

printf 'wait scene Menu 60\nwait 3\n' >"$folder/home"
mkdir "$folder/here" "$folder/there"
cp "$(dirname "$0")/every-key.json" "$folder/here/save.json"  # 5000 s of play
echo '{ "bools": { "_tutorial_completed2": true }, "ints": { "_coins": 20 }, "floats": { "_total_play_time": 100 }, "texts": {} }' >"$folder/there/save.json"
start here
start there
same "the longer save didn't reach the other machine as it was"
missing=$(comm -23 <(keys "$(dirname "$0")/every-key.json" | grep -Ev "${own//\"/}") <(keys "$folder/there/save.json"))
[ -z "$missing" ] || fail "left behind: $missing"
[ "$(value there _weapon_control_mode)" = "" ] || fail "what belongs to the device has travelled"

# The other one plays on, and everything that is counted grows.
sed -i -E 's/^( *"_[a-zA-Z0-9_]*": [1-9][0-9]*)(,?)$/\11\2/' "$folder/there/save.json"
played there 9000
coins=$(value there _coins)
start there
start here
same "it didn't come back"
[ "$(value here _coins)" = "$coins" ] || fail "the coins that were won there are missing here"

# Who buys the same pack on either machine has paid twice and gets it twice.
cat >"$folder/shopping" <<end
answer purchase yes
wait scene Menu 60
wait 3
if close tap close
wait 1
tap tab-shop
wait 1
tap jump-gold
wait 1
tap gold-1/buy
wait 8
end
buy() { "$program" --run "$folder/shopping" --save "$folder/$1" --seed 5 >"$folder/out" 2>&1 || { cat "$folder/out"; exit 1; }; }
played here 20000
buy here
once=$(value here _coins)
[ "$once" -gt "$coins" ] || fail "the first purchase brought nothing"
start there
[ "$(value there _coins)" = "$once" ] || fail "the purchase didn't reach the other machine"
buy there
[ "$(value there _coins)" -gt "$once" ] || fail "the second machine's purchase brought nothing"

# Bought while the cloud was away, on the machine whose save then gives way.
coins=$(value there _coins)
{ echo 'answer cloud off'; cat "$folder/shopping"; } >"$folder/away"
mv "$folder/away" "$folder/shopping"
buy there
played here 30000
start here
start there
[ "$(value there _coins)" = $((coins + 1000)) ] || fail "what was paid for is lost: $coins gold became $(value there _coins)"

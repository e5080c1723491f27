#!/bin/bash
# What one run leaves behind, the next one finds: orders of the store, and an advertisement that was dodged. Use: later-runs.sh ZANDREL
set -eu
program=$1
folder=$(mktemp -d)
trap 'rm -rf "$folder"' EXIT
fail() { echo "$*"; exit 1; }
# run SAVE: plays the script that comes in
run() { "$program" --run /dev/stdin --save "$folder/$1" --seed 5 >"$folder/out" 2>&1 || { cat "$folder/out"; exit 1; }; }
value() { sed -n "s/^ *\"$2\": \(.*[^,]\),*$/\1/p" "$folder/$1/save.json"; }
ordered() { grep -q '"orders"' "$folder/$1/preferences.json"; }
for save in buyer dodger; do
  mkdir "$folder/$save"
  echo '{ "bools": { "_tutorial_completed2": true }, "ints": { "_total_game_played": 10, "_games_played_this_install": 10 }, "floats": {}, "texts": {} }' >"$folder/$save/save.json"
done

# Two purchases: one whose confirmation doesn't reach the store, and one that somebody else has to allow.
run buyer <<end
wait scene Menu 60
wait 2
tap tab-shop
wait 1
tap jump-gold
wait 1
answer purchase yes
answer confirm broken
tap gold-1/buy
wait 8
wait 1
answer purchase deferred
tap gold-2/buy
wait 1
end
ordered buyer || fail "the store has forgotten the orders"
[ "$(value buyer _coins)" = 1500 ] || fail "gold after the first purchase: $(value buyer _coins)"
run buyer <<end
wait scene Menu 60
wait object reward 20
end
! ordered buyer || fail "the orders aren't confirmed"
[ "$(value buyer _coins)" = 6000 ] || fail "gold in the next run: $(value buyer _coins)"

# Who leaves a long round and ends the program sees its advertisement before the next one, unless ten minutes have passed.
to_round="wait scene Menu 60
wait 2
if close tap close
wait 1
tap arcade/play
wait object start 30
wait 1
tap start"
for later in 02 12; do
  run dodger <<end
answer setting.show_ad_after_first_game_end true
$to_round
play 30
pause
end
  run dodger <<end
date 2026-02-02T10:$later:00
$to_round
wait 6
if frame/close tap frame/close
wait scene ClassicGameMode 10
end
  seen=$(grep -c interstitial_punishment "$folder/dodger/events.log") || true
  [ "$later $seen" = "02 1" ] || [ "$later $seen" = "12 0" ] || fail "$later minutes later: $seen advertisements"
done

#!/bin/bash
# What one run leaves behind, the next one finds: orders of the store, and an advertisement that was dodged.
. "$(dirname "$0")/saves.sh"
ordered() { grep -q '"orders"' "$saves/$1/preferences.json"; }
for save in buyer dodger; do
  mkdir "$saves/$save"
  echo '{ "bools": { "_tutorial_completed2": true }, "ints": { "_total_game_played": 10, "_games_played_this_install": 10 }, "floats": {}, "texts": {} }' >"$saves/$save/save.json"
done

# Two purchases: one whose confirmation doesn't reach the store, and one that somebody else has to allow.
play buyer <<end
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
[ "$(gold buyer)" = 1500 ] || fail "gold after the first purchase: $(gold buyer)"
play buyer <<end
wait scene Menu 60
wait object reward 20
end
! ordered buyer || fail "the orders aren't confirmed"
[ "$(gold buyer)" = 6000 ] || fail "gold in the next run: $(gold buyer)"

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
  play dodger <<end
answer setting.show_ad_after_first_game_end true
$to_round
play 30
pause
end
  play dodger <<end
date 2026-02-02T10:$later:00
$to_round
wait 6
if frame/close tap frame/close
wait scene ClassicGameMode 10
end
  seen=$(grep -c interstitial_punishment "$saves/dodger/events.log") || true
  [ "$later $seen" = "02 1" ] || [ "$later $seen" = "12 0" ] || fail "$later minutes later: $seen advertisements"
done

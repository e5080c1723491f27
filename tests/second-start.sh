#!/bin/bash
# A new player learns the game and goes home. From then on every start leads there at once, even if his save is damaged.
. "$(dirname "$0")/saves.sh"
play new <<'SCRIPT'
answer consent-region asked
wait object yes 10
tap yes
wait scene ClassicGameMode 10
wait 3
press 300 250
wait 2.5
press2 900 250
wait 0.05
release2
wait 1
release
wait 1
play 12
press 300 250
wait 4
release
play 12
wait object side-right-button 30
wait 1
tap side-right-button
play 5
key Escape
wait object panel/menu 10
wait 1
tap panel/menu
wait scene Menu 30
wait 2
SCRIPT
start_home() {
    play new <<<'answer consent-region asked
wait scene Menu 4
wait 2'
}
# What stays the same when nobody plays.
kept() { grep -vE '_app_start_count|_money_funnel_menu_counter|_total_play_time' "$saves/new/save.json" | tr -d ,; }

before=$(kept)
grep -q _tutorial_completed2 <<<"$before" || fail "nothing was learnt"
start_home
diff <(echo "$before") <(kept) || fail "the second start has changed the save"
head -c 300 "$saves/new/save.json" >"$saves/part" && mv "$saves/part" "$saves/new/save.json"
play new <<<'wait 0.1'  # and ends before it has saved
start_home
diff <(echo "$before") <(kept) || fail "a damaged save has cost something"
[ -s "$saves/new/save.json.broken" ] || fail "the damaged save is gone"

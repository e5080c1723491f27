#!/bin/bash
# What a player buys is his, after a restart and on his other machine.
. "$(dirname "$0")/saves.sh"
export ZANDREL_CLOUD=$saves/cloud
# player NAME GOLD PLAYTIME
player() {
    mkdir "$saves/$1"
    echo "{\"bools\": {\"_tutorial_completed2\": true, \"_remove_ads\": true}, \"ints\": {\"_coins\": $2, \"_player_level_NEU\": 4},
        \"floats\": {\"_total_play_time\": $3}, \"texts\": {}}" >"$saves/$1/save.json"
}

cat >"$saves/home" <<'SCRIPT'
wait scene Menu 60
wait 3
if close tap close
wait 1
if close tap close
wait 1
SCRIPT

# A weapon from the path, which is put into use, upgraded and painted; and a look of a weapon that he doesn't own yet.
cat "$saves/home" - >"$saves/buy" <<'SCRIPT'
tap tab-path
wait 2
tap buy
wait 2
tap equip
wait 2
tap back
wait 2
tap tab-weapons
wait 2
tap upgrades/tabs/tabs-1
wait 1
tap buying/upgrade
wait 2
tap upgrades/tabs/tabs-2
wait 1
tap gold-buy-button
wait 3
if equip tap equip
wait 2
unlock bow_sky
pay AbilityToken 2
pay EvolutionToken 3
pay LevelTicket 5
pay RespawnKey 6
pay LuckyOneBooster 7
pay BlackBusterBooster 8
pay ComboLordBooster 9
pay XP 20
SCRIPT

cat >"$saves/owned" <<'SCRIPT'
has Gold 845
has revolver selected level 2
has revolver_candy worn
has bow_plain worn
has bow_sky
has AbilityToken 2
has EvolutionToken 3
has LevelTicket 5
has RespawnKey 6
has LuckyOneBooster 7
has BlackBusterBooster 8
has ComboLordBooster 9
has XP 20
SCRIPT

player here 1000 5000
player there 20 100
cat "$saves/buy" "$saves/owned" | play here
for machine in here there; do cat "$saves/home" "$saves/owned" | play $machine; done

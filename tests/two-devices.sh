#!/bin/bash
# Two machines share a cloud folder: whoever has played longer brings his whole save to the other.
. "$(dirname "$0")/saves.sh"
export ZANDREL_CLOUD=$saves/cloud
start() { printf 'wait scene Menu 60\nwait 3\n' | play "$1"; }
played() { sed -i "s/\"_total_play_time\": .*/\"_total_play_time\": $2,/" "$saves/$1/save.json"; }
keys() { grep -o '^ *"_*[a-z][^"]*": [^{]' "$1" | cut -d'"' -f2 | sort; }

# These belong to the device, count every start, or say when it was.
own='"(_games_played_this_install|_notification_permission_requested|_privacy_policy_consent_new|_tutorial_completed2|_weapon_control_mode'
own+='|_app_start_count|_money_funnel_menu_counter|_total_play_time|ad_limit_day_[-0-9a-f]*)"'
same() { diff <(grep -Ev "$own" "$saves/here/save.json" | tr -d ,) <(grep -Ev "$own" "$saves/there/save.json" | tr -d ,) || fail "$*"; }

mkdir "$saves/here"
cp "$(dirname "$0")/every-key.json" "$saves/here/save.json"  # 5000 s of play
save there 20 100
start here
start there
same "the longer save didn't reach the other machine as it was"
missing=$(comm -23 <(keys "$(dirname "$0")/every-key.json" | grep -Ev "${own//\"/}") <(keys "$saves/there/save.json"))
[ -z "$missing" ] || fail "left behind: $missing"
[ "$(value there _weapon_control_mode)" = "" ] || fail "what belongs to the device has travelled"

# The other one plays on, and everything that is counted grows.
sed -i -E 's/^( *"_[a-zA-Z0-9_]*": [1-9][0-9]*)(,?)$/\11\2/' "$saves/there/save.json"
played there 9000
coins=$(gold there)
start there
start here
same "it didn't come back"
[ "$(gold here)" = "$coins" ] || fail "the coins that were won there are missing here"

# Who buys the same pack on either machine has paid twice and gets it twice.
buy() {  # NAME [CLOUD]
    play "$1" <<end
answer cloud ${2:-on}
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
}
played here 20000
buy here
once=$(gold here)
[ "$once" -gt "$coins" ] || fail "the first purchase brought nothing"
start there
[ "$(gold there)" = "$once" ] || fail "the purchase didn't reach the other machine"
buy there
[ "$(gold there)" -gt "$once" ] || fail "the second machine's purchase brought nothing"

# Bought while the cloud was away, on the machine whose save then gives way.
coins=$(gold there)
buy there off
played here 30000
start here
start there
[ "$(gold there)" = $((coins + 1000)) ] || fail "what was paid for is lost: $coins gold became $(gold there)"

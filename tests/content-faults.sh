#!/bin/bash
# Each of these mistakes has to be named with its file and line: those of the first list by check-content and while the
# game runs or shows a template, those of the second, which only show between records, by check-content.
# Use: content-faults.sh CHECK-CONTENT ZANDREL
set -u
check=$(realpath "$1")
folder=$(mktemp -d -p "$(dirname "$(realpath "$2")")")  # the game finds the content that lies beside it
trap 'rm -rf "$folder"' EXIT
cp -r content "$folder"
ln "$2" "$folder/zandrel"
mkdir "$folder/save"
cp tests/scripts/returning/save.json "$folder/save"
cd "$folder"
missed=0

spoil() {
  cp "content/$file" before
  sed -i -E "$mistake" "content/$file"
  line=$(LC_ALL=C cmp before "content/$file" | sed 's/.*line //')
  [ -n "$line" ] || { echo "nothing to spoil: $file $mistake"; missed=1; }
}

places=()
while IFS='|' read -r file mistake; do
  spoil
  places+=("$file:$line:")
done <<'MISTAKES'
styles.json|s/"size": 80/"sise": 80/
styles.json|s/"size": 52/"size": "big"/
motions.json|s/"loop": true, "scale"/"loop": true, "scael"/
motions.json|s/"scale": \[\[0, 0\]/"scale": [5, [0, 0]/
pictures.json|s/"pivot"/"pivots"/
pictures.json|s/\[56, 124/[124/
pictures.json|s/"wheel\/pointer"/"wheel\/pionter"/
settings.json|s/"gameHost"/"gameHots"/
settings.json|s/"supportMailbox": "[^"]*"/"supportMailbox": 5/
services/store.json|s/"id": "tickets_1"/"di": "tickets_1"/
scenes/index.json|s/"SandboxScene"/"SandboxSceen"/
scenes/index.json|s/"AudioManager"/"AudioManger"/
templates/screens/home.json|s/"label": \{ "text": "mode.classic/"lable": { "text": "mode.classic/
templates/screens/home.json|0,/"enters": "drop"/s//"entres": "drop"/
templates/screens/home.json|s/"ui\/name-sign"/"ui\/name-sing"/
templates/screens/home.json|s/"ui\/awning-sky"/"ui\/awning-syk"/
catalogue/tiers.json|s/"tier": "Rare"/"tier": "Rarest"/
catalogue/tiers.json|s/#43A4FF/#43A4F/
catalogue/weapons/pistol.json|s/"itemPrice": 120/"itemPrice": "much"/
catalogue/weapons/pistol.json|s/"#levels"/"#leveis"/
catalogue/events.json|s/"month": 3/"month": "March"/
MISTAKES
all_named() { for place in "${places[@]}"; do grep -qF "$place" "$1" || return 1; done; }
"$check" content >check.log 2>&1
export SDL_VIDEODRIVER=offscreen
./zandrel --save save >>game.log 2>&1 & game=$!
./zandrel --save shown --show screens/home >>game.log 2>&1 & shown=$!
for _ in {1..60}; do
  all_named game.log && break
  sleep 1
done
kill $game $shown
wait
for log in check.log game.log; do
  for place in "${places[@]}"; do
    grep -qF "$place" $log || { echo "$log doesn't name $place $(sed -n "$(cut -d: -f2 <<<"$place")p" "content/${place%%:*}")"; missed=1; }
  done
done

rm -r content
cp -r "$OLDPWD/content" .
while IFS='|' read -r file mistake; do
  cp "content/$file" kept
  spoil
  found=$("$check" content 2>&1) && { echo "no fault: $file $mistake"; missed=1; }
  grep -qE "(^|[ /])${file//./\\.}:[0-9]+" <<<"$found" || { echo "not named with its line: $file $mistake"; missed=1; }
  grep -q ' faults$' <<<"$found" || { echo "it ended before its end: $file $mistake"; missed=1; }
  cp kept "content/$file"
done <<'MISTAKES'
catalogue/tiers.json|s/tier\.common/tier.comon/
catalogue/tiers.json|s/"class": "TierData"/"class": "TearData"/
catalogue/tiers.json|s/"sortOrder"/"sortOder"/
catalogue/weapons/pistol.json|s/weapon\.pistol\.name/weapon.pistil.name/
catalogue/weapons/pistol.json|s/df589b12-cc82-4fa2-8756-03614ac61565/3a0b7030-84d8-5e85-9fbb-651c32107d8c/
catalogue/weapons/pistol.json|s#"weapons/pistol/sky"#"weapons/pistol/sea"#
catalogue/weapons/pistol.json|s#"weapon/pistol-sky"#"weapon/pistol-sea"#
catalogue/weapons/pistol.json|s/"fireRate": 0.42/"fireRate": [0.42, 1, 2]/
catalogue/weapons/pistol.json|s/pistol02/pistol01/
catalogue/weapons/pistol.json|s/, "#pistol_sky"//
catalogue/weapons/pistol.json|s/"weaponLevelable": "#levels", //
catalogue/weapons/bouncer.json|s/"RicochetAbility"/"Bullet"/
catalogue/managers/wheel.json|s/"rewardChance": 28/"rewardChance": 82/
catalogue/paths.json|s#weapons/revolver#weapons/revolter#
catalogue/managers/levels.json|s/"maxPlayerLevel": /&9/
catalogue/themes.json|/#slime_candy"/d
catalogue/events.json|s/"SlipperCannon"/"SlipperCanon"/
catalogue/dares.json|s/"challengeLives": 3/"challengeLives": true/
catalogue/first-waves.json|s#templates/boxes/gold#templates/boxes/golden#
catalogue/free-treats.json|s/"RespawnKey"/"RespawnKeys"/
catalogue/codes.json|s/"codeText": "lantern-7",/"codeText": "lantern-7"/
catalogue/codes.json|s/2026-12-01 00:00/2026-12-1 00:00/
catalogue/multiplier.json|s/multiplier#survive/multiplier#survives/
templates/popups/rating.json|s/popup\.rating\.text/poupp.rating.text/
weapons/bow/plain.json|s/@-string/@-strnig/
animations/tank.json|s/"barrel": \{/"barel": {/
texts/de.csv|/^weapon\.pistol\.name,/d
MISTAKES
exit $missed

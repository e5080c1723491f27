#!/bin/bash
# Each of these mistakes in the catalogue has to be named with its file and line. Use: content-faults.sh CHECK-CONTENT
set -u
check=$(realpath "$1")
folder=$(mktemp -d)
trap 'rm -rf "$folder"' EXIT
cp -r content "$folder"
cd "$folder"
missed=0
while IFS='|' read -r file mistake; do
  [ -n "$file" ] || continue
  cp "content/$file" kept
  sed -i -E "$mistake" "content/$file"
  cmp -s kept "content/$file" && { echo "nothing to spoil: $file $mistake"; missed=1; }
  found=$("$check" content 2>&1) && { echo "no fault: $file $mistake"; missed=1; }
  grep -qE "(^|[ /])${file//./\\.}:[0-9]+" <<<"$found" || { echo "not named with its line: $file $mistake"; missed=1; }
  cp kept "content/$file"
done <<'MISTAKES'
catalogue/tiers.json|s/"tier": "Rare"/"tier": "Rarest"/
catalogue/tiers.json|s/#43A4FF/#43A4F/
catalogue/tiers.json|s/tier\.common/tier.comon/
catalogue/tiers.json|s/"class": "TierData"/"class": "TearData"/
catalogue/tiers.json|s/"sortOrder"/"sortOder"/
catalogue/weapons/pistol.json|s/weapon\.pistol\.name/weapon.pistil.name/
catalogue/weapons/pistol.json|s/df589b12-cc82-4fa2-8756-03614ac61565/3a0b7030-84d8-5e85-9fbb-651c32107d8c/
catalogue/weapons/pistol.json|s#"weapons/pistol/sky"#"weapons/pistol/sea"#
catalogue/weapons/pistol.json|s#"weapon/pistol-sky"#"weapon/pistol-sea"#
catalogue/weapons/pistol.json|s/"itemPrice": 120/"itemPrice": "much"/
catalogue/weapons/pistol.json|s/"fireRate": 0.42/"fireRate": [0.42, 1, 2]/
catalogue/weapons/pistol.json|s/pistol#levels/pistol#leveis/
catalogue/weapons/pistol.json|s/pistol02/pistol01/
catalogue/weapons/pistol.json|s/, "catalogue.weapons.pistol#pistol_sky"//
catalogue/paths.json|s#weapons/revolver#weapons/revolter#
catalogue/events.json|s/"month": 3/"month": "March"/
catalogue/events.json|s/"SlipperCannon"/"SlipperCanon"/
catalogue/dares.json|s/"challengeLives": 3/"challengeLives": true/
catalogue/first-waves.json|s#templates/boxes/gold#templates/boxes/golden#
catalogue/free-treats.json|s/"RespawnKey"/"RespawnKeys"/
catalogue/codes.json|s/"codeText": "lantern-7",/"codeText": "lantern-7"/
catalogue/multiplier.json|s/multiplier#survive/multiplier#survives/
texts/de.csv|/^weapon\.pistol\.name,/d
MISTAKES
exit $missed

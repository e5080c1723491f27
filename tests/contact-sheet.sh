#!/bin/bash
# contact-sheet.sh SCRIPT SAVE OUT.jpg: plays a script in every window shape, for either hand and in four languages, and
# puts each of its pictures into one row of OUT. Needs ImageMagick. What looks right here looks right on a device.
set -euo pipefail
script=$(realpath "$1") save=$(realpath "$2") out=$(realpath "$3") program=$(realpath "${ZANDREL:-build/zandrel}")
folder=$(mktemp -d)
trap 'rm -rf "$folder"' EXIT

play() {  # SIZE LEFT LANGUAGE
    local run="$folder/$3-$2-$1"
    mkdir -p "$run/save"
    sed "s/\"_orientation_left\": [a-z]*/\"_orientation_left\": $2/" "$save" > "$run/save/save.json"
    cd "$run" && SDL_VIDEODRIVER=offscreen "$program" --run "$script" --save save --size "$1" --language "$3" --seed 4 > log 2>&1 ||
        { cat log; exit 1; }
}

for look in "2400x1080 true en" "1280x720 false de" "1024x768 true ja" "1280x720 true ar" "1024x768 false en"; do
    (play $look) &
    runs+=($!)
done
for run in "${runs[@]}"; do wait "$run"; done
for picture in $(cd "$folder/en-true-2400x1080" && ls -- *.png); do
    convert "$folder"/*/"$picture" -resize x216 -bordercolor '#222' -border 2 +append "$folder/$picture"
done
convert "$folder"/*.png -append -quality 80 "$out"

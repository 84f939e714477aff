#!/usr/bin/env bash
# Films the short videos of content/Video/Skill: pieces of a battle that the program plays without a window. Needs
# ffmpeg and the built client.
set -euo pipefail
root=$(cd "$(dirname "$0")/../.." && pwd)
film=$(mktemp -d)
trap 'rm -r "$film"' EXIT
cd "$root"

# The field and the upper row of the board, for the three seconds before enough monsters are beaten for a skill.
video() {
  build/dev/program/client --headless --size 480x854 --open "BattleMainUI/$2" --frames 850 --shot "$film/{0}.png"
  ffmpeg -v error -y -framerate 60 -start_number 665 -i "$film/%d.png" -vf "crop=400:400:70:90,fps=20" -frames:v 60 \
    -c:v libx264 -pix_fmt yuv420p -crf 31 -preset veryslow -movflags +faststart -map_metadata -1 -an \
    "content/Video/Skill/$1.mp4"
}
video volley plants
video tomatoes tomatoes
video mushrooms mushrooms
video vegetables vegetables
video flowers flowers
video hybrids hybrids
video rain rain
video frost frost
video sun sun
video wand wand
video water_gun water_gun
video boomerang boomerang

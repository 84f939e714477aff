#!/usr/bin/env bash
# Does the client that players get reach its login, from packed assets and over the network? reach_login.sh CLIENT
# It needs the tools and packed contents of build/dev. Run it where the sources lie.
set -euo pipefail
client=$(realpath "$1") built=$PWD/build/dev
if nm -C "$client" | grep -m 1 'stand_in::'; then
  echo "the client has parts of the stand-in server"
  exit 1
fi
folder=$(mktemp -d)
trap 'kill "${server:-}" 2>/dev/null || true; rm -r "$folder"' EXIT

# A deployment of its own, with keys and with addresses of this machine.
grep '_key' content/sample_deployment.txt >"$folder/settings.txt"
sed 's#^https://[a-z]*\.example##' content/stand_in/web.txt >"$folder/web.txt"
"$built"/tools/stand_in_server/stand_in_server 0 "$(sed -n 's/^packet_key = //p' "$folder/settings.txt")" 0 "$folder/web.txt" >"$folder/ports" &
server=$!
until grep -qs 'web on port' "$folder/ports"; do kill -0 $server && sleep 0.1; done
here=http://127.0.0.1:$(sed 's/.*web on port //' "$folder/ports")
cp -r content "$folder"
ln -s "$PWD"/{client,features,ui,program} "$folder"
sed -i "s#https://[a-z]*\.example#$here#" "$folder"/content/Config.bytes "$folder"/content/make/platform_info.json
cd "$folder"
"$built"/tools/pack/seal_text settings.txt content/make/platform_info.json content/Config/PlatformInfo.txt
"$built"/tools/pack/pack_assets ab "$built/content" settings.txt

echo "Without settings it says so, and ends."
"$client" --headless --frames 300 --tap CommonButtonTipUI/BG/m_tfBtnNode/Button0
echo "With them the player can log in."
"$client" --headless --frames 600 --settings settings.txt --bundles ab \
  --tap MainLoginUI/m_rectContainer/SwitchActFrame/m_btnLogin ${SHOT:+--shot "$SHOT"}

#!/usr/bin/env bash
# Does the client that players get reach its login, from packed assets and over the network, and after an update that comes
# damaged at first? reach_login.sh CLIENT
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

echo "An update that comes damaged is told and tried again, until it is there."
rm client
cp -r "$OLDPWD/client" .
# Who can tap the new button has the new version.
sed -i 's/^    SwitchActFrame = AccountLoginWidget$/&\n    m_btnNew-  @c 0,-300 300x100 img=btn_green/' client/login/login.ui
"$built"/tools/pack/pack_assets newer "$built/content" settings.txt
"$built"/tools/pack/pack_update newer update
version=$(ls update)
login=client_login_login.ab
whole() { echo "file:update/$version/$1"; }
{
  grep -v '^/check' web.txt
  echo "/check -> 200 {\"update\": 1, \"asseturl\": \"$here/$version\"}"
  # The first six tries.
  echo "/$version/root.bytes -> 500"
  echo "/$version/root.bytes -> cut 99 $(whole root.bytes)"
  echo "/$version/ab_list.bytes -> 200 $(whole root.bytes)"
  echo "/$version/$login -> 404"
  echo "/$version/$login -> cut 99 $(whole $login)"
  echo "/$version/$login -> 200 $(whole Config.ab)"
  for file in $(ls "update/$version"); do echo "/$version/$file -> 200 $(whole "$file")"; done
} >updated.txt
kill $server
wait $server || true
ports=($(grep -o '[0-9]*' ports))
"$built"/tools/stand_in_server/stand_in_server "${ports[0]}" "$(sed -n 's/^packet_key = //p' settings.txt)" "${ports[1]}" updated.txt >ports &
server=$!
until grep -qs 'web on port' ports; do kill -0 $server && sleep 0.1; done
questions=6
# Four tries get as far as the files. Without a network he is asked before each whether he wants to pay for the download.
[ -n "$(hostname -I)" ] || questions=10
"$client" --headless --frames 2400 --settings settings.txt --bundles ab \
  $(for _ in $(seq $questions); do echo --tap ZAdozStartRoot/Canvas/ConfirmUI/GoButton/ButtonConfirm; done) \
  --tap MainLoginUI/m_rectContainer/m_btnNew

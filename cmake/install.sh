# Installs the Debian packages of packages.txt that this machine lacks. Sourced by ./run and ./test.
# dpkg-query fails when it has never heard of one of them, which is what a fresh machine is like.
installed=$(dpkg-query -W -f='${db:Status-Abbrev} ${Package}\n' $(cat packages.txt) 2>/dev/null || true)
missing=$(awk '$1 == "ii" {print $2}' <<<"$installed" | sort -u | comm -13 - <(sort -u packages.txt))
if [ -n "$missing" ]; then
  as_root=$([ "$(id -u)" = 0 ] || echo sudo)
  $as_root apt-get update -q
  DEBIAN_FRONTEND=noninteractive $as_root apt-get install -y -q --no-install-recommends $missing
fi

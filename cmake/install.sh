# Functions that ./run and ./test share: both source this file.

# Installs the Debian packages of packages.txt that this machine lacks, or names them where that can't be done.
# dpkg-query fails if it has never heard of a package, which is so on a fresh machine.
install_missing() {
  local installed missing needed as_root=
  if ! command -v dpkg-query >/dev/null; then
    echo "This is no Debian system. If the build fails: packages.txt names what it needs."
    return
  fi
  installed=$(dpkg-query -W -f='${db:Status-Abbrev} ${Package}\n' $(cat packages.txt) 2>/dev/null || true)
  missing=$(awk '$1 == "ii" {print $2}' <<<"$installed" | sort -u | comm -13 - <(sort -u packages.txt))
  [ -n "$missing" ] || return 0
  [ "$(id -u)" = 0 ] || as_root=sudo
  if command -v apt-get $as_root >/dev/null && { [ -z "$as_root" ] || command -v sudo >/dev/null; }; then
    $as_root apt-get update -q
    DEBIAN_FRONTEND=noninteractive $as_root apt-get install -y -q --no-install-recommends $missing
    return
  fi
  # ccache and mold only make the build faster, so it goes on without them.
  needed=$(grep -vxE 'ccache|mold' <<<"$missing" || true)
  [ -z "$needed" ] || { echo "Please have these packages installed:" $needed; exit 1; }
}

# Runs a command and shows only its newest line. If it fails, shows its output without the steps that went well.
quietly() {
  local output
  output=$(mktemp)
  if "$@" 2>&1 | tee "$output" | show_newest; then
    rm "$output"
    return
  fi
  grep -vE '^\[[0-9]+/[0-9]+\] |^ *Start +[0-9]+: | +Passed +[0-9.]+ sec' "$output" || true
  rm "$output"
  exit 1
}

show_newest() {
  if [ -t 1 ]; then
    awk '{printf "\r%s\033[K", substr($0, 1, 100); fflush()} END {printf "\r\033[K"}'
  else
    tail -n 1
  fi
}

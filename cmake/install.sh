# Functions that ./run and ./test share: both source this file.

# Installs the Debian packages of packages.txt that this machine lacks, or names them where that can't be done.
# dpkg-query fails if it has never heard of a package, which is so on a fresh machine.
install_missing() {
  local installed missing needed as_root=
  if ! command -v dpkg-query >/dev/null; then
    echo "This is no Debian system. If the build fails: packages.txt names what it needs."
    return
  fi
  # Conda, Homebrew and the like bring tools of their own, which don't find Debian's packages.
  PATH=/usr/bin:$PATH
  installed=$(dpkg-query -W -f='${db:Status-Abbrev} ${Package}\n' $(cat packages.txt) 2>/dev/null || true)
  missing=$(awk '$1 ~ /^.i$/ {print $2}' <<<"$installed" | sort -u | comm -13 - <(sort -u packages.txt))
  [ -n "$missing" ] || return 0
  [ "$(id -u)" = 0 ] || as_root=sudo
  # ccache and mold only make the build faster: it goes on without them, and asks nobody for his password.
  needed=$(grep -vxE 'ccache|mold' <<<"$missing" || true)
  [ -n "$needed" ] || [ -z "$as_root" ] || return 0
  echo "Missing packages:" $missing
  if command -v apt-get >/dev/null && command -v ${as_root:-apt-get} >/dev/null && $as_root true; then
    # Where one source of packages has moved away, the others may still have all that is missing.
    apt_get update || true
    if apt_get install -y --no-install-recommends $missing; then return; fi
  fi
  [ -z "$needed" ] || { echo "Please have these packages installed:" $needed; exit 1; }
}

# Runs apt-get, once nobody else does: a machine that has just started often brings itself up to date.
apt_get() {
  local errors quieter=
  until errors=$($as_root env LC_ALL=C DEBIAN_FRONTEND=noninteractive apt-get -q$quieter "$@" 2>&1 >&3); do
    [ $? != 130 ] || exit 130  # sudo may hand Ctrl-C to apt-get alone
    [[ $errors == *"Could not get lock"* ]] || { echo "$errors"; return 1; }
    [ -n "$quieter" ] || echo "Another program installs packages here. This one goes on when that is done."
    quieter=q  # further tries don't list all packages once more
    sleep 5
  done
} 3>&1

# Installs what is missing, and builds targets of a preset: build PRESET "TARGETS..." [OPTIONS of CMake...]
build() {
  mkdir -p "build/$1"
  {
    # Two at once would damage each other's files. An error means that this disk knows no locks.
    flock -n 9 2>/dev/null || [ $? != 1 ] || {
      echo "Another ./run or ./test is building here. This one goes on when that is done."
      flock 9
    }
    install_missing
    # Also a build that was prepared with the compiler's cache goes on when that can't be written any more.
    sh cmake/cache_works.sh ccache 2>/dev/null || export CCACHE_DISABLE=1
    configure "$1" "${@:3}"
    quietly cmake --build "build/$1" --target $2
  } 9<"build/$1"
}

# Prepares the build of a preset. CMake doesn't say what is wrong with these folders.
configure() {
  local locked before
  locked=$(find -H "build/$1" ! -type l ! -writable -print -quit)
  if [ -n "$locked" ]; then
    echo "$(id -un) can't write $locked, which belongs to $(stat -c %U "$locked"). Please have the folder build deleted."
    exit 1
  fi
  if [ "$(df --output=avail -m "build/$1" | tail -n 1)" -lt 100 ]; then
    echo "The disk is full: less than 100 MB are left on $(df --output=target "build/$1" | tail -n 1)"
    exit 1
  fi
  # Files from the future would count as changed again and again: the clock was set back, or another machine's is ahead.
  # What was built in the future would also hide later changes, and is built anew. The folder tells the time of its disk.
  touch "build/$1"
  [ ! "build/$1/.ninja_log" -nt "build/$1" ] || rm -f "build/$1/"{.ninja_log,build.ninja}
  find -H . "build/$1" \( -path ./.git -o -path ./build \) -prune -o -type f -newer "build/$1" -exec touch -c {} + || true
  # The preparation begins anew after one that failed, and after the checkout was moved or copied.
  before=$(sed -n 's/^CMAKE_HOME_DIRECTORY:INTERNAL=//p' "build/$1/CMakeCache.txt" 2>/dev/null || true)
  [ -e "build/$1/build.ninja" ] && [ "$before" -ef . ] || rm -rf "build/$1/"{build.ninja,CMakeCache.txt,CMakeFiles}
  # The build itself notices all other changes.
  [ $# != 1 ] || [ ! "build/$1/build.ninja" -nt CMakePresets.json ] || return 0
  quietly cmake --preset "$@"
}

# Runs a command and shows only its newest line. If it fails, shows its output without the steps that went well.
quietly() {
  local output
  output=$(mktemp)
  {
    rm "$output"  # it stays readable here, and nothing is left of it, however this ends
    if "$@" 2>&1 | tee /dev/fd/8 | show_newest; then return; fi
    grep -vE '^\[[0-9]+/[0-9]+\] |^ *Start +[0-9]+: | +Passed +[0-9.]+ sec' /dev/fd/8 || true
    exit 1
  } 8<>"$output"
}

# Not with awk: Debian's keeps lines back until it has many.
show_newest() {
  local line width over=0
  local -A running=()
  [ -t 1 ] || { tail -n 1; return; }
  while IFS= read -r line; do
    # The last test may run for minutes after the others.
    if [[ $line =~ ^\ *Start\ +[0-9]+:\ (.+) ]]; then
      running[${BASH_REMATCH[1]}]=1
    elif [[ $line =~ ^\ *([0-9]+/[0-9]+)\ Test\ +#[0-9]+:\ ([^ ]+) ]]; then
      over=${BASH_REMATCH[1]}
      unset "running[${BASH_REMATCH[2]}]"
    fi
    [ ${#running[@]} = 0 ] || line="$over tests are over, running: ${!running[*]}"
    width=$(tput -T dumb cols)
    printf '\r\033[K%s' "${line:0:width-1}"
  done
  printf '\r\033[K'
}

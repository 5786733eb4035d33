# shellcheck shell=sh disable=SC2154
# What play and check share: missing packages, the build, and one clear sentence when a step fails.
# Plain POSIX sh, since a new Debian has nothing else for certain. The caller sets root and name.

log=$root/build/$name.log
trap 'exit 130' INT

say() { printf '%s\n' "$*"; }

fail() {
    printf '%s: %s\n' "$name" "$*" >&2
    exit 1
}

# English messages, since explain looks for them, and UTF-8 for the names of folders.
logged() { LC_ALL=C.UTF-8 "$@" >>"$log" 2>&1; }

begin_log() {
    { mkdir -p "$root/build" && date >"$log"; } 2>/dev/null || {
        explain_disk
        fail "can't write to $root/build."
    }
}

explain_disk() {
    full=$(df -Pk "$root" "$root/build" /tmp /var "${HOME:-/}" 2>/dev/null |
        awk 'NR > 1 && $4 < 51200 { print $6; exit }')
    if [ -n "$full" ]; then
        fail "the disk is full: less than 50 MB are free on $full."
    elif grep -qsiE 'no space left|enough free space' "$log"; then
        fail "the disk is too full for this step (details in $log)."
    fi
}

# explain WHAT: ends with the reason why the last step failed, or else with its first errors.
explain() {
    explain_disk
    errors=$(grep -sE --no-group-separator -A 2 '(^|[: ])error: |^CMake Error|^E: |^quillmarch' "$log" |
        grep . | head -n 6 | sed "s|$root/||g; s/^/    /")
    fail "$1. All that was said is in $log${errors:+, and this came first:
$errors}"
}

# ---- Debian packages ----

missing_packages() {
    wanted=$(sed 's/#.*//' "$root/packages.txt")
    # shellcheck disable=SC2086,SC2016
    installed=$(dpkg-query -W -f='${db:Status-Status} ${Package}\n' $wanted 2>/dev/null |
        sed -n 's/^installed //p')
    # shellcheck disable=SC2086
    printf '%s\n' $wanted | grep -vxF "$installed" | tr '\n' ' '
}

as_root() {
    if [ "$(id -u)" = 0 ]; then "$@"; else sudo "$@"; fi
}

apt() {
    logged as_root env DEBIAN_FRONTEND=noninteractive \
        apt-get -q -y -o DPkg::Lock::Timeout=600 -o Acquire::Retries=3 "$@"
}

explain_packages() {
    unknown=$(sed -n "s/^E: Unable to locate package //p
        s/^E: Package '\(.*\)' has no installation candidate/\1/p" "$log" | tr '\n' ' ')
    if grep -qE 'Temporary failure resolving|Could not (connect|resolve)|Unable to connect' "$log"
    then
        fail "can't reach Debian's package servers; is this machine online? (details in $log)"
    elif [ -n "$unknown" ]; then
        fail "Debian has no package ${unknown% }, which packages.txt asks for."
    fi
    explain "the packages can't be installed"
}

install_packages() {
    command -v apt-get >/dev/null || fail "this needs Debian 12, but there is no apt-get."
    missing=$(missing_packages)
    [ -n "$missing" ] || return 0
    # shellcheck disable=SC2086
    set -- $missing
    say "Installing $# Debian packages that are missing (takes a few minutes)"
    # The first sudo asks for the password, where it can be seen.
    { [ "$(id -u)" = 0 ] || command -v sudo; } >/dev/null && as_root true ||
        fail "only root can install packages: run ./$name as root once."
    # Ends what an interrupted installation left; old package lists may do where new ones fail.
    logged as_root dpkg --configure -a || true
    apt update || true
    apt install --no-install-recommends "$@" || explain_packages
}

# Root leaves no files of its own in someone else's checkout: the owner goes on from here.
continue_as_owner() {
    owner=$(stat -c %u "$root")
    [ "$(id -u)" = 0 ] && [ "$owner" != 0 ] || return 0
    home=$(getent passwd "$owner" | cut -d: -f6)
    groups=--init-groups
    [ -n "$home" ] || { home=$root/build groups=--clear-groups; }
    become="setpriv --reuid $owner --regid $(stat -c %g "$root") $groups"
    $become test -w "$root" || return 0
    chown -R --reference="$root" "$root/build"
    [ ! -d "/run/user/$owner" ] || export XDG_RUNTIME_DIR="/run/user/$owner"
    HOME=$home exec $become "$root/$name" "$@"
}

# ---- Build ----

# One compiler a core, as long as each finds a GB of free memory.
parallel() {
    awk -v cores="$(nproc)" '/^MemAvailable/ {
        jobs = int($2 / 1000000)
        print jobs < 1 ? 1 : jobs < cores ? jobs : cores
    }' /proc/meminfo
}

show_progress() {
    while sleep 1; do
        tail -n 1 "$log" | sed -n 's/^\[\([0-9]*\)\/\([0-9]*\)\].*/    \1 of \2/p' | tr '\n' '\r'
    done
}

# configure FOLDER [OPTION...]
configure() {
    folder=$root/build/$1
    shift
    # A checkout that was moved or copied brings the paths of its old place along.
    grep -qsxF "CMAKE_HOME_DIRECTORY:INTERNAL=$root" "$folder/CMakeCache.txt" || rm -rf "$folder"
    # From then on ninja itself calls cmake when that is needed.
    [ -f "$folder/build.ninja" ] || logged cmake -S "$root" -B "$folder" -G Ninja "$@" ||
        explain "the build can't be set up"
}

# compile FOLDER [TARGET...]
compile() {
    folder=$root/build/$1
    shift
    watcher=
    [ ! -t 1 ] || { show_progress & watcher=$!; }
    logged flock -F "$folder" ninja -C "$folder" -j "${CMAKE_BUILD_PARALLEL_LEVEL:-$(parallel)}" \
        "$@" || broken=yes
    [ -z "$watcher" ] || kill "$watcher"
    [ -z "${broken:-}" ] || explain "the build failed"
}

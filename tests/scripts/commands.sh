#!/bin/sh
# Runs play and check in a small checkout whose game, server and package manager are stand-ins of a
# few lines. Its path has a space in it, as players' folders do.
set -eu
work=$(mktemp -d)
play=
trap '[ -z "$play" ] || kill -KILL "-$play" 2>/dev/null || true; rm -rf "$work"' EXIT
mkdir -p "$work/our game/scripts" "$work/bin"
cd "$work/our game"
cp "$QUILL_ROOT/play" "$QUILL_ROOT/check" .
cp "$QUILL_ROOT"/scripts/*.sh scripts
export PATH="$work/bin:$PATH" HOME="$work" DISPLAY=:none
unset WAYLAND_DISPLAY SDL_VIDEODRIVER XDG_DATA_HOME

program() { cat >"$1" && chmod +x "$1"; }

program "$work/bin/sudo" <<'END'
#!/bin/sh
exec "$@"
END
program "$work/bin/apt-get" <<'END'
#!/bin/sh
cat answer
exit 100
END
program game <<'END'
#!/bin/sh
# Keeps the settings that it was given, then plays until somebody stops it or PLAYTIME is over.
cp "$2" settings.out
echo $$ >game.pid
exec sleep "$PLAYTIME"
END
program standing-server <<'END'
#!/bin/sh
[ ! -e taken ] || { cat taken; exit 1; }
mkdir -p "$2"
echo "$*" >server.options
echo $$ >server.pid
echo "ready api=1001 game=1002 meta=1003 chat=1004 content=1005"
exec sleep 1000
END
cat >CMakeLists.txt <<'END'
cmake_minimum_required(VERSION 3.25)
project(stand_ins LANGUAGES NONE)
enable_testing()
add_custom_target(content)
add_custom_target(quillmarch COMMAND ${CMAKE_COMMAND} -E copy ${CMAKE_SOURCE_DIR}/game apps/quillmarch)
add_custom_target(quillmarch-server
                  COMMAND ${CMAKE_COMMAND} -E copy ${CMAKE_SOURCE_DIR}/standing-server apps/quillmarch-server)
add_custom_target(compiler ALL COMMAND sh ${CMAKE_SOURCE_DIR}/compiler.sh)
add_test(NAME stand_in COMMAND sh ${CMAKE_SOURCE_DIR}/test.sh)
END
touch compiler.sh test.sh
mkdir -p server/news
echo "[]" >server/news/news.json

failures=0
# expect STATUS TEXT COMMAND...: the command ends with the status, and its last lines hold the text.
expect() {
    status=$1 text=$2
    shift 2
    "$@" >out 2>&1 && got=0 || got=$?
    if [ "$got" != "$status" ] || ! tail -n 3 out | grep -qF -- "$text"; then
        echo "FAILED: $* gave $got, not $status with \"$text\". It said:"
        cat out
        failures=$((failures + 1))
    fi
}
# ended NAME: the stand-in has run and is gone.
ended() {
    if ! [ -s "$1.pid" ] || kill -0 "$(cat "$1.pid")" 2>/dev/null; then
        echo "FAILED: the $1 never ran, or still does"
        failures=$((failures + 1))
    fi
    rm -f "$1.pid"
}

echo "dash no-such-package" >packages.txt
echo "E: Unable to locate package no-such-package" >answer
expect 1 "Debian has no package no-such-package" ./check
echo "W: Failed to fetch http://a/b Temporary failure resolving 'a'" >answer
expect 1 "is this machine online" ./check
echo "E: You don't have enough free space in /var/cache/apt/archives/." >answer
expect 1 "disk is too full" ./check

# From here on nothing is missing, and apt-get would fail.
echo "dash # a shell" >packages.txt
expect 0 "100% tests passed" ./check
echo "exit 1" >test.sh
expect 8 "Errors while running CTest" ./check
echo "echo 'a.cpp:1:2: error: no such thing'; exit 1" >compiler.sh
expect 1 "a.cpp:1:2: error: no such thing" ./check

expect 1 "no display" env -u DISPLAY ./play
PLAYTIME=0 expect 0 "Starting the game" ./play
grep -qx meta=1003 settings.out || failures=$((failures + 1))
ended game
ended server
PLAYTIME=0 expect 0 "Others join with" ./play --people 60 --width 800 --listen 0.0.0.0
grep -q -- '--listen 0.0.0.0 --people 60 --api 0' server.options || {
    echo "FAILED: the server didn't get its options"
    failures=$((failures + 1))
}
ended game
ended server
expect 1 "--people needs a value" ./play --listen 0.0.0.0 --people
expect 1 "--people needs a value" ./play --people --listen 0.0.0.0

echo "another server is already using server.db" >taken
expect 1 "To join it as a second player: ./play --settings" ./play
rm taken

# Ctrl+C reaches the whole process group.
PLAYTIME=1000 setsid env --default-signal=INT ./play >out 2>&1 &
play=$!
appears() { for _ in $(seq 100); do [ -s "$1" ] || sleep 0.1; done; }
appears game.pid
# A server that dies comes back where the game looks for it.
server=$(cat server.pid)
rm server.pid
kill -KILL "$server"
appears server.pid
grep -q -- '--api 1001 --game 1002' server.options || {
    echo "FAILED: the server didn't come back on its ports"
    failures=$((failures + 1))
}
kill -INT "-$play"
wait "$play" || true
ended game
ended server

exit "$failures"

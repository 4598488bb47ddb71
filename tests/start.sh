#!/usr/bin/env bash
# Plays scripts with the real client against a local game server, each on a new device in a new world.
#   tests/start.sh BUILD SCRIPT[.WAY]...             such as `tests/start.sh build profile random.2`
#   PICTURES=FOLDER tests/start.sh BUILD SCRIPT...   the same on a pretended screen, which shows scenes as well
# Each leaves the pictures that it takes in a folder of its name, there or in BUILD/pictures.
#
# What a script of tests/start needs stands at its beginning, as lines of this shell:
#   #! ways A B                   it is played once for each of these words, which stand in it as WAY
#   #! after SCRIPT [OPTION]...   what this one does on the same device has happened before
#   #! server OPTION...           the local server has these options
#   #! size=540x960               of the window
#   #! hour 12                    what the clock shows where the player lives
#   #! language de_DE             the player's, in which some write decimals with a comma
#   #! dense                      the screen has two dots for each pixel of the window, as phones do
#   #! spends AMOUNT...           the server takes these payments in runes, and no other
set -eu
build=$(realpath "$1")
tests=$(realpath "$(dirname "$0")")
work=$(mktemp -d)
trap 'rm -rf "$work"' EXIT
export XDG_RUNTIME_DIR=$work QT_QPA_PLATFORM=offscreen ALSOFT_DRIVERS=null
screen=()
# The drivers of a pretended screen are unloaded before the leak check could name them.
[ -z "${PICTURES:-}" ] || screen=(env QT_QPA_PLATFORM=xcb ASAN_OPTIONS=detect_leaks=0 xvfb-run -a -s "-screen 0 1080x1920x24")
pictures=$(realpath -m "${PICTURES:-$build/pictures}")

ways() { [ -n "$way" ] || way=$1; }
after() { (play "$@"); }
server() { options+=("$@"); }
hour() { export TZ=Home$(($(date -u +%-H) - $1)); }
language() {
    localedef -i "$1" -f UTF-8 "$work/$1.UTF-8"
    export LOCPATH=$work LC_ALL=$1.UTF-8 2>/dev/null # this shell itself does not find it
}
dense() { export QT_SCALE_FACTOR=2; }
spends() { payments=$*; }

# play SCRIPT[.WAY] [--SERVER_OPTION]... on the device
play() {
    local script=$tests/start/${1%%.*}.txt way= size=360x640 payments=any options=("${@:2}")
    [[ $1 != *.* ]] || way=${1#*.}
    eval "$(sed -n 's/^#! //p' "$script")"
    echo "- $*"
    sed "s/WAY/${way/_/ }/g" "$script" >"$work/script.txt"
    if ! SERVER_LOG=$work/server.log bash "$tests/../local_server/with_server" "$build" --quiet --world="$device/world" \
        "${options[@]}" "${screen[@]}" "$build/bin/client" --size "$size" --script "$work/script.txt" >"$work/log" 2>&1; then
        cat "$work/log"
        exit 1
    fi
    grep ' after the start, ' "$work/log" || true
    # Views that are cached on the device would keep the game from starting once a full disk has damaged them.
    [ -z "$(find "$device" -name '*.qmlc')" ] || { echo "Views were cached" && exit 1; }
    [ "$payments" = any ] || [ "$(paid)" = "$payments" ] || { echo "The server took $(paid) runes, not $payments" && exit 1; }
}
paid() {
    sed -n 's/.* had \([0-9]*\) runes and has \([0-9]*\)$/\1 \2/p' "$work/server.log" |
        while read -r had has; do echo $((had - has)); done | xargs
}

for script in "${@:2}"; do
    device=$(mktemp -d -p "$work")
    export XDG_DATA_HOME=$device/data XDG_CACHE_HOME=$device/cache
    mkdir -p "$pictures/$script" && cd "$pictures/$script"
    (play "$script") # what it exports is its own
done

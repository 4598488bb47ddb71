#!/usr/bin/env bash
# Plays every road from launch into the game, with the real client against a local game server.
#   tests/start.sh BUILD [FOLDER]            pictures of the screens go to the folder
#   tests/start.sh BUILD FOLDER SCRIPT...    only these of tests/start, each in a new world
set -eu
build=$(realpath "$1")
pictures=$(realpath -m "${2:-$(mktemp -d)}")
here=$(realpath "$(dirname "$0")")
work=$(mktemp -d)
trap 'rm -rf "$work"' EXIT
mkdir -p "$pictures" "$work/runtime"
chmod 700 "$work/runtime"
export XDG_DATA_HOME=$work/data XDG_CACHE_HOME=$work/cache XDG_RUNTIME_DIR=$work/runtime
export QT_QPA_PLATFORM=offscreen ALSOFT_DRIVERS=null
failed=0
faults=$work/faults # told again at the end
display=()

# plays SCRIPT [--SERVER_OPTION]... on a small phone, as the run before left it
plays() {
    local script=$1
    shift
    echo "- $script $*"
    sed "s/SEED/${seed:-}/; s/^hurry /${hurry:-hurry} /" "$here/start/$script.txt" >"$work/script.txt"
    if ! (cd "$pictures" && TMPDIR=$work SERVER_LOG=$work/server.log timeout 900 "$here/../local_server/with_server" "$build" --quiet --world="$work/world" "$@" \
        "${display[@]}" "$build/bin/client" --size "${size:-360x640}" --script "$work/script.txt") >"$work/log" 2>&1; then
        cat "$work/log"
        failed=1
        mv "$work/client-failed.png" "$pictures/$script-failed.png" 2>/dev/null || true
        { echo "- $script $* ended early:" && tail -n 12 "$work/log"; } >>"$faults"
    fi
    grep ' after the start, ' "$work/log" || true
}
# spent AMOUNT... : the server's log tells of these payments in runes by the script before, and of no other
spent() {
    local told
    told=$(sed -n 's/.* had \([0-9]*\) runes and has \([0-9]*\)$/\1 \2/p' "$work/server.log" |
        while read -r had has; do echo $((had - has)); done | xargs)
    [ "$told" = "$*" ] && return
    echo "The player spent $* runes, the server took $told" | tee -a "$faults"
    failed=1
}
forget() { rm -rf "$XDG_DATA_HOME" "$XDG_CACHE_HOME"; }

# aside COMMAND... runs it while others play, with a device and a world that are copies of those of now.
# Four such players are at work at once: more would only wait for the processor.
others=()
mkfifo "$work/turns"
exec 9<>"$work/turns"
printf .... >&9
aside() {
    local own
    own=$(mktemp -d -p "$work")
    cp -r "$work/data" "$work/cache" "$work/world" "$own" 2>/dev/null || true
    (
        trap - EXIT
        read -rN1 -u9
        trap 'printf . >&9' EXIT
        work=$own XDG_DATA_HOME=$own/data XDG_CACHE_HOME=$own/cache failed=0
        "$@" >"$own/said" 2>&1
        cat "$own/said"
        exit $failed
    ) &
    others+=($!)
}
# Functions that are named after a script make the device and the server that it needs.

# random SEED [--SERVER_OPTION]... taps, drags and goes back for a minute
random() { seed=${1:-1} plays random "${@:2}"; }
# ... for some seconds in each place that has a way out of its own.
random_places() {
    forget
    plays first_player
    seed=${1:-1} plays random_places
}
# ... presses again while a request is late, or its answer lost. In a new world nothing is bought yet.
insists() {
    rm -rf "$work/world"
    seed=$2 first_player insist_$1
}
# ... with each button of the pages that others only leave in a hurry.
hurries_back() {
    rm -rf "$work/world"
    hurry="insist $2" first_player hurry_$1
}
# first_player SCRIPT is for what happens to the first player, on a device of their own.
first_player() {
    forget
    plays first_player
    plays "$1"
}
staged() {
    forget
    plays settler
    plays staged
}
tutorial() {
    forget
    plays "$1"
}
second_hour() {
    tutorial first_hour
    plays second_hour
}
# ... who is asked for each permission.
first_house() { SETTINGS='"UseFakePermissions": true,' tutorial first_house; }
# A move of the base is paid for once, though no answer comes.
land_refused() {
    first_player land_refused
    spent 100
}
# ... nor is any time that is taken off a construction paid for twice.
level_up() {
    first_player level_up
    spent 9 9 1 1
}
# Each purchase is paid for once: a chest, and the runes of a day come in.
shop() {
    first_player shop
    spent 60 -10
}
maintenance() {
    forget
    plays maintenance --fault=downtime=15 --ahead="${1:-0}"
}
# A world of its own in a real district, by day and at midnight.
district() {
    forget
    rm -rf "$work/world"
    plays first_player --at=37.7664,-122.4481
    size=540x960
    TZ=Noon$(($(date -u +%-H) - 12)) plays district
    TZ=Midnight$(date -u +%-H) plays district_night
}
district_night() { district; }
map() { size=540x960 plays map; }
map_night() { TZ=Midnight$(date -u +%-H) plays map_night; }
no_tiles() {
    rm -rf "$XDG_CACHE_HOME"/*/tiles
    plays no_tiles --fault=status=503 --fault=path=tiles/
}
damaged_token() {
    sed -i 's/"palvoplayerjwt": "[^"]*"/"palvoplayerjwt": "broken"/' "$XDG_DATA_HOME"/*/preferences.json
    plays damaged_token
}
no_connection() {
    forget
    plays no_connection --fault=lost=1000
}
failed_download() {
    forget
    plays failed_download --fault=cut=1000
}
upgrade() { plays upgrade --fault=upgrade=1; }

# alone SCRIPT plays it in a new world: by its function, for a newcomer, for the second player or for the first.
alone() {
    forget
    rm -rf "$work/world"
    case $1 in
    newcomer | first_player | settler | first_hour | *checkpoints | eager* | silent_start)
        plays "$1"
        return
        ;;
    insist_*)
        for trouble in late lost; do insists "${1#insist_}" $trouble; done
        return
        ;;
    hurry_*)
        first_player "$1"
        for trouble in late lost; do hurries_back "${1#hurry_}" $trouble; done
        return
        ;;
    returning | modules | base | attack | stronghold | land | reach | great_hall | charmory | pet_lair | \
        eagle_temple | back | building | replay | map* | builder_hut | no_* | damaged_token | upgrade | random)
        plays newcomer ;;
    *) declare -F "$1" >/dev/null || plays first_player ;;
    esac
    if declare -F "$1" >/dev/null; then "$1"; else plays "$1"; fi
}

# Pictures of three-dimensional scenes need a screen, if a pretended one.
# The drivers of such a screen are unloaded before the leak check could name them.
screen=(env QT_QPA_PLATFORM=xcb ASAN_OPTIONS=detect_leaks=0 xvfb-run -a -s "-screen 0 1080x1920x24")
if [ $# -gt 2 ]; then
    display=("${screen[@]}")
    for script in "${@:3}"; do alone "$script"; done
    exit $failed
fi

plays newcomer
# Views that are cached on the device would keep the game from starting once a full disk has damaged them.
[ -z "$(find "$XDG_CACHE_HOME" -name '*.qmlc')" ] || { echo "Views were cached" | tee -a "$faults"; failed=1; }
plays returning
plays modules
for seed in 1 2 3; do aside random $seed; done
for seed in 4 5; do aside random $seed --fault=rough=3; done
for ahead in -7200000 7200000; do aside maintenance $ahead; done
[ -z "${2:-}" ] || display=("${screen[@]}")
plays base
for place in shop base city map; do aside first_player hurry_$place; done # the longest
for place in shop base city map; do
    for trouble in late lost; do
        aside insists $place $trouble
        aside hurries_back $place $trouble
    done
done
aside level_up
for script in attack stronghold land reach; do aside plays $script; done
aside staged
for script in checkpoints house_checkpoints eager eager_house; do aside tutorial $script; done
aside second_hour
aside first_house
for script in quick_taps outside signals ads neighbours map_screens barracks training_ground long_queue matchmaking visit \
    refused_attack bag outlaw pet_fetch objectives profile friends avatar outposts; do aside first_player $script; done
for script in empire empire_join empire_chat; do aside first_player $script; done
aside first_player events
aside first_player gateway
aside land_refused
aside district
aside shop
aside first_player strike_back
for script in thumbs thumbs_battle; do aside first_player $script; done
for script in late_answers silence; do aside first_player $script; done
aside tutorial silent_start
aside random_places 1
aside first_player guides
aside first_player tutorial_steps
aside first_player member
aside first_player dealer
aside first_player city
aside first_player houses
aside first_player wars
aside first_player notices
aside first_player weeks
aside first_player ends
plays great_hall
plays charmory
plays pet_lair
plays eagle_temple
plays back
plays building
plays replay
map
plays map_edge
map_night
plays builder_hut
display=()
plays no_location
no_tiles
damaged_token
no_connection
failed_download
upgrade
for other in "${others[@]}"; do wait "$other" || failed=1; done
cat "$faults" 2>/dev/null || true
exit $failed

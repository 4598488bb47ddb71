#!/usr/bin/env bash
# Plays every road from launch into the game, with the real client against a local game server.
#   tests/start.sh BUILD [FOLDER]     pictures of the screens go to the folder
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
display=()

# plays SCRIPT [--fault=FAULT]... on the device as the run before left it
plays() {
    local script=$1
    shift
    echo "- $script"
    if ! (cd "$pictures" && timeout 400 "$here/../local_server/with_server" "$build" --quiet --world="$work/world" "$@" \
        "${display[@]}" "$build/bin/client" --script "$here/start/$script.txt") >"$work/log" 2>&1; then
        cat "$work/log"
        failed=1
    fi
    grep ' after the start, ' "$work/log" || true
}
forget() { rm -rf "$XDG_DATA_HOME" "$XDG_CACHE_HOME"; }

plays newcomer
plays returning
plays modules
# Pictures of three-dimensional scenes need a screen, if a pretended one.
# The drivers of such a screen are unloaded before the leak check could name them.
[ -z "${2:-}" ] || display=(env QT_QPA_PLATFORM=xcb ASAN_OPTIONS=detect_leaks=0 xvfb-run -a -s "-screen 0 1080x1920x24")
plays base
plays level_up
plays back
plays building
plays replay
plays map
plays map_edge
TZ=Midnight$(date -u +%-H) plays map_night
display=()
plays no_location
plays no_tiles --fault=status=503 --fault=path=tiles/
sed -i 's/"palvoplayerjwt": "[^"]*"/"palvoplayerjwt": "broken"/' "$XDG_DATA_HOME"/*/preferences.json
plays damaged_token
forget
plays no_connection --fault=lost=1000
forget
plays failed_download --fault=cut=1000
plays upgrade --fault=upgrade=1
plays maintenance --fault=downtime=2020-01-01T00:00:00Z/2100-01-01T00:00:00Z
exit $failed

#!/usr/bin/env bash
# Builds the client as phones take it, and lets it draw its first picture in an empty folder.
set -eu
cd "$(dirname "$0")/.."
mkdir -p build-phone/config
echo '{"ApiManifestUrl": "http://127.0.0.1:9/"}' >build-phone/config/config.json
bash cmake/build build-phone -DPHONE=ON -DCONFIG="$PWD/build-phone/config"

client=$PWD/build-phone/bin/client
if { readelf -d "$client" && nm -C "$client"; } | grep -E 'DBus|ClientScript|testing::'; then
    echo "FAILED: phones have none of this"
    exit 1
fi
empty=$(mktemp -d)
trap 'rm -rf "$empty"' EXIT
cd "$empty"
export HOME=$empty XDG_DATA_HOME=$empty XDG_CACHE_HOME=$empty XDG_RUNTIME_DIR=$empty ALSOFT_DRIVERS=null
timeout 60 "$client" --headless --screenshot first.png >log 2>&1 && [ -s first.png ] && exit
tail log
echo "FAILED: the phone's client draws nothing"
exit 1

#!/usr/bin/env bash
# Packs good and faulty content with the bundle tool of a build folder, and looks whether the pictures that the
# game's tables name are there.
set -eu
bundle=$(realpath "$1")/bin/bundle
cd "$(dirname "$0")/../content"
work=$(mktemp -d)
trap 'rm -rf "$work"' EXIT
failed=0
fail() {
    echo "$*"
    failed=1
}

# A bundle survives unpacking and packing, to the byte.
"$bundle" pack tutorial "$work/tutorial.bundle"
"$bundle" extract "$work/tutorial.bundle" "$work/copy"
"$bundle" pack "$work/copy" "$work/copy.bundle"
cmp "$work/tutorial.bundle" "$work/copy.bundle" || fail "Unpacked and packed again, a bundle differs"

# refuses FILE CONTENT PATTERN... packs a folder with a faulty file, which every error must name.
refuses() {
    local file=$1 content=$2 pattern=$3
    rm -rf "$work/faulty" "$work/faulty.bundle"
    mkdir -p "$work/faulty/Text" "$work/faulty/$(dirname "$file")"
    cp tutorial/Text/AssetBundleVersion.json "$work/faulty/Text"
    printf '%s' "$content" >"$work/faulty/$file"
    "$bundle" pack "$work/faulty" "$work/faulty.bundle" 2>"$work/errors" && fail "$file was packed: $content"
    grep -q "$file.*$pattern" "$work/errors" || fail "$file: \"$pattern\" is not in: $(cat "$work/errors")"
    [ ! -e "$work/faulty.bundle" ] || fail "$file: a bundle was written"
}
refuses Sprite/a.png "not a picture" "broken picture"
refuses Sprite/a.svg "<svg viewBox='0 0 1 1'><path></svg>" "no XML"
refuses Sound/a.ogg "not a sound" "no Ogg Vorbis"
refuses Script/a.txt "x" "unknown asset type"
refuses Document/a.exe "x" "no file for"
refuses Template/a.json "{" "parse error"
refuses SoundTable/a.json '{"Type": "SoundsUnit", "HurtSounds": ["Ouch"]}' "missing: Ouch"
refuses Text/AssetBundleVersion.json '{"AssetBundleVersion": "new"}' "no AssetBundleVersion"
refuses strings/a.txt $'Gold = Gold\ngold = More gold' "stands in .*a.txt:1 too"
refuses strings/a.txt 'Gold = {{Golld}}' "no text {{Golld}}"
refuses strings/a.txt $'A = {{B}}\nB = {{A}}' "refers to itself"
refuses strings/a.txt 'Gold = C:\Gold' "backslash"
refuses strings/a.txt 'Gold' "no form like"

grep -oE '"[a-zA-Z-]+/[^"]+"' sprites/tables.json | tr -d '"' | sort -u | while read -r address; do
    ls "sprites/$address".* >/dev/null 2>&1 || echo "There is no picture $address: run content/make/sprites"
done | grep . && failed=1
exit $failed

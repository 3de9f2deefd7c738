#!/usr/bin/env bash
# Plays the plays of tests/plays side by side through the release build, all or those named, and names those that
# fail. Their pictures and logs go to build/plays.
. "$(dirname "$0")/build.sh"
build_quietly play keldmoor
mkdir -p "$root/build/plays"
cd "$root/build/plays"
[ $# -gt 0 ] || set -- $(basename -s .play "$root"/tests/plays/*.play)

play_one() {
	if "$root/build/play/keldmoor" --headless --play "$root/tests/plays/$1.play" >"$1.out" 2>"$1.log"; then
		echo "passed: $1"
	else
		echo "FAILED: $1"$'\n'"$(cat "$1.out"; tail -n 20 "$1.log")"
		return 1
	fi
}
export root
export -f play_one
printf '%s\n' "$@" | xargs -P "${JOBS:-$(nproc)}" -I{} bash -c 'play_one {}'

#!/usr/bin/env bash
# Lets the test player play the whole game in the release build: each free role, and once offline, side by side.
. "$(dirname "$0")/build.sh"
build_quietly play voyage
mkdir -p "$root/build/voyages"
cd "$root/build/voyages"

running=()
for options in "--role 1 --seed 1" "--role 2 --seed 2" "--role 1 --seed 3 --offline"; do
	log=voyage${options//[ -]/}.log
	"$root/build/play/voyage" $options "$@" >"$log" 2>&1 &
	running+=("$! $log")
done
failed=0
for voyage in "${running[@]}"; do
	wait "${voyage% *}" || failed=1
	echo "-- ${voyage#* }"
	cat "${voyage#* }"
done
exit $failed

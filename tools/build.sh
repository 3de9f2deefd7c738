# Shared by play, test and bench: installs what is missing and builds.
# usage: . tools/build.sh; build KIND TARGET...
# KIND: play (optimised), test (with the sanitizers) or quick (neither: it compiles fastest)

set -euo pipefail
root=$(cd "$(dirname "${BASH_SOURCE[0]}")/.." && pwd)

install_packages() {
	local package missing=()
	while read -r package; do
		dpkg-query -W -f='${Status}' "$package" 2>/dev/null | grep -q 'ok installed' || missing+=("$package")
	done <"$root/tools/packages.txt"
	[ ${#missing[@]} -gt 0 ] || return 0
	echo "Installing: ${missing[*]}"
	local as=()
	[ "$(id -u)" = 0 ] || as=(sudo)
	"${as[@]}" apt-get update -qq
	"${as[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends "${missing[@]}" \
		>/dev/null
}

# Two builds in one checkout would spoil each other, so the second waits. What is started afterwards holds no lock.
build() {
	mkdir -p "$root/build"
	{
		flock --nonblock 9 || { echo "Waiting for another build of this checkout" >&2; flock 9; }
		build_alone "$@"
	} 9>"$root/build/lock"
}

build_alone() {
	local kind=$1 options=(-DCMAKE_BUILD_TYPE=Release)
	shift
	[ "$kind" != test ] || options=(-DSANITIZE=ON)
	[ "$kind" != quick ] || options=(-DQUICK=ON -DCMAKE_CXX_FLAGS=-O2)
	install_packages
	export CCACHE_BASEDIR=$root CCACHE_NOHASHDIR=1 CCACHE_DEPEND=1
	export CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime
	local folder=$root/build/$kind
	# Configured once; from then on ninja does it again by itself when something asks for it.
	if [ ! -f "$folder/build.ninja" ]; then
		cmake -S "$root" -B "$folder" -G Ninja -DCMAKE_CXX_COMPILER=clang++-19 \
			-DCMAKE_CXX_COMPILER_LAUNCHER=ccache "${options[@]}" >"$folder.log" 2>&1 ||
			{ cat "$folder.log" >&2; return 1; }
	fi
	ninja -C "$folder" ${JOBS:+-j "$JOBS"} "$@"
}

# The same with one line of progress while there is something to do, and the compiler's words only when it fails.
build_quietly() {
	local log=$root/build/$1-build.log
	mkdir -p "$root/build"
	install_packages >&2
	build "$@" 2>&1 | tee "$log" | show_progress >&2 || { tail -n 60 "$log" >&2; return 1; }
}

show_progress() {
	local line percent minutes begun=$SECONDS shown=-1
	while read -r line; do
		[[ $line != "Waiting for"* ]] || echo "$line"
		[[ $line =~ ^\[([1-9][0-9]*)/([0-9]+)\] ]] || continue
		percent=$((100 * BASH_REMATCH[1] / BASH_REMATCH[2]))
		if [ -t 1 ]; then
			minutes=$(((SECONDS - begun) * (100 - percent) / (percent + 1) / 60 + 1))
			printf '\rBuilding Keldmoor: %d %%, %d min left\033[K' "$percent" "$minutes"
		elif [ "$shown" -lt 0 ]; then
			printf 'Building Keldmoor…'
		fi
		shown=$percent
	done
	[ "$shown" -lt 0 ] || echo
}

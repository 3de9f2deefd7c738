#pragma once

/// The scenes that a map's screen shows: mostly a single one, and on the volcanic island nine.
struct SceneRange {
	int first = 0, last = 0;

	constexpr SceneRange() = default;
	constexpr SceneRange(int scene) : first(scene), last(scene) {}
	constexpr SceneRange(int first, int last) : first(first), last(last) {}
	constexpr bool Has(int scene) const { return scene >= first && scene <= last; }
};

#pragma once

#include "engine/base/Geometry.h"
#include "engine/base/Texts.h"

#include <compare>
#include <limits>
#include <string>

/// A cell of a grid map: column and row.
struct Coordinate {
	int x = 0, y = 0;

	static const Coordinate zero, none; ///< `none` is no cell of any map

	bool operator==(const Coordinate &) const = default;
	auto operator<=>(const Coordinate &) const = default;
	Vec3 ToVector3() const { return {float(x), float(y), 0}; }
	std::string ToString() const { return Format("x: {0}, y: {1}", x, y); }

	/// As saves keep it: "3_4".
	std::string Text() const { return Format("{0}_{1}", x, y); }
	static Coordinate Read(std::string_view text);
};

inline constexpr Coordinate Coordinate::zero{},
    Coordinate::none{std::numeric_limits<int>::max(), std::numeric_limits<int>::max()};

inline Coordinate Coordinate::Read(std::string_view text) {
	auto parts = Split(text, "_");
	return parts.size() < 2 ? Coordinate() : Coordinate{ToInt(parts[0]), ToInt(parts[1])};
}

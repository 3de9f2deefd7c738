#pragma once

#include "game/save/Saved.h"

/// A list of records. Rules and screens may keep hold of one while the list changes around it; none is null.
template<class T> using Records = std::vector<std::shared_ptr<T>>;

/// Records under a text, mostly an id in decimal.
template<class T> using RecordMap = OrderedMap<std::string, std::shared_ptr<T>>;

/// Counts or levels under a text, mostly an id in decimal.
using Counts = OrderedMap<std::string, int>;

/// A point of a picture, in pixels.
struct PicturePoint {
	int X = 0, Y = 0;

	SAVED(X, Y)
};

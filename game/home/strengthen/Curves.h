#pragma once

#include "game/config/CSVRecord.h"

/// Values that grow with a level, as three parallel columns of a table give them: a × level² + b × level + c.
struct Curves {
	CSV::Floats a, b, c;

	float At(int entry, int level) const {
		auto x = float(level);
		return a[entry] * (x * x) + b[entry] * x + c[entry];
	}
	/// For what is not there before level 1.
	float FromFirst(int entry, int level) const { return level < 1 ? 0 : At(entry, level); }
};

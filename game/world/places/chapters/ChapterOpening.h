#pragma once

#include "game/items/costs/Costs.h"

#include <optional>

namespace CSV {
class instance_chapter_def;
}

/// What it takes to open a chapter, and the opening itself.
class ChapterOpening {
public:
	static constexpr int MostConditions = 4;

	struct Condition {
		std::string desc, progress; ///< both empty for a kind that is unknown
		bool isMet = true;
	};
	/// Scenes to pass first, then the special ones as far as there is room.
	static std::vector<Condition> Conditions(const CSV::instance_chapter_def &chapter);
	/// It is only looked at, never taken.
	static std::optional<Cost> Material(const CSV::instance_chapter_def &chapter);
	/// World seconds; below 1 when the time has come.
	static int64_t TimeLeft(const CSV::instance_chapter_def &chapter);

	/// In the bag, or among the clues that were found.
	static bool HasSeaChart();

	static int Next();
	static void OpenNext();
};

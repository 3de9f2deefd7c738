#pragma once

#include "game/items/PropInfo.h"

class MapWidgetNature;

namespace ThreeConsumerGames {

/// How far the player is with the levels of the triple-tile game, and what they give. Levels with consecutive ids
/// follow each other.
class TileLevels {
public:
	static bool Exists(int level);
	/// What winning it gives: the first time one thing, and then another, or nothing more.
	struct Reward {
		Records<PropInfo> items; ///< rolled
		bool isTaken = false;    ///< these were for the first time, which is over
	};
	static Reward RewardOf(int level);

	/// A level that the player chose was won in so many seconds: gives its reward, and opens the next one.
	static Reward Win(int level, int seconds);
	/// The same for one of a map element, which is used up with its last level.
	static Reward Win(int level, int seconds, MapWidgetNature &widget);
	/// For somebody who gives rewards of his own.
	static void NoteWin(int level, int seconds);

	/// Whether another level of that element follows.
	static bool HasNext(int level, const MapWidgetNature &widget);
	static void NoteEntry(int level);

private:
	static Reward Give(int level, int seconds);
};

} // namespace ThreeConsumerGames

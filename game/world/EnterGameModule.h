#pragma once

/// Entering a saved or a new game.
class EnterGameModule {
public:
	/// The game has been loaded: puts right what older versions left, and opens the screen of the hero's map.
	static void ContinueGame(bool isGetRankList) {}
};

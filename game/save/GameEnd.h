#pragma once

/// What the game that is being played leaves in memory and not in its save: windows that wait for their turn, red
/// points, caches. Whoever holds such a thing says beside it how to forget it, and neither the next hero nor another save
/// finds it:
///
///     static const GameEnd forgetWindows([] { PopupWindowManager::Instance->Forget(); });
///
/// `PlayerData::Clear` runs all of them, in no order.
struct GameEnd {
	explicit GameEnd(void (*forget)());
	static void ForgetAll();

	/// Another number for each game of a run: what began in one can tell whether that has ended meanwhile.
	static int Ended();
};

#pragma once

#include "engine/scene/Task.h"

#include <string>

/// What the player should be told once after entering a game, one notice after the other and only when nothing else is
/// on the screen. The main screen runs it when it opens.
class EntryNotices {
public:
	static Task PopupWindow();
	/// A message that waits for its turn.
	static void Tell(std::string text);
	/// What happened while he was away.
	static void ShowOfflinePanel();
	/// Whether the game stands still while its window is out of sight. Nobody starves at the title, where something may
	/// be on its way, and the Summit's battles would be lost.
	static bool MayWait();
	/// The device slept for so long with the game open, or the window was out of sight. The game goes on where it was,
	/// at another date, and tells what happened meanwhile.
	static void WakeUp(double seconds);
	/// Which pets were moved to the warehouse because the pet house was full.
	static void ShowWarehouseHint();
};

#pragma once

/// The hearts: food of which the hero can eat one of each colour a day.
class HeartFood {
public:
	static bool Is(int Type, int ID);
	static bool WasEatenToday(int ID);
	/// Whether the hero lacks any of the health, vigour or food for which that colour is eaten.
	static bool IsNeeded(int ID);
	static void NoteEaten(int ID);
};

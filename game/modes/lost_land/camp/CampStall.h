#pragma once

/// What the camp exchanges. It has something else each day and for each exploration; the limits of its goods hold for
/// the whole game. Part of LostLandModule.
class CampStall {
public:
	/// Draws a new offer when the present one is a day old, or belongs to another exploration.
	static void UpdateShop();
	/// How many of a good the player can still have; -1 for any number.
	static int GetShopMaxNum(int good);
	/// Exchanges so many; false, and nothing changed, when something is missing or there are not that many.
	static bool Exchange(int good, int count);
};

#pragma once

#include "game/save/Saved.h"

#include <string>

namespace SpringFestival {

/// The kumquat tree of New Year. Each fifth level it drops something, or adds to what a hero is able to do.
class KumquatData {
public:
	static constexpr int MaxLv = 30; ///< from here on it looks the same
	static constexpr int MaxDropAttribTimes = 14;

	int Lv = 0, Exp = 0;
	std::vector<int> DropRecords; ///< rows of kumquat_drop_def

	SAVED(Lv, Exp, DropRecords)

	int NeedExp() const; ///< to the next level
	/// Gives it one helping of manure. False when there is none.
	bool AddExp();
	int GetDropAttribTimes() const;
	/// What the present game's tree adds to a hero's attribute.
	static int AttribAdd(int AttribID);
	void Reset();

	/// What a drop is called, with its count.
	static std::string DropName(int drop);

private:
	void ToDrop();
	int Sum(int AttribID) const;
};

} // namespace SpringFestival

#pragma once

#include "game/items/Items.h"
#include "game/items/PropInfo.h"

#include <functional>

namespace Dead {

/// A box with a part of what a hero carried when he died.
struct InheritanceData {
	double DeadTime = 0; ///< of the game's clock
	Records<PropInfo> InheritancePropInfos;

	SAVED(DeadTime, InheritancePropInfos)

	InheritanceData() = default;
	/// Which part of everything a box would get: half, and less later in the game.
	static double Share();
	/// Fills the box from the backpack.
	explicit InheritanceData(double deadTime);
	/// Moves that share of each stack out of the list, and of equal pieces of equipment every second one.
	void ToDrop(Records<PropInfo> &list, double share);
	/// Whether anything of the backpack would lie in one. A last `paid` does not count: it may be what is given for it.
	static bool HoldsAnything(ItemKind paid);
};

/// The boxes that wait to be claimed. When a hero is given up, the next one finds them.
class Inheritance {
public:
	bool IsEnable = true; ///< in the first hundred days there is no other way back than a potion
	bool IsUseADRelive = true;
	int MaxInheritanceCount = 5;    ///< places for boxes
	int UnlockInheritanceCount = 2; ///< those that are open
	Records<InheritanceData> inheritanceDatas;

	SAVED(IsEnable, IsUseADRelive, MaxInheritanceCount, UnlockInheritanceCount,
	      (inheritanceDatas, Key("InheritanceDatas")))
	void Loaded();

	bool isHeir = false; ///< boxes of the device are among these

	bool HasFreeInheritanceBox() const { return int(inheritanceDatas.size()) < UnlockInheritanceCount; }
	void AddInheritanceData(std::shared_ptr<InheritanceData> box);
	/// The old box is gone with all that is in it.
	void ReplaceInheritanceData(int index, std::shared_ptr<InheritanceData> box);
	/// Gives the player that share of each stack in the box, rounded up. The rest is lost.
	void GetInheritance(std::shared_ptr<InheritanceData> box, float factor);

	/// Leaves the boxes of the game that is given up with the device, whose file is to be saved then. The next game that
	/// is entered has them, and the device keeps them until that game is saved.
	void PassOn() const;
	void TakeOver();
	/// The present game is being saved, so the device gives them up. Calling what comes back undoes that, for a save
	/// that could not be written.
	static std::function<void()> HandOver();

private:
	/// And never fewer than there are boxes: two heroes may have left some, and none of them lies behind a lock.
	void OpenPlaces(int atLeast);
};

} // namespace Dead

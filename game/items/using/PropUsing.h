#pragma once

#include "game/items/OperationPlace.h"
#include "game/items/PropInfo.h"

struct UsePropData;

/// Using items: chests open, food feeds, equipment is put on. Whoever calls takes the used items away. Part of
/// PropModule.
class PropUsing {
public:
	/// False when nothing happened and the items are to stay. A chest that turns out to be empty was used.
	static bool UseProp(const PropInfo &prop, int num, OperationPlace operationPlace);
	static bool UseBox2(int type, int ID, int num);
	static bool UseFood(int type, int ID, int num);
	static bool UseDrug(int type, int ID, int num);

	/// Food that strengthens the hero for good: he eats `LimitedUses` of each in a real day.
	static bool IsLimited(int type, int id);
	static constexpr int LimitedUses = 10;
	/// How often an item was used today; for food that is limited.
	static void AddPropData(int propType, int propID, int propNum);
	static UsePropData *GetPropData(int propType, int propID); ///< null when it was never used

	/// Whether food or medicine would do anything for the hero as he is now: for bags in which one tap uses it up. Who
	/// is asked first may also eat for the pleasure of it, or because a task wants that.
	static bool IsOfUse(int type, int id);
	/// How many of `num` it makes sense to use at once.
	static int GetUsePropMaxNum(int type, int ID, int num);
	/// How many until the value is full; -1 when the item does not change it.
	static int GetPropAttribCanUseNum(int AddNum, double AttribNowNum, double AttribMaxNum);

	/// What as many pieces of food or medicine do, as one line.
	static std::string GetPropEffectDesc(int type, int ID, int num);
	static std::string SetDescColor(int num, std::string Desc);
};

#pragma once

#include "game/save/Records.h"

#include <string>

struct PropInfo;

/// The tools that the events of an expedition take, worn or from its bag, and how they wear out. Part of OutMapUtil.
class EventTools {
public:
	/// The type of equipment that an event is worked with; 0 for none.
	static int GetEquipType(int EventID);
	static std::string GetUseEquipName(int EventID);
	static bool EquipIsSatisfy(const PropInfo &prop, int EventID) { return true; }

	/// Of all pieces with which the event can be worked.
	static int GetAllEquipDurable(int EventID);
	/// Which tool the event takes, and in what shape: "Needs at least 20 durability on the sickle (15/20)".
	static std::string NeedText(int EventID);
	/// Tells the player which tool he lacks for the event, or that his own is too worn.
	static void TellMissing(int EventID);
	/// Wears out that share of what the whole event takes. One worn out piece follows the other, for as long as there
	/// are any.
	static void PropConsume(int EventID, float para);
	/// Wears weapon and gloves after a fight.
	static void DurabilityConsumption();
};

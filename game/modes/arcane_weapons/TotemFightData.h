#pragma once

#include "game/modes/arcane_weapons/EntryData.h"
#include "game/save/Records.h"

#include <map>

namespace Entry {

struct ArcaneWeapon;

/// One weapon as it goes into a fight.
struct Totem {
	int id = 0; ///< row of addition_attribute_equipment_def
	float para = 0;
	std::vector<EntryData> entryDatas;
};

/// The totems that one side brings to a formation fight.
struct TotemFightData {
	std::vector<Totem> wearFightTotems;
	std::map<int, int> fivePhasesTypeCount; ///< how many of each element
	std::vector<int> TriggerAiois;          ///< rows of Wuxing_def whose elements are all worn
	float AtkAdd = 0, DefAdd = 0;           ///< what its elements gain against those of the other side
	std::vector<EntryData> skillEntries;

	/// From the weapons in the slots, null where one is empty.
	void Init(const Records<ArcaneWeapon> &wearArcaneWeapons);
	/// From what GetSaveData gave; an empty text changes nothing, and what names no weapon is left out.
	void Init(const std::string &msg);
	/// "7,0,12_250_3.5#15_800_2|9,0,31_10000_4"; empty when no totem is worn.
	std::string GetSaveData() const;

	/// The first of its combinations with that effect_type, or 0.
	int AioisEffectIsTrigger(int effectID) const;
	/// What its abilities add to an attribute this time: a number (isPercent 0) or percent (1).
	float GetAddAttrib(int attrib, int isPercent) const;
	/// Of that element; 0 is for any.
	bool IsHaveTotem(int fivePhasesType) const;
	/// The abilities that give a skill.
	const std::vector<EntryData> &GetSkillEntryData() const { return skillEntries; }

private:
	void Count();
};

} // namespace Entry

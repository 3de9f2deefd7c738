#pragma once

#include "game/save/Records.h"

namespace CSV {
class addition_attribute_effect_def;
}

namespace Entry {

struct ArcaneWeapon;

/// One ability of an arcane weapon.
struct EntryData {
	float value = 0; ///< its strength
	const CSV::addition_attribute_effect_def *data = nullptr;
};

/// The totems that one side brings to a formation fight.
struct TotemFightData {
	std::vector<int> TriggerAiois; ///< rows of Wuxing_def whose elements are all worn
	float AtkAdd = 0, DefAdd = 0;  ///< what its elements gain against those of the other side
	std::vector<EntryData> skillEntries;
	std::string saveText;

	/// From the weapons in the slots, null where one is empty.
	void Init(const Records<ArcaneWeapon> &wearArcaneWeapons);
	/// From what GetSaveData gave; an empty text changes nothing.
	void Init(const std::string &msg);
	/// Empty when no totem is worn.
	std::string GetSaveData() const { return saveText; }

	/// The first of its combinations with that effect_type, or 0.
	int AioisEffectIsTrigger(int effectID) const;
	/// The abilities that give a skill.
	const std::vector<EntryData> &GetSkillEntryData() const { return skillEntries; }
};

} // namespace Entry

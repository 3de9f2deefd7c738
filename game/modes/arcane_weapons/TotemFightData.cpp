/*
 * Holds the weapons one side brings into a fight and answers what they add. Both Init functions
 * rebuild the list and end with Count, which derives the elements, the combinations and the skill
 * entries from it; several queries rely on these results, so a change to the list alone leaves
 * them stale. GetSaveData writes the text that the second Init reads back.
 */
#include "game/modes/arcane_weapons/TotemFightData.h"

#include "engine/base/Texts.h"
#include "game/modes/arcane_weapons/ArcaneWeapon.h"
#include "tables/Wuxing_def.h"
#include "tables/addition_attribute_effect_def.h"
#include "tables/addition_attribute_equipment_def.h"

#include <algorithm>

namespace Entry {

using WeaponRow = CSV::addition_attribute_equipment_def;

void TotemFightData::Init(const Records<ArcaneWeapon> &wearArcaneWeapons) {
	wearFightTotems.clear();
	for (auto &weapon : wearArcaneWeapons) {
		// Count looks each row up again without a test, so a weapon lacking one must not get in.
		if (!weapon || !weapon->Row()) continue;
		Totem &totem = wearFightTotems.emplace_back(Totem{.id = weapon->id});
		for (auto &entry : weapon->Entries()) totem.entryDatas.push_back(*entry);
	}
	Count();
}

void TotemFightData::Init(const std::string &msg) {
	constexpr size_t Most = 5, MostEntries = 8;
	if (msg.empty()) return;
	wearFightTotems.clear();
	for (const std::string &record : Split(msg, "|")) {
		auto parts = Split(record, ",");
		if (parts.size() < 3 || !WeaponRow::Find(ToInt(parts[0])) || wearFightTotems.size() == Most) continue;
		Totem &totem = wearFightTotems.emplace_back(Totem{.id = ToInt(parts[0]), .para = ToFloat(parts[1])});
		for (const std::string &text : Split(parts[2], "#")) {
			EntryData entry;
			entry.LoadFightData(text);
			// An entry with an unknown id has no data, which Count and GetAddAttrib would
			// dereference.
			if (entry.data && totem.entryDatas.size() < MostEntries) totem.entryDatas.push_back(entry);
		}
	}
	Count();
}

std::string TotemFightData::GetSaveData() const {
	std::vector<std::string> records;
	for (const Totem &totem : wearFightTotems) {
		std::vector<std::string> entries;
		for (const EntryData &entry : totem.entryDatas) entries.push_back(entry.SaveFightData());
		// The parts are read back by position, so their order and the separators must match Init.
		records.push_back(AsText(totem.id) + "," + AsText(totem.para) + "," + Join(entries, "#"));
	}
	return Join(records, "|");
}

/// Its elements, the combinations that these make, and the skills.
void TotemFightData::Count() {
	constexpr int Legendary = 5, Skill = 3;
	fivePhasesTypeCount.clear(), TriggerAiois.clear(), skillEntries.clear();
	// Anything that sets these has to do so after Init.
	AtkAdd = DefAdd = 0;
	for (const Totem &totem : wearFightTotems) {
		fivePhasesTypeCount[WeaponRow::Find(totem.id)->wuxing()]++;
		for (const EntryData &entry : totem.entryDatas)
			if (entry.data->type() == Fight && entry.data->effect_type() == Skill) skillEntries.push_back(entry);
	}
	// One totem of the element at grade 5 is enough; lower grades count in fivePhasesTypeCount but
	// complete no combination.
	auto has = [this](int element) {
		return std::ranges::any_of(wearFightTotems, [element](const Totem &totem) {
			auto *row = WeaponRow::Find(totem.id);
			return row->wuxing() == element && row->grade() == Legendary;
		});
	};
	for (const CSV::Wuxing_def &row : CSV::Wuxing_def::ms_table)
		if (std::ranges::all_of(row.group(), has)) TriggerAiois.push_back(row.id());
}

// Chance is drawn afresh on each call, so two calls can differ. Happens stands last in the
// condition, so only entries that match use up a random number. Two sure matches of 3 and 2 give
// 5.
float TotemFightData::GetAddAttrib(int attrib, int isPercent) const {
	constexpr int Attribute = 2;
	float sum = 0;
	for (const Totem &totem : wearFightTotems)
		for (const EntryData &entry : totem.entryDatas)
			if (entry.data->type() == Fight && entry.EffectIsSame(Attribute, attrib) &&
			    entry.data->is_percent() == isPercent && entry.Happens())
				sum += entry.value;
	return sum;
}

bool TotemFightData::IsHaveTotem(int fivePhasesType) const {
	return fivePhasesType ? fivePhasesTypeCount.contains(fivePhasesType) : !wearFightTotems.empty();
}

int TotemFightData::AioisEffectIsTrigger(int effectID) const {
	for (int id : TriggerAiois)
		if (auto *combination = CSV::Wuxing_def::Find(id); combination && combination->effect_type() == effectID)
			return id;
	return 0;
}

} // namespace Entry

/*
 * Draws new abilities at random from the table rows and keeps the player's own by code. The three
 * ways to create one differ only in how they pick a row; Draw then settles value and chance. What
 * they return is not stored until AddEntry takes it, and it may be null, which AddEntry does not
 * accept.
 */
#include "game/modes/arcane_weapons/EntryWarehouse.h"

#include "engine/base/Report.h"
#include "engine/base/Texts.h"
#include "game/app/RandomUtil.h"
#include "tables/addition_attribute_effect_def.h"

#include <cmath>

static const Entry::EntryWarehouse::Key entriesKey("EntryWarehouse");

namespace Entry {

using EffectRow = CSV::addition_attribute_effect_def;

/// Within the row's bounds; a number that would do nothing is drawn again a few times.
static EntryWarehouse::Ability Draw(const EffectRow &row) {
	constexpr float Least = 0.1f;
	constexpr int Patience = 100;
	float value = 0;
	// Starting from 0 forces a first draw. Truncation turns 0.7 into 0, which counts as doing
	// nothing and is drawn again, up to 100 draws in all.
	for (int i = 0; i < Patience && std::abs(value) < Least; i++) {
		value = RandomUtil::Range(row.effect_num_min(), row.effect_num_max());
		if (row.round_result() == 1) value = std::trunc(value);
	}
	// At least 1, because Happens never succeeds at 0.
	int chance = std::max(RandomUtil::Range(row.trigger_probability_min(), row.trigger_probability_max()), 1);
	if (std::abs(value) < Least) {
		ReportOnce(Format("addition_attribute_effect_def {0} allows no value", row.id()));
		return nullptr;
	}
	auto entry = std::make_shared<EntryData>(
	    EntryData{.code = Random::Uuid4(), .id = row.id(), .probability = float(chance), .value = value});
	entry->Loaded();
	return entry;
}

EntryWarehouse::Ability EntryWarehouse::preCreateEntry(int id) {
	auto *row = EffectRow::Get(id);
	return row ? Draw(*row) : nullptr;
}

EntryWarehouse::Ability EntryWarehouse::preCreateEntry(int type, int level) {
	std::vector<const EffectRow *> fitting;
	// For level 3 the rows of grades 3 and 2 go into one pool, from which a single draw picks.
	for (const EffectRow &row : EffectRow::ms_table)
		if (row.type() == type && (row.grade() == level || row.grade() == level - 1)) fitting.push_back(&row);
	if (!fitting.empty()) return Draw(*fitting[RandomUtil::Range(0, int(fitting.size()))]);
	ReportOnce(Format("No ability for weapons of type {0} at grade {1}", type, level));
	return nullptr;
}

EntryWarehouse::Ability EntryWarehouse::Inherited(const std::string &effect, int level) {
	for (const EffectRow &row : EffectRow::ms_table)
		if (row.grade() == level && EntryData{.data = &row}.EffectString() == effect) return Draw(row);
	return nullptr;
}

std::string EntryWarehouse::AddEntry(const Ability &entry) {
	// Grows even when the call changes nothing in the end, so an equal number means that no
	// ability was added or removed in between.
	changes++;
	warehouse.Add(entry->code, entry);
	return entry->code;
}

bool EntryWarehouse::RemoveEntry(const std::string &code) {
	changes++;
	return warehouse.Erase(code);
}

EntryWarehouse::Ability EntryWarehouse::GetEntry(const std::string &code) const {
	auto *entry = warehouse.Find(code);
	return entry ? *entry : nullptr;
}

std::vector<std::string> EntryWarehouse::GetAllEntryCode() const {
	std::vector<std::string> codes;
	for (auto &[code, entry] : warehouse) codes.push_back(code);
	return codes;
}

} // namespace Entry

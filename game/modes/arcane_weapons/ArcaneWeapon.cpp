/*
 * Builds arcane weapons and changes their abilities. A weapon holds only its id, which leads to
 * its table row, and the codes of its abilities; the abilities themselves lie in
 * EntryWarehouse::Instance. Make and AddEntry fill free places through Roll. Rebuilding takes two
 * steps: preReBuildEntry proposes a set without touching the weapon, and ReplaceEntry puts a set
 * in place of the old one.
 */
#include "game/modes/arcane_weapons/ArcaneWeapon.h"

#include "engine/base/Texts.h"
#include "game/app/RandomUtil.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "tables/addition_attribute_effect_def.h"
#include "tables/addition_attribute_equipment_def.h"

#include <algorithm>

namespace Entry {

std::shared_ptr<ArcaneWeapon> ArcaneWeapon::Make(int id) { return Make(id, {}); }

std::shared_ptr<ArcaneWeapon> ArcaneWeapon::Make(int id, const std::vector<std::string> &effects) {
	if (!CSV::addition_attribute_equipment_def::Get(id)) return nullptr;
	auto weapon = std::make_shared<ArcaneWeapon>(ArcaneWeapon{.code = Random::Uuid4(), .id = id});
	// Inherited abilities take places first, up to the limit, and AddEntry rolls the rest. With a
	// limit of 3 and one inherited, two are rolled. An effect that yields no ability uses up no
	// place.
	for (auto &effect : effects)
		if (int(weapon->entryCodes.size()) < weapon->EntryLimit())
			if (auto entry = EntryWarehouse::Inherited(effect, weapon->Grade()))
				weapon->entryCodes.push_back(EntryWarehouse::Instance->AddEntry(entry));
	weapon->AddEntry();
	return weapon;
}

const CSV::addition_attribute_equipment_def *ArcaneWeapon::Row() const {
	return CSV::addition_attribute_equipment_def::Find(id);
}
int ArcaneWeapon::Grade() const { return Row() ? Row()->grade() : 0; }
int ArcaneWeapon::Type() const { return Row() ? Row()->type() : 0; }
int ArcaneWeapon::FivePhases() const { return Row() ? Row()->wuxing() : 0; }
int ArcaneWeapon::EntryLimit() const { return Row() ? Row()->effect_num_max() : 0; }
std::string ArcaneWeapon::Name() const { return Row() ? DescFormat::GetDesc(Row()->name()) : ""; }
const Sprite *ArcaneWeapon::GetSprte() const { return LoadSprite::GetArcaneWeaponIcon(id); }

// New abilities

/// One that this kind can have; some of them are a grade better.
EntryWarehouse::Ability ArcaneWeapon::Roll() const {
	constexpr int Certain = 10000;
	// Needs a row. AddEntry and preReBuildEntry call this only if EntryLimit() is above 0, which
	// it is not without a row.
	auto &row = *Row();
	// The comparison adds 0 or 1. The probability is in ten-thousandths: with 2500, about a
	// quarter of the rolls for grade 3 look for grade 4.
	int level = row.grade() + (RandomUtil::Range(0, Certain) < row.synthesis_more_grade_probability());
	CSV::Ints ids = row.effect_id();
	// A single id is a fixed ability, whatever level was rolled.
	if (ids.size() == 1 && ids[0]) return EntryWarehouse::preCreateEntry(ids[0]);
	std::vector<int> pool;
	for (int one : ids)
		if (auto *effect = CSV::addition_attribute_effect_def::Find(one); effect && effect->grade() == level)
			pool.push_back(one);
	// If no listed effect has the level, the whole list is open. With an empty list or a lone 0,
	// type and level decide instead.
	if (pool.empty() && ids.size() > 1) pool.assign(ids.begin(), ids.end());
	if (pool.empty()) return EntryWarehouse::preCreateEntry(row.type(), level);
	return EntryWarehouse::preCreateEntry(pool[size_t(RandomUtil::Range(0, int(pool.size())))]);
}

void ArcaneWeapon::AddEntry() {
	// Counted once at the start, so a roll that gives nothing leaves a place free instead of being
	// repeated without end.
	for (int missing = EntryLimit() - int(entryCodes.size()); missing > 0; missing--)
		if (auto entry = Roll()) entryCodes.push_back(EntryWarehouse::Instance->AddEntry(entry));
}

std::vector<EntryWarehouse::Ability> ArcaneWeapon::preReBuildEntry() const {
	// Locked abilities come first, and new ones fill up to the limit. The new ones are not in the
	// warehouse until ReplaceEntry adds them.
	std::vector<EntryWarehouse::Ability> entries;
	for (auto &entry : Entries())
		if (entry->isLock) entries.push_back(entry);
	for (int missing = EntryLimit() - int(entries.size()); missing > 0; missing--)
		if (auto entry = Roll()) entries.push_back(entry);
	return entries;
}

void ArcaneWeapon::ReplaceEntry(std::vector<EntryWarehouse::Ability> entries) {
	// Those that stay may have been unlocked since they were read from a file.
	for (auto &entry : entries)
		if (auto own = EntryWarehouse::Instance->GetEntry(entry->code)) entry = own;
	// Only after the lookup above, which would no longer find the abilities that stay. They are
	// removed with the others and added again below.
	for (auto &old : entryCodes) EntryWarehouse::Instance->RemoveEntry(old);
	entryCodes.clear();
	for (auto &entry : entries) entryCodes.push_back(EntryWarehouse::Instance->AddEntry(entry));
}

Costs ArcaneWeapon::GetRefinedMaterial() const {
	if (!Row()) return {};
	return Costs::Of(Row()->refining_consume_type(), Row()->refining_consume_id(), Row()->refining_consume_num());
}

Costs ArcaneWeapon::Yield() const {
	if (!Row()) return {};
	return Costs::Of(Row()->decompose_to_obtain_type(), Row()->decompose_to_obtain_id(),
	                 Row()->decompose_to_obtain_num());
}

// Its abilities

std::vector<EntryWarehouse::Ability> ArcaneWeapon::Entries() const {
	// Codes without an ability, or whose ability has no data, are passed over, so this can be
	// shorter than entryCodes. AddEntry counts codes, while preReBuildEntry counts what is
	// returned here.
	std::vector<EntryWarehouse::Ability> entries;
	for (auto &one : entryCodes)
		if (auto entry = EntryWarehouse::Instance->GetEntry(one); entry && entry->data) entries.push_back(entry);
	return entries;
}

int ArcaneWeapon::LockedEntries() const {
	return int(std::ranges::count_if(Entries(), [](auto &entry) { return entry->isLock; }));
}

bool ArcaneWeapon::HasEffectEntry(int type, int param) const {
	return std::ranges::any_of(Entries(), [=](auto &entry) { return entry->EffectIsSame(type, param); });
}

std::vector<std::string> ArcaneWeapon::EffectDescStatistics() const {
	std::vector<std::string> lines;
	for (auto &entry : Entries()) lines.push_back(entry->EffectDesc());
	return lines;
}

// Goes through Entries() in the same order as EffectDescStatistics, so equal positions in both
// lists mean the same ability.
std::vector<std::string> ArcaneWeapon::EffectDescStatisticsNoColor() const {
	std::vector<std::string> lines;
	for (auto &entry : Entries()) lines.push_back(entry->EffectDescNoColor());
	return lines;
}

} // namespace Entry

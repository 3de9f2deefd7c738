#include "game/modes/forever_equipment/AttributeBonus.h"

#include "engine/base/Global.h"
#include "engine/base/Texts.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/home/invasion/rules/InvasionRecords.h"
#include "game/modes/forever_equipment/ArtifactBag.h"
#include "game/modes/forever_equipment/ArtifactModule.h"
#include "game/modes/forever_equipment/ArtifactShowModule.h"
#include "game/modes/forever_equipment/CommonEffectModule.h"
#include "game/modes/forever_equipment/ForeverEquipment.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/units/Attributes.h"
#include "tables/animal_attack_skill.h"
#include "tables/artifact_def.h"
#include "tables/artifact_show_def.h"
#include "tables/forever_equipment_attribute_def.h"
#include "tables/forever_equipment_def.h"
#include "tables/forever_equipment_fetters_def.h"
#include "tables/forever_equipment_strengthen_def.h"

#include <array>
#include <cstdint>
#include <map>
#include <optional>
#include <utility>

namespace {

enum Receiver { ToHero = 1, ToPets, ToEquipment };
enum Effects { UnitAttribute = 1, OfEquipment };

/// Everything that the sums are made of, as one row of numbers.
template<class Use> void ForSources(Use use) {
	static const CSV::CSVTable *const tables[] = {&CSV::artifact_def::ms_table,
	                                              &CSV::artifact_show_def::ms_table,
	                                              &CSV::animal_attack_skill::ms_table,
	                                              &CSV::forever_equipment_attribute_def::ms_table,
	                                              &CSV::forever_equipment_def::ms_table,
	                                              &CSV::forever_equipment_fetters_def::ms_table,
	                                              &CSV::forever_equipment_strengthen_def::ms_table};
	for (auto *table : tables) use(table->Version());
	auto forAll = [&use](auto &records, auto numbers) {
		use(int(records.size()));
		for (auto &[key, record] : records) numbers(key, record);
	};
	forAll(GameInfoData::Me->foreverEquipSystem->ForeverEquipRailDic,
	       [&](auto &, auto &piece) { use(piece->ID), use(piece->AddStar), use(piece->Lv), use(piece->Advance); });
	forAll(PlayerData::Me->artifactBag->ArtifactDic,
	       [&](auto &, auto &artifact) { use(artifact->ID), use(artifact->Lv), use(artifact->AdvanceLv); });
	// The artifact tells the box, since each box takes only its own
	forAll(PlayerData::Me->ArtifactShowDic, [&](auto &, int artifact) { use(artifact); });
	forAll(InvasionRecords::Invasion().SkillDic, [&](auto &, auto &skill) { use(skill->ID), use(skill->Lv); });
}

/// A number that is another whenever one of the sources is.
uint64_t StateOfSources() {
	uint64_t state = 0;
	ForSources([&state](int number) { state = (state ^ uint32_t(number)) * 0x9E3779B97F4A7C15; });
	return state;
}

class Kept {
public:
	template<class Work> AttributeBonus Get(Receiver receiver, int kind, int id, Work work) {
		if (uint64_t state = StateOfSources(); state != known) {
			known = state;
			sums.clear();
			isSteady = ArtifactModule::IsSteady(UnitAttribute) && ArtifactModule::IsSteady(OfEquipment);
		}
		if (!isSteady || id < 0 || id > Attributes::AllDefences) return work();
		auto &sum = sums[{receiver, kind}][size_t(id)];
		if (!sum) sum = work();
		return *sum;
	}

private:
	uint64_t known = 0;
	bool isSteady = false; ///< no artifact waits for something besides the artifacts
	std::map<std::pair<Receiver, int>, std::array<std::optional<AttributeBonus>, Attributes::AllDefences + 1>> sums;
};

Global<Kept> kept;

} // namespace

AttributeBonus AttributeBonus::ForHero(int AttribID) {
	return kept->Get(ToHero, 0, AttribID, [=] {
		return AttributeBonus{.effects = CommonEffectModule::GetAllEffectAddNum(UnitAttribute, ToHero, AttribID),
		                      .pieces = ForeverEquipment::GetEquipAttribChangeover(ToHero, 0, AttribID),
		                      .share = CommonEffectModule::GetAllEffectAddPara(UnitAttribute, ToHero, AttribID),
		                      .shown = ArtifactShowModule::GetHeroAddAttrib(AttribID)};
	});
}

AttributeBonus AttributeBonus::ForPets(int PetType, int AttribID) {
	return kept->Get(ToPets, PetType, AttribID, [=] {
		return AttributeBonus{.effects = CommonEffectModule::GetAllEffectAddNum(UnitAttribute, ToPets, AttribID),
		                      .pieces = ForeverEquipment::GetEquipAttribChangeover(ToPets, PetType, AttribID),
		                      .share = CommonEffectModule::GetAllEffectAddPara(UnitAttribute, ToPets, AttribID),
		                      .shown = ArtifactShowModule::GetPetAddAttrib(AttribID)};
	});
}

AttributeBonus AttributeBonus::ForEquipment(int EquipID, int AttribID) {
	return kept->Get(ToEquipment, EquipID, AttribID, [=] {
		return AttributeBonus{.effects = CommonEffectModule::GetAllEffectAddNum(OfEquipment, EquipID, AttribID),
		                      .share = CommonEffectModule::GetAllEffectAddPara(OfEquipment, EquipID, AttribID)};
	});
}

/*
 * Gathers what effects, equipment and show boxes add to an attribute, and keeps the sums for the
 * next call. The three functions each hand `kept` a piece of work, which runs only when no valid
 * sum is stored. Before each lookup Kept::Get condenses the sources into one number with
 * StateOfSources and drops all sums when it differs. Whatever a sum newly depends on must
 * therefore be added there too, or old values stay in use.
 */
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

/// A number that is another whenever something is that the sums are made of.
uint64_t StateOfSources() {
	uint64_t state = 0;
	auto use = [&state](int id, int lv = 0, int grade = 0, int stars = 0) {
		// Each value gets its own bits: level 3, grade 2 and 1 star make 0x30201 below the id.
		// Multiplying after each entry makes the order count as well.
		uint64_t one = uint64_t(id) << 32 ^ uint64_t(lv) << 16 ^ uint64_t(grade) << 8 ^ uint64_t(stars);
		state = (state ^ one) * 0x9E3779B97F4A7C15;
	};
	// With the table versions included, sums do not outlast a change of version.
	use(CSV::artifact_def::ms_table.Version() + CSV::artifact_show_def::ms_table.Version() +
	    CSV::animal_attack_skill::ms_table.Version() + CSV::forever_equipment_attribute_def::ms_table.Version() +
	    CSV::forever_equipment_def::ms_table.Version() + CSV::forever_equipment_fetters_def::ms_table.Version() +
	    CSV::forever_equipment_strengthen_def::ms_table.Version());
	const auto &pieces = GameInfoData::Me->foreverEquipSystem->ForeverEquipRailDic;
	const auto &artifacts = PlayerData::Me->artifactBag->ArtifactDic;
	const auto &shown = PlayerData::Me->ArtifactShowDic;
	use(int(pieces.size()), int(artifacts.size()), int(shown.size()));
	for (auto &[place, piece] : pieces) use(piece->ID, piece->Lv, piece->Advance, piece->AddStar);
	for (auto &[key, artifact] : artifacts) use(artifact->ID, artifact->Lv, artifact->AdvanceLv);
	// The artifact tells the box, since each box takes only its own
	for (auto &[box, artifact] : shown) use(artifact);
	for (auto &[key, skill] : InvasionRecords::Invasion().SkillDic) use(skill->ID, skill->Lv);
	return state;
}

class Kept {
public:
	// Steadiness is worked out once for each state. If an artifact's effect waits for something
	// else, the state cannot reveal the change, so each call computes afresh. Ids outside 0 to
	// AllDefences do so too, as they would miss the array.
	template<class Work> AttributeBonus Get(Receiver receiver, int kind, int id, Work work) {
		if (uint64_t state = StateOfSources(); state != known) {
			known = state;
			sums.clear();
			isSteady = ArtifactModule::IsSteady(UnitAttribute) && ArtifactModule::IsSteady(OfEquipment);
		}
		if (!isSteady || id < 0 || id > Attributes::AllDefences) return work();
		auto &sum = sums[{receiver, kind}][size_t(id)];
		// The optional tells a sum not yet made from one that came to zero.
		if (!sum) sum = work();
		return *sum;
	}

private:
	uint64_t known = 0;
	bool isSteady = false; ///< no artifact waits for something besides the artifacts
	// The second part of the key is 0 for the hero, the type for pets and the id for equipment;
	// the receiver keeps equal numbers apart. AllDefences is itself a valid index, hence the one
	// more.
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

// Only the share of the pieces depends on PetType; the other three are the same for all pets.
AttributeBonus AttributeBonus::ForPets(int PetType, int AttribID) {
	return kept->Get(ToPets, PetType, AttribID, [=] {
		return AttributeBonus{.effects = CommonEffectModule::GetAllEffectAddNum(UnitAttribute, ToPets, AttribID),
		                      .pieces = ForeverEquipment::GetEquipAttribChangeover(ToPets, PetType, AttribID),
		                      .share = CommonEffectModule::GetAllEffectAddPara(UnitAttribute, ToPets, AttribID),
		                      .shown = ArtifactShowModule::GetPetAddAttrib(AttribID)};
	});
}

// Here EquipID goes where the others pass the receiver, with OfEquipment as the kind of effect.
// Pieces and show boxes add nothing to equipment and keep their defaults.
AttributeBonus AttributeBonus::ForEquipment(int EquipID, int AttribID) {
	return kept->Get(ToEquipment, EquipID, AttribID, [=] {
		return AttributeBonus{.effects = CommonEffectModule::GetAllEffectAddNum(OfEquipment, EquipID, AttribID),
		                      .share = CommonEffectModule::GetAllEffectAddPara(OfEquipment, EquipID, AttribID)};
	});
}

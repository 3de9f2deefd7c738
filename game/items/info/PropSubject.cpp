/*
 * Answers what the pop-up asks about its subject: which very piece it is, what an attribute
 * amounts to and how it attacks at home. The flags, type and pointers of the subject decide where
 * each answer is read, and nothing is cached.
 */
#include "game/items/info/PropSubject.h"

#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/home/AttributeNames.h"
#include "game/home/invasion/DefendBuildModule.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/items/sheet/PlayerInfoPanel.h"
#include "game/modes/expedition/OutMapBagPanel.h"
#include "game/pets/lineups/PetDuty.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/units/Monster.h"
#include "game/units/PetData.h"
#include "tables/building_def.h"
#include "tables/pet_def.h"
#include "tables/role_def.h"

// The pointer does not own the piece, so use it at once and do not keep it.
const PropInfo *PropSubject::Piece() const {
	if (equipped) {
		int kind = PropModule::GetEquipType(id);
		// Kinds 1 to 7 lie in slots 0 to 6, so kind 3 reads slot 2.
		return kind < 1 || kind > 7 ? nullptr : &HeroInfo::EquipArray()[kind - 1];
	}
	if (!inBag) return nullptr;
	std::shared_ptr<PropInfo> chosen;
	if (place == OperationPlace::NewMap)
		chosen = OutMapBagPanel::Me ? OutMapBagPanel::Me->operationProp : nullptr;
	else if (PlayerInfoPanel::Me)
		chosen = PlayerInfoPanel::Me->GetClickProp();
	// What is chosen in the bag may be something else by now, hence the comparison with the
	// subject.
	return chosen && chosen->Type == type && chosen->ID == id ? chosen.get() : nullptr;
}

float PropSubject::GetAttribNum(int AttribID) const {
	if (monster) return Monster::GetMonsterAttrib(*monster, AttribID);
	if (type == PropType::Role) return Hero::GetRoleBaseAttrib(id, AttribID);
	// Whatever is no monster, role or pet is looked up as a building. A pet without its record
	// gives 0.
	if (type != PropType::Pet) return DefendBuildModule::GetDefendBuildAttrib(id, AttribID);
	return pet ? PetDuty::Shown(*pet, AttribID) : 0;
}

std::string PropSubject::GetAttType() const {
	int attack = 0;
	if (type == PropType::Pet) {
		if (auto *row = CSV::pet_def::Get(id)) attack = row->home_attack_type();
	} else if (type == PropType::Role) {
		if (auto *row = CSV::role_def::Get(id)) attack = row->home_attack_type();
	} else if (auto *row = CSV::building_def::Get(id))
		attack = row->home_attack_type();
	return HomeAttackWay(attack);
}

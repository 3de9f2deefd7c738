/*
 * Keeps the lure in hand as a type, an ID and a flag in the hero's state. Arm sets them, Takes
 * compares the lure with a monster, and Throw lowers the flag before it tries the catch. The item
 * itself stays in the bag until a catch has succeeded.
 */
#include "game/world/scenes/herds/HerdCapture.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/text/Punctuation.h"
#include "game/items/BackpackModule.h"
#include "game/save/PlayerData.h"
#include "game/tasks/TaskbarModule.h"
#include "game/ui/Toast.h"
#include "game/units/Attributes.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/units/Monster.h"
#include "game/units/PetData.h"
#include "tables/instance_def.h"
#include "tables/instance_event_def.h"
#include "tables/item_auxiliary_def.h"
#include "tables/monster_def.h"

namespace {
enum : int { Caught = 352, NotForThisOne = 12540, TooManyAtHome = 13562 }; // texts
HeroState &Hand() { return PlayerData::GetHero()->heroState; }
} // namespace

int HerdCapture::TargetOf(int itemID) {
	auto *lure = CSV::item_auxiliary_def::Find(itemID);
	return lure ? Truncate(lure->type_para1()) : 0;
}

std::string HerdCapture::PreyOf(int itemID) {
	enum : int { AnyAnimal = 98, StandsOnScene = 2 };
	auto *prey = CSV::monster_def::Find(TargetOf(itemID));
	if (!prey) return Word(AnyAnimal);
	std::vector<std::string> scenes;
	for (const auto &event : CSV::instance_event_def::ms_table) {
		// Only events of this monster that stand on a scene count towards the places named.
		if (event.event_target() != prey->id() || event.event_happen_type() != StandsOnScene) continue;
		if (auto *scene = CSV::instance_def::Find(event.instance_id()))
			scenes.push_back(DescFormat::GetDesc(scene->instance_name()));
	}
	std::string name = DescFormat::GetDesc(prey->monster_name());
	return scenes.empty()
	           ? name
	           : name + Word(Words::OpenBracket) + Join(scenes, Punctuation::Also()) + Word(Words::CloseBracket);
}

bool HerdCapture::Arm(int type, int id, bool isHere) {
	int companions = PetData::GetPetNum();
	// There has to be a free place: a house for 5 takes a lure in hand with 4 companions, but not
	// with 5.
	bool hasRoom = Hero::GetHeroAttrib(Attributes::PetHouse, true) > float(companions);
	Hand().ElfballType = type;
	Hand().ElfballID = id;
	// Type and ID are written even when the lure is refused, so only this flag tells whether he
	// holds one.
	Hand().IsUseElfball = isHere && hasRoom;
	if (!isHere)
		Toast(Words::NoneHere);
	else if (!hasRoom)
		Toast(Format(Word(TooManyAtHome), companions));
	return IsArmed();
}

void HerdCapture::Disarm() { Hand().IsUseElfball = false; }

bool HerdCapture::IsArmed() { return Hand().IsUseElfball; }

bool HerdCapture::Takes(int MonsterID) { return IsArmed() && TargetOf(Hand().ElfballID) == MonsterID; }

bool HerdCapture::Throw(HerdTeam at) {
	auto *event = CSV::instance_event_def::Get(at.EventID);
	// This has to be asked before Disarm, since Takes is false as soon as the flag is down.
	bool fits = event && Takes(event->event_target());
	int type = Hand().ElfballType, id = Hand().ElfballID;
	// From here on the lure is out of his hand, however the throw ends; for another try it has to
	// be armed again.
	Disarm();
	if (!fits) Toast(Format(Word(NotForThisOne), PreyOf(id)));
	// Arm doesn't look into the bag, so whether he owns the lure is settled here.
	auto *lure = fits && BackpackModule::GetPropNum(type, id) > 0 ? CSV::item_auxiliary_def::Get(id) : nullptr;
	if (!lure) return false;
	if (!at.Team() || at.Team()->Num < 1) {
		Toast(Words::NoneLeftHere);
		return false;
	}
	auto pet = PetData::CreatPet(Truncate(lure->type_para2()));
	// Nothing has been spent so far. Only when there is a pet does it join, the beast die and the
	// lure leave the bag.
	if (!pet) return false;
	PetData::TakeIn(pet);
	Monster::KillMonster(at.MonsterID, at.index);
	BackpackModule::DeleteProp(type, id, 1);
	TaskbarModule::UpdateTaskbarState_Type62(type, id, 1);
	Toast(Caught);
	TaskbarModule::UpdateTaskbarState_Type222();
	return true;
}

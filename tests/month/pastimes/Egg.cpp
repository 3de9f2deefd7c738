/*
 * Takes the egg at home through its stages. While a stage's material has not been given, the
 * player first sees to a lizard of the level it needs, then to the items, and the egg waits for a
 * later call. `Play` reads the stage's row without a check, so `IsOffered` must have held just
 * before.
 */
#include "engine/base/Texts.h"
#include "game/home/invasion/EggsInfo.h"
#include "game/home/yard/YardDoors.h"
#include "game/items/costs/Costs.h"
#include "game/save/PlayerData.h"
#include "game/units/PetData.h"
#include "game/world/MapIds.h"
#include "tables/home_test.h"
#include "tables/pet_def.h"
#include "tests/month/pastimes/Evenings.h"
#include "tests/player/Finger.h"
#include "tests/player/Player.h"
#include "tests/player/Screens.h"
#include "tests/player/skills/Skills.h"

using namespace Finger;

namespace {

const EggsInfo &Record() { return *PlayerData::Me->HomeEggsInfo; }
const CSV::home_test *Stage() { return CSV::home_test::Find(Record().StateID); }

} // namespace

bool Egg::IsOffered() {
	return PlayerData::GetHero() && Stage() && See("MainPanel") &&
	       (Record().StateStartTime == 0 || YardDoors::EggWaitLeft() <= 0);
}

bool Egg::Play(Player &player) {
	constexpr int Lizard = 11016, WhereItLives = 1005;
	const CSV::home_test &stage = *Stage();
	if (!Record().IsGiveMaterial) {
		bool lacksLizard = PetData::GetPetMaxLv(Lizard) < stage.level_need();
		if (lacksLizard && !PetData::IsSpeciesOpen(*CSV::pet_def::Get(Lizard)))
			throw EnoughForToday("no red lizard comes near so small a pet house");
		if (lacksLizard)
			return Companion::SetSnare(player, Companion::BestSnare(), WhereItLives), false;
		// A first type of 0 is taken as a stage that asks for no items.
		if (stage.test_material_type()[0] != 0 &&
		    player.Obtain(Costs::Of(stage.test_material_type(), stage.test_material_id(), stage.test_material_num())))
			return false;
	}
	if (player.Recover() || player.GoTo(MapIds::Home)) return false;
	int before = Record().StateID;
	player.Note(Format("looks after the egg, stage {0}", before));
	Tap("HomeFunctionPanel/Image/Egg");
	Screens::Listen();
	// Each view is looked for afresh, so a tap that opens a later one is followed up in the same
	// visit.
	for (const char *view : {"State_1", "State_3", "Reward"})
		if (See(Format("HomeTestPanel/{0}/TrueBtn", view))) Tap(Format("HomeTestPanel/{0}/TrueBtn", view));
	if (See("AutumnSquarePanel")) Formation::Fight(player, "AutumnSquarePanel", "HomeTestPanel");
	Screens::AcceptChallenge();
	// Over when the stage has moved on, from 2 to 3 for instance; an unchanged number gives false.
	return Record().StateID > before;
}

bool Egg::IsGoalReached() { return Record().StateID > 1; }

/*
 * Compares the numbers that different screens show for one companion, and the attack shown for a
 * home guard with the one he fights with. A helper reads name and number out of the texts below a
 * node, so that screens with different layouts can be matched by name. Both tests first clear all
 * duties and then assign an assistant, because his bonus is the part that a screen or formula
 * could leave out.
 */
#include "engine/base/Texts.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "game/home/invasion/guards/HomePetInfoPanel.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/items/sheet/PlayerInfoPanel.h"
#include "game/pets/house/BuddyCabinListPanel.h"
#include "game/pets/house/PetDetails.h"
#include "game/pets/lineups/PetDuty.h"
#include "game/save/PlayerData.h"
#include "game/ui/LoadPanel.h"
#include "game/units/Attributes.h"
#include "game/units/Pet.h"
#include "game/units/PetData.h"
#include "tests/Game.h"
#include "tests/game/ui/Veteran.h"

#include <gtest/gtest.h>

#include <map>

namespace {

/// The numbers that a screen tells behind a name: "Attack speed: 12".
std::map<std::string, std::string> Numbers(const std::string &place) {
	// The colon is the full-width one, several bytes long in UTF-8, hence the skip by Colon.size()
	// and not by 1.
	constexpr std::string_view Colon = "：", Number = "0123456789.";
	std::map<std::string, std::string> numbers;
	for (auto &text : Canvas::Node()->At(place)->All<Text>()) {
		size_t at = text->text.find(Colon);
		if (!text->Active() || at == std::string::npos) continue;
		std::string number = text->text.substr(at + Colon.size());
		// Cuts at the first character that is not part of a number: "12%" becomes "12". If there
		// is none, find gives npos and min keeps the whole text. Text that begins with anything
		// else becomes empty and is left out.
		number.resize(std::min(number.find_first_not_of(Number), number.size()));
		// If a name appears twice below the node, the later number wins.
		if (!number.empty()) numbers[text->text.substr(0, at)] = number;
	}
	return numbers;
}

} // namespace

TEST(PetSheets, AllTellTheSameOfACompanion) {
	Game game;
	game.Begin("settled");
	BecomeVeteran();
	auto &house = PlayerData::GetPetHouse();
	for (size_t i = 0; i < house.size(); i++) house[i]->StarGrowVauleString = "1.13"; // odd fractions everywhere
	PetDuty::RetreatAll();
	ASSERT_EQ(PetDuty::PickToFight(*house[0]), PetDuty::Outcome::Serves);
	ASSERT_EQ(PetDuty::PickToAssist(*house[1], 1), PetDuty::Outcome::Assists);
	// With a bonus of 0, a screen that forgets to add it would still agree with the others.
	ASSERT_GT(PetDuty::BonusOf(*house[0]).attack, 0);

	Open<PlayerInfoPanel>()->Init(PlayerInfoPanel::Pets); // whose first companion is the one that follows the hero
	auto sheet = Numbers("PlayerInfoPanel/Content/BG/1/Right/4");
	Open<PropInfoPanel>()->Init(house[0]);
	Open<HomePetInfoPanel>()->InitHomePet(house[0]);
	Open<BuddyCabinListPanel>()->Init(IntoBuddyCabinListPanelType::点击图标, 0);
	Canvas::Node()->At("BuddyCabinListPanel")->Find<PetDetails>("Details")->Show(house[0], PetProjectionType::出战);
	for (const char *place : {"PropInfoPanel", "HomePetInfoPanel/Main", "BuddyCabinListPanel/Details/Attributes"}) {
		int shared = 0;
		for (auto &[name, number] : Numbers(place)) {
			auto told = sheet.find(name);
			// Screens do not all list the same attributes, so names missing from the sheet are
			// skipped.
			if (told == sheet.end()) continue;
			shared++;
			EXPECT_EQ(number, told->second) << place << ", " << name;
		}
		// Guards against a path or layout change that leaves nothing to compare and lets the loop
		// pass unseen.
		EXPECT_GT(shared, 0) << place;
	}
}

TEST(PetSheets, TellWhatAHomeGuardHitsWith) {
	Game game;
	game.Begin("settled");
	BecomeVeteran();
	Pet &guard = *PlayerData::GetPetHouse()[0];
	PetDuty::RetreatAll();
	ASSERT_EQ(PetDuty::PickToAssist(*PlayerData::GetPetHouse()[1], 1), PetDuty::Outcome::Assists);
	// Put on guard after the others have retreated, so the bonus comes from the one assistant just
	// chosen.
	PetData::PetUp(guard, PetProjectionType::家园防守, "1_1_101");
	float inFight = 0;
	// Adds up all kinds of attack, first and last included, since the sheet's single number has to
	// cover whichever kind the guard has.
	for (int id = Attributes::FirstAttack; id <= Attributes::LastAttack; id++)
		inFight += PetData::GetPetFightAttrib(guard, id);
	EXPECT_GT(PetDuty::BonusOf(guard).attack, 0);
	EXPECT_NEAR(PetData::GetPetAtt(guard, true) + PetDuty::BonusOf(guard).attack, inFight, 2); // both are cut
}

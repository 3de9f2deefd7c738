/*
 * Checks who may stand in the museum's attacking and guarding line-ups, how their strength wears
 * off and returns, and how the panels edit and save them. The tests write places and wear straight
 * into the save data of the hero and his pets, then let the museum's functions or taps on the
 * panels work on it. What was saved is read back through GetFormationByIndex. A null member stands
 * for the hero throughout, and game time has to pass between opening a panel and using it.
 */
#include "engine/ui/Canvas.h"
#include "engine/ui/Text.h"
#include "game/app/Words.h"
#include "game/modes/museum/Museum.h"
#include "game/modes/museum/raids/lineups/MuseumFormationPanel.h"
#include "game/modes/museum/raids/lineups/MuseumFormationSquarePanel.h"
#include "game/modes/museum/raids/lineups/MuseumResumePanel.h"
#include "game/modes/museum/raids/teams/MuseumTeamPanel.h"
#include "game/save/PlayerData.h"
#include "game/units/HeroInfo.h"
#include "game/units/Pet.h"
#include "tables/museum_status_value_recovery.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/net/LoggedIn.h"

#include <gmock/gmock.h>

using TheMuseum = Museum::Museum;
using Member = TheMuseum::Member;

namespace {

/// A hero with two companions of level 24, of whom each can attack.
class Formations : public LoggedIn {
protected:
	static constexpr auto Attacks = TheMuseum::Attacks, Guards = TheMuseum::Guards;

	// The 100 given at login are the diamonds that the tests on paying count down from.
	void SetUp() override {
		game.Begin("raider");
		Online::LogIn(game, 100);
		Online::Do("calm");
	}
	static Member Pet(size_t index) { return PlayerData::GetPetHouse()[index]; }
	// The place is text of the form "1_0", stored under a key made of the line-up's kind and
	// number. It is written unchecked, so tests can also store places that make no sense.
	static void Stand(const Member &member, PetProjectionType type, int index, const char *place) {
		auto &places = member ? *member->otherProjectionDataDic : PlayerData::GetHero()->otherProjectionDataDic;
		places[TheMuseum::FormationKey(type, index)] = place;
	}
	// The value is what is left of 100000000, the full strength. Somebody without the entry "60"
	// is not worn at all.
	static void Wear(const Member &member, const char *value) {
		(member ? *member->ProjectionHpDataDic : PlayerData::GetHero()->ProjectionHpDataDic)["60"] = value;
	}
};

TEST_F(Formations, StrengthComesBackWithTheTimeOfItsLevel) {
	OnlyRows rows(
	    CSV::museum_status_value_recovery::ms_table,
	    R"([{"id": 1, "min_lv": 1, "max_lv": 23, "time": 3600}, {"id": 2, "min_lv": 170, "max_lv": 180, "time": 1800}])");
	TheMuseum::UpdateStateValue(); // the first time only notes when it was
	// 900 of 3600 seconds bring back a quarter, 25000000, and leave 2700 seconds to go.
	Wear(Pet(0), "0");             // its level lies in a gap, and takes as long as the one before
	// Text that is no number counts as unworn; read as 0 it would still be recovering after 15
	// minutes.
	Wear(Pet(1), "abc");
	// The hero recovers within 1800 seconds, so 15 minutes return the missing half, and his entry
	// is removed rather than kept at full.
	Wear(nullptr, "50000000");
	Do("later 15m");
	TheMuseum::UpdateStateValue();
	EXPECT_NEAR(TheMuseum::StateValue(Pet(0)), 25000000, 20000);
	EXPECT_NEAR(double(TheMuseum::GetTime(Pet(0))), 2700, 2);
	EXPECT_FALSE(TheMuseum::IsWorn(Pet(1)));
	EXPECT_FALSE(PlayerData::GetHero()->ProjectionHpDataDic.Contains("60"));
	TheMuseum::Instance->lastResumeStateValueTime += 5000; // a clock that was set back takes nothing
	TheMuseum::UpdateStateValue();
	EXPECT_NEAR(TheMuseum::StateValue(Pet(0)), 25000000, 20000);
}

TEST_F(Formations, ATeamChosenFromTheTeamsScreenIsTheOneThatWasChosen) {
	Stand(Pet(0), Attacks, 2, "0_2");
	Stand(nullptr, Attacks, 1, "1_2");
	Open<Museum::MuseumTeamPanel>();
	game.Pass(0.1);
	EXPECT_EQ(Canvas::Node()->Find<::Text>("MuseumTeamPanel/MyCombat")->text,
	          Word(Words::Strength) + Word(Words::Colon) + TheMuseum::GetIntrusionFormation()["totalCombat"].AsText());
	if (auto square = Open<Museum::MuseumFormationSquarePanel>()) square->Init(Attacks, 1, {});
	Do("tap MuseumFormationSquarePanel/SquareBtn");
	game.Pass(2);
	Do("tap MuseumFormationSquarePanel/FightBtn");
	// The other pet already stands in line-up 2 and may not be taken from there. Inside the
	// fixture Pet is the helper above, so the type needs its leading colons.
	EXPECT_EQ(TheMuseum::GetFormationByIndex(Attacks, 1).petList, Records<::Pet>{Pet(1)});
}

TEST_F(Formations, DiamondsGiveItBackAtOnceToWhoeverWasToldOf) {
	Wear(Pet(0), "40000000");
	Wear(nullptr, "50000000");
	// Full strength costs 30, so the missing 60 percent cost 18 and the hero's missing half
	// another 15, together 33.
	EXPECT_EQ(TheMuseum::Price({Pet(0)}), 18);
	EXPECT_EQ(TheMuseum::Price({nullptr, Pet(0)}), 33);
	// A single missing point still costs a whole diamond.
	Wear(Pet(1), "99999999");
	EXPECT_EQ(TheMuseum::Price({Pet(1)}), 1);

	Open<Museum::MuseumResumePanel>();
	game.Pass(0.1);
	Do("tap MuseumResumePanel/AllResume");
	Wear(Pet(1), "0"); // hurt only after the question
	// The bill is drawn up when the question is answered, so the pet hurt in between costs its
	// full 30. The price has to be taken before the tap, as nobody is worn afterwards.
	int price = TheMuseum::Price({nullptr, Pet(0)}) + 30;
	Do("tap SmallHintPanel/True");
	game.Pass(0.3);
	EXPECT_EQ(Diamonds(), 100 - price);
	EXPECT_TRUE(TheMuseum::Worn().empty());
	EXPECT_TRUE(IsOpen("MuseumResumePanel"));
}

TEST_F(Formations, ATeamStandsAsItWasJustArrangedAfterSomebodyWasHealed) {
	Wear(nullptr, "50000000");
	// Nobody stood in this line-up before, so the two pets found at the end can come only from the
	// arrangement made before the resume panel was opened. It is not saved until the last tap and
	// has to outlast the way there and back.
	if (auto square = Open<Museum::MuseumFormationSquarePanel>()) square->Init(Attacks, 1, {});
	for (const char *line : {"tap MuseumFormationSquarePanel/SquareBtn", "tap MuseumFormationSquarePanel/BuddyResume",
	                         "tap MuseumResumePanel/AllResume", "tap SmallHintPanel/True", "wait 0.3",
	                         "tap MuseumResumePanel/Ret", "wait 0.3", "tap MuseumFormationSquarePanel/FightBtn"})
		Do(line);
	EXPECT_TRUE(TheMuseum::Worn().empty());
	EXPECT_EQ(TheMuseum::GetFormationByIndex(Attacks, 1).petList.size(), 2u);
}

TEST_F(Formations, NobodyPaysForARestThatIsOver) {
	TheMuseum::UpdateStateValue();
	Wear(nullptr, "0");
	Do("later 1h"); // a question is open
	// Resume counts the hour that has passed before it charges, finds the hero rested and takes
	// nothing.
	TheMuseum::Resume({nullptr}, "", {});
	game.Pass(0.3);
	EXPECT_EQ(Diamonds(), 100);
	EXPECT_FALSE(TheMuseum::IsWorn(nullptr));
}

TEST_F(Formations, OddPlacesAreNone) {
	struct Case {
		const char *place;
		bool counts;
	} cases[] = {{"1_0", true}, {"abc", false}, {"9_9", false}, {"-1_0", false}, {"", false}};
	for (auto [place, counts] : cases) {
		Stand(Pet(0), Attacks, 2, place);
		EXPECT_EQ(TheMuseum::GetFormationByIndex(Attacks, 2).isAvailable, counts) << place;
	}
	// Line-up 1 was empty and gets the hero. The second call finds nothing left to fill and says
	// so, and kinds other than these two stay as they are.
	EXPECT_TRUE(TheMuseum::FillFormations());
	EXPECT_TRUE(TheMuseum::GetFormationByIndex(Attacks, 1).hasHero);
	EXPECT_FALSE(TheMuseum::FillFormations());
	EXPECT_TRUE(TheMuseum::GetFormationByIndex(PetProjectionType::裂缝, 1).IsEmpty());
}

TEST_F(Formations, OnlyAttackersRest) {
	for (auto type : {Attacks, Guards}) Stand(Pet(0), type, 1, "1_0");
	// Strength does not go below 0, so -5 is stored as 0. Being worn out bars a pet from attacking
	// but not from guarding.
	TheMuseum::SetAllStatusValue(TheMuseum::FormationKey(Attacks, 1), -5);
	EXPECT_EQ(TheMuseum::StateValue(Pet(0)), 0);
	EXPECT_FALSE(TheMuseum::IsWorn(nullptr)) << "the hero did not stand there";
	EXPECT_FALSE(TheMuseum::GetFormationByIndex(Attacks, 1).isAvailable);
	EXPECT_TRUE(TheMuseum::GetFormationByIndex(Guards, 1).isAvailable);

	// Putting a pet away takes it out of both kinds of line-up.
	TheMuseum::PetPutInWarehouse(*Pet(0));
	for (auto type : {Attacks, Guards}) EXPECT_TRUE(TheMuseum::GetFormationByIndex(type, 1).IsEmpty());
	EXPECT_TRUE(TheMuseum::IsWorn(Pet(0))) << "it does not recover by that";
}

TEST_F(Formations, WhoseLevelsWereResetLeavesThem) {
	for (auto type : {Attacks, Guards})
		for (size_t index : {0, 1}) Stand(Pet(index), type, 1, index ? "1_0" : "2_0");
	EXPECT_FALSE(TheMuseum::FillFormations());
	// One level below LeastLevel is enough to lose the place, and the other pet keeps its own.
	Pet(0)->StarStrengthenLV = TheMuseum::LeastLevel - 1;
	EXPECT_TRUE(TheMuseum::FillFormations()) << "others have to hear of the new guards";
	for (auto type : {Attacks, Guards})
		EXPECT_THAT(TheMuseum::GetFormationByIndex(type, 1).petList, testing::ElementsAre(Pet(1)));
	EXPECT_FALSE(TheMuseum::FillFormations());
	Pet(1)->StarStrengthenLV = 0;
	EXPECT_TRUE(TheMuseum::FillFormations());
	EXPECT_TRUE(TheMuseum::GetFormationByIndex(Attacks, 1).hasHero) << "nobody else is left";
}

TEST_F(Formations, OthersGetThemPacked) {
	Stand(nullptr, Guards, 1, "2_0");
	Stand(Pet(0), Guards, 1, "1_0");
	Stand(Pet(1), Guards, 3, "0_0");
	Json sent = TheMuseum::GetDefenseFormation();
	const Json &second = sent["battleFormation"]["2"];
	// The default of -1 tells a stored 0 from a missing entry: an empty line-up is sent with a
	// strength of 0 and nothing else.
	EXPECT_TRUE(second["combat"].Int(-1) == 0 && !second.Has("hero") && !second.Has("petList"));
	EXPECT_FALSE(PlayerData::GetHero()->ProjectionDataDic.Contains("61")) << "nothing is being edited afterwards";

	// Unpacking changes the Json in place, so the line-ups are looked up in it afresh below.
	TheMuseum::DecompressFormation(sent);
	const Json &first = sent["battleFormation"]["1"], &third = sent["battleFormation"]["3"];
	EXPECT_EQ(first["hero"]["position"].AsText(), "2_0");
	EXPECT_EQ(first["petList"][0]["position"].AsText(), "1_0");
	EXPECT_FALSE(third.Has("hero"));
	EXPECT_EQ(sent["totalCombat"].Int(), first["combat"].Int() + third["combat"].Int());
	EXPECT_GT(third["combat"].Int(), 0);
}

TEST_F(Formations, APetStandsInOneLineUpOfEachKind) {
	Stand(Pet(0), Attacks, 1, "1_0");
	Open<Museum::MuseumFormationPanel>()->Init(Attacks);
	game.Pass(0.1);
	Museum::MuseumFormationPanel::Me->OnClickEditor(2);
	game.Pass(0.2);
	auto &editor = **Museum::MuseumFormationSquarePanel::Me;
	// A pet that stands in line-up 1 is refused in line-up 2 and is not offered in the list
	// either.
	EXPECT_FALSE(editor.Drop(Pet(0), {0, 0}));
	NodeRef list = editor.node->At("UnitList/Scroll View/Viewport/Content");
	EXPECT_EQ(std::ranges::count_if(list->Children(), [](const NodeRef &item) { return item->Shown(); }), 2)
	    << "the hero and the other pet";
	Wear(nullptr, "10");
	editor.OnClickSquareBtn(); // leaves out who has to rest
	EXPECT_TRUE(editor.Placed().Find(Pet(1)) && !editor.Placed().Find(nullptr) && !editor.Placed().Find(Pet(0)));
	EXPECT_TRUE(editor.Drop(nullptr, {3, 0})) << "by hand he can be placed all the same";
	editor.OnClickFightBtn();
	game.Pass(0.1);
	Museum::Formation kept = TheMuseum::GetFormationByIndex(Attacks, 2);
	// The team is saved with the tired hero in it, but cannot attack until he has rested.
	EXPECT_TRUE(kept.hasHero && !kept.isAvailable);
	EXPECT_THAT(kept.petList, testing::ElementsAre(Pet(1)));
	EXPECT_THAT(TheMuseum::GetFormationByIndex(Attacks, 1).petList, testing::ElementsAre(Pet(0)));
}

TEST_F(Formations, AHeroWhoHasToRestIsWhyATeamStaysEmpty) {
	for (size_t pet : {0, 1}) Stand(Pet(pet), Attacks, 1, pet ? "1_1" : "1_0");
	Wear(nullptr, "10");
	// Both pets are taken by line-up 1 and the hero is worn out, so there is nobody to arrange and
	// the toast has to give the reason.
	Open<Museum::MuseumFormationSquarePanel>()->Init(Attacks, 2, {});
	game.Pass(0.1);
	Do("tap MuseumFormationSquarePanel/SquareBtn");
	EXPECT_EQ(Toast(), Word(3428));
}

TEST_F(Formations, ATeamCanBeDissolvedAsLongAsAnotherHasSomebody) {
	for (int index : {1, 2}) Stand(Pet(size_t(index - 1)), Attacks, index, "1_0");
	// isKept says whether the emptied line-up is accepted. Line-up 1 may go while 2 has a pet;
	// after that 2 is the last one, so the panel stays open and its pet stays in place.
	for (auto [index, isKept] : {std::pair(1, true), {2, false}}) {
		Open<Museum::MuseumFormationSquarePanel>()->Init(Attacks, index, {});
		game.Pass(0.1);
		Do("tap MuseumFormationSquarePanel/Retreat");
		Do("tap MuseumFormationSquarePanel/FightBtn");
		EXPECT_EQ(IsOpen("MuseumFormationSquarePanel"), !isKept);
		EXPECT_EQ(TheMuseum::GetFormationByIndex(Attacks, index).IsEmpty(), isKept);
	}
	EXPECT_EQ(Toast(), Word(9200));
}

TEST_F(Formations, NewGuardsAreSentWhenTheirListIsClosed) {
	// Gives back whether the callback heard of a change and whether closing the list sent the
	// guards. The editor is left by saving or by closing it, which drops the arrangement.
	auto close = [this](PetProjectionType type, bool changes) {
		std::optional<bool> heard;
		Open<Museum::MuseumFormationPanel>()->Init(type, [&](bool isChanged) { heard = isChanged; });
		game.Pass(0.1);
		Museum::MuseumFormationPanel::Me->OnClickEditor(1);
		game.Pass(0.1);
		auto &editor = **Museum::MuseumFormationSquarePanel::Me;
		editor.OnClickSquareBtn();
		changes ? editor.OnClickFightBtn() : editor.OnClose();
		game.Pass(0.1);
		// Cleared right before the closing, so that if it is set afterwards the closing did it.
		TheMuseum::Instance->hasDefenseFormation = false;
		Museum::MuseumFormationPanel::Me->OnClose();
		game.Pass(0.3);
		return std::pair(*heard, TheMuseum::Instance->hasDefenseFormation);
	};
	EXPECT_EQ(close(Guards, false), std::pair(false, false));
	EXPECT_EQ(close(Guards, true), std::pair(true, true));
	// Changed attackers are reported to the caller, but are not sent as guards are.
	EXPECT_EQ(close(Attacks, true), std::pair(true, false));
}

} // namespace

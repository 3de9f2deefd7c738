/*
 * Plays with the herds on a map: tapping their markers to fight or work, meeting the conditions of
 * events, catching with lures, and dragging the map from a marker. A marker's path is made of the
 * event, the kind and the team, so 10_50101/1 is team 1 of the boars in event 10. Tests tap
 * through Tap, change the herds through Monster or the bag through DropModule, and let time pass
 * before they read the markers. Tidy between two taps closes the panel of the first, so that the
 * next check sees only the second.
 */
#include "engine/draw/Painter.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"
#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/items/DropPropWay.h"
#include "game/items/PropType.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/save/GameInfoData.h"
#include "game/ui/LoadPanel.h"
#include "game/units/Attributes.h"
#include "game/units/Hero.h"
#include "game/units/Monster.h"
#include "game/units/PetData.h"
#include "game/world/WorldRecords.h"
#include "game/world/scenes/SceneMapPanel.h"
#include "game/world/scenes/ScenePassModule.h"
#include "game/world/scenes/herds/HerdCapture.h"
#include "game/world/scenes/herds/HerdEvents.h"
#include "tables/instance_event_def.h"
#include "tables/item_auxiliary_def.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/world/scenes/OnTheMaps.h"

#include <gtest/gtest.h>

using namespace WorldRecords;

namespace {

class SceneHerdsTest : public OnTheMaps {
protected:
	static constexpr int Boar = 50101, Lure = 12001, Piglet = 11002;
	static inline const std::string Herds = "SceneMapPanel/Image/MonsterList/";
	void Tap(const std::string &marker) { TapOnScene("MonsterList/" + marker + "/Image"); }
	// Tells whether the map accepted the lure. The time passed afterwards lets the hint and the
	// marks on the prey appear.
	bool TakeLure() {
		bool isArmed = false;
		isArmed = SceneMapPanel::Me->UseSpecialProp(PropType::Material, Lure);
		game.Pass(0.1);
		return isArmed;
	}
	// Puts lures, boars and pets into one text, so that a single comparison shows whether a catch
	// changed all three together or none.
	static std::string Stock() {
		return Format("{0} lures, {1} boars, {2} pets", BackpackModule::GetPropNum(PropType::Material, Lure),
		              Monster::GetRaceNum(Boar), PetData::GetPetIDNum(Piglet));
	}
};

TEST_F(SceneHerdsTest, ALureFindsNobodyAtHome) {
	DropModule::AddDropProp(3, Lure, 1, DropPropWay::其他);
	Enter(1000);
	Tidy();
	Do("tap MainPanel/RightDown/Bag");
	Do("pick 3 12001");
	Do("tap PropInfoPanel/Use");
	// The lure is refused at home with a message, and the bag stays open.
	EXPECT_EQ(Toast(), Word(342));
	EXPECT_TRUE(IsOpen("PlayerInfoPanel"));
}

TEST_F(SceneHerdsTest, ATapBeginsAFightOrWorkAndAHoldTellsOfTheHerd) {
	Tap("10_50101/1");
	EXPECT_TRUE(IsOpen("SkillSetPanel"));
	// The team that was tapped is passed on to the fight, not just the herd.
	EXPECT_EQ(GameInfoData::Me->goOutConfigurationData->EventTargetModelIndex, 1);
	Tidy();
	Tap("9_50000/2");
	EXPECT_TRUE(IsOpen("AutomaticBattlePanel"));
	// Both taps are noted by their event, in the order they were made.
	EXPECT_EQ(Happened().ClickEvents, (std::vector{10, 9}));
	Tidy();
	Do("hold " + Herds + "9_50000/2/Image 1");
	// Holding must not count as a tap too, or the work panel would open as well.
	EXPECT_TRUE(IsOpen("RaceInfoPanel") && !IsOpen("AutomaticBattlePanel"));
}

/// It is what the refusal advises, also to who has no companions to choose.
TEST_F(SceneHerdsTest, WhoFellFightsPacksAgainOnceHeHasSetOutAnew) {
	// Stands for a hero who has fallen. Going home does not have to clear this, but leaving
	// through Export must.
	TheHero().IsCanSceneMapFight = false;
	Enter(1000);
	Tidy();
	Do("tap HomeFunctionPanel/Export");
	EXPECT_EQ(Whereabouts().MapID, 100);
	EXPECT_TRUE(TheHero().IsCanSceneMapFight);
}

TEST_F(SceneHerdsTest, WorkTakesItsToolFromTheBag) {
	constexpr int Pickaxes = 6;
	// Slots are counted from 1 and the array from 0, so the pickaxe of slot 6 is element 5. Both
	// the slot and the bag must be without one for the first tap to be turned down.
	HeroInfo::EquipArray()[Pickaxes - 1].ID = 0;
	BackpackModule::DeleteProp(PropType::Equipment, 6011, 9);
	Tap("51103_51103/1");
	EXPECT_TRUE(IsOpen("AdFunctionPanel") && !IsOpen("AutomaticBattlePanel"));
	Tidy();
	DropModule::AddDropProp(PropType::Equipment, 6011, 1, DropPropWay::其他);
	Tap("51103_51103/1");
	// The tap itself moved the pickaxe from the bag into its slot before the work began.
	EXPECT_TRUE(IsOpen("AutomaticBattlePanel") && HeroInfo::Wears(Pickaxes, 6011));
}

TEST_F(SceneHerdsTest, AnEventMayWantSomethingDoneOrGivenFirst) {
	Enter(1005);
	Tap("51504_51504/0");
	EXPECT_EQ(Toast(), DescFormat::GetDesc(CSV::instance_event_def::Get(51504)->attack_tips()));
	// Passing event 50501 meets the condition, so the same tap now starts the fight instead of
	// showing the advice.
	ScenePassModule::EventPass(50501);
	Tap("51504_51504/0");
	EXPECT_TRUE(IsOpen("AutomaticBattlePanel"));
	Tidy();

	// Now the event asks for two pieces of item 10009 to be handed over first.
	ChangedRows locked(CSV::instance_event_def::ms_table,
	                   R"([{"id": 51504, "attack_condition": [30], "attack_condition_para1": [1],
		"attack_condition_para2": [10009], "attack_condition_para3": [2]}])");
	DropModule::AddDropProp(1, 10009, 2, DropPropWay::其他);
	Tap("51504_51504/0");
	Do("tap UsePropUnLockPanel/Content/Button");
	EXPECT_TRUE(IsOpen("AutomaticBattlePanel"));
	Tidy();
	// Once paid for, the event stays open, so this tap leads straight to the battle without the
	// unlock panel.
	Tap("51504_51504/0");
	EXPECT_TRUE(IsOpen("AutomaticBattlePanel"));
}

TEST_F(SceneHerdsTest, OnlyWhoHasNoBoobyWithHimIsToldToBringOne) {
	constexpr int CrabInTheCrack = 20021, Booby = 11031;
	auto fight = [] { HerdEvents::IntoUnitEvent({CrabInTheCrack, Boar, 0}); };
	fight();
	EXPECT_TRUE(IsOpen("SpecialFightHintPanel"));
	Tidy();
	DropModule::AddDropProp(PropType::Pet, Booby, 1, DropPropWay::其他);
	// The new pet is the last in the pet house. Owning it is not what the test sets up alone: it
	// is also sent out with the hero.
	PetData::PetUp(*PlayerData::GetPetHouse().back(), PetProjectionType::出战, 0, 0);
	fight();
	EXPECT_TRUE(IsOpen("SkillSetPanel") && !IsOpen("SpecialFightHintPanel"));
}

TEST_F(SceneHerdsTest, MarkersFollowTheirHerds) {
	// Shows herd 10 only after scene 1005 has been passed. All five parameters are given, so none
	// of the row's own values remain.
	ChangedRows byScene(CSV::instance_event_def::ms_table,
	                    R"([{"id": 10, "disp_condition": [9], "disp_condition_para1": [1005],
		"disp_condition_para2": [1], "disp_condition_para3": [0], "disp_condition_para4": [0], "disp_condition_para5": [0]}])");
	Enter(1001);
	EXPECT_FALSE(At(Herds + "10_50101"));
	Progress().PassSceneID = {1005};
	game.Pass(0.05);
	EXPECT_EQ(Read(Herds + "10_50101/0/Num").substr(0, 2), "2/");
	float full = At(Herds + "10_50101/0/Image")->scale.x;
	// Team 0 goes from two boars to one, and its marker shrinks with it.
	Monster::KillMonster(Boar, 0);
	game.Pass(0.05);
	EXPECT_EQ(Read(Herds + "10_50101/0/Num").substr(0, 2), "1/");
	EXPECT_LT(At(Herds + "10_50101/0/Image")->scale.x, full);

	// Four boars stand in two teams of two. One of team 0 is already gone, so these three kills
	// empty the herd, and the time until its return takes the place of the teams.
	for (int team : {0, 1, 1}) Monster::KillMonster(Boar, team);
	game.Pass(0.6);
	EXPECT_FALSE(IsSeen(Herds + "10_50101/0"));
	EXPECT_TRUE(Read(Herds + "10_50101/Image/ReLiveTime").starts_with(Word(368) + Word(Words::Colon)));
	// Without the passed scene the herd's condition fails again, and the countdown must go as
	// well.
	Progress().PassSceneID.clear();
	game.Pass(0.6);
	EXPECT_FALSE(IsSeen(Herds + "10_50101/Image"));
}

TEST_F(SceneHerdsTest, ALureCatchesItsKindAndIsKeptWhenItCatchesNothing) {
	Progress().IsGetShareReward = true;
	DropModule::AddDropProp(PropType::Material, Lure, 2, DropPropWay::其他);
	ASSERT_TRUE(TakeLure());
	EXPECT_TRUE(IsSeen("SceneMapPanel/SpecialPropUseUI") && IsSeen(Herds + "10_50101/0/Capture"));
	EXPECT_FALSE(IsSeen(Herds + "9_50000/2/Capture"));
	// The wrong prey costs nothing, but it ends the use of the lure, and the tap does not begin
	// work either.
	Tap("9_50000/2");
	EXPECT_EQ(Toast(), Format(Word(12540), HerdCapture::PreyOf(Lure)));
	EXPECT_EQ(Stock(), "2 lures, 4 boars, 0 pets");
	EXPECT_FALSE(IsSeen("SceneMapPanel/SpecialPropUseUI") || IsOpen("AutomaticBattlePanel"));
	{
		// With 99 the lure leads to no pet, so neither a lure nor a boar may be lost. The row
		// applies only within this block.
		ChangedRows noPet(CSV::item_auxiliary_def::ms_table, R"([{"id": 12001, "type_para2": 99}])");
		TakeLure();
		Tap("10_50101/0");
		EXPECT_EQ(Stock(), "2 lures, 4 boars, 0 pets");
	}
	// A catch works on a single team and on the marker of the whole herd. Each takes one lure and
	// one boar and adds one pet, so 2, 4 and 0 become 0, 2 and 2.
	for (const char *marker : {"10_50101/0", "10_50101"}) {
		TakeLure();
		Tap(marker);
		Tidy();
	}
	EXPECT_EQ(Stock(), "0 lures, 2 boars, 2 pets");
	Hero::ChangeAttrib(Attributes::PetHouse, 5);
	// The lure can still be readied though the bag is empty; the catch is what checks for it, and
	// so changes nothing.
	ASSERT_TRUE(TakeLure());
	Tap("10_50101/1");
	EXPECT_EQ(Stock(), "0 lures, 2 boars, 2 pets") << "it has left the bag";
	while (PetData::GetPetNum() < 30) PlayerData::GetPetHouse().push_back(PetData::CreatPet(11002));
	// With 30 pets the house is full, so the lure is refused before any prey is chosen.
	EXPECT_FALSE(TakeLure());
	EXPECT_EQ(Toast(), Format(Word(13562), 30));

	Enter(1003);
	EXPECT_FALSE(TakeLure());
}

TEST_F(SceneHerdsTest, ADragThatBeginsOnAMarkerMovesTheMapAndNoFurtherThanItsEdge) {
	NodeRef map = At("SceneMapPanel/Image");
	for (const std::string &marker :
	     {Herds + "9_50000/2/Image", std::string("SceneMapPanel/Image/WidgetList/110002/Image")}) {
		Vec3 before = map->LocalPos();
		Vec2 finger = Canvas::ToScreen(At(marker)->WorldPos());
		Input::Press(finger);
		// The finger moves 2 pixels a frame in both directions, 60 in all by frame 30. The steps
		// are small, as in a real drag.
		for (int frame = 0; frame <= 30; frame++) {
			game.Pass(1 / 60.0);
			Input::Move(finger - Vec2{float(frame), float(frame)} * 2);
		}
		Input::Release();
		game.Pass(0.1);
		EXPECT_NEAR(map->LocalPos().x, before.x - 60, Input::DragBegins); // the first of it could have been a tap
		// Letting go over the marker must not count as a tap on it, so no panel may have opened.
		EXPECT_FALSE(LoadPanel::ExistenceOtherPanel("") || IsOpen("HintPlotPanel"));
	}
	Do("bring " + Herds + "51103_51103/1");
	// The map is 2000 wide on a screen of 1024. At -488 its right edge meets that of the screen,
	// so it stops there even if the marker is not yet in the middle.
	EXPECT_EQ(map->LocalPos().x, (1024 - 2000) / 2);
}

} // namespace

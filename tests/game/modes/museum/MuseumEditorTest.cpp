/*
 * Furnishes the museum by taps, drags and direct calls to its editor, and checks what is placed,
 * what is left and what the map holds. What is put up or taken back is first only pending in the
 * editor; confirming carries it out and cancelling drops it. The fixture fills the stock and opens
 * the panel, and PutUp brings a single thing as far as the pending stage. The last test draws
 * random steps and checks after each that nothing the player owned has gone or doubled.
 */
#include "game/modes/museum/scene/MuseumEditor.h"
#include "engine/base/Random.h"
#include "engine/ui/Canvas.h"
#include "game/app/Util.h"
#include "game/modes/museum/Museum.h"
#include "game/modes/museum/MuseumPanel.h"
#include "game/save/PlayerData.h"
#include "game/units/HeroInfo.h"
#include "game/world/ExplorationSchedule.h"
#include "tests/game/ui/Playing.h"

#include <map>

namespace Museum {

/// The museum's map, on which a hand taps, with its rows and eight of each decoration.
class MuseumEditing : public PlayingTest {
protected:
	static constexpr int Planks = 710001, Rug = 710007, Bench = 710008, PillarBox = 710015, Well = 710027;

	void SetUp() override {
		game.Begin("curator");
		MuseumCollection::Refresh();
		// The loop runs over a copy, because AddProp may change the list it is reading.
		// Decorations already in stock keep their number, the others get eight.
		for (const MuseumProp &prop : std::vector(Museum::Instance->makeDecorationList))
			if (prop.Num == 0) MuseumCollection::AddProp(prop.Type, prop.ID, 8);
		Museum::Instance->finishGuide2 = true;
		PlayerData::Me->explorationSchedule->OpenFunctionList.clear(); // else luck for the day is offered
		Enter();
	}
	void Enter() {
		// The map data is set up before the panel opens, so that the scene finds it ready. Every
		// new entry into the museum goes this way.
		MuseumPlacing::InitMapData();
		Open<MuseumPanel>();
		game.Pass(0.2);
	}
	static MuseumEditor &Editor() { return *MuseumEditor::Me->node->Get<MuseumEditor>(); }
	// The tap confirms this one thing only. It stays pending until the test confirms the whole
	// plan as well, and the editor already offers the next one.
	void PutUp(int id, const std::string &cell) {
		Editor().BeginPlacing(PlaceType::Decoration, id);
		Do("cell " + cell);
		Do("tap MuseumPanel/Image/ModelTrue/True");
	}
	static Coordinate CellOf(int id) {
		for (auto &thing : Museum::Instance->museumDecorationInfoList)
			if (thing->ID == id) return thing->Cell();
		return Coordinate::none;
	}
	// Adds up stock and placed things by type and id, so that moving something from one to the
	// other leaves the sum as it was. Pending things have to count as stock still. An id with a
	// stock of 0 also gets an entry, and the comparison of two maps would notice if it vanished.
	static std::map<std::pair<int, int>, int> Everything() {
		std::map<std::pair<int, int>, int> counts;
		for (PlaceType type : placeTypes) {
			for (const MuseumProp &prop : Museum::Instance->Owned(type)) counts[{prop.Type, prop.ID}] += prop.Num;
			for (auto &thing : Museum::Instance->Placed(type)) counts[{ItemType(type), thing->ID}]++;
		}
		return counts;
	}
	static size_t Placed() { return Museum::Instance->museumDecorationInfoList.size(); }
};

TEST_F(MuseumEditing, PutsThingsUpOnceThatIsConfirmed) {
	PutUp(Bench, "30 18");
	// The plan counts 8 - 1 = 7 while the museum itself still has nothing placed. Cancelling
	// therefore only has to drop the plan, and all 8 are there again.
	EXPECT_EQ(Editor().Pending().Left(PlaceType::Decoration, Bench), 7);
	EXPECT_EQ(Placed(), 0);
	Do("tap MuseumPanel/Image/ModelTrue/True"); // the next of the row
	Do("tap MuseumPanel/PlacePanel/Cancel");
	EXPECT_EQ(Editor().Pending().Left(PlaceType::Decoration, Bench), 8);
	EXPECT_EQ(Museum::Instance->score, 0);

	PutUp(Bench, "30 18");
	Do("tap MuseumPanel/Image/ModelTrue/True");
	Do("tap MuseumPanel/PlacePanel/True");
	EXPECT_EQ(Placed(), 2);
	// The second bench was put up without choosing a cell: the editor moved on by the bench's
	// width, 30 + 2 = 32.
	EXPECT_EQ(Museum::Instance->museumDecorationInfoList[1]->Cell(), (Coordinate{32, 18}));
	EXPECT_GT(Museum::Instance->score, 0);
	EXPECT_EQ(Read("MuseumPanel/FunctionBtn/Top/Score/1/Value"), AsText(Museum::Instance->score));
}

TEST_F(MuseumEditing, AtTheScreensEdgeItsButtonsStayInReach) {
	Vec2 screen = Canvas::ScreenSize();
	Coordinate edge = MuseumScene::Me->CellAt({screen.x - 5, screen.y / 2});
	// The cell lies 5 units from the right edge of the screen, where buttons beside the thing
	// would fall outside. The tap on the button within PutUp is the check.
	PutUp(Rug, Format("{0} {1}", edge.x, edge.y));
}

TEST_F(MuseumEditing, ItsButtonsLeaveTheScreenWithIt) {
	Editor().BeginPlacing(PlaceType::Decoration, Bench);
	Do("bring MuseumPanel/Image/Areas/2/Button");
	Do("gone MuseumPanel/Image/ModelTrue/True");
}

TEST_F(MuseumEditing, AThingIsDraggedOutOfTheList) {
	Do("tap MuseumPanel/PlacePanel/Image");
	std::string list = "MuseumPanel/PlacePanel/BuildList/List/Scroll View/Viewport/Content/";
	// The way from one entry of the list to another runs sideways. Only the second drag, up and
	// out of the list, takes the thing along.
	Do(Format("drag [{0}{1}] [{0}{2}]", list, Rug, Planks));
	EXPECT_EQ(Editor().Now(), MuseumEditor::View) << "sideways it only scrolls";
	Do(Format("drag [{0}{1}] MuseumPanel/FunctionBtn/Top/Score", list, Planks));
	ASSERT_EQ(Editor().Now(), MuseumEditor::Place);
	Do("tap MuseumPanel/Image/ModelTrue/True");
	ASSERT_EQ(Editor().Pending().Added().size(), 1);
	EXPECT_EQ(Editor().Pending().Added()[0].cell.x, 32) << "under the finger";
	EXPECT_GT(Editor().Pending().Added()[0].cell.y, 24);
}

TEST_F(MuseumEditing, MovesAThingThatIsTappedTwice) {
	PutUp(Bench, "30 18");
	Do("tap MuseumPanel/PlacePanel/True");
	Do("cell 30 18");
	EXPECT_EQ(Editor().Now(), MuseumEditor::View) << "a single tap is no double one";
	Do("cell 30 18 twice");
	ASSERT_EQ(Editor().Now(), MuseumEditor::Move);
	// The bench covers 30 and 31, so its new place overlaps the old one. The cells it stands on
	// itself must not count as taken.
	Do("cell 31 18"); // partly where it stands
	Do("tap MuseumPanel/Image/ModelTrue/True");
	// Unlike putting up, a move needs no confirmation of the plan: the thing stands in its new
	// cell right after this tap.
	EXPECT_EQ(CellOf(Bench), (Coordinate{31, 18}));

	Do("cell 31 18 twice");
	Do("cell 30 10");
	Do("tap MuseumPanel/Image/ModelTrue/True");
	EXPECT_EQ(Editor().Now(), MuseumEditor::Move) << "the ground there is locked";
	Do("tap MuseumPanel/Image/ModelTrue/Cancel");
	EXPECT_EQ(CellOf(Bench), (Coordinate{31, 18}));
	EXPECT_EQ(Editor().Now(), MuseumEditor::View);
}

TEST_F(MuseumEditing, WhoFurnishesCanMoveTheShowroomToo) {
	constexpr int Showroom = 11000;
	PutUp(Showroom, "24 18");
	Do("tap MuseumPanel/PlacePanel/True");
	Do("tap MuseumPanel/PlacePanel/Image");
	Do("cell 26 19 twice");
	EXPECT_EQ(Editor().Now(), MuseumEditor::Move) << "the first tap does not lead inside";
}

TEST_F(MuseumEditing, ASweepLaysAPatternFromWhereItBegan) {
	MuseumCollection::AddProp(407, Well, 100); // 2 x 2
	Editor().BeginPlacing(PlaceType::Decoration, Well);
	Editor().SetSweeping(true);
	Do("cell 25 21 34 12");
	// The sweep covers 10 by 10 cells, and a thing of 2 by 2 fits in 5 times 5 = 25 times. The
	// second one lies at 25 + 2 = 27 in the same row, so the pattern grows along x first.
	EXPECT_EQ(Editor().Pending().Added().size(), 25);
	EXPECT_EQ(Editor().Pending().Added()[1].cell, (Coordinate{27, 21}));
	Editor().Cancel();

	Editor().BeginPlacing(PlaceType::Decoration, Bench); // there are only 8
	Editor().SetSweeping(true);
	Do("cell 25 21 34 12");
	// The same area would hold more, but the sweep ends with the stock.
	EXPECT_EQ(Editor().Pending().Added().size(), 8);
	Editor().BeginPlacing(PlaceType::Element, Museum::Instance->unlockElementList[0].ID);
	EXPECT_FALSE(Editor().IsSweeping()) << "exhibits are put up one by one";
}

TEST_F(MuseumEditing, ASweepTakesTheFloorOnlyWhereNothingStands) {
	Editor().BeginPlacing(PlaceType::Decoration, Planks);
	Editor().SetSweeping(true);
	Do("cell 28 18 31 17");
	// Sweeping has to be off here, or the cell tapped by PutUp would begin another sweep.
	Editor().SetSweeping(false);
	PutUp(PillarBox, "29 17");
	Editor().Confirm();
	// 4 by 2 cells of planks make 8, and the pillar box standing on them is the ninth.
	ASSERT_EQ(Placed(), 9);

	Editor().BeginRecovery();
	Editor().SetSweeping(true);
	Do("cell 28 18 31 17");
	// Where something stands, the first sweep takes only that and leaves the floor. The second
	// finds bare planks on its two cells, so 1 + 2 = 3 things are taken back and 9 - 3 = 6 stay.
	EXPECT_EQ(Editor().Pending().TakenBack().size(), 1);
	Do("cell 28 18 29 18");
	EXPECT_EQ(Editor().Pending().TakenBack().size(), 3);
	Editor().Confirm();
	EXPECT_EQ(Placed(), 6);
	EXPECT_EQ(CellOf(PillarBox), Coordinate::none);
}

TEST_F(MuseumEditing, TheNextGameDoesNotBeginInTheMuseumOfTheLast) {
	PlayerData::GetHero()->Hp = 0;
	game.Pass(0.5);
	ASSERT_TRUE(IsOpen("DeadPanel"));
	Do("tap DeadPanel/ReliveButton/Reopen");
	// Starting over is asked about twice, and both questions must be answered before the new game
	// can begin.
	Do("tap SecondaryConfirmationPanel/True");
	Do("tap SecondaryConfirmationPanel/True");
	ASSERT_TRUE(IsOpen("SelectPeoplePanel"));
	EXPECT_FALSE(IsOpen("MuseumPanel"));
	EXPECT_TRUE(Museum::Instance->makeDecorationList.empty());
}

/// Whatever the player does, he keeps what he has, and the map knows what stands on it.
TEST_F(MuseumEditing, NothingIsEverLost) {
	auto before = Everything();
	Random::Seed(21);
	auto cell = [] { return Format("{0} {1}", Random::Range(22, 43), Random::Range(12, 25)); };
	// Confirming, by the thing's own button or for the whole plan, stands here twice and so is
	// drawn twice as often as each way of cancelling. Otherwise few things would ever get placed.
	const std::function<void()> steps[] = {
	    [&] {
		    auto &list = Museum::Instance->Owned(placeTypes[Random::Range(0, 3)]);
		    const MuseumProp &prop = list[size_t(Random::Range(0, int(list.size())))];
		    Editor().BeginPlacing(*PlaceTypeOf(prop.Type), prop.ID);
	    },
	    [&] { hand.Do("cell " + cell()); },
	    [&] { hand.Do("cell " + cell() + " " + cell()); },
	    [&] { hand.Do("cell " + cell() + " twice"); },
	    [&] { hand.Do("tap MuseumPanel/Image/ModelTrue/True"); },
	    [&] { hand.Do("tap MuseumPanel/Image/ModelTrue/True"); },
	    [&] { hand.Do("tap MuseumPanel/Image/ModelTrue/Cancel"); },
	    [&] { Editor().SetSweeping(!Editor().IsSweeping()); },
	    [&] { Editor().BeginRecovery(); },
	    [&] { Editor().Confirm(); },
	    [&] { Editor().Confirm(); },
	    [&] { Editor().Cancel(); },
	    [&] { MuseumPresets::SaveToPreset(Random::Range(0, 2)); },
	    [&] {
		    // The plan is dropped first, since it was made for the furnishing that the preset
		    // replaces. Init then brings the open panel up to date with the new one.
		    Editor().Cancel();
		    MuseumPresets::UsePreset(Random::Range(0, 2));
		    MuseumPanel::Me->Init();
	    },
	    [&] {
		    LoadPanel::ClosePanel("MuseumPanel");
		    game.Pass(0.1);
		    Enter();
	    },
	};
	// At least 250 steps are taken, and up to 1000 while nothing is placed, since the checks after
	// the loop would say nothing about an empty museum.
	for (int i = 0; i < 250 || (Placed() == 0 && i < 1000); i++) { // until something stands there
		steps[Random::Range(0, int(std::size(steps)))]();
		ASSERT_EQ(Everything(), before) << "after " << i;
	}
	EXPECT_GT(Placed(), 0);
	Editor().Cancel();
	for (auto &thing : Museum::Instance->museumDecorationInfoList)
		EXPECT_TRUE(MuseumScene::Me->ViewOf(thing) && MuseumScene::Me->ViewOf(thing)->node->Visible()) << thing->ID;
	size_t placed = Placed();
	// A copy of the map as it was kept up step by step. InitMapData then builds it anew from the
	// placed things, and both must agree, or some step has left cells taken or free by mistake.
	MuseumMapData map = Museum::Instance->museumMapData;
	MuseumPlacing::InitMapData();
	EXPECT_EQ(Placed(), placed);
	EXPECT_TRUE(map == Museum::Instance->museumMapData);
	// Clears the museum at once, without a plan to confirm, and everything must be back in stock.
	Editor().RecoverAll();
	EXPECT_EQ(Placed(), 0);
	EXPECT_EQ(Everything(), before);
}

}

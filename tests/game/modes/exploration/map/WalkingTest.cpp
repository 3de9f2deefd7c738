/*
 * Sends the hero across an exploration map, by target box or by joystick, and checks where he ends
 * up, what the way costs and what holds him back. Each test builds a Woods, lets game time pass in
 * chosen amounts and compares positions or counters in between. Where tables, the bag or the
 * random seed have to differ, Woods is built with false and the changes come before Enter. The
 * joystick tests drive a Rocker through Joystick::Push, and small Destination subclasses count how
 * often he uses what he reaches.
 */
#include "engine/base/Jobs.h"
#include "engine/base/Random.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/modes/exploration/map/Destination.h"
#include "game/modes/exploration/map/NamesAbove.h"
#include "game/ui/Screen.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/ui/gestures/Rocker.h"
#include "game/world/mainscreen/popups/PausePanel.h"
#include "game/world/scenes/MapMove.h"
#include "tables/map_data.h"
#include "tables/map_special_box_def.h"
#include "tables/survive_terrain_def.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/modes/exploration/Woods.h"

#include <gmock/gmock.h>

#include <thread>

using namespace NewMap_2;
using testing::Contains;
using testing::Not;

namespace {

constexpr Coordinate Clearing{9, 5};

} // namespace

TEST(Walking, CostsFoodForEachNewBoxAndEndsWhereHeWasSent) {
	Woods woods;
	std::vector<Coordinate> boxes;
	// The listener has to be there before Target is called, or the first boxes of the walk would
	// be missing from the count that the food is compared with.
	woods.Hero().MoveListener.Add([&](Coordinate box) { boxes.push_back(box); });
	double food = woods.Info().Food;
	woods.Hero().Target({Clearing});
	woods.game.Pass(6);
	EXPECT_EQ(woods.Hero().GetBox(), Clearing);
	EXPECT_EQ(boxes.back(), Clearing);
	EXPECT_EQ(woods.Visit().playerData.BoxPosition, Clearing.Text());
	// Half a unit of food for each box reported: 8 boxes should cost 4. The tolerance of 0.2 is
	// less than the price of one box, so a single box charged twice or not at all is noticed.
	EXPECT_NEAR(food - woods.Info().Food, 0.5 * double(boxes.size()), 0.2);
	EXPECT_FALSE(woods.Hero().IsMoving());
}

TEST(Walking, LeadsToNothingWhoseNameHasMadeWayForHim) {
	Woods woods;
	NodeRef objects = NewSceneMapPanel::Me->node->At("Map/Objects"), crate = objects->At("702100_6_5_Event");
	NodeRef name = crate->At("Num");
	// The crate goes 40 below the hero and its name 60 above the crate, which puts the name about
	// 20 above his own position, where it is in his way.
	crate->SetLocalPos(woods.Hero().node->LocalPos() - Vec3{0, 40});
	name->SetLocalPos(Vec2{0, 60});
	woods.game.Pass(0.1);
	// Unless the name has really shrunk to nothing, the lookup below would not touch the case in
	// question, so the test ends here if it has not.
	ASSERT_EQ(name->scale.x, 0);
	EXPECT_FALSE(objects->Get<NamesAbove>()->Named({100000, 0})) << "far from everything";
}

TEST(Walking, TakesTheViewAlong) {
	Woods woods;
	NodeRef map = NewSceneMapPanel::Me->node->At("Map");
	map->SetLocalPos(Vec2()); // a finger has moved it
	woods.Hero().Target({Clearing});
	woods.game.Pass(6);
	// The map moves against the hero to keep him in view, so the expected place is worked out from
	// his negated position.
	Vec2 middle = MapMove::Covering(*map, -woods.Hero().GetDownLocalPosition());
	// The map was put at zero above. Were the expected place zero as well, a view that never
	// followed him would pass the next check.
	EXPECT_NE(middle, Vec2());
	EXPECT_LT(Distance(Vec2(map->LocalPos()), middle), 1);
}

TEST(Walking, StandsStillWithTheClockAndAtWork) {
	Woods woods;
	woods.Hero().Target({Clearing});
	woods.game.Pass(0.5);
	Open<PausePanel>();
	// A short pass after opening the panel lets the pause take hold before his place is noted.
	woods.game.Pass(0.1);
	Vec2 place = woods.Hero().GetDownLocalPosition();
	woods.game.Pass(1);
	EXPECT_EQ(woods.Hero().GetDownLocalPosition(), place);
	LoadPanel::ClosePanel("PausePanel");
	// The work is tied to the panel handed over here: closing that panel by name ends it, with no
	// call to the hero.
	woods.Hero().BeginWork(Open<PausePanel>());
	EXPECT_TRUE(woods.Hero().IsWork());
	LoadPanel::ClosePanel("PausePanel");
	EXPECT_FALSE(woods.Hero().IsWork()) << "however the screen was closed";
	// No new target is given. He has to remember the old one through both the pause and the work.
	woods.game.Pass(6);
	EXPECT_EQ(woods.Hero().GetBox(), Clearing);
}

TEST(Walking, WaitsWhileThePlayerLooksIntoHisBag) {
	Woods woods;
	woods.Hero().Target({Clearing});
	woods.game.Pass(0.5);
	LoadPanel::AddPanel("OutMapBagPanel");
	woods.game.Pass(0.1);
	Vec2 place = woods.Hero().GetDownLocalPosition();
	// Six seconds are enough for the whole way in the tests above, so standing still here cannot
	// be mere slowness.
	woods.game.Pass(6);
	EXPECT_EQ(woods.Hero().GetDownLocalPosition(), place) << "else what he walks to would open over the bag";
	LoadPanel::ClosePanel("OutMapBagPanel");
	woods.game.Pass(6);
	EXPECT_EQ(woods.Hero().GetBox(), Clearing);
}

TEST(Walking, StopsBeforeAClosedBoxAndGoesAroundHotGround) {
	Woods woods(false);
	// A row of boxes across the way out; one of them is closed, the others burn.
	std::string closed = R"([{"id": 1, "map_id": 100001, "type": 7, "box_postion": "7_5", "name": "9"}])", hot = "[";
	// Rows 0 to 26 of column 7 burn, except row 5, which the closed box takes. The comma is left
	// out while the text is still the opening bracket, that is, before the first entry; the
	// closing bracket is added where the rows are handed over.
	for (int row = 0; row < 27; row++)
		if (row != 5)
			hot += Format("{0}{\"id\": {1}, \"map_id\": 100001, \"box_postion_x\": 7, \"box_postion_y\": {2}, "
			              "\"terrain_permit_type\": 1, \"equipment_id\": [21001]}",
			              hot == "[" ? "" : ",", row + 1, row);
	ChangedRows boxes(CSV::map_data::ms_table, closed), ground(CSV::survive_terrain_def::ms_table, hot + "]");
	// The id 9 is the one that the closed box carries as its name.
	ChangedRows gate(CSV::map_special_box_def::ms_table,
	                 R"([{"id": 9, "unlock_type": [5], "unlock_para1": [1], "unlock_para2": [10000],
		"unlock_para3": [900], "unlock_type_is_all": 1}])");
	woods.Enter();
	woods.Hero().Target({Clearing});
	woods.game.Pass(6);
	// Column 6 is the last one before the row of boxes, so he has come as far as he can.
	EXPECT_EQ(woods.Hero().GetBox().x, 6);
	// Without the suit he stays in column 6. With item 21001, which the burning rows list as
	// equipment, he gets to column 8, and the closed box in row 5 has to be passed by way of
	// another row.
	for (bool hasSuit : {false, true}) {
		if (hasSuit) HeroInfo::EquipArray()[1] = {.ID = 21001, .Type = 102, .Num = 1, .Durable = 5};
		woods.Hero().Target({{8, 5}});
		woods.game.Pass(3);
		EXPECT_EQ(woods.Hero().GetBox().x, hasSuit ? 8 : 6);
	}
}

/// Where everybody was, twice a second, while the hero went through the woods.
static std::string Chronicle(int seed, bool areWorkersSlow) {
	Woods woods(false);
	// The seed is set before Enter, so that random choices made while entering come from it too.
	Random::Seed(uint64_t(seed));
	woods.Enter();
	std::string chronicle;
	// 900 frames are 15 seconds. A line is written at frames 0, 30 and so on up to 870, which
	// gives 30 lines.
	for (int frame = 0; frame < 15 * 60; frame++) {
		// Every 20 frames twelve sleeping jobs keep the workers busy, so that other jobs finish
		// later than in the quick run.
		if (areWorkersSlow && frame % 20 == 0)
			for (int worker = 0; worker < 12; worker++)
				RunOnWorker([] { std::this_thread::sleep_for(std::chrono::milliseconds(5)); });
		if (frame == 60) woods.Hero().Target({{15, 10}});
		// The step is a fixed sixtieth of a second and not measured time, otherwise the sleeping
		// workers would change the walk by themselves.
		Engine::Step(1 / 60.0f);
		if (frame % 30 != 0) continue;
		for (const NodeRef &thing : NewSceneMapPanel::Me->Objects()->Children())
			chronicle += Format("{0}:{1} ", thing->LocalPos().x, thing->LocalPos().y);
		chronicle += "\n";
	}
	return chronicle;
}

TEST(Walking, IsTheSameForOneSeedHoweverSlowTheWorkersAre) {
	std::string quick = Chronicle(5, false);
	EXPECT_EQ(Chronicle(5, true), quick);
	// Another seed has to give another chronicle. If it did not, the equality above would prove
	// little.
	EXPECT_NE(Chronicle(6, false), quick);
}

/// A joystick over the hero, which moves with him.
class Joystick {
public:
	Joystick() {
		plate->AddChild("Rocker");
		rocker = plate->Add<Rocker>();
		Woods::Hero().UseRocker(rocker);
	}
	// Holds the stick in one direction, in steps of a tenth of a second. The finger's place is
	// worked out anew at each step because the plate travels with the hero; a finger left at one
	// point of the screen would soon pull another way. A push of 0.5 makes five drags.
	void Push(Vec2 way, double seconds) {
		PointerEvent event{.screen = Canvas::ToScreen(plate->WorldPos())};
		rocker->DragBegin(event);
		for (double past = 0; past < seconds; past += 0.1) {
			event.screen = Canvas::ToScreen(plate->WorldPos()) + way * 100;
			rocker->Drag(event);
			Game::Pass(0.1);
		}
		rocker->DragEnd(event);
		Game::Pass(0.1);
	}

private:
	// Members are initialised before the constructor's body runs, so the plate exists when the
	// Rocker is added to it.
	NodeRef plate = Woods::Hero().node->AddChild("Joystick");
	Ref<Rocker> rocker;
};

TEST(Walking, FollowsTheJoystickAlongWhatIsInTheWay) {
	Woods woods;
	Joystick joystick;
	Vec2 before = woods.Hero().GetDownLocalPosition();
	joystick.Push({1, 0}, 0.5);
	EXPECT_GT(woods.Hero().GetDownLocalPosition().x, before.x + 30);
	// Thirty pushes of half a second drive him into the corner for 15 seconds, long enough to find
	// a gap if there were one.
	for (int i = 0; i < 30; i++) joystick.Push({-1, -1}, 0.5);
	EXPECT_FALSE(AStarFindPath::BoxIsObstacles(woods.Hero().GetBox())) << "the trees hold him";
	EXPECT_FALSE(woods.Hero().IsMoving());
}

TEST(Walking, StopsWithTheJoystickWhereSomebodyWaitsForHim) {
	struct Beast : Destination {
		int met = 0;
		void Use() override { met++; }
		// This answer makes the object one at which a walk by joystick ends; Use then counts the
		// meeting.
		bool WaitsForHim() const override { return true; }
	};
	Woods woods;
	constexpr Coordinate Lair{Woods::Entrance.x + 3, Woods::Entrance.y};
	auto beast = NewSceneMapPanel::Me->AddObject("SundriesItem", Lair)->Add<Beast>();
	beast->Place(Lair, "1*1");
	Joystick joystick;
	joystick.Push({1, 0}, 1);
	// The stick is held for a whole second, yet he meets the beast once and not at every step of
	// the push.
	EXPECT_EQ(beast->met, 1);
}

/// A tree beside the closed box turns him towards it.
TEST(Walking, SlipsPastNoClosedBoxWithTheJoystick) {
	Woods woods(false);
	OnlyRows boxes(CSV::map_data::ms_table, R"([{"id": 1, "map_id": 100001, "type": 1, "box_postion": "5_5"},
		{"id": 2, "map_id": 100001, "type": 7, "box_postion": "5_4", "name": "2"}])");
	woods.Enter();
	Joystick joystick;
	constexpr Vec2 Corner{29.5f, 29.5f};
	// He starts off the middle of his box, shifted along the same diagonal that the stick then
	// pushes him.
	woods.Hero().node->SetLocalPos(AStarFindPath::GetBoxPosition(Woods::Entrance) + Corner);
	joystick.Push({1, 1}, 0.5);
	EXPECT_EQ(woods.Hero().GetBox(), Woods::Entrance);
	// The question shows that he did touch the closed box. Staying in his own box could otherwise
	// just mean that he never got there.
	EXPECT_TRUE(SmallHintPanel::Me) << "he is asked whether to wake the lava beast";
}

TEST(Walking, FillsASkinAtOnceAndTheNextOneAfterAStep) {
	Woods woods(false);
	constexpr Coordinate Shore{22, 9}, Beside{21, 9};
	OutMapSystem::Instance->outBackpack.DropProp_OutMap(MapItems::Tool, MapItems::EmptyBottle, 2);
	woods.Enter();
	woods.Hero().node->SetLocalPos(AStarFindPath::GetBoxPosition(Beside));
	woods.Hero().Target({Shore});
	woods.game.Pass(3);
	// The view jumps to him without delay, since the button has to be on the screen to be tapped.
	NewSceneMapPanel::Me->CameraMoveToPosition(woods.Hero().GetDownLocalPosition(), 0);
	// The values are the empty bottles left after each filling: two at first, then one, then none.
	for (int empty : {1, 0}) {
		woods.game.Pass(0.1);
		EXPECT_EQ(PlayHand().Do("tap NewSceneMapPanel/Map/Objects/*/WaterEventBtn"), std::nullopt);
		EXPECT_EQ(woods.Visit().outBackpack.GetPropCount(MapItems::Tool, MapItems::EmptyBottle), empty);
		EXPECT_EQ(PlayHand().Do("tap OutMapEventSettlePanel/Pack/TrueBtn"), std::nullopt);
		// He steps away and back again, after which the water can be used once more.
		for (Coordinate box : {Beside, Shore}) {
			woods.Hero().Target({box});
			woods.game.Pass(1);
		}
	}
}

TEST(Destination, IsUsedWhereHeStandsAndWalkedToFromAfar) {
	struct Stone : Destination {
		int used = 0;
		void Use() override { used++; }
	};
	Woods woods;
	NodeRef item = NewSceneMapPanel::Me->AddObject("SundriesItem", Clearing);
	auto stone = item->Add<Stone>();
	// A size of 2*1 from box 9_5 also covers 10_5, which the next check relies on.
	stone->Place(Clearing, "2*1");
	EXPECT_TRUE(AStarFindPath::BoxIsObstacles({10, 5}));
	stone->OnClickItem();
	woods.game.Pass(5);
	EXPECT_EQ(stone->used, 1);
	EXPECT_THAT(stone->roundBox, Contains(woods.Hero().GetBox()));
	// No time passes between this click and the check: he already stands on one of the boxes
	// around the stone, so it is used at once.
	stone->OnClickItem();
	EXPECT_EQ(stone->used, 2);
	// Once it has vanished, a click does nothing and its box can be walked on again.
	stone->Appear(false);
	stone->OnClickItem();
	EXPECT_EQ(stone->used, 2);
	EXPECT_FALSE(AStarFindPath::BoxIsObstacles(Clearing));
}

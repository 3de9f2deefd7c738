/*
 * Plays visits to the causeway, a map of hexagonal boxes reached from the lighthouse, from its
 * data file to the fights and work on it. Most tests start a prepared game, call Enter and then
 * act through PlayHand or directly on the map's units. They share the state of the running game:
 * the hero, the outside bag in OutMapSystem and the world time, which tests push forward instead
 * of waiting. Finds and companions live in the outside bag during a visit and must come home
 * exactly once. The CausewayEvents tests take single units with Event and drive their states.
 */
#include "engine/sound/Sound.h"
#include "game/app/media/AudioPanel.h"
#include "game/app/text/DescFormat.h"
#include "game/fight/death/DeadPanel.h"
#include "game/items/Backpack.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/modes/expedition/OutMapEventSettlePanel.h"
#include "game/modes/expedition/OutMapSquarePanel.h"
#include "game/modes/expedition/causeway/CausewayVisit.h"
#include "game/modes/expedition/causeway/CollectionEventsPanel_Backup.h"
#include "game/modes/expedition/causeway/HexMapFile.h"
#include "game/modes/expedition/causeway/HexagonMap.h"
#include "game/modes/expedition/causeway/NewSceneMapPanel_Backup.h"
#include "game/modes/expedition/causeway/RoleController.h"
#include "game/modes/expedition/causeway/events/MapEventController.h"
#include "game/modes/expedition/causeway/events/OutMapEventPanel_Backup.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/tasks/books/TaskBooks.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"
#include "game/world/MapIds.h"
#include "game/world/MapJumpModule.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/elements/MapElementModule.h"
#include "game/world/elements/MapWidgetPanel_1.h"
#include "game/world/scenes/MapInfoModule.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "tables/maintask_def.h"
#include "tables/map_data.h"
#include "tables/survive_instance_def.h"
#include "tables/survive_instance_event.h"
#include "tables/survive_monster_grow.h"
#include "tables/voice_def.h"
#include "tests/Game.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/ui/Looks.h"

#include <algorithm>
#include <cmath>
#include <gtest/gtest.h>

using namespace std::string_literals;

namespace {

constexpr int Lighthouse = 1005, Hexes = 3;

// Counts records, not their Num. The durability serves as a mark by which a test follows one piece
// through leaving, saving and restarting.
int Pieces(int id, int durable) {
	return int(std::ranges::count_if(PlayerData::GetbackpackInfo()->PropList, [=](const auto &prop) {
		return prop->Type == 102 && prop->ID == id && prop->Durable == durable;
	}));
}

// Goes by way of the lighthouse, so a call from the causeway itself means leaving it and coming
// back. The pause after each jump lets the map load before the next step.
void Enter() {
	MapJumpModule::MapJump(Lighthouse, true);
	Game::Pass(1);
	MapJumpModule::MapJump(Hexes, CausewayVisit::Causeway);
	Game::Pass(1);
}

// The file and the table are compared in both directions: each entry needs a row, and the equal
// counts rule out rows without an entry.
TEST(Causeway, ItsFileAndTheTablesAgree) {
	Game game;
	HexMapFile file = HexMapFile::Read();
	ASSERT_FALSE(file.EventList.empty());
	HexagonMap map;
	map.InitHexagonInfo(2048, 1200);
	// The obstacles must be known before a way is searched, or it would lead straight through
	// them.
	map.SetObstaclesNodeList(file.ObstaclesNodeList);
	int rows = 0;
	for (auto &row : CSV::map_data::ms_table) rows += row.map_id() == CausewayVisit::Causeway;
	EXPECT_EQ(size_t(rows), file.EventList.size());
	for (const auto &entry : file.EventList) {
		EXPECT_NE(entry->GetMapDataID(), 0) << entry->Name << entry->BoxPostion;
		EXPECT_TRUE(CSV::survive_instance_event::Find(ToInt(entry->Name))) << entry->Name;
		HexagonMap::Path way;
		// The search starts at the box where the player arrives. A unit may stand on a box that
		// cannot be entered, so a way that ends beside it is good enough.
		map.FindPath_Hexagon({2, 10}, HexagonMap::ReadBox(entry->BoxPostion), way);
		EXPECT_TRUE(map.Touches(way.back(), HexagonMap::ReadBox(entry->BoxPostion)) ||
		            way.back() == HexagonMap::ReadBox(entry->BoxPostion))
		    << "out of reach: " << entry->BoxPostion;
	}
}

TEST(Causeway, WhatWasFoundComesHomeHoweverTheHeroLeaves) {
	Game game;
	game.Begin("settled");
	Enter();
	ASSERT_TRUE(NewSceneMapPanel_Backup::Me);
	// During the visit the hero's own map is still the place he came from.
	EXPECT_EQ(PlayerData::GetHero()->MoveState.MapID, Lighthouse);
	// The pieces differ in nothing but durability, so a lost or doubled one shows up in Pieces.
	auto find = [](int durable) {
		OutMapSystem::Instance->outBackpack.propList.push_back(
		    std::make_shared<PropInfo>(PropInfo{.ID = 1021, .Type = 102, .Num = 1, .Durable = durable}));
	};
	find(7);
	find(8);
	auto &companions = OutMapSystem::Instance->outBackpack.petList;
	companions.push_back(PetData::CreatPet(11002));
	size_t pets = PlayerData::GetPetHouse().size();
	EXPECT_TRUE(ElementBag::LeavesBackpackAtHome());
	MapJumpModule::MapJump(Lighthouse, true);
	EXPECT_FALSE(NewSceneMapPanel_Backup::Me);
	EXPECT_FALSE(ElementBag::LeavesBackpackAtHome());
	EXPECT_EQ(Pieces(1021, 7), 1);
	EXPECT_EQ(Pieces(1021, 8), 1);
	EXPECT_TRUE(OutMapSystem::Instance->outBackpack.propList.empty());
	EXPECT_EQ(PlayerData::GetPetHouse().size(), pets + 1) << "who has joined him, and no copies";

	Enter();
	EXPECT_TRUE(OutMapSystem::Instance->outBackpack.propList.empty()) << "nothing came home twice";
	find(9);
	OutMapSystem::Instance->EventDataDic.begin()->second->UseTimes = 5;
	// He is still on the causeway here. After the restart piece 9 must be at home although he
	// never left by a jump.
	Game::Save();
	game.Restart();
	PlayHand().Do("resume");
	EXPECT_EQ(Pieces(1021, 9), 1);
	// Piece 7 came home in the first visit and must not be handed over again.
	EXPECT_EQ(Pieces(1021, 7), 1);
	Enter();
	EXPECT_EQ(OutMapSystem::Instance->EventDataDic.begin()->second->UseTimes, 5) << "the map remembers";
}

TEST(Causeway, WithdrawnCompanionsLeaveAtOnceAndNewOnesStay) {
	Game game;
	game.Begin("causeway");
	const Records<Pet> pets = PlayerData::GetPetHouse();
	ASSERT_EQ(pets.size(), 2u);
	// Companions come along only when they are set out, so both get a place before he enters.
	for (int place = 0; const auto &pet : pets) {
		PetData::PetUp(*pet, PetProjectionType::外出布阵, 0, 0);
		pet->petStateData = {.StateType = 1, .SlotIndex = place++};
	}
	Enter();
	Records<Pet> &companions = OutMapSystem::Instance->outBackpack.petList;
	// Empty places stay in the list as pets without a positive ID, so its size says nothing about
	// how many are there.
	EXPECT_EQ(std::ranges::count_if(companions, [](const auto &pet) { return pet->ID > 0; }), 2);
	auto crab = PetData::CreatPet(11002);
	companions.push_back(crab);
	PlayHand hand;
	hand.Do("tap OutMapMainPanel_Backup/LeftDown/Pet");
	hand.Do("tap BuddyCabinListPanel/OneKeyRetreat");
	hand.Do("tap SmallHintPanel/True");
	EXPECT_EQ(std::ranges::count_if(companions, [](const auto &pet) { return pet->ID > 0; }), 1);
	EXPECT_EQ(companions.back(), crab);
	// Five places, of which the two withdrawn pets have just left theirs, and the crab behind
	// them.
	EXPECT_EQ(companions.size(), 6u) << "the places of the others are empty";
	hand.Do("tap BuddyCabinListPanel/Ret");
	MapJumpModule::MapJump(Lighthouse, true);
	// The two he had and the crab make three.
	EXPECT_EQ(PlayerData::GetPetHouse().size(), 3u) << "nobody is lost, and nobody comes home twice";
}

TEST(Causeway, WoundsOfCompanionsStayUntilTheyAreHome) {
	Game game;
	game.Begin("causeway");
	for (int place = 0; const auto &pet : PlayerData::GetPetHouse()) {
		PetData::PetUp(*pet, PetProjectionType::外出布阵, 0, 0);
		pet->petStateData = {.StateType = 1, .SlotIndex = place++};
	}
	// Rounded to tenths, so that a little healing on the way does not matter: 0.52 still counts as
	// 0.5.
	auto left = [] {
		std::vector<double> parts;
		for (const auto &pet : OutMapSystem::Instance->outBackpack.petList)
			if (pet->ID > 0) parts.push_back(std::round(PetData::PartOfHp(*pet) * 10) / 10);
		return parts;
	};
	Enter();
	ASSERT_EQ(left(), std::vector<double>({1, 1}));
	const Records<Pet> &companions = OutMapSystem::Instance->outBackpack.petList;
	companions[0]->Hp = 0;
	companions[1]->Hp = companions[1]->MaxHp / 2;
	// This passes through the lighthouse, and a short stay there must not heal anyone.
	Enter();
	EXPECT_EQ(left(), std::vector<double>({0, 0.5}));
	Game::Save();
	game.Restart();
	PlayHand().Do("resume");
	Enter();
	EXPECT_EQ(left(), std::vector<double>({0, 0.5}));
	// Only coming home heals, even the one who had no health left.
	MapJumpModule::MapJump(MapIds::Home, true);
	Game::Pass(1);
	Enter();
	EXPECT_EQ(left(), std::vector<double>({1, 1}));
}

TEST(Causeway, HasItsOwnSoundsAndNoneAshore) {
	Game game;
	game.Begin("causeway");
	// Reads the clips that are really set up in the weather list, in their order.
	auto heard = [] {
		std::vector<std::string> sounds;
		for (const NodeRef &item : AudioPanel::Me->node->At("WeatherList")->Children())
			sounds.push_back(item->Get<Sound>()->clip->name);
		return sounds;
	};
	auto &causeway = *CSV::survive_instance_def::Get(CausewayVisit::Causeway);
	std::vector<std::string> tide;
	for (int voice : causeway.spring()) tide.emplace_back(CSV::voice_def::Get(voice)->name());
	MapJumpModule::MapJump(Lighthouse, true);
	Game::Pass(1);
	auto ashore = heard();
	Enter();
	// The whole lists are compared, so a sound left over from the lighthouse would fail here.
	EXPECT_EQ(heard(), tide);
	EXPECT_NE(heard(), ashore);
	MapJumpModule::MapJump(Lighthouse, true);
	Game::Pass(1);
	EXPECT_EQ(heard(), ashore);
}

TEST(Causeway, ADeadHeroWakesUpAtHomeWithHisFinds) {
	constexpr int Potion = 10081;
	Game game;
	game.Begin("causeway");
	Enter();
	DropModule::AddDropProp(1, Potion, 1, DropPropWay::其他);
	// This goes into the outside bag, and both pieces have to be found in the backpack at the end.
	OutMapSystem::Instance->outBackpack.DropProp_OutMap(1, 701501, 2);
	PlayerData::GetHero()->Hp = 0;
	PlayHand hand;
	EXPECT_EQ(hand.Do("until DeadPanel 10"), std::nullopt);
	Game::Save();
	// The save was made with the hero dead, so the panel has to come up again by itself after
	// loading.
	game.Restart(); // to look into his mail, perhaps
	for (const char *line : {"resume", "until DeadPanel 10", "wait 1", "tap DeadPanel/ReliveButton/Prop", "wait 5"})
		EXPECT_EQ(hand.Do(line), std::nullopt) << line;
	EXPECT_FALSE(NewSceneMapPanel_Backup::Me);
	EXPECT_TRUE(HeroMoveState::IsHome(PlayerData::GetHero()->MoveState.MapID));
	EXPECT_EQ(BackpackModule::GetPropNum(1, 701501), 2);
}

TEST(Causeway, SideTasksLeadToThemselvesUntilTheyAreDone) {
	Game game;
	game.Begin("causeway");
	auto &lists = GameInfoData::Me->SideTaskDic;
	ASSERT_GT(lists.size(), 2u);
	// Both references point into the game's own lists, so changing them changes what the panels
	// show.
	MainTaskInfo &closed = *lists.begin()->second, &next = *std::next(lists.begin())->second;
	closed.TaskState = MainTaskInfo::HandedIn;
	closed.TipsState = MainTaskInfo::Closed;
	Enter();
	NodeRef list =
	    LoadPanel::GetPanelTrans("OutMapMainPanel_Backup")->At("LeftUp/TaskList/Scroll View/Viewport/Content");
	EXPECT_EQ(list->Children().size(), lists.size() - 1);
	PlayHand hand;
	std::string name = DescFormat::GetDesc(next.Row()->task_name());
	// The suffix s makes the first element a std::string like the others, without which the list
	// would have no common type.
	for (const std::string &line :
	     {"tap OutMapMainPanel_Backup/LeftUp/TaskArrow"s, "tap \"" + name + "\"", "is TaskPanel/Title " + name})
		EXPECT_EQ(hand.Do(line), std::nullopt) << line;
	// Here the task is closed while the list is already on the screen, so the list has to notice
	// it without a new visit.
	next.TipsState = MainTaskInfo::Closed;
	EXPECT_EQ(hand.Do("tap TaskPanel/Ret"), std::nullopt);
	EXPECT_EQ(hand.Do("tap TaskPanel/Ret"), std::nullopt);
	Game::Pass(0.5);
	EXPECT_EQ(list->Children().size(), lists.size() - 2);
}

TEST(Causeway, HeSleepsOnceADayBetweenTheTides) {
	Game game;
	game.Begin("causeway");
	Enter();
	PlayHand hand;
	// Returns whether he really fell asleep. The taps themselves must work both times, also when
	// sleep is refused.
	auto rest = [&] {
		for (const char *line : {"tap OutMapMainPanel_Backup/RightDown/Sleep", "tap OutMapSleepPanel/1/2", "wait 0.5"})
			EXPECT_EQ(hand.Do(line), std::nullopt) << line;
		return PlayerData::GetHero()->heroState.IsSleep;
	};
	EXPECT_TRUE(rest());
	TakePicture("causeway-sleep");
	for (const char *line : {"until OutMapSleepPanel/3/Button 60", "tap OutMapSleepPanel/3/Button", "wait 0.5"})
		EXPECT_EQ(hand.Do(line), std::nullopt) << line;
	EXPECT_FALSE(PlayerData::GetHero()->heroState.IsSleep);
	EXPECT_TRUE(NewSceneMapPanel_Backup::Me);
	// World time is in seconds, so this is three hours, not enough to count as a new day.
	PlayerData::GetWorldInfo()->TheWorldTimeLong += 3 * 3600;
	EXPECT_FALSE(rest()) << "the second time on one day";
}

TEST(Causeway, ThePlayerWalksFromBoxToBox) {
	Game game;
	game.Begin("settled");
	Enter();
	auto &map = *NewSceneMapPanel_Backup::Me;
	std::vector<Coordinate> reached;
	map->Player()->MoveListener.Add([&](Coordinate box) { reached.push_back(box); });
	double food = PlayerData::GetHero()->Food;
	ASSERT_EQ(map->GetPlayerBox(), (Coordinate{2, 10}));
	map->Player()->Target({5, 10});
	Game::Pass(4);
	// The listener is told each box he enters, but not the one he started from.
	EXPECT_EQ(reached, (std::vector<Coordinate>{{3, 10}, {4, 10}, {5, 10}}));
	// The position is stored as text with two decimals, and it has to follow the walk for a visit
	// to go on at the right box.
	EXPECT_EQ(OutMapSystem::Instance->playerData.BoxPosition, "(5.00, 10.00)");
	EXPECT_LT(PlayerData::GetHero()->Food, food);
}

TEST(Causeway, AGroupOffersItsMembersAndEachComesBack) {
	constexpr int Bottle = 701503, Hours = 24;
	Game game;
	game.Begin("causeway");
	Enter();
	auto &map = *NewSceneMapPanel_Backup::Me;
	// He is put near the group directly, since its icon answers only to a hero close by.
	map->Player()->node->SetLocalPos(HexagonMap::Me->GetPos({19, 12}));
	Game::Pass(0.2);
	PlayHand hand;
	std::string group = "NewSceneMapPanel_Backup/Map/Objects/701501/";
	EXPECT_EQ(hand.Do("tap " + group + "Icon"), std::nullopt);
	TakePicture("causeway-group");
	EXPECT_EQ(hand.Do("tap " + group + "FunctionIcon/701504"), std::nullopt);
	std::string chain = "CollectionEventsPanel_Backup/";
	EXPECT_EQ(hand.Do("tap " + chain + "BtnList/1/Button"), std::nullopt) << "he looks closer";
	NodeRef hint = CollectionEventsPanel_Backup::Me->node->At("Hint");
	// The same button is used twice. Before the first find the hint has a text about the tool,
	// before the second it is empty, and after either it must be empty too.
	for (int find : {1, 2}) {
		EXPECT_EQ(hint->Get<Text>()->text == "", find == 2) << "only the first takes a tool";
		for (const std::string &step :
		     {"tap " + chain + "BtnList/1/Button", std::string("until OutMapEventSettlePanel 30"),
		      std::string("tap OutMapEventSettlePanel/Pack/TrueBtn")})
			EXPECT_EQ(hand.Do(step), std::nullopt) << find << ": " << step;
		EXPECT_EQ(hint->Get<Text>()->text, "") << "the work is done";
		TakePicture(Format("causeway-find-{0}", find));
		EXPECT_EQ(hand.Do("tap " + chain + "BtnList/Quit/Button"), std::nullopt);
	}
	EXPECT_EQ(hand.Do("tap " + chain + "Ret"), std::nullopt);
	EXPECT_EQ(hand.Do("tap " + group + "FunctionIcon/701503"), std::nullopt);
	EXPECT_TRUE(MapWidgetPanel_1::Me);
	LoadPanel::ClosePanel("MapWidgetPanel_1");

	// Sets the bottle as used at this moment, so the full time of its return lies ahead.
	auto bottle = MapInfoModule::FindMapWidgetNature(Bottle);
	bottle->SetIsUse(true);
	bottle->UseTime = AsText(PlayerData::GetWorldInfo()->TheWorldTimeLong);
	Game::Pass(0.1);
	// A frame has passed, so the check of the time has run and must have left the bottle alone.
	EXPECT_TRUE(bottle->IsUse());
	EXPECT_EQ(hand.Do("tap " + group + "FunctionIcon/701503"), std::nullopt);
	EXPECT_EQ(hand.Do("see \"漂流瓶(\""), std::nullopt) << "it says when it is back";
	// 24 * 3600 = 86400 seconds, just the time after which it is free again.
	PlayerData::GetWorldInfo()->TheWorldTimeLong += Hours * 3600;
	Game::Pass(0.1);
	EXPECT_FALSE(bottle->IsUse());
}

using OutMapEventitems::MapEventController;

// Gives an empty reference if no unit has this ID. The tests use the result at once, so the ID
// must belong to a unit on the map.
Ref<MapEventController> Event(int id) {
	for (auto &unit : NewSceneMapPanel_Backup::Me->node->All<MapEventController>())
		if (unit->unitData->ID == id) return unit;
	return {};
}

TEST(CausewayEvents, WorkWearsTheToolAndTheLastUseNeedsItsTime) {
	constexpr int Mast = 701502, Axe = 4, Hours = 48;
	Game game;
	game.Begin("causeway");
	Enter();
	auto mast = Event(Mast);
	bool seen = mast->node->At("Image")->Shown();
	ASSERT_TRUE(seen);
	mast->TransformState(OutMapEventitems::Work);
	// Long enough to have worn the tool, but too short to finish.
	Game::Pass(2);
	double health = PlayerData::GetHero()->Hp;
	Event(701503)->TransformState(OutMapEventitems::Work); // one thing at a time
	EXPECT_LT(PlayerData::GetHero()->Hp, health) << "who lives in that column pinches";
	// Starting the second work has broken off the first. The tool stays worn, but the use does not
	// count.
	EXPECT_EQ(mast->State(), OutMapEventitems::Rest);
	EXPECT_NEAR(HeroInfo::EquipArray()[Axe].Durable, 100, 1) << "half of it was done";
	EXPECT_EQ(mast->unitData->UseTimes, 0);

	// The daily task is looked up before the work, since only the difference of one is certain.
	auto trees = *GameInfoData::Me->DayTaskMessage->ThisTaskDic.Find("7"); // "Fell 5 trees"
	int felled = trees->FinishNum;
	mast->TransformState(OutMapEventitems::Work);
	Game::Pass(4.5);
	EXPECT_EQ(trees->FinishNum, felled + 1) << "a mast is a tree";
	// From 100 to 60: a whole piece of work costs 40, and the broken one before is not credited.
	EXPECT_NEAR(HeroInfo::EquipArray()[Axe].Durable, 60, 1);
	EXPECT_EQ(mast->unitData->UseTimes, 1);
	// That was the last use, so the mast disappears until its time has passed.
	EXPECT_FALSE(mast->node->At("Image")->Shown());
	EXPECT_TRUE(NewMap_2::OutMapEventSettlePanel::Me);
	LoadPanel::ClosePanel("OutMapEventSettlePanel");

	PlayerData::GetWorldInfo()->TheWorldTimeLong += Hours * 3600;
	Game::Pass(0.1);
	EXPECT_TRUE(mast->node->At("Image")->Shown());
}

TEST(CausewayEvents, ABeastBesideTheHeroIsFoughtBeforeItPays) {
	Game game;
	game.Begin("causeway");
	Enter();
	auto crabs = Event(701504);
	Coordinate home = crabs->Home();
	// The box to the left of the crabs, so that the tap starts the meeting without a walk.
	NewSceneMapPanel_Backup::Me->Player()->node->SetLocalPos(HexagonMap::Me->GetPos({home.x - 1, home.y}));
	Game::Pass(0.2);
	PlayHand hand;
	EXPECT_EQ(hand.Do("tap NewSceneMapPanel_Backup/Map/Objects/" + crabs->node->name + "/Image"), std::nullopt);
	EXPECT_TRUE(OutMapSquarePanel::Me);
	// A fight that has not been won brings nothing, and going back must not use up the crabs
	// either.
	EXPECT_FALSE(NewMap_2::OutMapEventSettlePanel::Me);
	EXPECT_EQ(hand.Do("tap OutMapSquarePanel/Ret"), std::nullopt);
	EXPECT_EQ(crabs->unitData->UseTimes, 0);
}

TEST(CausewayEvents, WhoeverFallsIsToldWhoBeatHim) {
	Game game;
	game.Begin("causeway");
	Enter();
	auto crabs = Event(701504);
	Coordinate home = crabs->Home();
	NewSceneMapPanel_Backup::Me->Player()->node->SetLocalPos(HexagonMap::Me->GetPos({home.x - 1, home.y}));
	Game::Pass(0.2);
	// With one hit point he is sure to lose.
	PlayerData::GetHero()->Hp = 1;
	PlayHand hand;
	std::string image = "NewSceneMapPanel_Backup/Map/Objects/" + crabs->node->name + "/Image";
	for (const std::string &line :
	     {"tap " + image, std::string("tap OutMapSquarePanel/FightBtn"), std::string("until \"返回\" 200")})
		EXPECT_EQ(hand.Do(line), std::nullopt) << line;
	auto &map = *NewSceneMapPanel_Backup::Me;
	// Called by hand, because whether a step ends just then depends on timing. The dead hero still
	// stands beside the crabs, so this would otherwise open the fight again.
	map->Player()->MoveListener(map->GetPlayerBox()); // the end of a step that the fight had cut short
	EXPECT_FALSE(OutMapSquarePanel::Me) << "nobody challenges him again";
	for (const char *line : {"tap \"返回\"", "see DeadPanel/State/1 石道蟹"})
		EXPECT_EQ(hand.Do(line), std::nullopt) << line;
}

TEST(CausewayEvents, WhomTheWorkKillsFindsNothingAnyMore) {
	constexpr int HollowColumn = 701503;
	Game game;
	game.Begin("causeway");
	Enter();
	PlayerData::GetHero()->Hp = 1;
	Event(HollowColumn)->TransformState(OutMapEventitems::Work); // who lives in it pinches
	// More than twice the time that work on the mast needs, so finds would have turned up by now.
	Game::Pass(10);
	EXPECT_TRUE(DeadPanel::Me);
	EXPECT_FALSE(NewMap_2::OutMapEventSettlePanel::Me);
}

TEST(CausewayEvents, WhoeverHasNoToolLeftMayLeave) {
	constexpr int Mast = 701502;
	Game game;
	game.Begin("causeway");
	// Makes the mast a unit that chases the hero, whose panel normally gives no way out. The rows
	// must be changed before Enter, so that the map starts with them.
	ChangedRows chasing(CSV::survive_monster_grow::ms_table, R"([{"id": 701502, "ai_type": 1, "patrol_range": 3}])");
	Enter();
	auto mayLeave = [] {
		// A new panel for each question, since the button is decided when the panel is filled.
		auto panel = Open<OutMapEventPanel_Backup>();
		panel->Init(Event(Mast)->unitData, Mast, {});
		bool isShown = panel->node->At("Ret")->Shown();
		LoadPanel::ClosePanel(panel->node);
		Game::Pass(0.1);
		return isShown;
	};
	EXPECT_FALSE(mayLeave());
	// Clears every slot, so no tool for the mast is left and he would be stuck without the way
	// out.
	HeroInfo::EquipArray() = {};
	EXPECT_TRUE(mayLeave());
}

TEST(CausewayEvents, WhatTakesLuckIsListedToo) {
	constexpr int Mast = 701502; // timber, and often sailcloth
	Game game;
	game.Begin("causeway");
	Enter();
	// A list that depended on luck could show both by chance once, but hardly eight times in a
	// row.
	for (int look = 0; look < 8; look++) {
		auto panel = Open<OutMapEventPanel_Backup>();
		panel->Init(Event(Mast)->unitData, Mast, {});
		// The list may keep hidden items, so the children alone would give a wrong count.
		auto isShown = [](const NodeRef &item) { return item->Shown(); };
		EXPECT_EQ(std::ranges::count_if(panel->node->At("DropList")->Children(), isShown), 2);
		LoadPanel::ClosePanel(panel->node);
		Game::Pass(0.1);
	}
}

TEST(CausewayEvents, EachKindMeetsThePlayerInItsOwnWay) {
	using namespace OutMapEventitems;
	Game game;
	game.Begin("causeway");
	Enter();
	// For each unit the state before the hero comes near and the one after he is two boxes away.
	const struct {
		int id;
		State_Type alone, met;
	} Cases[] = {{701501, Rest, Rest}, {701504, Rest, Chase}, {701505, Patrol, Chase}, {701506, HangOut, Escape}};
	for (auto [id, alone, met] : Cases) {
		auto unit = Event(id);
		EXPECT_EQ(unit->State(), alone) << id;
		Coordinate home = unit->Home();
		// Units that patrol or wander may have left their box by now. Putting them back makes the
		// distance to the hero exactly two.
		unit->SetNow(home);
		unit->PlayerMoveListener({home.x + 2, home.y});
		EXPECT_EQ(unit->State(), met) << id;
		// Two uses are enough to exhaust each of these units, and the frame after them lets the
		// state follow.
		unit->CountUse();
		unit->CountUse();
		Game::Pass(0.1);
		EXPECT_EQ(unit->State(), Rest) << "who is used up takes no part: " << id;
		// The same approach that set them off before must now leave them at rest.
		unit->PlayerMoveListener({home.x + 2, home.y});
		EXPECT_EQ(unit->State(), Rest) << id;
	}
}

} // namespace

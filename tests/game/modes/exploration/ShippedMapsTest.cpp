/*
 * Holds the shipped tables and maps to what a player needs: that things can be reached, beasts
 * beaten, tools replaced and recipes made. Some tests only join rows of tables, others play a
 * visit through PlayHand, Input or direct calls. Each makes a Woods object before it touches the
 * hero, his bag or the open map, as these belong to its running game. Beasts and the table Maps
 * serve several tests, so a change to either moves all of those.
 */
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Input.h"
#include "game/app/media/LoadSprite.h"
#include "game/fight/engine/FightSimulation.h"
#include "game/fight/engine/NewFightTypeModule.h"
#include "game/fight/engine/records/NewFightData.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/modes/exploration/Leaving.h"
#include "game/modes/exploration/MapItems.h"
#include "game/modes/exploration/camp/WidgetFunctions.h"
#include "game/modes/exploration/map/Destination.h"
#include "game/modes/exploration/throwing/ThrowingBullet.h"
#include "game/units/Hero.h"
#include "game/units/PetData.h"
#include "game/world/MapIds.h"
#include "game/world/elements/MapElementModule.h"
#include "game/world/scenes/MapInfoModule.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "game/world/scenes/widgets/WidgetIds.h"
#include "tables/device_make.h"
#include "tables/drop_def.h"
#include "tables/equipment_def.h"
#include "tables/lava_relic_def.h"
#include "tables/maintask_def.h"
#include "tables/map_data.h"
#include "tables/part_respond_event_def.h"
#include "tables/part_respond_exchange_normal.h"
#include "tables/survive_instance_def.h"
#include "tables/survive_instance_event.h"
#include "tables/survive_monster_def.h"
#include "tests/game/modes/exploration/Woods.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <set>

using NewMap_2::AStarFindPath, NewMap_2::Coordinates;

namespace {

/// In percent, for the hero alone with the spear from the first crate.
int Wins(int gather) {
	// The seeds 1 to 20 make the result repeatable, and each win counts for 5 percent. Both sides
	// are set up anew for every fight, because all fights share one data object and the next must
	// not start from the last one's losses.
	constexpr int Fights = 20;
	auto data = std::make_shared<NewFightData>();
	data->HeroUnitInfo = {.UnitID = PlayerData::GetHero()->ID};
	int wins = 0;
	for (int seed = 1; seed <= Fights; seed++) {
		NewFightTypeModule::InitHeroUnit_2(*data, false, NewFightType::新副本秋天);
		NewFightTypeModule::InitMonsterUnit_2(*data, gather, {1, 1, 1}, -1);
		FightSimulation fight(data, NewFightType::新副本秋天, 0, 0, seed);
		fight.Run();
		wins += fight.FightResult == FightSimulation::Won;
	}
	return wins * 100 / Fights;
}

void TakeSpear() {
	constexpr int Spear = 1021;
	// The slot is written directly, so the hero's cached attributes have to be brought up to date
	// afterwards; a fight could otherwise still reckon without the spear.
	HeroInfo::EquipArray()[0] = *PropModule::CreatProp(PropType::Equipment, Spear, 1);
	Hero::UpdateCacheHeroEquipAttribute();
}

std::vector<const CSV::survive_instance_event *> Beasts(int map) {
	std::vector<const CSV::survive_instance_event *> beasts;
	for (const auto &event : CSV::survive_instance_event::ms_table)
		if (event.survive_instance_id() == map && event.event_type() == 1) beasts.push_back(&event);
	return beasts;
}

} // namespace

TEST(ShippedMaps, EverythingCanBeReachedFromTheEntrance) {
	constexpr int Causeway = 100050;
	Woods woods(false);
	for (const auto &map : CSV::survive_instance_def::ms_table) {
		if (map.id() == Causeway) continue;
		OutMapUtil::GetOutMapData(map.id())->IsLoadPlot = true;
		woods.Enter(map.id());
		Coordinate entrance{map.birth_point_x(), map.birth_point_y()};
		const LakeData &lake = *NewMap_2::NewSceneMapPanel::Me->lakeData;
		int things = 0;
		for (const auto &row : CSV::map_data::ms_table) {
			enum Types { Event = 3, Widget };
			if (row.map_id() != map.id() || (row.type() != Event && row.type() != Widget)) continue;
			Coordinate box = Coordinate::Read(row.box_postion());
			if (std::ranges::find(lake.GetInteriorBoxs(), box) != lake.GetInteriorBoxs().end()) continue; // fish
			things++;
			EXPECT_FALSE(AStarFindPath::Ask(entrance, {box}).FindPath2().empty()) << map.id() << ": " << row.name();
		}
		// Without this, a map whose rows are all passed over would succeed with nothing checked.
		EXPECT_GE(things, 10) << map.id();
		NewMap_2::Leaving::GoHome();
		woods.game.Pass(1);
	}
}

TEST(ShippedMaps, ASpearIsEnoughForTheBeastsOfTheWoods) {
	Woods woods;
	TakeSpear();
	// The count is fixed so that no beast can drop out of the check unseen. The 80 percent asked
	// for below are 16 of the 20 fights.
	EXPECT_EQ(Beasts(Woods::Map).size(), 7u);
	for (auto *beast : Beasts(Woods::Map))
		EXPECT_GE(Wins(CSV::survive_monster_def::Get(beast->event_target())->monster_type_para()), 80) << beast->id();
}

/// For what its beasts leave: whoever has lost his tools can get no timber.
TEST(ShippedMaps, ToolsCanBeHadAgainWithoutAnyTool) {
	constexpr int Harpoon = 20001, FunctionPlace = 17, Shop = 4;
	Woods woods;
	for (int map : {100001, 100002}) {
		// Shops and spoils are filled first, as an offer counts only if one of these shops makes
		// it and its first price is something that a beast leaves. Bought goods are not traded on,
		// so each tool must be a single trade away from the spoils.
		std::set<int> shops, spoils, tools, others;
		for (const auto &widget : CSV::part_respond_event_def::ms_table)
			if (widget.instance_id() == map && widget.type() == FunctionPlace && widget.type_para1() == Shop)
				shops.insert(widget.type_para4()[0]);
		for (auto *beast : Beasts(map)) {
			auto *drop = CSV::drop_def::Get(beast->drop_id());
			for (int i = 0; i < drop->item_id().size(); i++)
				if (drop->item_type()[i] == PropType::Material) spoils.insert(drop->item_id()[i]);
		}
		for (const auto &offer : CSV::part_respond_exchange_normal::ms_table)
			if (shops.contains(offer.exchange_normal_id()) && offer.exchange_normal_time() == -1 &&
			    spoils.contains(offer.need_auxiliary_id()[0]))
				(offer.reward_auxiliary_type() == PropType::Equipment ? tools : others)
				    .insert(offer.reward_auxiliary_id());
		if (map == Woods::Map) EXPECT_TRUE(tools.contains(Harpoon) && others.contains(NewMap_2::MapItems::EmptyBottle));
		for (const auto &event : CSV::survive_instance_event::ms_table) {
			if (event.survive_instance_id() != map || OutMapUtil::GetEquipType(event.id()) == 0) continue;
			// Emptied for each event, because the durability of all tools in the bag counts. With
			// leftovers, the third event would be measured against three of each tool instead of
			// one.
			woods.Visit().outBackpack.propList.clear();
			for (int tool : tools) woods.Visit().outBackpack.DropProp_OutMap(PropType::Equipment, tool, 1);
			EXPECT_GE(OutMapUtil::GetAllEquipDurable(event.id()), event.need_durability()) << event.id();
		}
	}
}

/// Where things are made and traded on each map.
const struct {
	// The shop is matched with exchange_normal_id and the devices with make_device. Device 200001
	// stands in two rows, so its recipes must be possible on both maps.
	int map, shop;
	std::set<int> devices;
} Maps[] = {{MapIds::WinterMap, 0, {100000, 1000000}},
            {MapIds::AutumnMap, 715000, {200000, 200001}},
            {MapIds::LavaMap, 702710, {200001, 200002, 300000}}};

/// The bag stays out there. What is of use only at home is sent there at once.
TEST(ShippedMaps, MaterialsInTheBagAreOfUseThere) {
	constexpr int Material = 1, ToBring = 5, HarpoonHeads[] = {70016, 70017};
	Woods woods;
	for (const auto &[map, shop, devices] : Maps) {
		// Starts with the two harpoon heads, which therefore need no use in the tables below. Then
		// the uses on this map are added: recipes, the shop's prices, relics on the lava map
		// alone, and tasks that ask for something to be brought.
		std::set<int> used(std::begin(HarpoonHeads), std::end(HarpoonHeads));
		auto use = [&](CSV::Ints ids) {
			for (int i = 0; i < ids.size(); i++) used.insert(ids[i]);
		};
		for (const auto &recipe : CSV::device_make::ms_table)
			if (devices.contains(recipe.make_device())) use(recipe.request_material_id());
		for (const auto &offer : CSV::part_respond_exchange_normal::ms_table)
			if (offer.exchange_normal_id() == shop) use(offer.need_auxiliary_id());
		for (const auto &relic : CSV::lava_relic_def::ms_table)
			if (map == MapIds::LavaMap) use(relic.answer_item_id());
		for (const auto &task : CSV::maintask_def::ms_table)
			if (task.goal_id() == map && task.task_type() == ToBring) used.insert(task.type_para3());
		for (const auto &event : CSV::survive_instance_event::ms_table) {
			// Stays null for events of other maps, and Find may give null for an event without a
			// drop. The loop asks for that in its condition, so such events add nothing.
			auto *drop = event.survive_instance_id() == map ? CSV::drop_def::Find(event.drop_id()) : nullptr;
			for (int i = 0; drop && i < drop->item_id().size(); i++)
				if (drop->item_type()[i] == Material)
					EXPECT_TRUE(used.contains(drop->item_id()[i])) << event.id() << ": " << drop->item_id()[i];
		}
	}
}

/// Tasks, relics and chests are there once. Whoever comes again finds the beasts, and takes something home from them.
TEST(ShippedMaps, AnotherVisitIsWorthTheWay) {
	Woods woods;
	for (int map : {MapIds::AutumnMap, MapIds::LavaMap})
		EXPECT_GE(std::ranges::count_if(Beasts(map),
		                                [](auto *beast) {
			                                // The list may be empty, so that is asked before its
			                                // first entry is read. A first entry of 0 counts as no
			                                // drop.
			                                return beast->refresh_def() != 0 && !beast->drop_id2().empty() &&
			                                       beast->drop_id2()[0] != 0;
		                                }),
		          3)
		    << map;
}

TEST(ShippedMaps, WhatIsMadeThereIsFoundThere) {
	Woods woods;
	for (const auto &[map, shop, devices] : Maps) {
		std::set<std::pair<int, int>> found;
		// Types and ids run in parallel, and each pair must have been found. An empty list is true
		// at once, so what costs nothing can be had from the start.
		auto has = [&](CSV::Ints types, CSV::Ints ids) {
			for (int i = 0; i < ids.size(); i++)
				if (!found.contains({types[i], ids[i]})) return false;
			return true;
		};
		for (const auto &event : CSV::survive_instance_event::ms_table) {
			auto *drop = event.survive_instance_id() == map ? CSV::drop_def::Find(event.drop_id()) : nullptr;
			for (int i = 0; drop && i < drop->item_id().size(); i++)
				found.emplace(drop->item_type()[i], drop->item_id()[i]);
		}
		// Within a round, trades come before recipes. Something made in round 1 can be traded in
		// round 2, and what it brings can go into a recipe of that same round. A chain too long
		// for three rounds would need a higher limit.
		for (int round = 0; round < 3; round++) { // what is made or traded is needed elsewhere
			for (const auto &offer : CSV::part_respond_exchange_normal::ms_table)
				if (offer.exchange_normal_id() == shop && !offer.is_out_appendage() &&
				    has(offer.need_auxiliary_type(), offer.need_auxiliary_id()))
					found.emplace(offer.reward_auxiliary_type(), offer.reward_auxiliary_id());
			for (const auto &recipe : CSV::device_make::ms_table)
				if (devices.contains(recipe.make_device()) &&
				    has(recipe.request_material_type(), recipe.request_material_id()))
					found.emplace(recipe.target_type()[0], recipe.target_id()[0]);
		}
		// Asked only after the rounds, since within them a recipe may still be waiting for the
		// product of another.
		for (const auto &recipe : CSV::device_make::ms_table)
			if (devices.contains(recipe.make_device()))
				EXPECT_TRUE(has(recipe.request_material_type(), recipe.request_material_id()))
				    << map << ": " << recipe.id();
	}
}

TEST(ShippedMaps, WhatIsThrownIsMadeOnlyWhereItHitsSomebody) {
	Woods woods;
	for (const auto &[map, shop, devices] : Maps) {
		bool hits = std::ranges::any_of(CSV::survive_instance_event::ms_table, [map](const auto &event) {
			return event.survive_instance_id() == map && event.throw_javelin() == 1;
		});
		for (const auto &recipe : CSV::device_make::ms_table) {
			// Null for a recipe of another map and for one that makes no equipment. The check
			// below asks for null before it reads map_attack, so the order of its parts matters.
			auto *made = devices.contains(recipe.make_device()) && recipe.target_type()[0] == PropType::Equipment
			                 ? CSV::equipment_def::Get(recipe.target_id()[0])
			                 : nullptr;
			EXPECT_TRUE(hits || !made || made->map_attack() == 0) << map << ": " << recipe.id();
		}
	}
}

TEST(ShippedMaps, LogsAcrossTheWayGiveWayToJavelinsForGood) {
	Woods woods;
	// Looks the logs up afresh each time, so it gives nothing once they are gone, and the loop
	// ends. Logs that never break fail the test after ten throws instead of holding it up.
	auto logs = [] { return NewMap_2::NewSceneMapPanel::Me->Objects()->Child("PresetBuilding_715020"); };
	for (int throws = 0; logs() && throws < 10; throws++) {
		Vec2 place = logs()->LocalPos();
		NewMap_2::ThrowingBullet::CreateBullet(place + Vec2{0, -150}, place, NewMap_2::OutMapUnitType::Player,
		                                       NewMap_2::MapItems::Javelin, -1);
		woods.game.Pass(1);
	}
	// The second round runs after he has gone home and come back, which shows that the logs stay
	// away. The two boxes are four rows apart, so a path of 8 boxes or more would mean a detour.
	for (int visits = 0; visits < 2; visits++) {
		EXPECT_FALSE(logs());
		EXPECT_LT(AStarFindPath::Ask({36, 14}, {{36, 18}}).FindPath2().size(), 8u);
		NewMap_2::Leaving::GoHome();
		woods.Enter();
	}
}

/// What he does at a box of the woods, while no beast comes by.
static void DoAt(Coordinate box, std::initializer_list<const char *> steps) {
	for (const NodeRef &thing : NewMap_2::NewSceneMapPanel::Me->Objects()->Children())
		if (thing->name.starts_with("Monster_")) thing->Remove();
	// He is set down there without walking, and the half second lets the game take note of his new
	// place before the first step.
	Woods::Hero().node->SetLocalPos(AStarFindPath::GetBoxPosition(box));
	PlayHand hand;
	hand.Do("wait 0.5");
	for (const char *step : steps) EXPECT_EQ(hand.Do(step), std::nullopt) << step;
}

TEST(ShippedMaps, ABadgerOfTheWoodsGivesUpItsTollGate) {
	Woods woods;
	TakeSpear();
	auto boar = Woods::Visit().outBackpack.petList.emplace_back(PetData::CreatPet(11002));
	boar->Hp = 0; // it has fallen in an earlier fight
	// The whole fight runs between two of these steps, so the wait for its result gets 200, where
	// the panels before it get 5.
	DoAt({11, 13},
	     {"bring NewSceneMapPanel/Map/Objects/715002", "tap NewSceneMapPanel/Map/Objects/715002/Icon",
	      "until HintPlotPanel 5", "listen", "until AutumnSquarePanel/FightBtn 5", "tap AutumnSquarePanel/FightBtn",
	      "until OutMapEventSettlePanel/Pack 200", "tap OutMapEventSettlePanel/Pack/TrueBtn", "wait 1",
	      "gone NewSceneMapPanel/Map/Objects/715002/Icon"});
	EXPECT_GT(boar->Hp, 0) << "it is listed again";
}

TEST(ShippedMaps, TheHarpoonAtTheLakeCatchesItsFish) {
	Woods woods;
	// The first prize has to be closed before the throw: the last step waits for the same panel
	// and would otherwise find it still open.
	DoAt({17, 12}, {"bring NewSceneMapPanel/Map/Objects/702108_18_12_Event",
	                "tap NewSceneMapPanel/Map/Objects/702108_18_12_Event/Image", "until OutMapEventSettlePanel/Pack 5",
	                "tap OutMapEventSettlePanel/Pack/TrueBtn", "wait 1", "tap \"鲈鱼\"", "see \"按住靶心瞄准\"",
	                "throw 702131_22_12_Event", "until OutMapEventSettlePanel/Pack 5"});
}

/// He sees by its picture where a piece belongs.
static void LayPiece(int piece, int place) {
	PlayHand hand;
	const std::string panel = "OutMapJigsawPanel/", list = panel + "Scroll View/Viewport/Content";
	NodeRef laid = Canvas::Node()->At(panel + "Board")->Child(place);
	for (const NodeRef &entry : Canvas::Node()->At(list)->Children()) {
		auto picture = entry->Child("Image");
		if (!picture || picture->Get<Image>()->sprite != LoadSprite::GetJigsawDebris(piece)) continue;
		// A piece may not stick at its present turn, so a drag that fails is expected and its
		// answer is not looked at. Each try is followed by one turn to the right, until the place
		// holds a picture or 18 tries are over.
		for (int taps = 0; taps < 18 && !laid->Child("Image"); taps++) {
			hand.Do(Format("drag [{0}/{1}/Image] {2}Board/{3}", list, entry->name, panel, place));
			hand.Do("tap " + panel + "Right");
		}
		break;
	}
	EXPECT_TRUE(laid->Child("Image")) << piece;
	for (int taps = 0; taps < 18; taps++) hand.Do("tap " + panel + "Left");
}

TEST(ShippedMaps, AHedgehogThanksForItsMendedSlip) {
	Woods woods;
	DoAt({12, 5}, {"tap NewSceneMapPanel/Map/Objects/715010_13_5_Event/Image", "until CollectionEventsPanel 5",
	               "tap \"帮它拼好撕坏的明信片\"", "until OutMapJigsawPanel 5"});
	// Nine pieces, numbered from 31: place 0 gets 31 and place 8 gets 39. They are all laid before
	// the glue button is tapped.
	for (int place = 0; place < 9; place++) LayPiece(31 + place, place);
	PlayHand hand;
	for (const char *step :
	     {"tap OutMapJigsawPanel/GluingBtn", "until ShowRewardPanel 5", "tap ShowRewardPanel/Ret",
	      "see CollectionEventsPanel/State_1/Desc 滚下坡去了", "tap CollectionEventsPanel/BtnList/BtnList/Quit/Button",
	      "wait 1", "gone NewSceneMapPanel/Map/Objects/715010_13_5_Event/Image"})
		EXPECT_EQ(hand.Do(step), std::nullopt) << step;
}

TEST(ShippedMaps, WhatIsMendedOrLitSaysAndShowsSo) {
	Woods woods(false);
	OutMapUtil::GetOutMapData(100000)->IsLoadPlot = true;
	woods.Enter(100000);
	PlayHand hand;
	for (auto [widget, words] : {std::pair(702383, "明信片已经拼好了"), {702381, "五块石头都点亮了"}}) {
		auto state = MapInfoModule::FindMapWidgetNature(widget);
		// The state is set by hand, so only what follows the work is tested, not the work itself.
		state->IsDrop = true;
		NewMap_2::WidgetFunctions::Use(state);
		EXPECT_EQ(hand.Do(Format("until \"{0}\"", words)), std::nullopt);
		hand.Do("listen");
	}
	for (auto widget : {"702383", "702381"})
		EXPECT_EQ(NewMap_2::NewSceneMapPanel::Me->Objects()->At(widget)->Find<Image>("Icon")->sprite->name,
		          Format("ImagePref/PartRespond/{0}_done", widget));
}

TEST(ShippedMaps, ALitStoveCooks) {
	Woods woods(false);
	OutMapUtil::GetOutMapData(100002)->IsLoadPlot = true;
	woods.Enter(100002);
	auto stove = MapInfoModule::FindMapWidgetNature(WidgetIds::Stove);
	for (bool isLit : {false, true}) {
		if (isLit) MapElementModule::Complete(*stove);
		NewMap_2::WidgetFunctions::Use(stove);
		EXPECT_EQ(LoadPanel::PanelIsActive("MapWidgetPanel_1"), !isLit);
		EXPECT_EQ(LoadPanel::PanelIsActive("OutMapDrugHousePanel"), isLit);
		// Opened by the unlit round, this panel has to go before the lit round asks that it is not
		// active.
		LoadPanel::ClosePanel("MapWidgetPanel_1");
	}
}

/// The view goes from there to the hero as soon as he sets out.
TEST(ShippedMaps, ADoubleTapOnSomethingFarAwaySendsHimThere) {
	Woods woods;
	PlayHand hand;
	ASSERT_EQ(hand.Do("bring NewSceneMapPanel/Map/Objects/715001"), std::nullopt);
	NodeRef scarecrow = NewMap_2::NewSceneMapPanel::Me->Objects()->At("715001/Icon");
	// Reckoned once, before the first tap, so that both taps meet the same point of the screen
	// even if the view moves between them.
	Vec2 place = Canvas::ToScreen(scarecrow->ToWorld().Apply(scarecrow->Box().Center()));
	for (int tap = 0; tap < 2; tap++) {
		Input::Press(place);
		woods.game.Pass(0.07);
		Input::Release();
		woods.game.Pass(0.08);
	}
	woods.game.Pass(0.5);
	ASSERT_TRUE(*NewMap_2::Destination::TargetObj);
	EXPECT_EQ((*NewMap_2::Destination::TargetObj)->node->name, "715001");
}

TEST(ShippedMaps, AFingerFindsTheMiddleOfEverything) {
	Woods woods(false);
	for (int map : {100000, 100001, 100002}) {
		OutMapUtil::GetOutMapData(map)->IsLoadPlot = true;
		woods.Enter(map);
		for (auto &button : NewMap_2::NewSceneMapPanel::Me->Objects()->All<Button>()) {
			auto image = button->node->Get<Image>();
			// Buttons without an active picture are passed over, as are sundries. For the rest,
			// the picture must cover the middle of the button, which is also the point where the
			// double tap above is aimed.
			if (!image || !image->Active() || button->node->Parent()->name.ends_with("_Sundries")) continue;
			EXPECT_TRUE(image->Covers(button->node->Box().Center()))
			    << button->node->Path() << " " << image->sprite->name;
		}
		NewMap_2::Leaving::GoHome();
		woods.game.Pass(1);
	}
}

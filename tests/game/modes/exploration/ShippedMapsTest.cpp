#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "game/fight/engine/FightSimulation.h"
#include "game/fight/engine/NewFightTypeModule.h"
#include "game/fight/engine/records/NewFightData.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/modes/exploration/Leaving.h"
#include "game/modes/exploration/MapItems.h"
#include "game/modes/exploration/throwing/ThrowingBullet.h"
#include "game/units/Hero.h"
#include "tables/map_data.h"
#include "tables/survive_instance_def.h"
#include "tables/survive_instance_event.h"
#include "tables/survive_monster_def.h"
#include "tests/game/modes/exploration/Woods.h"

#include <gtest/gtest.h>

using NewMap_2::AStarFindPath, NewMap_2::Coordinates;

namespace {

/// In percent, for the hero alone with the spear from the first crate.
int Wins(int gather) {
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
		EXPECT_GE(things, 10) << map.id();
		NewMap_2::Leaving::GoHome();
		woods.game.Pass(1);
	}
}

TEST(ShippedMaps, ASpearIsEnoughForTheBeastsOfTheWoods) {
	Woods woods;
	TakeSpear();
	EXPECT_EQ(Beasts(Woods::Map).size(), 6u);
	for (auto *beast : Beasts(Woods::Map))
		EXPECT_GE(Wins(CSV::survive_monster_def::Get(beast->event_target())->monster_type_para()), 80) << beast->id();
}

TEST(ShippedMaps, LogsAcrossTheWayGiveWayToJavelinsForGood) {
	Woods woods;
	auto logs = [] { return NewMap_2::NewSceneMapPanel::Me->Objects()->Child("PresetBuilding_715020"); };
	for (int throws = 0; logs() && throws < 10; throws++) {
		Vec2 place = logs()->LocalPos();
		NewMap_2::ThrowingBullet::CreateBullet(place + Vec2{0, -150}, place, NewMap_2::OutMapUnitType::Player,
		                                       NewMap_2::MapItems::Javelin, -1);
		woods.game.Pass(1);
	}
	for (int visits = 0; visits < 2; visits++) {
		EXPECT_FALSE(logs());
		EXPECT_LT(AStarFindPath::Ask({36, 14}, {{36, 18}}).FindPath2().size(), 8u);
		NewMap_2::Leaving::GoHome();
		woods.Enter();
	}
}

TEST(ShippedMaps, ABadgerOfTheWoodsGivesUpItsTollGate) {
	Woods woods;
	TakeSpear();
	for (const NodeRef &thing : NewMap_2::NewSceneMapPanel::Me->Objects()->Children())
		if (thing->name.starts_with("Monster_")) thing->Remove(); // they would come, too
	Woods::Hero().node->SetLocalPos(AStarFindPath::GetBoxPosition({11, 13}));
	PlayHand hand;
	for (const char *step :
	     {"wait 0.5", "bring NewSceneMapPanel/Map/Objects/715002", "tap NewSceneMapPanel/Map/Objects/715002/Icon",
	      "until HintPlotPanel 5", "listen", "until AutumnSquarePanel/FightBtn 5", "tap AutumnSquarePanel/FightBtn",
	      "until OutMapEventSettlePanel/Pack 200", "tap OutMapEventSettlePanel/Pack/TrueBtn", "wait 1",
	      "gone NewSceneMapPanel/Map/Objects/715002/Icon"})
		EXPECT_EQ(hand.Do(step), std::nullopt) << step;
}

TEST(ShippedMaps, AFingerFindsTheMiddleOfEverything) {
	Woods woods(false);
	for (int map : {100000, 100001, 100002}) {
		OutMapUtil::GetOutMapData(map)->IsLoadPlot = true;
		woods.Enter(map);
		for (auto &button : NewMap_2::NewSceneMapPanel::Me->Objects()->All<Button>()) {
			auto image = button->node->Get<Image>();
			if (!image || !image->Active() || button->node->Parent()->name.ends_with("_Sundries")) continue;
			EXPECT_TRUE(image->Covers(button->node->Box().Center())) << button->node->Path() << " " << image->sprite->name;
		}
		NewMap_2::Leaving::GoHome();
		woods.game.Pass(1);
	}
}

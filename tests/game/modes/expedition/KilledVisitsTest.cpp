#include "engine/base/Jobs.h"
#include "game/items/PropType.h"
#include "game/modes/expedition/OutMapEventSettlePanel.h"
#include "game/modes/expedition/OutMapUtil.h"
#include "game/modes/expedition/entry/MapEntry.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/save/PlayerData.h"
#include "game/ui/LoadPanel.h"
#include "game/units/HeroInfo.h"
#include "tables/survive_instance_def.h"
#include "tests/Game.h"
#include "tests/game/config/ChangedRows.h"

#include <gtest/gtest.h>

namespace {

constexpr int Map = 100005, Axe = 5011;

HeroInfo &TheHero() { return *PlayerData::GetHero(); }

/// Axes in the bag, put aside with the visit, or in the backpack.
int Axes() {
	int kept = OutMapUtil::GetOutMapBackupData(Map)->outBackpack.GetPropCount(PropType::Equipment, Axe);
	return kept + OutMapSystem::Instance->outBackpack.GetPropCount(PropType::Equipment, Axe);
}

} // namespace

/// Whenever the game is killed around entering and leaving, the hero is either here with the visit going on, or there
/// with the visit put aside, and has the health that belongs to the place.
TEST(KilledVisits, LoseNeitherTheVisitNorTheHerosHealth) {
	Game game;
	game.Begin("settled");
	ChangedRows maps(CSV::survive_instance_def::ms_table, R"([{"id": 100005, "quit_reset_def": 1, "chapter": -1}])");
	constexpr double Outside = 600, There = 300;
	auto save = [] {
		for (int i = 0; i < 3; i++) { // one that is being written is finished first
			MainApp::Me->SaveFile(false);
			Game::Pass(0.1);
			FinishWork();
			Game::Pass(0.1);
		}
	};
	TheHero().Hp = Outside;
	OutMapUtil::IntoMap(Map);
	TheHero().Hp = There;
	OutMapSystem::Instance->outBackpack.DropProp_OutMap(PropType::Equipment, Axe, 1);
	bool wasThere[2] = {};
	for (int frames : {0, 1, 2, 5, 60})
		for (int step = 0; step < 2; step++) {
			SCOPED_TRACE(Format("{0} frames, step {1}", frames, step));
			save();
			TheHero().MoveState.MapID == Map ? OutMapUtil::ClearMapData(Map) : OutMapUtil::IntoMap(Map);
			for (int i = 0; i < frames; i++) Game::Pass(1 / 60.0);
			if (frames == 60) FinishWork();
			game.Restart();
			PlayHand().Do("resume");
			bool isThere = TheHero().MoveState.MapID == Map;
			wasThere[isThere] = true;
			EXPECT_EQ(Axes(), 1);
			EXPECT_EQ(OutMapSystem::Instance->outBackpack.GetPropCount(PropType::Equipment, Axe), isThere);
			EXPECT_NEAR(TheHero().Hp, isThere ? There : Outside, 50) << "an hour heals a little";
		}
	EXPECT_TRUE(wasThere[0] && wasThere[1]);
}

/// What a fight has brought lies there until the player has chosen, though the game ends meanwhile.
TEST(KilledVisits, KeepWhatLiesBeforeThePlayer) {
	constexpr int Stone = 10000, Winter = 100000;
	Game game;
	game.Begin("settled");
	MapEntry::Prepare(Winter);
	OutMapUtil::IntoMap(Winter);
	auto stones = [](const Records<PropInfo> &list) { return list.empty() ? 0 : int(list[0]->Num); };
	auto thing = std::make_shared<PropInfo>();
	thing->Type = PropType::Material;
	thing->ID = Stone;
	thing->Num = 5;
	Open<NewMap_2::OutMapEventSettlePanel>()->Init("", {thing}, {});
	for (int i = 0; i < 3; i++) {
		MainApp::Me->SaveFile(false);
		Game::Pass(0.1);
		FinishWork();
	}
	game.Restart();
	PlayHand().Do("resume");
	Game::Pass(1);
	ASSERT_TRUE(NewMap_2::OutMapEventSettlePanel::Me);
	EXPECT_EQ(stones(OutMapSystem::Instance->outBackpack.offeredPropList), 5);
	EXPECT_EQ(PlayHand().Do("tap OutMapEventSettlePanel/Pack/TrueBtn"), std::nullopt);
	EXPECT_EQ(stones(OutMapSystem::Instance->outBackpack.propList), 5);
	EXPECT_TRUE(OutMapSystem::Instance->outBackpack.offeredPropList.empty());
}

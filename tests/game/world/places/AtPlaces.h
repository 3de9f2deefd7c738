#pragma once

#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/items/Backpack.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropModule.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/WorldRecords.h"
#include "game/world/places/Places.h"
#include "tests/game/ui/Playing.h"

/// A running game in which a test puts the hero at a place and opens its screen.
class AtPlaces : public PlayingTest {
protected:
	void SetUp() override {
		game.Begin("ashore");
		LoadPanel::ClosePanel("SceneMapPanel");
		LoadPanel::ClearPanel();
		PlayerData::GetbackpackInfo()->PropList.clear();
	}

	static ExplorationSchedule &Progress() { return WorldRecords::Progress(); }
	static int64_t &WorldTime() { return PlayerData::GetWorldInfo()->TheWorldTimeLong; }
	static void StandAt(int place) {
		HeroMoveState &hero = WorldRecords::Whereabouts();
		hero.StartPlaceID = hero.DestinationID = place;
		hero.IsMoving = false;
	}
	/// Without the pop-ups that some items bring.
	static void Give(int id, int count, int type = PropType::Material) {
		BackpackModule::PutInBackpack(PropModule::CreatProp(type, id, count));
	}
	static void Give(const Costs &costs) {
		for (const Cost &cost : costs) Give(cost.id, cost.count, cost.type);
	}
	static int Owned(int id, int type = PropType::Material) { return BackpackModule::GetPropNum(type, id); }

	void Tap(const std::string &path, int times = 1) {
		while (times-- > 0) Do("tap [" + path + "]");
	}
	/// Null where there is none to be seen.
	static const Sprite *PictureAt(const std::string &path) {
		NodeRef node = Canvas::Node()->Child(path);
		return node && node->Visible() ? node->Get<Image>()->sprite : nullptr;
	}
};

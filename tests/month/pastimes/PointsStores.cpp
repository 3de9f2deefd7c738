#include "engine/base/Texts.h"
#include "game/modes/worldboss/BossOfWorldExchangePanel.h"
#include "game/modes/worldboss/PointsStore.h"
#include "game/world/MapIds.h"
#include "tables/Boss_of_World_mall.h"
#include "tests/month/pastimes/Evenings.h"
#include "tests/player/Finger.h"
#include "tests/player/Player.h"
#include "tests/player/skills/Skills.h"

using namespace Finger;

namespace {

constexpr ThePointsStoreType Stores[] = {ThePointsStoreType::PVP挑战, ThePointsStoreType::世界Boss,
                                         ThePointsStoreType::巅峰对决};
bool hasBought = false;

/// The dearest goods of a store that he can pay for; null for none.
const PointsStore::Row *Wanted(ThePointsStoreType store) {
	const PointsStore::Row *best = nullptr;
	auto price = [](const PointsStore::Row &goods) { return PointsStore::Price(goods, 1)[0].count; };
	for (auto *goods : PointsStore::Goods(int(store)))
		if (PointsStore::Left(*goods) != 0 && PointsStore::Price(*goods, 1).AreMet() &&
		    (!best || price(*goods) > price(*best)))
			best = goods;
	return best;
}

void OpenStore(ThePointsStoreType store) {
	switch (store) {
	case ThePointsStoreType::PVP挑战:
		Tap("MainPanel/IconsIncluded/PVP");
		Do("until WildKingMainPanel/WildKing 20");
		StayOn("WildKingMainPanel");
		return Tap("WildKingMainPanel/WildKing/Right/Exchange");
	case ThePointsStoreType::世界Boss:
		Tap("MainPanel/RightDown/BossOfWorld");
		Do("until BossOfWorldPanel 20");
		StayOn("BossOfWorldPanel");
		return Tap("BossOfWorldPanel/Right/Exchange");
	default:
		Tap("HomeFunctionPanel/Image/PeakPVP");
		Do("until PeakPVPPanel 20");
		StayOn("PeakPVPPanel");
		Tap("PeakPVPPanel/Content/RightButton/Exchange");
	}
}

} // namespace

bool PointsStores::IsOffered() {
	return std::ranges::any_of(Stores, [](ThePointsStoreType store) { return Wanted(store); });
}

bool PointsStores::Play(Player &player) {
	for (ThePointsStoreType store : Stores) {
		auto *goods = Wanted(store);
		if (!goods) continue;
		if (store == ThePointsStoreType::巅峰对决 && player.GoTo(MapIds::Home)) return false;
		OpenStore(store);
		StayOn("BossOfWorldExchangePanel");
		Tap(Format("BossOfWorldExchangePanel/List/Viewport/Content/{0}", goods->id()));
		Tap("BossOfWorldExchangePanel/Detail/Exchange");
		Pass(1);
		player.Note(Format("buys goods {0} of store {1}", goods->id(), int(store)));
		hasBought = true;
		return true;
	}
	return false;
}

bool PointsStores::IsGoalReached() { return hasBought; }

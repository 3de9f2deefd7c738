/*
 * Spends his points, one purchase a visit. Play goes through Stores in order, takes the first in
 * which Wanted finds something he can afford, opens it with OpenStore and buys there. OpenStore
 * returns the name of the screen because the paths of the goods and of the exchange button are
 * built on it.
 */
#include "engine/base/Texts.h"
#include "game/modes/worldboss/BossOfWorldExchangePanel.h"
#include "game/modes/worldboss/PointsStore.h"
#include "game/world/MapIds.h"
#include "tables/Boss_of_World_mall.h"
#include "tests/month/pastimes/Evenings.h"
#include "tests/player/Finger.h"
#include "tests/player/LongGame.h"
#include "tests/player/Player.h"
#include "tests/player/skills/Skills.h"

using namespace Finger;

namespace {

using enum ThePointsStoreType;
// The order is a ranking: a store gets its turn only when those before it have nothing for him.
constexpr ThePointsStoreType Stores[] = {PVP挑战, 世界Boss, 群岛掠夺, 群岛商品, 巅峰对决};
bool hasBought = false;

/// The dearest goods of a store that he can pay for; null for none.
const PointsStore::Row *Wanted(ThePointsStoreType store) {
	const PointsStore::Row *best = nullptr;
	// Compares the first cost for a single piece. Of two equally dear goods, the one listed
	// earlier stays.
	auto price = [](const PointsStore::Row &goods) { return PointsStore::Price(goods, 1)[0].count; };
	for (auto *goods : PointsStore::Goods(int(store)))
		if (PointsStore::Left(*goods) != 0 && PointsStore::Price(*goods, 1).AreMet() &&
		    (!best || price(*goods) > price(*best)))
			best = goods;
	return best;
}

/// Gives its screen.
std::string OpenStore(ThePointsStoreType store) {
	switch (store) {
	case PVP挑战:
		Do("until WildKingMainPanel/WildKing 20 tapping MainPanel/IconsIncluded/PVP MainPanel/IconsIncluded/Arrow");
		StayOn("WildKingMainPanel");
		Tap("WildKingMainPanel/WildKing/Right/Exchange");
		break;
	case 世界Boss:
		Tap("MainPanel/RightDown/BossOfWorld");
		Do("until BossOfWorldPanel 20");
		StayOn("BossOfWorldPanel");
		Tap("BossOfWorldPanel/Right/Exchange");
		break;
	case 群岛掠夺:
	case 群岛商品:
		// Both stores lie behind the same entrance and differ only in the tag, 1 for the first and
		// 2 for the second.
		Tap("MainPanel/RightDown/IslandsPlunder");
		Do("until IslandsPlunderMapPanel 20");
		StayOn("IslandsPlunderMapPanel");
		Tap("IslandsPlunderMapPanel/Menu/Exchange");
		Tap(Format("IslandsPlunderExchangePanel/Tags/{0}", store == 群岛掠夺 ? 1 : 2));
		return "IslandsPlunderExchangePanel";
	default:
		// Only 巅峰对决 gets here. Its entrance is in his home, which is why Play takes him there
		// before it opens this store.
		Tap("HomeFunctionPanel/Image/PeakPVP");
		Do("until PeakPVPPanel 20");
		StayOn("PeakPVPPanel");
		Tap("PeakPVPPanel/Content/RightButton/Exchange");
	}
	return "BossOfWorldExchangePanel";
}

} // namespace

bool PointsStores::IsOffered() {
	return std::ranges::any_of(Stores, [](ThePointsStoreType store) { return Wanted(store); });
}

bool PointsStores::Play(Player &player) {
	for (ThePointsStoreType store : Stores) {
		// Asked before the store is opened, so he does not walk into one where he can buy nothing.
		auto *goods = Wanted(store);
		if (!goods) continue;
		if (store == 巅峰对决 && player.GoTo(MapIds::Home)) return false;
		std::string screen = OpenStore(store);
		StayOn(screen);
		Tap(Format("{0}/List/Viewport/Content/{1}", screen, goods->id()));
		// The game may end while he waits; without such an answer, the next try brings him on.
		static bool isLate = false;
		// Flips with each purchase in this store: the first answer is late, the second is not, the
		// third is again. It flips before the tap, so an exception during the wait does not repeat
		// the delay next time.
		if (store == 群岛掠夺 && (isLate = !isLate)) LongGame::DelayAnswer("/match/exchangeNauticalCoin");
		Tap(screen + "/Detail/Exchange");
		// Gives the loading panel time to appear; otherwise the wait below could be over before it
		// has begun.
		Pass(1);
		WaitFor([] { return !See("LoadingPanel"); }, 30);
		player.Note(Format("buys goods {0} of store {1}", goods->id(), int(store)));
		hasBought = true;
		return true;
	}
	return false;
}

bool PointsStores::IsGoalReached() { return hasBought; }

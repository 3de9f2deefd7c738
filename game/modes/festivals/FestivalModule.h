#pragma once

#include "engine/scene/Node.h"

#include <string>
#include <vector>

/// What a tab of the festival's screen shows. Activities have these numbers in holiday_def.
enum class FestivalActivitiesType : int {
	商店, ///< a shop
	挑战, ///< fights
	任务, ///< tasks
	抽奖  ///< a wheel
};

/// The rules of the festival that is on: what was bought and traded, and whether there is something to take or to do.
/// A shop of 0 stands for all of the present festival.
class FestivalModule {
public:
	/// How often the player has bought a good, or made a trade, of that shop.
	static int GetProductBeBuyTimes(int shopID, int product);
	/// Whether the shop that sells those goods is open: some of their items are worth nothing after their festival.
	static bool IsOnSale(int product);
	/// Counts goods that were delivered, for the shop that sells them.
	static void CountPurchase(int product, int count);
	/// Takes over how often the account has bought what can be bought only once.
	static void UpdateBuyProductNum();
	/// Goods with a daily limit can be bought again.
	static void ClearTodayShop();
	/// Whether a package can still be bought: once, and not when all that is in it was bought already.
	static bool ShopIsCanBuy(int ShopID);

	/// Each festival of each year has a record of its own. This takes the one for today, on a new day and before that
	/// is counted, and pays what was earned in the last one and not yet taken.
	static void UpdateSeason();
	/// Begins the tasks and fights of another festival, 0 for none. Its shops keep what was counted.
	static void UpdateHolidayInfo(int Holiday);
	static constexpr int IsOver = 2413; ///< the text that says so
	/// With a festival's last day its screens close, and say why.
	static void CloseOver(const NodeRef &screen);
	/// The highest layer of a trading page that is open.
	static int GetCanExchangeMaxLayer(int ShopID);

	/// The present festival's activity of a kind, a row of that kind's table; 0 for none.
	static int GetHolidyActShopID(int ShopType);
	static std::string GetActivitiesName(int type, int id);
	static std::string GetActivitiesDesc(int type, int id);

	/// Whether there is something to take or to do: in a shop, or in an activity.
	static bool IsHaveFreeShop(int ShopID);
	static bool IsHaveExShop(int ShopID);
	static bool IsHaveFinishTask();
	static bool IsHaveTaskReward(int TaskShopID);
	static bool IsHaveWheelDiscDraw(int WheelDiscID);
	static bool IsHaveFightUnit(int challengeID);
	static bool IsHaveFightReward(int challengeID);

private:
	/// Takes all that the record's festival still owes.
	static void ClaimAll();
	/// Whether one of the challenge's open fights is in that state.
	static bool HasFight(int challengeID, int state);
};

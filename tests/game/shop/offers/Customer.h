#pragma once

#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/save/FileSaveData.h"
#include "game/shop/cards/MonthCardManager.h"
#include "service/features/Orders.h"
#include "tests/game/net/Online.h"
#include "tests/game/ui/Playing.h"

/// A player on the first beach who is logged in and has 1000 diamonds.
class Customer : public PlayingTest {
protected:
	static constexpr double Hour = 3600, Day = 24 * Hour;
	static constexpr ItemKind Ticket{505, 16017}, Voucher{505, 16018}, Amber{1, 10152}, Sardines{100, 11},
	    Timber{1, 10002};

	void SetUp() override {
		game.Begin("ashore");
		LogIn(1000);
	}
	/// Takes over the card and the offers too.
	Json LogIn(int diamonds = -1) {
		Json data = Online::LogIn(game, diamonds);
		MonthCardManager::Init_ServerData(data["monthCard"]);
		MonthCardManager::TrySetGetGiftTime();
		if (data.Has("recommend")) ReadSaved(Login().recommend, data["recommend"]);
		if (data.Has("fixedRecommend")) ReadSaved(Login().fixedRecommend, data["fixedRecommend"]);
		if (data.Has("loginRecommend")) ReadSaved(Login().loginRecommendMsg, data["loginRecommend"]);
		FileSaveData::Me->GSystem.accumulatedRecharge = data["accumulateRecharge_6"].Int();
		return data;
	}
	/// At the service alone.
	static void PayFor(int type, int id) {
		Service::Change([&](Service::State &state) {
			auto order = Service::Orders::Make(state, ToInt(Login().userID), Format("Keldmoor_{0}_{1}_Game", type, id));
			ASSERT_TRUE(order);
			Service::Orders::MarkPaid(state, order->id);
		});
	}
	void Later(double seconds) { Do(Format("later {0}s", int(seconds))), game.Pass(0.2); }
	void Show(const char *panel) { LoadPanel::AddPanel(panel), game.Pass(0.8); }

	static LoginCallBack &Login() { return FileSaveData::Me->GSystem.LoginCallBack; }
	static MonthCardManager &Card() { return MonthCardManager::Present(); }
	static int Count(ItemKind item) { return BackpackModule::GetPropNum(item); }
	static void Give(ItemKind item, int count) {
		DropModule::AddDropProp(item.type, item.id, count, DropPropWay::其他);
	}
};

#pragma once

#include "game/app/Words.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/save/FileSaveData.h"
#include "game/save/GameInfoData.h"
#include "game/shop/cards/MonthCardManager.h"
#include "game/shop/offers/NewRecommendModule.h"
#include "game/shop/offers/NoviceBenefit.h"
#include "game/world/mainscreen/MainPanel.h"
#include "service/payments/Orders.h"
#include "tests/game/net/Online.h"
#include "tests/game/ui/Playing.h"

/// A player on the first beach whose game has logged in by itself. He has 1000 diamonds.
class Customer : public PlayingTest {
protected:
	static constexpr double Hour = 3600, Day = 24 * Hour;
	static constexpr ItemKind Ticket{505, 16017}, Voucher{505, 16018}, Amber{1, 10152}, Sardines{100, 11},
	    Timber{1, 10002};

	void SetUp() override {
		game.GoOnline();
		game.Begin("ashore");
		Do("diamonds 1000");
	}
	/// The power fails, and the player goes on from what was saved.
	void Kill() {
		game.Restart();
		Do("resume");
		LoadPanel::ClosePanel("OfflinePanel");
	}
	/// The game is saved, and started again so much later.
	void StartAgain(double seconds = 1) { Later(seconds), Kill(); }
	void Later(double seconds) { Do(Format("later {0}s", int(seconds))), game.Pass(0.2); }
	void Show(const char *panel) { LoadPanel::AddPanel(panel), game.Pass(0.8); }
	void Tap(const std::string &path) { Do("tap " + path); }

	/// Answers the practice payment.
	void Pay(bool agrees = true) {
		Do("until PracticePaymentPanel");
		Tap(agrees ? "PracticePaymentPanel/True" : "PracticePaymentPanel/False");
		game.Pass(0.5);
	}
	/// Taps away what tells of a purchase, until the offer is in sight again.
	void ReturnTo(const std::string &panel) {
		Do(Format("until {0}/Content 15 tapping ShowRewardPanel/Button PayStateHintPanel", panel));
	}
	/// At the service alone.
	static void PayFor(int type, int id) {
		Service::Change([&](Service::State &state) {
			auto order = Service::Orders::Make(state, ToInt(Login().userID), Format("Keldmoor_{0}_{1}_Game", type, id));
			ASSERT_TRUE(order);
			Service::Orders::MarkPaid(state, order->id);
		});
	}
	/// A row of sales_package_def, as if its day had come.
	void TapSalesIcon(int id) {
		auto pack = std::make_shared<NewRecommendPack>(NewRecommendPack{.ID = id, .durationDays = 3});
		pack->StartRecommend();
		for (Records<NewRecommendPack> shown : {Records<NewRecommendPack>(), {pack}}) {
			GameInfoData::Me->newRecommendModule->newRecommendPackList = shown;
			MainPanel::Me->InitNewRecommend();
			game.Pass(0.1);
		}
		Tap(Format("MainPanel/UpLeft/RightArray/NewRecommend_{0}", id));
	}

	static NoviceBenefit &NovicePacks() { return *GameInfoData::Me->noviceBenefit; }
	static NoviceBenefit::Pack Novice(int id) { return NovicePacks().AddADPushShop(id); }
	static LoginCallBack &Login() { return FileSaveData::Me->GSystem.LoginCallBack; }
	static MonthCardManager &Card() { return MonthCardManager::Present(); }
	static int Count(ItemKind item) { return BackpackModule::GetPropNum(item); }
	static void Give(ItemKind item, int count) {
		DropModule::AddDropProp(item.type, item.id, count, DropPropWay::其他);
	}
};

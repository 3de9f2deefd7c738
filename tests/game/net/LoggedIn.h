#pragma once

#include "game/app/Words.h"
#include "game/net/ServicesDataMethod.h"
#include "game/save/FileSaveData.h"
#include "tests/game/net/Online.h"
#include "tests/game/ui/Playing.h"

/// A started game with an empty screen, whose player is logged in and has 100 diamonds.
class LoggedIn : public PlayingTest {
protected:
	void SetUp() override {
		PlayingTest::SetUp();
		Online::LogIn(game, 100);
	}

	static int &Diamonds() { return FileSaveData::Me->GProperty.Diamond; }
	static LoginCallBack &Login() { return FileSaveData::Me->GSystem.LoginCallBack; }
	/// As a screen does it.
	static void Pay(int num, std::function<void()> paid, AdvertisementType type = AdvertisementType::无) {
		LoadPanel::AddPanel("LoadingPanel");
		ServicesDataMethod::deleteDiamondsBuyGoods(0, 0, 1, "diamonds", num, "钻石购买", type, std::move(paid));
	}
	/// Lets the date move on, and what was due arrive.
	static void Later(double seconds) {
		Clock::SetDate(Clock::Date() + seconds);
		Game::Pass(0.2);
	}
};

#pragma once

#include "engine/net/Network.h"
#include "game/save/PlayerData.h"
#include "game/shop/adverts/AdManager.h"
#include "game/shop/adverts/AdvertisementInfo.h"
#include "game/shop/adverts/AdvertisementModule.h"
#include "game/units/HeroInfo.h"
#include "tests/game/net/Online.h"
#include "tests/game/ui/Looks.h"
#include "tests/game/ui/Playing.h"
#include "tests/game/world/NewGame.h"

#include <gmock/gmock.h>

/// A new game on the beach, with a network and an advert at hand.
class AdvertsWorld : public PlayingTest {
protected:
	void SetUp() override {
		PlayingTest::SetUp();
		Network::Pretend(true);
		EnterNewGame();
		MainApp::Me->IsStart();
		game.Pass(1);
		LoadPanel::ClearPanel();
	}
	static AdvertisementInfo &Info() { return AdvertisementModule::Info(); }

	/// From the request panel's question to the advert's end.
	void Watch() {
		Do("tap AdvertisementHintPanel/1/Button");
		Do("wait 5");
	}
	void Choose(const std::string &way) { Do("tap [AdFunctionPanel/Scroll View/Viewport/Content/" + way + "/Go]"); }
	void Look(const std::string &panel, const std::string &view = "") {
		game.Pass(0.05);
		TakePicture(panel + view);
		EXPECT_THAT(Blemishes(LoadPanel::GetPanelTrans(panel)), testing::IsEmpty()) << panel;
	}
};

#pragma once

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/save/PlayerData.h"
#include "game/shop/delivery/Purchase.h"
#include "game/ui/GameHintPanel.h"
#include "game/world/WorldBaseInfo.h"
#include "tests/game/login/Logins.h"

#include <gmock/gmock.h>

/// A player who is logged in and, if nothing else is said, stands on the beach, with diamonds and gold.
class Shopping : public testing::Test {
protected:
	Device device;
	const char *prepared = "ashore"; ///< the game that he plays

	void SetUp() override {
		device.Prepare(prepared);
		device.LogIn();
		device.Continue();
		Do("diamonds 1000");
		Give(Items::Gold, 5000);
	}
	void Do(const std::string &command) { device.Do(command); }
	/// Kills the game, and goes on with it.
	void Return() {
		device.Kill();
		device.LogIn();
		device.Continue();
	}
	static int Has(ItemKind item) { return BackpackModule::GetPropNum(item); }
	static void Give(ItemKind item, int count) {
		DropModule::AddDropProp(item.type, item.id, count, DropPropWay::其他);
	}
	static std::string Entry(const std::string &list, const auto &name, const std::string &part = "") {
		return Format("[{0}/Viewport/Content/{1}{2}]", list, name, part);
	}
	/// Agrees to the practice payment. No frame passes after that.
	void PayMoney() {
		Do("until PracticePaymentPanel 2");
		if (NodeRef dialog = Canvas::Node()->Child("PracticePaymentPanel")) dialog->Find<Button>("True")->click();
	}
	void Buy(int type, int id, int count = 1) {
		Purchase purchase = *Purchase::Of(type, id, count);
		EXPECT_TRUE(purchase.Pay()) << type << " " << id;
		if (purchase.priceType == PriceType::Money && purchase.price > 0) PayMoney();
		Do("wait 0.2");
	}
	static void ExpectDiamonds(int count) {
		EXPECT_EQ(Has(Items::Diamond), count);
		EXPECT_EQ(Online::Diamonds(), count);
	}
	void Confirm() { Do("tap SmallHintPanel/True"); }
	/// That row of the word table stands on the screen, as a toast or otherwise.
	void ExpectText(int id) {
		Do(Format("until \"{0}\"", Word(id)));
		GameHintPanel::ClearSuspension();
	}
	/// Sets the world's clock forward.
	static void PassWorldHours(int hours) { PlayerData::Me->WorldInfo->TheWorldTimeLong += hours * 3600; }
};

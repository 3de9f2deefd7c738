/*
 * Checks the panel that opens when the hero dies on an exploration map, and what each way of
 * reviving costs him. A test calls Enter, then Die, which waits for the panel, and then Tap with
 * the name of a button. The outcome is read from the hero's health and DeadInfo, the player's
 * potions and the panels that are open.
 */
#include "game/app/Words.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropType.h"
#include "game/modes/exploration/leaving/OutMapDeadPanel.h"
#include "game/save/FileSaveData.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/ui/LoadPanel.h"
#include "game/units/Hero.h"
#include "tables/autumn_fire_button.h"
#include "tables/revival_def.h"
#include "tables/survive_instance_def.h"
#include "tests/game/modes/exploration/HuntingGround.h"
#include "tests/game/ui/Looks.h"

using namespace NewMap_2;

namespace {

constexpr int Potion = 10081;

class ExplorationRevivals : public HuntingGround {
protected:
	void SetUp() override {
		HuntingGround::SetUp();
		Rows<CSV::autumn_fire_button>(R"([{"id": 1, "type_def": 2, "cover_area_x": 1, "cover_area_y": 1}])");
		// Nobody starts with a potion; a test that needs one gives it.
		BackpackModule::ResetPropNum(PropType::Material, Potion, 0);
	}
	void Enter(bool isKept) {
		Rows<CSV::survive_instance_def>(Format(R"([{"id": 100000, "quit_reset_def": {0}}])", isKept ? 1 : 0));
		HuntingGround::Enter({20, 4}, 702363, R"("count": 1)");
	}
	void Die() {
		TheHero().Hp = 0;
		// Death is noticed as game time passes, hence the wait. A failed ASSERT leaves just this
		// helper, not the test that called it.
		ASSERT_TRUE(Until([] { return LoadPanel::PanelIsActive("OutMapDeadPanel"); }, 3));
	}
	void Tap(const std::string &button) {
		EXPECT_EQ(PlayHand().Do("tap OutMapDeadPanel/" + button), std::nullopt);
		// Gives the panel time to act on the tap before the test looks at the result.
		Game::Pass(0.2);
	}
};

TEST_F(ExplorationRevivals, CostMaxHealthDownToTheSameLimitOnEveryMap) {
	Enter(true);
	const auto &row = *CSV::revival_def::Get(1);
	int highest = int(Hero::GetHeroMaxHp()), lost = 0;
	for (int death = 0; death < 12; death++) {
		Die();
		if (death == 0) EXPECT_THAT(Blemishes(OutMapDeadPanel::Me->node), testing::IsEmpty());
		Tap("NormalResurgence");
		// The loss adds up until only limit_hp is left. With 500 at most, 100 per death and a
		// limit of 200, it would run 100, 200, 300 and then stay at 300.
		lost = std::min(lost + row.reduce_hp(), highest - row.limit_hp());
		EXPECT_EQ(TheHero().DeadInfo.DeleteHp, lost);
		EXPECT_GE(TheHero().Hp, row.limit_hp() - 1);
	}
	// Makes sure that twelve deaths were enough to reach the limit, or the stop there would not
	// have been tested.
	EXPECT_EQ(lost, highest - row.limit_hp());
	EXPECT_EQ(Visit().playerData.reliveTimes, 12);
}

TEST_F(ExplorationRevivals, EndWhateverHeWasDoingAndHideHimForAWhile) {
	Enter(true);
	auto tent = std::make_shared<OutMapBuildData>();
	tent->BuildID = 1;
	tent->PlaceBoxX = 12;
	tent->PlaceBoxY = 6;
	Visit().outMapBuildDatas.push_back(tent);
	// He is made to sleep, fight, work and be invisible at the same moment, so that the revival
	// has to clear each of these states.
	TheHero().heroState.IsSleep = Visit().playerData.isFighting = true;
	Hero().BeginWork();
	Hero().Vanish();
	BackpackModule::ResetPropNum(PropType::Material, Potion, 1);
	TheHero().DeadInfo.DeleteHp = 100;
	Die();
	Tap("PropResurgence");
	EXPECT_EQ(BackpackModule::GetPropNum(PropType::Material, Potion), 0);
	// Unlike the normal way, the potion gives back the maximum health lost in earlier deaths.
	EXPECT_EQ(TheHero().DeadInfo.DeleteHp, 0);
	EXPECT_FALSE(TheHero().heroState.IsSleep || Visit().playerData.isFighting || Hero().IsWork());
	EXPECT_EQ(Hero().node->scale, Vec3(1, 1, 1));
	EXPECT_EQ(Hero().GetBox(), (Coordinate{11, 6})) << "beside the tent";
	EXPECT_TRUE(Hero().StealthState());
	Game::Pass(3);
	EXPECT_FALSE(Hero().StealthState());
	// Walking shows that he is free to move again once the cover of the first seconds is gone.
	Walk({9, 6});
}

TEST_F(ExplorationRevivals, WithoutAPotionTakeItsPriceOrLeadToTheShop) {
	Enter(true);
	Die();
	FileSaveData::Me->GProperty.Diamond = 0;
	Tap("PropResurgence");
	EXPECT_FALSE(LoadPanel::PanelIsActive("ShopPanel")) << "nobody knows how many he has";
	// The same tap with the same empty purse leads to the shop as soon as a user is logged in. The
	// panel of the dead must stay open under it, as he has not been revived yet.
	FileSaveData::Me->GSystem.LoginCallBack.userID = "7";
	Tap("PropResurgence");
	EXPECT_TRUE(LoadPanel::PanelIsActive("ShopPanel"));
	LoadPanel::ClosePanel("ShopPanel");
	EXPECT_TRUE(LoadPanel::PanelIsActive("OutMapDeadPanel"));

	OutMapDeadPanel::Me->InitDeadHintPanelTrans();
	Game::Pass(0.1);
	EXPECT_THAT(Blemishes(OutMapDeadPanel::Me->node->At("DeadHintUI")), testing::IsEmpty());
	Tap("DeadHintUI/Cancel");
	// The right is granted while the panel is open. The notice of the delivery must make it change
	// its text and offer the revival without loss.
	FileSaveData::Me->GProperty.functionAccess.NondestructiveResurrection = true;
	PurchaseDropModule::TellDelivered(0, 0);
	Game::Pass(0.1);
	constexpr int LosesNothing = 8802;
	EXPECT_EQ(PlayHand().Do("is OutMapDeadPanel/PunishmentDesc " + Word(LosesNothing)), std::nullopt);
	Tap("NondestructiveResurgence");
	EXPECT_GT(TheHero().Hp, 0);
}

} // namespace

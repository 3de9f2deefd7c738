/*
 * Checks when newcomers' packs are offered and which goods they hold, using three table rows and
 * no screen. An occasion such as a lost fight finds its row, the row becomes a pack, and the pack
 * turns to the first of its goods that the purchase records leave in stock. The logged-in user and
 * those records are shared by everything here, so the tests set them directly and in the order in
 * which they matter.
 */
#include "game/shop/offers/NoviceBenefit.h"
#include "game/app/text/TimeFormat.h"
#include "game/save/FileSaveData.h"
#include "game/save/GameInfoData.h"
#include "game/shop/Goods.h"
#include "game/shop/cards/MonthCardManager.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "tables/nobility_def.h"
#include "tables/novice_benefits_def.h"
#include "tests/Game.h"
#include "tests/game/config/ChangedRows.h"

#include <gtest/gtest.h>

namespace {

class Newcomers : public testing::Test {
protected:
	Game game;
	// Rows 1 and 2 form group 5. Row 1 answers a lost fight against 50001 and has two goods to go
	// through, while rows 2 and 3 carry is_show.
	OnlyRows rows{CSV::novice_benefits_def::ms_table, R"([
		{"id": 1, "item_type": [9, 9], "item_id": [1, 2], "appear_type": [2], "appear_para1": [50001],
			"appear_para2": [0], "interval": 3, "appear_probability": 10000, "is_homologous": [5]},
		{"id": 2, "item_type": [2], "item_id": [1009], "appear_type": [1, 3], "appear_para1": [0, 0],
			"appear_para2": [0, 0], "is_show": 1, "is_homologous": [5], "appear_probability": 2000},
		{"id": 3, "item_type": [14], "item_id": [10], "appear_type": [4], "appear_para1": [77], "appear_para2": [0],
			"is_show": 1}
	])"};

	void SetUp() override { Login("7"); }
	static void Login(const char *user) { FileSaveData::Me->GSystem.LoginCallBack.userID = user; }
	static NoviceBenefit &Packs() { return *GameInfoData::Me->noviceBenefit; }
	// Both records are written, so the goods count as bought whichever of them a pack consults.
	static void Buy(int type, int id, int count) {
		PurchaseDropModule::SetShopInfo(type, id, count);
		PurchaseDropModule::SetExpendsShopInfo(type, id, count);
	}
	/// Whether a lost fight leads to an offer.
	static bool Lose(int monster) {
		// The flag is lowered first, so that the result tells of this fight and not of an earlier
		// one.
		Packs().IsShowRedPoint = false;
		Packs().PushTrigger_FailFight(monster);
		return Packs().IsShowRedPoint;
	}
};

TEST_F(Newcomers, LostFightsLeadToAnOfferNowAndThen) {
	EXPECT_FALSE(Lose(50002));
	std::string offered;
	// With an interval of 3, the fights 1, 4 and 7 bring the offer and those between them do not.
	for (int fight = 0; fight < 7; fight++) offered += Lose(50001) ? '1' : '0';
	EXPECT_EQ(offered, "1001001");
	EXPECT_TRUE(Packs().IsShow());

	auto pack = Packs().AddADPushShop(1);
	EXPECT_EQ(pack->ShopID, 1);
	// Three purchases use up 9:1, and the reset moves the pack on to 9:2. Once that is gone too,
	// the pack stays on it with an inventory of 0.
	Buy(9, 1, 3);
	pack->ResetShopData();
	EXPECT_EQ(pack->ShopID, 2) << "the next one in stock";
	Buy(9, 2, 3);
	pack->ResetShopData();
	EXPECT_EQ(pack->ShopID, 2);
	EXPECT_EQ(pack->Inventory(), 0);
	EXPECT_FALSE(Packs().IsShow());
	for (int fight = 0; fight < 4; fight++) EXPECT_FALSE(Lose(50001)) << "sold out";
	// Fights lost while everything is sold out leave no count behind.
	EXPECT_EQ(pack->PushTriggerTimes, 0);
}

TEST_F(Newcomers, WithoutAStoreNothingIsOffered) {
	Login("");
	Packs().AddAcquiesceShop();
	EXPECT_TRUE(Packs().IsHaveShowPropInShop());
	EXPECT_FALSE(Packs().IsShow());
	EXPECT_FALSE(Lose(50001));
	EXPECT_FALSE(NoviceBenefit::PushMultipleGift(std::vector{1, 2}, nullptr));
	Packs().PushTrigger_NonRelive();
	EXPECT_EQ(Packs().NoviceBenefitShops.size(), 2) << "from the groups; the first occasion is still to come";
	Login("7");
	EXPECT_TRUE(Packs().IsShow());
	// Had the fight before this login counted, this would be the second one, and with an interval
	// of 3 the second brings nothing.
	EXPECT_TRUE(Lose(50001));
}

TEST_F(Newcomers, GroupsOfferWhatIsLeft) {
	// No row has the id 99, so the answer rests on row 2 alone and changes as soon as its goods
	// are bought.
	EXPECT_TRUE(NoviceBenefit::MultipleGiftIsHave({99, 2}));
	Buy(2, 1009, 1);
	EXPECT_FALSE(NoviceBenefit::MultipleGiftIsHave({99, 2}));
	// Row 1 has 10000 and the sold-out row 2 has 2000; the group answers with 10000. Nothing
	// belongs to group 6, which gives 0.
	EXPECT_EQ(NoviceBenefit::PushMultipleGiftProbability(5), 10000);
	EXPECT_EQ(NoviceBenefit::PushMultipleGiftProbability(6), 0);
	EXPECT_EQ(NoviceBenefit::GetNoviceBenefitShopID(4, 77, 0), 3);
	EXPECT_EQ(NoviceBenefit::GetNoviceBenefitShopID(4, 78, 0), 0);
}

TEST_F(Newcomers, ARunningCardIsNotSoldAgain) {
	ChangedRows cards(CSV::nobility_def::ms_table, R"([{"id": 10, "limit_num": 1}, {"id": 3, "limit_num": 1}])");
	auto card = Packs().AddADPushShop(3);
	NoviceBenefitShopInfo oneDay;
	// Card 3 stands beside card 10 of the pack to show which of the checks below concern both.
	oneDay.Init(ShopType::MonthCard, 3);
	EXPECT_EQ(card->Inventory(), 1);
	EXPECT_EQ(oneDay.Inventory(), 1);
	MonthCardManager::Present().CardLastDay = TimeFormat::GetNowDay();
	EXPECT_EQ(card->Inventory(), 0) << "one that the game remembers, without a connection";
	// The remembered day is taken back, so the zeros that follow can only come from
	// IsBuyMonthCard.
	MonthCardManager::Present().CardLastDay = 0;
	MonthCardManager::IsBuyMonthCard = true;
	EXPECT_EQ(card->Inventory(), 0);
	EXPECT_EQ(oneDay.Inventory(), 0) << "the month card brings the same";
	card->Init(ShopType::Diamond, 999);
	EXPECT_EQ(card->Inventory(), 0) << "no such goods";
}

} // namespace

/*
 * Walks through the pop-up behind the hero's health, vigour and food values and checks which help
 * it offers. Taps open and close the screens as a player would, while the tests set the lost
 * health, the login and the shop access in the shared records between taps. What is offered
 * depends on these: lost health brings a way to win it back, and a login brings the shop and the
 * gift. The last test needs no taps and checks the gift tables alone.
 */
#include "game/items/PropType.h"
#include "game/save/GameInfoData.h"
#include "game/shop/Goods.h"
#include "game/shop/offers/NoviceBenefit.h"
#include "game/units/HeroInfo.h"
#include "tables/food_def.h"
#include "tables/novice_benefits_def.h"
#include "tests/game/ui/Looks.h"
#include "tests/game/world/mainscreen/MainScreen.h"

#include <algorithm>
#include <gmock/gmock.h>

namespace {

/// The pop-up that explains the hero's values, as it offers help.
class StatusOffers : public MainScreen {
protected:
	// Sets the user id, which is what the pop-up goes by in telling whether there is a shop.
	static void Login(const char *user) { FileSaveData::Me->GSystem.LoginCallBack.userID = user; }
	static bool IsShown(const std::string &widget) {
		return Canvas::Node()->At("MainAttribInfoPanel")->At(widget)->Visible();
	}
};

TEST_F(StatusOffers, LostHealthCanBeWonBack) {
	HeroInfo &hero = *PlayerData::GetHero();
	Do("tap MainPanel/UpLeft/Hp");
	EXPECT_FALSE(IsShown("Lost"));
	EXPECT_TRUE(IsShown("Prop/ViewAd"));
	Do("tap MainAttribInfoPanel/Ret");

	// Lost health is stored as a positive number and shown with a minus sign: 85 reads as "-85".
	// The hint before the shop must name the same amount.
	hero.DeadInfo.DeleteHp = 85;
	Do("tap MainPanel/UpLeft/Hp");
	EXPECT_EQ(Read("MainAttribInfoPanel/Lost/Num"), "-85");
	Do("tap MainAttribInfoPanel/Lost/Resume");
	TakePicture("lost-health");
	Do("tap AdFunctionPanel/Ret");
	EXPECT_FALSE(IsShown("Lost/GoShop")) << "there is no shop without a login";
	Do("tap MainAttribInfoPanel/Ret");

	Login("7");
	Do("tap MainPanel/UpLeft/Hp");
	Do("tap MainAttribInfoPanel/Lost/GoShop");
	EXPECT_THAT(Read("SmallHintPanel/Desc"), testing::HasSubstr("85"));
	Do("tap SmallHintPanel/True");
	Do("tap ShopPanel/Ret");
	// Grants the access that the shop would sell. The pop-up is still open beneath, and within a
	// moment the loss must be cleared and its section hidden without reopening.
	FileSaveData::Me->GProperty.functionAccess.NondestructiveResurrection = true;
	game.Pass(0.1);
	EXPECT_EQ(hero.DeadInfo.DeleteHp, 0);
	EXPECT_FALSE(IsShown("Lost"));
}

TEST_F(StatusOffers, AGiftIsThereWhereThereIsAStore) {
	Do("tap MainPanel/UpLeft/Food");
	EXPECT_FALSE(IsShown("Prop/Gift"));
	Do("tap MainAttribInfoPanel/Ret");
	// The screen is set up and entered anew for each language before the login and the loss are
	// written, so both have to be set again in each round.
	for (int language : {0, 2}) {
		UseScreen(1024, 768, language);
		Enter();
		Login("7");
		PlayerData::GetHero()->DeadInfo.DeleteHp = 85;
		for (const char *page : {"Hp", "Vigor", "Food"}) {
			Do(std::string("tap MainPanel/UpLeft/") + page);
			EXPECT_TRUE(IsShown("Prop/Gift"));
			TakePicture(std::string("offers-") + page + (language ? "-en" : ""));
			EXPECT_THAT(Blemishes(LoadPanel::GetPanelTrans("MainAttribInfoPanel")), testing::IsEmpty()) << page;
			Do("tap MainAttribInfoPanel/Ret");
		}
		// Row 9 belongs to the food page, as the next test shows with its page + 6.
		EXPECT_EQ(GameInfoData::Me->noviceBenefit->AddADPushShop(9)->ShopID, 401);
		Login("");
	}
}

/// Also what takes the place of a pack that is sold out.
TEST_F(StatusOffers, EveryGiftRestoresTheValueOfItsPage) {
	for (int page : {1, 2, 3}) {
		// Whether a part of the goods is food that acts on this page's value. Parts of other types
		// and foods without a row count as no.
		auto restores = [page](const Goods::Part &part) {
			auto *food = part.type == PropType::Food ? CSV::food_def::Find(part.id) : nullptr;
			return food && food->quick_use_type()[page - 1] == 1;
		};
		// Pages 1 to 3 use rows 7 to 9, and the flag of a page lies one place lower: page 3 reads
		// row 9 and quick_use_type()[2].
		auto &gift = *CSV::novice_benefits_def::Get(page + 6);
		// The types and ids run in parallel, one pair for each pack that can be offered. One
		// fitting food in a pack is enough, but each pack needs it.
		for (int i = 0; i < gift.item_type().size(); i++) {
			auto goods = Goods::Find(gift.item_type()[i], gift.item_id()[i]);
			ASSERT_TRUE(goods);
			EXPECT_TRUE(std::ranges::any_of(goods->Contents(), restores)) << page << ": " << goods->id;
		}
	}
}

} // namespace

/*
 * Opens each advert and sharing screen with sample contents and hands it to LookAt under a picture
 * name of its own. The test runs once per parameter value, which goes to UseScreen before anything
 * is opened and again into the name of the picture. Screens that need arguments get them from the
 * function in their row.
 */
#include "game/app/Words.h"
#include "game/host/adverts/PracticeAdvertPanel.h"
#include "game/items/PropModule.h"
#include "game/shop/adverts/AdDropPanel.h"
#include "game/shop/adverts/AdFunctionPanel.h"
#include "game/shop/adverts/AdvertisementHintPanel.h"
#include "game/shop/adverts/playing/ADSuccedaneumPanel.h"
#include "game/shop/adverts/rewards/DrugAdPanel.h"
#include "game/shop/adverts/rewards/TaskAdPanel.h"
#include "game/shop/sharing/ShareMoudel.h"
#include "game/shop/sharing/SharePopupPanel.h"
#include "game/shop/sharing/ShareRewardShowPanel.h"
#include "tests/game/shop/adverts/AdvertsWorld.h"

namespace {

class AdvertLooks : public AdvertsWorld, public testing::WithParamInterface<int> {};
// The parameter picks the language, with 0 for Chinese and 2 for English.
INSTANTIATE_TEST_SUITE_P(ChineseAndEnglish, AdvertLooks, testing::Values(0, 2));

// Two finds with different amounts, 3 and 12, so that one-digit and two-digit numbers are both
// drawn.
Records<PropInfo> Finds() { return {PropModule::CreatProp(1, 10001, 3), PropModule::CreatProp(1, 10002, 12)}; }

TEST_P(AdvertLooks, HaveNoBlemishes) {
	constexpr int TakeForAnAdvert = 3373, FoundOnTheWay = 3389; // texts
	UseScreen(1024, 768, GetParam());
	// OwlPanel gets no arguments from its row, so the owl's state has to be prepared here, before
	// the screens are opened.
	AdvertisementModule::UpdateOwl();
	// An empty function means that the screen is opened without further arguments.
	const Exhibit exhibits[] = {
	    {"AdDropPanel", "finds",
	     [] { AdDropPanel::Me->Init(Finds(), Word(FoundOnTheWay), Word(TakeForAnAdvert), {}); }},
	    {"AdFunctionPanel", "ways", [] { AdFunctionPanel::Me->Init(AdvertisementType(1)); }},
	    {"ADSuccedaneumPanel", "stand-in", [] { ADSuccedaneumPanel::Me->Init(AdvertisementType::属性获取, {}); }},
	    {"AdvertisementHintPanel", "question", [] { AdvertisementHintPanel::Ask(AdvertisementType::属性获取); }},
	    {"PracticeAdvertPanel", "advert", [] {}},
	    {"AttribAdsPanel", "track", [] {}},
	    {"DrugAdPanel", "medicine", [] { DrugAdPanel::Me->Init(1); }},
	    {"OwlPanel", "owl", [] {}},
	    {"TaskAdPanel", "guide", [] { TaskAdPanel::Me->Init(201); }},
	    {"SharePopupPanel", "page", [] { SharePopupPanel::Me->Init(ShareMoudel::HelpRow); }},
	    {"ShareListPanel", "pages", [] {}},
	    {"ShareRewardShowPanel", "preview", [] { ShareRewardShowPanel::Me->Init(Finds()); }},
	    {"SharePetPanel", "companion", [] {}},
	    {"SharePanel", "store-page", [] {}},
	    {"ShareRewardPanel", "thanks", [] {}},
	    {"PracticeSharePanel", "shared", [] {}},
	};
	// The parameter is part of the name, which keeps the pictures of the two languages apart.
	for (const Exhibit &exhibit : exhibits) LookAt(exhibit, Format("adverts-{0}-{1}", exhibit.name, GetParam()));
}

} // namespace

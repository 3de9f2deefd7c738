/*
 * Makes him pay for something small in the shop, one deal a visit, and checks that the goods came
 * if the diamonds went. Play takes the next entry of Deals, has the answer to its request delayed,
 * follows its taps and leaves the wait to AwaitAnswer. The variables at the top of the namespace
 * carry his turn, the time of the last visit and his success from one visit to the next.
 */
#include "engine/base/Texts.h"
#include "engine/ui/Canvas.h"
#include "game/items/BackpackModule.h"
#include "game/save/FileSaveData.h"
#include "game/save/GameInfoData.h"
#include "game/shop/ShoppingInformation.h"
#include "game/shop/mall/ShopData.h"
#include "game/shop/sharing/ShareMoudel.h"
#include "tables/game_share.h"
#include "tests/month/pastimes/Evenings.h"
#include "tests/player/Finger.h"
#include "tests/player/LongGame.h"
#include "tests/player/Player.h"

#include <algorithm>

using namespace Finger;

namespace {

/// Something small that he pays for, by these taps one after the other. Its answer is late.
struct Deal {
	const char *what, *request;
	// Tapped in this order. A path that ends in PAGE gets its number from DuePage just before the
	// tap.
	std::vector<std::string> taps;
	/// What he pays diamonds for; it changes if and only if they do.
	std::function<std::string()> goods = {};
};

constexpr ItemKind Draught{PropType::Material, 10081};
constexpr double Pause = 20 * 3600; ///< between two visits
const std::string Shop = "MainPanel/UpLeft/Shop";

double lastVisit = 0;
// Also picks the deal: with five of them, the visit that finds 5 here starts again at the first.
int visits = 0;
bool hasBought = false;

int Diamonds() { return FileSaveData::Me->GProperty.Diamond; }

std::string Draughts() { return AsText(BackpackModule::GetPropNum(Draught)); }

std::string GoodsOfTheDay() {
	// The space after each id keeps lists apart that would otherwise read alike, such as "1 23 "
	// and "12 3 ".
	std::string ids;
	for (const auto &goods : GameInfoData::Me->shopData->DayShops) ids += AsText(goods->ShopID) + " ";
	return ids;
}

/// The first page that still pays for being shared.
std::string DuePage() {
	for (auto *page : ShareMoudel::Listed())
		if (ShareMoudel::IsFirstShareDue(page->id())) return AsText(page->id());
	return "1";
}

// Only the draught and the goods of the day name their goods, so only these two deals are compared
// with the diamonds afterwards.
const std::vector<Deal> &Deals() {
	static const std::vector<Deal> deals = {
	    {"diamonds",
	     "/pay/wxPayQuery",
	     {Shop, "ShopPanel/Tabs/5", "ShopPanel/Pages/TopUp/List/Viewport/Content/1/Buy", "SmallHintPanel/True",
	      "PracticePaymentPanel/True"}},
	    {"a reviving draught",
	     "/pay/consumeGoods",
	     {Shop, "ShopPanel/Tabs/3", "ShopPanel/SubTabs/3", "ShopPanel/Pages/Goods/List/Viewport/Content/400",
	      "ShopPanel/Pages/Goods/Counter/Buy", "SmallHintPanel/True"},
	     Draughts},
	    {"a page that he shares",
	     "/pay/withdraw",
	     {"MainPanel/UpRight/Set", "SystemPanel/Game/Share", "ShareListPanel/Scroll View/Viewport/Content/PAGE",
	      "ShareListPanel/Down/Friend", "PracticeSharePanel/True"}},
	    {"other goods of the day",
	     "/pay/consumeGoods",
	     {Shop, "ShopPanel/Tabs/3", "ShopPanel/SubTabs/1", "ShopPanel/Pages/Goods/Refresh",
	      "AdFunctionPanel/Scroll View/Viewport/Content/diamond/Go"},
	     GoodsOfTheDay},
	    {"a parcel",
	     "/pay/wxPayQuery",
	     {Shop, "ShopPanel/SubTabs/1", "ShopPanel/Pages/Packages/List/Viewport/Content/1",
	      "ShopPanel/Pages/Packages/Counter/Buy", "SmallHintPanel/True", "PracticePaymentPanel/True"}},
	};
	return deals;
}

/// After a while he taps on what covers the screen, and goes on if that lets him.
void AwaitAnswer(int diamonds) {
	constexpr double Patience = 16, LongestAnswer = 30;
	auto isFree = [] { return !See("LoadingPanel") && !See("PayStateHintPanel"); };
	// If something still covers the screen after 16 seconds, one tap in its middle is his attempt
	// to get past it.
	if (!WaitFor(isFree, Patience)) TapAt(Canvas::ScreenSize() / 2);
	// The result is ignored on purpose: a deal that leaves the diamonds as they are waits the full
	// 30 seconds and is no failure here.
	WaitFor([=] { return isFree() && Diamonds() != diamonds; }, LongestAnswer);
}

} // namespace

bool Mall::IsOffered() { return See(Shop) && !FileSaveData::UserID().empty() && Clock::Date() - lastVisit > Pause; }

bool Mall::Play(Player &player) {
	const Deal &deal = Deals()[visits++ % Deals().size()];
	// Set before the first tap, so that a visit which ends in an exception still uses up its turn
	// and its pause.
	lastVisit = Clock::Date();
	player.Note(Format("pays for {0}", deal.what));
	// Has to come before the taps, since the last of them may already send the request.
	LongGame::DelayAnswer(deal.request);

	// Diamonds and goods are both noted before the first tap; the comparison at the end needs the
	// state before the payment.
	int diamonds = Diamonds();
	std::string goods = deal.goods ? deal.goods() : "";
	// A copy, because PAGE is replaced in it while the shared list must stay as it is.
	for (std::string path : deal.taps) {
		if (path.ends_with("PAGE")) path.replace(path.size() - 4, 4, DuePage());
		// Dialogs may lie over the shop once it opens, so they are cleared away before he taps on
		// a tab.
		if (path.starts_with("ShopPanel/Tabs") || path.starts_with("ShopPanel/SubTabs")) StayOn("ShopPanel");
		WaitFor([&] { return bool(See(path)); }, 10);
		Tap(path);
	}
	AwaitAnswer(diamonds);
	// Throws when just one of the two has changed. If diamonds go from 100 to 80 and the draughts
	// stay at "3", that is true against false; if both change or neither does, all is well.
	if (deal.goods && (Diamonds() != diamonds) != (deal.goods() != goods))
		throw std::runtime_error(Format("he has paid for {0}, and nothing came", deal.what));
	hasBought |= Diamonds() != diamonds;
	return true;
}

bool Mall::IsGoalReached() { return hasBought; }

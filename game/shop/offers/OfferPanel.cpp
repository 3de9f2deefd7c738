/*
 * Carries the sale of an offer's packs from the flight in to the delivery. Begin makes packs of
 * the units and starts the flight, ShowCards hands them to the carousel, and FillPage dresses a
 * page as cover or detail. A tap goes through the checks of OnClickBuy to the question, and a yes
 * leads to Confirm, which pays. The goods are announced by the delivered signal: OnDelivered looks
 * up the pack, hides the question and calls PurchaseSuccess, which refills the cards. Derived
 * screens can replace Confirm, PurchaseSuccess and Report.
 */
#include "game/shop/offers/OfferPanel.h"

#include "engine/base/Texts.h"
#include "engine/net/Network.h"
#include "game/app/Words.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/rewards/ShowRewardPanel.h"
#include "game/save/FileSaveData.h"
#include "game/save/TimeSystem.h"
#include "game/shop/ShopModule.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/delivery/Purchase.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/offers/RecommendModule.h"
#include "game/shop/offers/selling/Carousel.h"
#include "game/shop/offers/selling/OfferCard.h"
#include "game/shop/offers/selling/Selling.h"
#include "game/ui/GameLink.h"
#include "game/ui/ListenMouseClick.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/world/mainscreen/MainPanel.h"
#include "tables/recommend_config_def.h"

Global<Ref<OfferPanel>> OfferPanel::waiting;

namespace {

enum { AtLimit = 1954, OwnsPart = 2548, LookInside = 6514 };
constexpr int Entered = 1; ///< a pack's flag, once its cover was lifted
constexpr const char *Question = "Content/ConfirmBuyPanel";

std::string NameOf(const recommendPack &pack) { return ShopModule::GetShopName(pack.type, pack.id); }

std::string PriceLine(const recommendPack &pack) {
	return Format(Word(Words::BuyThisFor), Selling::PriceWithUnit(pack.priceType, pack.price), NameOf(pack), 1);
}

/// For the price on its tag: what a shop sells for a currency of its own costs gold here.
std::optional<Purchase> PurchaseOf(const recommendPack &pack) {
	auto purchase = Purchase::Of(pack.type, pack.id);
	if (purchase && pack.priceType == PriceType::Gold) {
		purchase->priceType = PriceType::Gold;
		purchase->item = Items::Gold;
	}
	return purchase;
}

} // namespace

void OfferPanel::Created() {
	// Read once here to claim the waiting slot, so a derived screen has to settle givesWay before
	// Created runs.
	if (givesWay) {
		if (waiting) waiting->Close(); // each would wait for the other
		waiting = this;
	}
	OnClick(Format("{0}/True", Question), &OfferPanel::OnClickConfirmBuy);
	OnClick(Format("{0}/False", Question), &OfferPanel::HideQuestion);
	PurchaseDropModule::delivered->Add(*this, [this](int type, int id) { OnDelivered(type, id); });
}

bool OfferPanel::Begin(OfferType type, const Records<recommendUnit> &units) {
	// Indexed by OfferType, so the order must stay Timed, Fixed, AtLogin.
	static constexpr const char *Buttons[] = {"UpRight/Recommend", "UpRight/FixedRecommend", "UpRight/LoginRecommend"};
	recommendPackList = RecommendModule::ScreeningPurchasedRecommend(units);
	auto &main = MainPanel::Me;
	if (main && recommendPackList.empty()) main->CloseRecommendButton(type);
	// On false the panel has been told to close already, so a caller must not go on to fill it.
	// Without a main screen the button is left alone, but the panel closes all the same.
	if (recommendPackList.empty()) {
		Close();
		return false;
	}
	if (main) main->CloseRecommendAniamtion(type);
	FlyIn(main ? main->node->Child(Buttons[type]) : NodeRef());
	return true;
}

// Coming and going

bool OfferPanel::IsCovered() const { return GameLink::StoryIsTold() || LoadPanel::ExistenceOtherPanel(node->name); }

void OfferPanel::Frame() {
	// A panel that does not give way stays in view even when covered. One that does is merely
	// hidden, and comes back by itself in the first frame in which nothing covers it.
	bool isInSight = hasBegun && !(givesWay && IsCovered());
	At("Content")->Show(isInSight);
	At("BG")->Show(isInSight && !isFlying);
	At("PreventClickBG")->Show(isInSight && isFlying);
}

void OfferPanel::FlyIn(NodeRef icon) {
	// Without an icon the flight starts from the panel's own place, so the content just grows
	// where it stands.
	iconPosition = icon ? icon->WorldPos() : node->WorldPos();
	hasBegun = true;
	if (flies) Run(Fly(true));
	// The qualified call runs this base version even if a derived class overrides Frame, and sets
	// what is visible at once instead of a frame later.
	OfferPanel::Frame();
}

/// Each frame takes it a part of the way that is left.
Task OfferPanel::Fly(bool isComing) {
	constexpr float Speed = 10, Near = 0.01f;
	NodeRef content = At("Content");
	isFlying = true;
	// With a step of 0.02 the rest shrinks by a factor of 0.8 a frame: 1, 0.8, 0.64 and so on,
	// below 0.01 after 21 frames. The min keeps a long step from overshooting: from 0.1 upwards
	// the rest becomes 0 and the flight ends.
	for (float left = 1; left > Near; left *= 1 - std::min(1.0f, float(Clock::Step()) * Speed)) {
		float size = isComing ? 1 - left : left;
		content->scale = {size, size, 1};
		// Size doubles as the share of the way: 0 is at the icon, 1 at the panel's place.
		content->SetWorldPos(iconPosition + (node->WorldPos() - iconPosition) * size);
		co_await NextFrame();
	}
	// On the way out isFlying stays set, so OnClose cannot start a second flight while the panel
	// is being closed.
	if (!isComing) co_return Close();
	// The loop stops just short of the goal, so the exact end position and scale are set by hand.
	content->scale = {1, 1, 1};
	content->offset = {};
	isFlying = false;
}

void OfferPanel::OnClose() {
	if (isFlying || !ListenMouseClick::GetButtonIsCanClick()) return;
	if (flies)
		Run(Fly(false));
	else
		Close();
}

void OfferPanel::Close() {
	// A panel that does not hold the slot must leave it alone, or it would push out another one's
	// claim. Created relies on this too: it closes the old holder first and then enters the new
	// one.
	if (*waiting == this) waiting = nullptr;
	LoadPanel::ClosePanel(NodeRef(node));
}

std::string OfferPanel::Countdown(double end, bool withZeroDays) {
	constexpr double Longest = 1e9;
	// The end is turned from milliseconds to seconds and moved by ZoneAhead to compare it with the
	// local time stamp.
	double seconds = end / 1000 + TimeSystem::ZoneAhead - double(TimeFormat::GetLocalTimeStamp());
	// An end that has passed counts as 0, and the cap keeps the conversion to int from
	// overflowing.
	int left = seconds > 0 ? int(std::min(seconds, Longest)) : 0;
	auto take = [&left](int unit) {
		int count = left / unit;
		left %= unit;
		return count;
	};
	// The order counts, since take leaves the remainder in left. 93784 seconds give 1 day, then 2
	// hours from 7384, and the last 184 make 3 minutes and 4 seconds.
	int days = take(86400), hours = take(3600);
	return (days > 0 || withZeroDays ? AsText(days) + Word(Words::DaysUnit) : "") + AsText(hours) +
	       Word(Words::HoursUnit) + AsText(left / 60) + Word(Words::MinutesUnit) + AsText(left % 60) +
	       Word(Words::SecondsUnit);
}

// The cards

void OfferPanel::ShowCards(bool withCovers) {
	hasCovers = withCovers;
	carousel = Find<Carousel>("Content/Cards");
	carousel->node->Show(true);
	// The number of pages is fixed here while packs are looked up by index at each fill, so a list
	// that changes its length needs ShowCards again.
	carousel->Init(int(recommendPackList.size()), [this](NodeRef page, int index, bool isFront) {
		FillPage(page, recommendPackList[index], isFront);
	});
}

void OfferPanel::RefillCards() {
	if (carousel) carousel->Refill();
}

void OfferPanel::FillPage(NodeRef page, Pack pack, bool isFront) {
	enum { CoverLeadsInside, CoverBuys };
	// Null means that the detail side is shown: covers are off, the pack was entered already, or
	// it has no cover.
	auto *cover = hasCovers && pack->flag != Entered ? OfferCard::CoverOf(*pack) : nullptr;
	page->At("Cover")->Show(cover != nullptr);
	page->At("Detail")->Show(cover == nullptr);

	NodeRef card = page->At(cover ? "Cover" : "Detail");
	card->At("Shade")->Show(!isFront);
	if (cover)
		OfferCard::ShowCover(card, *pack, *cover);
	else
		OfferCard::ShowDetail(card, *pack, leastCells);
	card->At("Ret")->Show(isFront);
	card->Find<Button>("Ret")->click.Set([this] { OnClose(); });

	auto button = card->Find<Button>(cover ? "Into" : "Buy");
	OfferCard::ShowBuyButton(NodeRef(button->node), *pack, pack->state != 0);
	button->click.Set([this, pack] { OnClickBuy(pack); });
	// This has to come after ShowBuyButton and the click above, which it overrides. A cover of
	// type 1 keeps the buying button. With type 0 a tap marks the pack as entered and refills, so
	// that the detail side appears; with other values the button cannot be used.
	if (cover && cover->show_type() != CoverBuys) {
		button->node->Find<Text>("Text")->text = Word(LookInside);
		button->usable = cover->show_type() == CoverLeadsInside;
		button->click.Set([this, pack] {
			pack->flag = Entered;
			carousel->Refill();
		});
	}
	// Pages beside the front one are filled too, but the player has not been shown them yet.
	if (isFront) Report(Moment::Shown, *pack);
}

// Buying

void OfferPanel::OnClickBuy(Pack pack) {
	if (!Network::Reachable()) return Toast(Words::NoNetwork);
	// Taps during a payment or while the cards move are dropped without a word. Those that fail a
	// check are not reported as Tapped either.
	if (Selling::IsPaying() || (carousel && carousel->IsMoving())) return;
	if (OfferCard::IsAtLimit(*pack)) return Toast(AtLimit);
	Report(Moment::Tapped, *pack);
	// The question's yes button buys whatever is noted here, so it must be set before the question
	// shows.
	currentRecommendPack = pack;

	std::string owned;
	for (const std::string &name : RecommendModule::GetRepeatGoods(pack->recommendPackUnitList)) owned += name + "\n";
	NodeRef question = At(Question);
	question->Show(true);
	question->Find<Text>("Desc")->text = PriceLine(*pack);
	question->Find<Text>("Desc2")->text = Word(OwnsPart);
	question->Find<Text>("Desc3")->text = owned;
	for (const char *warning : {"Desc2", "Desc3"}) question->At(warning)->Show(!owned.empty());
}

void OfferPanel::OnClickConfirmBuy() {
	if (currentRecommendPack && !Selling::IsPaying()) Confirm(*currentRecommendPack);
}

void OfferPanel::Confirm(const recommendPack &pack) {
	auto purchase = PurchaseOf(pack);
	// Missing goods or too little money leave the question open.
	if (!purchase || !purchase->CheckFunds(false)) return;
	if (pack.priceType == PriceType::Money && pack.price == 0)
		TalkingDataMoudle::GameEventMonitor("特推商店购买_" + FileSaveData::Me->Platform);
	// When Pay returns true, the question is left for OnDelivered to take away.
	if (!purchase->Pay()) HideQuestion();
}

void OfferPanel::HideQuestion() { At(Question)->Show(false); }

void OfferPanel::OnDelivered(int type, int id) {
	auto pack = std::ranges::find_if(recommendPackList, [=](auto &one) { return one->type == type && one->id == id; });
	// The signal tells of deliveries from other screens as well; those whose goods are not in this
	// list are ignored.
	if (pack == recommendPackList.end()) return;
	HideQuestion();
	Report(Moment::Bought, **pack);
	// PurchaseSuccess takes its own shared pointer, so the pack outlives an override that replaces
	// the list.
	PurchaseSuccess(*pack);
}

void OfferPanel::PurchaseSuccess(Pack pack) {
	pack->state = 1;
	RefillCards();
}

void OfferPanel::ShowReward(const recommendPack &pack) const {
	Records<PropInfo> items;
	for (auto &item : pack.recommendPackUnitList) {
		if (item->mallType < 1)
			items.push_back(
			    std::make_shared<PropInfo>(PropInfo{.ID = item->id, .Type = item->type, .Num = item->count}));
		else // goods of their own, such as a parcel
			std::ranges::copy(ShopModule::GetShopDrop(item->mallType, item->mallID), std::back_inserter(items));
	}
	if (auto reward = Open<ShowRewardPanel>()) reward->Init(items);
}

void OfferPanel::Report(Moment moment, const recommendPack &pack) const {
	// Indexed by Moment: a panel that opened by itself and shows a pack reports "开机_显示".
	static constexpr const char *Keys[] = {"显示", "购买", "购买成功"};
	TalkingDataMoudle::GameMonitorByKeyValuePair(
	    event, Format("{0}_{1}", isAutoShow ? "开机" : "点击", Keys[int(moment)]), NameOf(pack));
}

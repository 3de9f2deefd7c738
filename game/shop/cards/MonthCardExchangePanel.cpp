/*
 * Lists the offers of a table on two tabs and trades items from the bag for them. InitContent
 * rebuilds the rows of the current tab; a click leads through the question in OnClickItem to
 * Exchange, which counts the trade, moves the items, saves and redraws. The times traded are kept
 * by offer id in the present game, and for offers limited by account also in a store shared by all
 * games. UpdateTimes must run before rows are drawn, since it resets and merges these counts.
 */
#include "game/shop/cards/MonthCardExchangePanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "engine/ui/Scroll.h"
#include "game/app/RandomUtil.h"
#include "game/app/Words.h"
#include "game/app/media/ColorUtil.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/items/ItemLimits.h"
#include "game/items/PropModule.h"
#include "game/items/costs/Costs.h"
#include "game/save/FileSaveData.h"
#include "game/shop/ShopModule.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/cards/MonthCardManager.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/offers/NoviceBenefit.h"
#include "game/shop/offers/selling/ItemCells.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/ui/widgets/Tabs.h"
#include "game/world/clock/UpdateChains.h"
#include "game/world/elements/MapElementModule.h"
#include "tables/nobility_respond_exchange_normal.h"

COMPONENT_NAME(MonthCardExchangePanel)

using Offer = MonthCardExchangePanel::Offer;

namespace {

enum { NoLimit = 3238, Question, FirstKind = 3252 };
// Kinds 2 and 3, between OfAccount and Monthly, are the daily and weekly ones that
// MonthCardManager::UpdateExchangeTimesDic resets.
enum Kind { NotCounted = -1, OfGame, OfAccount, Monthly = 4 };
constexpr const char *Row = "Viewport/Content/Goods";

Counts &OfThisGame() { return MonthCardManager::Present().exchangeTimesDic; }
Counts &OfAllGames() { return FileSaveData::Me->GProperty.exchangeTimesDic; }

int TimesOf(const Offer &offer) {
	const int *times = OfThisGame().Find(AsText(offer.id()));
	return times ? *times : 0;
}

// Both a counted kind and a limit of at least 1 are needed. An offer of a counted kind with limit
// 0 is still counted by Exchange, but never used up by its count.
bool IsLimited(const Offer &offer) {
	return offer.exchange_normal_type() >= OfGame && offer.exchange_normal_time() >= 1;
}
/// A look for this game alone, of which the player has already the one for all his games.
bool IsOwned(const Offer &offer) {
	// The distance between the two sorts of head frame is used for every look, so the types for
	// one game and for all games must stand in the same order.
	constexpr int ForAllGames = PropType::GameHeadFrame - PropType::HeadFrame;
	int type = offer.reward_auxiliary_type();
	return type >= PropType::GameRoleSkin && type <= PropType::GameHomeSkin &&
	       BackpackModule::GetPropNum(type - ForAllGames, offer.reward_auxiliary_id()) > 0;
}
bool IsUsedUp(const Offer &offer) {
	return IsOwned(offer) || (IsLimited(offer) && TimesOf(offer) >= offer.exchange_normal_time());
}

std::string LimitText(const Offer &offer) {
	constexpr int Owned = 6304;
	int kind = offer.exchange_normal_type();
	if (IsOwned(offer)) return "(" + Word(Owned) + ")";
	// Kinds below -1 show nothing at all; -1, or a limit below 1, shows the words for no limit.
	if (!IsLimited(offer)) return kind < NotCounted ? "" : "(" + Word(NoLimit) + ")";
	// Two trades out of five read 2/5 after the name of the kind, and five out of five turn red.
	// Kinds above Monthly have no name.
	return Format(IsUsedUp(offer) ? "<color=#AB0E0E>({0}{1}/{2})</color>" : "({0}{1}/{2})",
	              kind <= Monthly ? Word(FirstKind + kind) : "", TimesOf(offer), offer.exchange_normal_time());
}

ItemKind CostOf(const Offer &offer) { return {offer.need_auxiliary_type(), offer.need_auxiliary_id()}; }
bool IsAffordable(const Offer &offer) {
	return BackpackModule::GetPropNum(CostOf(offer)) >= offer.need_auxiliary_num();
}
const Sprite *IconOf(ItemKind item) { return LoadSprite::GetMaterialSprite(item.type, item.id); }

void UpdateTimes() {
	MonthCardManager::Present().UpdateExchangeTimesDic();
	// TimesOf reads the counts of this game alone, so those of the account are copied over them.
	// Ids that are no longer in the table are passed over.
	for (auto &[id, times] : OfAllGames())
		if (Offer::Find(ToInt(id))) OfThisGame()[id] = times;
}

std::string RewardName(const Offer &offer) {
	return PropModule::GetPropName(offer.reward_auxiliary_type(), offer.reward_auxiliary_id());
}

} // namespace

void MonthCardExchangePanel::Created() {
	// Must come before the first tab is opened, as its rows show these counts.
	UpdateTimes();
	UpdateChains::dateChanged->Add(*this, UpdateTimes);
	Uncovered::screens->Add(*this, [this] { InitContent(); });
	OnClick("Ret", [] { LoadPanel::ClosePanel("MonthCardExchangePanel"); });
	OnClick("Gift", [] { PushNoviceBenefit(false); });
	At("Gift")->Show(ShopModule::HasStore());
	for (int tab : {1, 2}) OnClick(Format("Tabs/{0}", tab), [this, tab] { OnClickTopButton(tab); });
	// Sets currentTag, which is 0 until now, and draws the first rows.
	OnClickTopButton(1);
}

void MonthCardExchangePanel::OnClickTopButton(int ID) {
	currentTag = ID;
	for (int tab : {1, 2}) Find<Image>(Format("Tabs/{0}", tab))->Show(tab == ID ? "Theme/TabSelected" : "Theme/Tab");
	InitContent();
	node->All<Scroll>().at(0)->SetPosition({0, 1});
}

void MonthCardExchangePanel::InitContent() {
	std::vector<const Offer *> offers;
	for (const Offer &offer : Offer::ms_table)
		if (offer.is_display() == 1 && offer.tag_type() == currentTag) offers.push_back(&offer);
	At("Owned/Icon")->Show(!offers.empty());
	// The bag's stock is shown for the currency of the first offer, so the offers of a tab are
	// taken to share one. It is read before the sorting below, so a used-up offer does not change
	// it.
	if (!offers.empty()) Find<Image>("Owned/Icon")->sprite = IconOf(CostOf(*offers[0]));
	SetText("Owned/Text", AsText(offers.empty() ? 0 : BackpackModule::GetPropNum(CostOf(*offers[0]))));

	// Used-up offers sink to the end; within both groups the order of the table stays.
	std::ranges::stable_partition(offers, [](auto *offer) { return !IsUsedUp(*offer); });
	ItemCells::Clear(At(Row));
	for (const Offer *offer : offers) AddRow(*offer);
}

void MonthCardExchangePanel::AddRow(const Offer &offer) {
	NodeRef card = ItemCells::Add(At(Row), AsText(offer.id()));
	ItemCells::Fill(card->At("Item"), offer.reward_auxiliary_type(), offer.reward_auxiliary_id(),
	                offer.reward_auxiliary_num());
	card->Find<Text>("Name")->text = RewardName(offer);
	card->Find<Image>("Currency")->sprite = IconOf(CostOf(offer));
	std::string price = "×" + AsText(offer.need_auxiliary_num());
	card->Find<Text>("Price")->text = IsAffordable(offer) ? price : InRed(price);
	card->Find<Text>("Limit")->text = LimitText(offer);
	ShowAsReady(card->At("Buy"), !IsUsedUp(offer));
	// The handler keeps a reference, which outlives this call because the offer stands in the
	// table and not in InitContent's list. Used-up offers get the handler too, so that a click can
	// tell why they are refused.
	for (const char *button : {"Item", "Buy"}) card->Find<Button>(button)->click.Set([&offer] { OnClickItem(offer); });
}

void MonthCardExchangePanel::OnClickItem(const Offer &offer) {
	// An owned look and a reached limit both use an offer up, but get different messages.
	if (IsUsedUp(offer)) return Toast(IsOwned(offer) ? Words::BoughtAll : Words::TooMany);
	std::string text = Format(Word(Question), PropModule::GetPropName(CostOf(offer).type, CostOf(offer).id),
	                          offer.need_auxiliary_num(), RewardName(offer), offer.reward_auxiliary_num());
	if (ItemLimits::IsNeedless(offer.reward_auxiliary_type(), offer.reward_auxiliary_id()))
		text += "\n" + Word(ItemLimits::NeedsNoDraught);
	// The trade waits for the answer, so the price is checked in Exchange and not here.
	if (auto question = Open<SmallHintPanel>())
		question->Init_2(Word(Words::Note), text, Word(Words::OK), Word(Words::Cancel), [&offer] { Exchange(offer); });
}

void MonthCardExchangePanel::Exchange(const Offer &offer) {
	// This check is what stops a trade that is too dear; AddRow merely shows the price in red.
	if (!IsAffordable(offer)) return Toast(Costs::NotEnough);
	if (offer.exchange_normal_type() >= OfGame) OfThisGame()[AsText(offer.id())]++;
	// A trade limited by account raises both counts, so the rows are right at once, without
	// another UpdateTimes.
	if (offer.exchange_normal_type() == OfAccount) OfAllGames()[AsText(offer.id())]++;
	DropModule::AddDropProp(offer.reward_auxiliary_type(), offer.reward_auxiliary_id(), offer.reward_auxiliary_num(),
	                        DropPropWay::其他);
	BackpackModule::DeleteProp(CostOf(offer), offer.need_auxiliary_num());
	Toast(Format("{0}{1}*{2}", Word(Words::YouGetThese),
	             ElementBag::NameOfGift(offer.reward_auxiliary_type(), offer.reward_auxiliary_id()),
	             offer.reward_auxiliary_num()));
	PurchaseDropModule::SaveNow(); // what counts for all saves stands in another file
	// The trade needs no open panel: it is static, and redraws only if there is one.
	if (Me) Me->InitContent();
	TalkingDataMoudle::GameMonitorByKeyValuePair("月卡", "兑换", RewardName(offer));
}

void MonthCardExchangePanel::PushNoviceBenefit(bool IsAuto) {
	constexpr int Packs = 7, Certain = 10000;
	int chance = IsAuto ? NoviceBenefit::PushMultipleGiftProbability(Packs) : Certain;
	// The chance is in ten-thousandths: 2500 lets the draws from 1 to 2499 through, and 0 lets
	// none through.
	if (chance <= RandomUtil::Range(1, Certain)) return;
	bool wereThereAny = NoviceBenefit::PushMultipleGift(Packs, nullptr);
	// Only a player who asked for the packs is told that there are none.
	if (!IsAuto) NoviceBenefit::SayIfNone(wereThereAny);
}

/*
 * Shows the month cards on sale, the daily gift of a card that runs and the entrance to the
 * turntable. InitMonthCard draws everything; after that Frame compares the card's state with
 * showsCard and showsGift, which ShowGift sets, and draws the gift anew when they differ. Taking
 * the gift is a request whose answer comes later, by a callback that hands out the items and has
 * the whole page drawn again.
 */
#include "game/tasks/daily/MonthCardPage.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/items/costs/Costs.h"
#include "game/net/requests/HttpRequest.h"
#include "game/shop/Goods.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/cards/MonthCardManager.h"
#include "game/shop/cards/MonthCardSkillPanel.h"
#include "game/shop/cards/TurntablePanel.h"
#include "game/tasks/daily/DayAndWeekTaskPanel.h"
#include "game/tasks/pass/views/ConfirmView.h"
#include "game/tasks/pass/views/PrizeSlot.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/ui/dialogs/LongHintPanel.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "tables/nobility_def.h"

COMPONENT_NAME(MonthCardPage)

namespace {

enum {
	TapForAll = 2971,
	TheEarlierTheBetter = 2972,
	CardSkills = 3243,
	Turntable = 3244,
	DailyGift = 3245,
	WhatACardBrings = 3246,
	Benefits = 3247,
	CardsAddUp = 3261,
	NextGiftAtEight = 17743
};

// The goods number is what ConfirmView is asked to sell and also the row of nobility_def; the name
// is a text.
constexpr struct { int goods, name; } Offers[] = {{10, 3229}, {11, 3230}, {12, 3231}};

constexpr int Granted = 10000; ///< an answer of the game service
constexpr size_t GiftSlots = 3;

std::string OfferPath(int goods) { return Format("Left/Buy_{0}", goods); }
bool HasCard() { return *MonthCardManager::IsBuyMonthCard; }

std::string FirstBenefits() {
	constexpr size_t Lines = 3;
	auto benefits = Split(Word(Benefits), "\n");
	// Takes the smaller number because resize would otherwise fill a shorter text up with empty
	// lines: two lines stay two, seven become three.
	benefits.resize(std::min(benefits.size(), Lines));
	return Format("<color=#A3602A>{0}</color>\n{1}\n<color=#7A5C3E>-{2}-\n{3}</color>", Word(WhatACardBrings),
	              Join(benefits, "\n"), Word(TapForAll), Word(TheEarlierTheBetter));
}

void OpenTurntable() {
	Open<TurntablePanel>();
	TalkingDataMoudle::GameMonitorByKeyValuePair("月卡", "点击【中星仪】入口", "*");
}

} // namespace

void MonthCardPage::Created() {
	for (auto [goods, name] : Offers)
		OnClick(OfferPath(goods), [this, goods] { ConfirmView::Ask(Screen(), ShopType::MonthCard, goods); });
	// Both buttons take the same gift.
	for (const char *button : {"Gift", "Today"}) OnClick(button, &MonthCardPage::OnClickGift);
	OnClick("Meridian", OpenTurntable);
	OnClick("Skill", [] { Open<MonthCardSkillPanel>(); });
	OnClick("More", [] {
		if (auto text = Open<LongHintPanel>()) text->Init(Word(WhatACardBrings), Word(Benefits));
	});
}

void MonthCardPage::InitMonthCard() {
	// Comes first, since everything below reads the card's state.
	MonthCardManager::CheckCard();
	ShowOffers();
	ShowGift();
	ShowTurntable();
	SetText("Skill/Text", Word(CardSkills));
	SetText("More/Text", FirstBenefits());
	// The note is the same for all cards here and is taken from the first offer's row.
	auto *card = CSV::nobility_def::Get(Offers[0].goods);
	std::string note = card ? "\n" + DescFormat::GetDesc(card->noteworthy_instructions()) : "";
	std::string why = NetServices::HttpRequest::WhyUnknown(); // a card that runs is not seen then
	SetText("Hint", why.empty() ? Word(CardsAddUp) + note : why);
}

/// While the page is open the card can run out, and the next gift can come.
void MonthCardPage::Frame() {
	MonthCardManager::CheckCard();
	// ShowGift stores what it has drawn, so this holds for one frame after a change and not again
	// until the next.
	if (showsCard != HasCard() || showsGift != MonthCardManager::IsCanGetGift()) ShowGift();
	if (showsCard) SetText("Time", MonthCardManager::GetTimeRemainingString());
}

void MonthCardPage::ShowOffers() {
	for (auto [goods, name] : Offers) {
		auto *row = CSV::nobility_def::Get(goods);
		// An offer without a row is hidden, and its texts are left alone.
		At(OfferPath(goods))->Show(row);
		if (!row) continue;
		SetText(OfferPath(goods) + "/Text", Word(name));
		SetText(OfferPath(goods) + "/Text2", Format("¥{0}", row->origin_price()));
		// The former price shows only if it is higher: 30 beside 25, but nothing beside an equal
		// one.
		At(OfferPath(goods) + "/Text2")->Show(row->origin_price() > row->price());
		SetText(OfferPath(goods) + "/Text3", Format("¥{0}", row->price()));
	}
}

void MonthCardPage::ShowTurntable() {
	MonthCardManager &cards = MonthCardManager::Present();
	cards.Init();
	// Only a 0 is filled in, so a stage or tab that was set before outlasts another drawing of the
	// page.
	if (cards.OldStageID == 0) cards.OldStageID = *MonthCardManager::StageID;
	if (cards.StageTabID == 0) cards.StageTabID = 1;
	SetText("Meridian/Text", Word(Turntable));
	// The function asks for the manager each time it runs, so the count follows what the player
	// has then.
	Uncovered::Keep(Find<Text>("Meridian/PropNum"), [] {
		const MonthCardManager &now = MonthCardManager::Present();
		return HaveAndNeed(now.HaveRaffleNeedProp(), now.GetRaffleNeedProp());
	});
}

// The daily gift

void MonthCardPage::ShowGift() {
	// Both are set before the return below; otherwise Frame would find a difference in every frame
	// once the card has run out.
	showsCard = HasCard();
	showsGift = MonthCardManager::IsCanGetGift();
	At("Gift")->Parent()->Show(showsCard);
	if (!showsCard) return;
	SetText("Text", Word(DailyGift));
	SetText("Time", MonthCardManager::GetTimeRemainingString());
	Find<Image>("Gift")->sprite = LoadSprite::GetCommen(showsGift ? "Gift_2" : "Gift_3");
	At("Gift/RedPoint")->Show(showsGift);
}

/// The items are given also when the screen has gone before the answer comes.
void MonthCardPage::OnClickGift() {
	// True if the card lasts beyond the present card day, so that another gift will follow. It
	// only chooses the message for a tap that comes too early.
	bool hasAnother = MonthCardManager::Present().CardLastDay > MonthCardManager::CardDay();
	if (!MonthCardManager::IsCanGetGift()) return Toast(hasAnother ? int(NextGiftAtEight) : Words::HadToday);
	// The page can be closed before the answer comes, so the callback holds a reference that it
	// tests before use.
	MonthCardManager::GetGift([self = Ref(this)](int code, std::string message) {
		if (code == Granted) {
			auto items = MonthCardManager::GetDailyGiftDrop();
			if (self) self->InitMonthCardRewardUI(items);
		} else if (auto hint = Open<SmallHintPanel>()) {
			hint->Init(Word(Words::Note), std::move(message), nullptr);
		}
		// Drawn anew after a refusal as well, since the state shown may be out of date. The screen
		// is looked up afresh, as it may have closed or been opened again.
		if (DayAndWeekTaskPanel::Me) DayAndWeekTaskPanel::Me->InitMonthCard();
	});
}

void MonthCardPage::InitMonthCardRewardUI(const std::vector<std::string> &items) {
	std::vector<Prize> prizes;
	// An item is written as three numbers joined by underscores: 1_205_3 becomes type 1, id 205,
	// count 3. Entries with another number of parts are not shown.
	for (const std::string &item : items)
		if (auto parts = Split(item, "_"); parts.size() == 3)
			prizes.push_back({ToInt(parts[0]), ToInt(parts[1]), ToInt(parts[2])});
	NodeRef view = Screen()->At("MonthCardRewardUI");
	view->Show(true);
	view->Find<Text>("TrueBtn/Text")->text = Word(Words::Confirm);
	// The view is used again for each gift, so the handler is set and not added; added ones would
	// pile up.
	for (const char *button : {"TrueBtn", "Ret"}) view->Find<Button>(button)->click.Set([view] { view->Show(false); });
	// Slots are named from 1, while prizes count from 0.
	for (size_t i = 0; i < GiftSlots; i++) PrizeSlot::Show(view->At(Format("Rewards/{0}", i + 1)), prizes, i);
}

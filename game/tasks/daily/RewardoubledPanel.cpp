/*
 * Pays out a set of rewards in the amount that the player's choice of button decides. Init stores
 * the rewards and a callback, and GetReward is how an open panel pays: it gives the items, closes
 * the panel and tells the callback the factor. The plain button and a watched advert both end
 * there. The back key, a change of date and the link to the month cards close the panel without
 * paying, and the callback then hears nothing.
 */
#include "game/tasks/daily/RewardoubledPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/DropModule.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/save/PlayerData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/adverts/AdManager.h"
#include "game/shop/adverts/AdvertisementInfo.h"
#include "game/shop/cards/MonthCardManager.h"
#include "game/tasks/books/BookRewards.h"
#include "game/tasks/daily/DayAndWeekTaskPanel.h"
#include "game/ui/WayOut.h"
#include "game/ui/widgets/DeleteNoUsePanel.h"
#include "game/ui/widgets/PanelUtil.h"
#include "game/world/clock/UpdateChains.h"

COMPONENT_NAME(RewardoubledPanel)

static constexpr const char *ItemList = "Content/Scroll View/Viewport/Content";

void RewardoubledPanel::Created() {
	SetText("Content/Title", Word(Words::YouReceived));
	SetText("Content/AdBtn/Text", Word(2830));
	SetText("Content/MonthCardLink/Text", Word(2861));
	// Whether a card runs is asked at the click, so one that arrived while the panel was open
	// counts.
	OnClick("Content/TrueBtn", [this] { GetReward(MonthCardManager::Runs() ? BookRewards::WithMonthCard : 1); });
	OnClick("Content/AdBtn", &RewardoubledPanel::OnClickAd);
	OnClick("Content/MonthCardLink", &RewardoubledPanel::OnClickMonthCard);
	// Each button decides how much he gets. The back key leaves that for later.
	node->Add<OpenPart>()->close = [this] {
		LoadPanel::ClosePanel(node);
		return true;
	};
	UpdateChains::dateChanged->Add(*this, [this] { LoadPanel::ClosePanel(node); }); // a book that is over has paid
	ShowBtn();
}

void RewardoubledPanel::Init(int type, Records<PropInfo> props, int multiple, Callback callback) {
	Type = type;
	Rewards = std::move(props);
	this->multiple = multiple;
	this->callback = std::move(callback);
	InitRewards();
}

void RewardoubledPanel::InitRewards() {
	// Init fills the same list on each call, so what an earlier call left there has to go first.
	DeleteNoUsePanel::DeleteChild(At(ItemList), "");
	for (auto &prop : Rewards) {
		NodeRef item = PanelUtil::CloneObj(At("Content/Scroll View/Item"), At(ItemList));
		item->name = AsText(prop->ID);
		item->Find<Image>("Icon")->sprite = LoadSprite::GetMaterialSprite(prop->Type, prop->ID, -1);
		item->Find<Text>("Num")->text = AsText(prop->Num);
		item->Find<Button>("Icon")->click.Add([prop] { PropInfoPanel::Show(prop->Type, prop->ID, prop->Num); });
	}
}

void RewardoubledPanel::ShowBtn() {
	bool hasCard = MonthCardManager::Runs();
	SetText("Content/TrueBtn/Text", Word(hasCard ? 2857 : 2829));
	for (const char *button : {"Content/AdBtn", "Content/MonthCardLink"}) At(button)->Show(!hasCard);
}

static void Give(const Records<PropInfo> &rewards, int times) {
	for (auto &prop : rewards) {
		// The factor applies to each item's own number: 5 pieces taken 2 times are 10.
		DropModule::AddDropProp(prop->Type, prop->ID, times * prop->Num, DropPropWay::其他);
		DropModule::ShowHint(prop->Type, prop->ID, times * prop->Num);
	}
}

void RewardoubledPanel::GetReward(int times) {
	Give(Rewards, times);
	// Closing may end the panel and its members with it, so the callback is moved to a local
	// first. After the close only locals may be touched.
	auto taken = std::move(callback);
	LoadPanel::ClosePanel(node);
	if (taken) taken(times);
}

void RewardoubledPanel::OnClickAd() {
	PlayerData::Me->ThisAdvertisementInfo->Type =
	    Type == DayAndWeekTaskPanel::Daily ? AdvertisementType::每日任务双倍 : AdvertisementType::每周任务双倍;
	// The advert ends at some later time, when the panel may be gone, so the rewards and the
	// factor are copied along. With a factor of 2, a live panel pays twice and calls its callback.
	// A vanished one leads to one more helping, without a callback.
	AdManager::ShowAD([self = Ref(this), rewards = Rewards, multiple = multiple] {
		LoadPanel::ClosePanel("LoadingPanel");
		// Whoever has taken them meanwhile, or at midnight was given them, still gets what he watched it for.
		self ? self->GetReward(multiple) : Give(rewards, multiple - 1);
	});
}

/// Leads to the month cards. What waits here can still be taken later.
void RewardoubledPanel::OnClickMonthCard() {
	TalkingDataMoudle::GameMonitorByKeyValuePair("月卡", "任务三倍按钮跳转月卡", "*");
	// InitTag needs the task panel, and this dialog may be standing without it.
	if (!DayAndWeekTaskPanel::Me) Open<DayAndWeekTaskPanel>();
	DayAndWeekTaskPanel::Me->InitTag(DayAndWeekTaskPanel::MonthCards);
	LoadPanel::ClosePanel(node);
}

/*
 * Takes one advert from the question through the waiting to what it gave. Ask notes the type in
 * AdvertisementInfo and opens the panel; a click starts the advert through AdManager. The answer
 * comes from outside, through InitRewardHintUI, AdClose or UpdateRequestUI, and counts only while
 * the view is Waiting. isAnswerOwed outlives the panel, so that WatchedLate can reopen it for an
 * advert that the player had given up on.
 */
#include "game/shop/adverts/AdvertisementHintPanel.h"

#include "engine/net/Network.h"
#include "engine/scene/Clock.h"
#include "game/app/Words.h"
#include "game/home/buildings/BuildGenerate.h"
#include "game/home/buildings/BuildRepairPanel.h"
#include "game/items/rewards/RewardList.h"
#include "game/save/GameEnd.h"
#include "game/shop/adverts/AdFunctionPanel.h"
#include "game/shop/adverts/AdManager.h"
#include "game/shop/adverts/AdvertisementInfo.h"
#include "game/shop/adverts/AdvertisementModule.h"
#include "game/shop/adverts/rewards/AdvertRewards.h"
#include "game/shop/adverts/rewards/AttribAdsPanel.h"
#include "game/shop/sharing/ShareMoudel.h"
#include "game/shop/sharing/SharePopupPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/world/mainscreen/popups/MainAttribInfoPanel.h"

COMPONENT_NAME(AdvertisementHintPanel)
SCREEN(AdvertisementHintPanel, .parts = {{"1/Button", Screen::Guided}}, .world = Screen::Still)

enum { WatchForReward = 1075, WatchToTheEnd = 1076, GettingReady = 1108, TimedOut = 6110 };

static constexpr double DotPause = 0.5, Patience = 60; // real seconds
static constexpr int MostDots = 5;

static Global<bool> isAnswerOwed; ///< the player went away before it came
static const GameEnd forgetAnswer([] { isAnswerOwed = false; });

void AdvertisementHintPanel::Ask(AdvertisementType type) {
	// A new request replaces the type, so an answer still owed for the old one would pay out the
	// wrong thing.
	isAnswerOwed = false;
	AdvertisementModule::Info().Type = type;
	Open<AdvertisementHintPanel>();
}

void AdvertisementHintPanel::Created() {
	SetText("1/Desc", Word(WatchForReward) + "\n" + Word(WatchToTheEnd));
	OnClick("1/Button", &AdvertisementHintPanel::OnClickViewAds);
	OnClick("3/Share", &AdvertisementHintPanel::OnClickShare);
	for (const char *button : {"1/Ret", "3/Button", "4/Button"}) OnClick(button, &AdvertisementHintPanel::OnClose);
	OnClick("2/BG", [this] {
		// While the advert may still come, a click on the background does nothing.
		if (IsError) OnClose();
	});
	Show(Question);
}

void AdvertisementHintPanel::Show(View next) {
	view = next;
	// The values of View are also the names of the child nodes, "1" to "4".
	for (int child : {Question, Waiting, Reward, Repaired}) At(AsText(child))->Show(child == view);
}

void AdvertisementHintPanel::OnClickViewAds() {
	if (view != Question) return;
	if (AdFunctionPanel::Me && AdFunctionPanel::Me->LeaveIfLate(AdvertisementModule::Info().Type)) return OnClose();
	if (!Network::Reachable()) return Toast(Words::NoNetwork);
	// The view changes before ShowAD, which may call AdClose before it returns; that would be
	// ignored in any other view.
	Show(Waiting);
	WaitST = Clock::Real();
	AdManager::ShowAD({});
	AdvertisementModule::Report("广告开始");
}

void AdvertisementHintPanel::Frame() {
	if (view != Waiting || IsError) return;
	double waited = Clock::Real() - WaitST;
	if (waited > Patience) return UpdateRequestUI(TimedOut);
	// One more dot each half second, from none to five and over again: after 1.7 seconds there are
	// 3, after 3 seconds none.
	SetText("2/Hint", Word(GettingReady) + std::string(int(waited / DotPause) % (MostDots + 1), '.'));
}

void AdvertisementHintPanel::AdClose() {
	if (Me && Me->view == Waiting) Me->OnClose();
}

void AdvertisementHintPanel::UpdateRequestUI(int reason) {
	if (!Me || Me->view != Waiting) return;
	// The view remains Waiting, so an advert that is watched after all still pays while the panel
	// is open. Only a time-out marks it as late.
	Me->IsError = true;
	Me->isLate = reason == TimedOut;
	Me->SetText("2/Hint", Word(reason));
	Me->At("2/Leave")->Show(true);
}

void AdvertisementHintPanel::WatchedLate() {
	// With a panel open the flag is left alone; otherwise it is used up, so one answer is owed
	// once.
	if (Me || !std::exchange(*isAnswerOwed, false)) return;
	// Put straight into Waiting, without which InitRewardHintUI would refuse to pay.
	if (auto panel = Open<AdvertisementHintPanel>()) panel->Show(Waiting);
}

/// The screens below that show what an advert may have changed.
static void RefreshScreens(const AdvertRewards::Given &given) {
	if (AttribAdsPanel::Me) AttribAdsPanel::Me->Init();
	if (MainAttribInfoPanel::Me) MainAttribInfoPanel::Me->ResetInfo();
	if (given.view == given.Repair && BuildRepairPanel::Me)
		BuildRepairPanel::Me->Init(BuildGenerate::GetFunctionBuild(AdvertisementModule::Info().BuildID));
}

bool AdvertisementHintPanel::InitRewardHintUI() {
	if (view != Waiting) return false;
	// Leaves Waiting before anything is granted, so a second answer is turned away.
	Show(Reward);
	AdvertRewards::Given given = AdvertRewards::Grant();
	switch (given.view) {
	case given.Items:
		Find<RewardList>("3/Reward_1")->Show(given.items);
		At("3/Reward_3")->Show(given.attribute != 0);
		if (given.attribute) AttribAdsPanel::ShowBonus(At("3/Reward_3/1"), given.attribute, given.amount);
		break;
	case given.Repair: Show(Repaired); break;
	case given.Help:
		// This panel goes first; the offer below then closes or renews itself.
		OnClose();
		if (AdFunctionPanel::Me) AdFunctionPanel::Me->Close();
		break;
	case given.Nothing: OnClose();
	}
	RefreshScreens(given);
	return true;
}

void AdvertisementHintPanel::OnClickShare() {
	if (auto popup = Open<SharePopupPanel>()) popup->Init(ShareMoudel::HelpRow);
}

void AdvertisementHintPanel::OnClose() {
	// Set anew at each close: an answer is owed only if the player leaves after a time-out and
	// before a reward.
	isAnswerOwed = view == Waiting && isLate;
	LoadPanel::ClosePanel("AdvertisementHintPanel");
}

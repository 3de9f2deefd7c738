/*
 * Shows the levels of the current map, either the festive or the ordinary ones, and makes the
 * tapped one the next to come. The chosen level lives in the invasion record rather than in the
 * panel, so SwitchTo writes it there and InitLvInfo reads it back. InitLvList redraws everything
 * including the switch button and the scroll position, while ShowLevels refreshes the list in
 * place.
 */
#include "game/home/invasion/levels/InvasionChooseLvPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/home/invasion/HomeInvasionModule.h"
#include "game/home/invasion/levels/LevelList.h"
#include "game/home/invasion/map/InvasionTexts.h"
#include "game/home/invasion/rules/InvasionRecords.h"
#include "game/shop/adverts/AdFunctionPanel.h"
#include "game/shop/adverts/AdvertisementType.h"
#include "game/tasks/ActivitiesModule.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/world/clock/UpdateChains.h"
#include "game/world/guide/GuidePanel.h"

COMPONENT_NAME(InvasionChooseLvPanel)

using InvasionRecords::Invasion;

void InvasionChooseLvPanel::SwitchTo(int Lv) {
	constexpr int NowAgainst = 1932;
	HomeInvasionModule::Choose(Invasion().MapID, Lv);
	// Names the level found in the record after Choose, not the argument.
	Toast(Word(NowAgainst) + InvasionTexts::LevelName(Invasion().Lv));
}

void InvasionChooseLvPanel::Created() {
	static constexpr int FirstFestiveLevel = 1000;
	InvasionDialog::Created();
	// Opens on the list that holds the current level: 999 starts with the ordinary ones, 1000 with
	// the festive.
	showsFestive = Invasion().Lv >= FirstFestiveLevel;
	OnClick("AddTimeBtn", [] {
		// With no wait left there is nothing to shorten, so the offer is not opened.
		if (HomeInvasionModule::GetNextInvationTime() <= 0) return;
		if (auto offer = Open<AdFunctionPanel>()) offer->Init(AdvertisementType::入侵时间加速);
	});
	UpdateChains::dateChanged->Add(*this, [this] { // a festival may be over
		// This can turn the festive list off but not on. It stays while the current level is
		// festive or the map still has festive levels for the present holiday.
		showsFestive &= Invasion().Lv >= FirstFestiveLevel ||
		                LevelList::HasFestive(Invasion().MapID, ActivitiesModule::GetHappenHolidy());
		InitLvList();
	});
	Uncovered::screens->Add(*this, [this] { ShowLevels(); }); // one may have been opened, or won while he was away
	OnClick("Changeover", [this] {
		showsFestive = !showsFestive;
		InitLvList();
	});
	for (const char *spot : {"Guide_102", "Guide_103"}) OnClick(spot, [] {}); // asking the guard leads the tutorial on
	Find<LevelList>("Lv")->chosen = [this](int Lv) {
		SwitchTo(Lv);
		InitLvInfo();
	};
}

void InvasionChooseLvPanel::InitLvList() {
	enum : int { ToFestive = 2225, ToOrdinary = 9210 };
	int holiday = ActivitiesModule::GetHappenHolidy();
	// Also shown while the festive list is open, or there would be no way back once the festival
	// is over.
	At("Changeover")->Show(showsFestive || LevelList::HasFestive(Invasion().MapID, holiday));
	SetText("Changeover/Text", Word(showsFestive ? ToOrdinary : ToFestive));
	ShowLevels();
	Find<LevelList>("Lv")->ScrollTo(Invasion().Lv);
}

void InvasionChooseLvPanel::ShowLevels() {
	Find<LevelList>("Lv")->Show(Invasion().MapID, showsFestive ? LevelList::Festive : LevelList::Ordinary,
	                            ActivitiesModule::GetHappenHolidy());
	InitLvInfo();
}

void InvasionChooseLvPanel::InitLvInfo() {
	SetText("Desc2", InvasionTexts::LevelDesc(Invasion().Lv));
	Find<LevelList>("Lv")->Mark(Invasion().Lv);
}

void InvasionChooseLvPanel::Frame() {
	// Checked each frame, because the tutorial can begin or end while this panel is open.
	for (const char *spot : {"Guide_102", "Guide_103"}) At(spot)->Show(bool(GuidePanel::Me));
	SetText("Desc1", InvasionTexts::TimeLeft());
	// The tutorial points into this screen, and begins the wait anew after a pause.
	if (!GuidePanel::Me && HomeInvasionModule::GetNextInvationTime() <= -1) OnClose();
}

Vec3 InvasionChooseLvPanel::GetGuidePosition(int GuideID) const {
	constexpr int Back = 104;
	// Step 104 points at the Ret button; others go by name, so 102 finds Guide_102.
	return PositionOf(node->Child(GuideID == Back ? "Ret" : Format("Guide_{0}", GuideID)));
}

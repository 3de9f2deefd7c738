/*
 * Draws the invasion corner of the main screen in one of two ways: a running attack shows the time
 * it has left and an empty slider, a coming one a countdown and a slider that fills.
 * SetHomeInvasionTrans decides what is visible and draws all of it, while CountDown renews just
 * the countdown of a corner that is already shown. Nothing is stored here; both read the
 * invasion's data anew.
 */
#include "game/world/mainscreen/state/InvasionState.h"

#include "engine/base/Report.h"
#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/text/Countdown.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/IslandTime.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/home/invasion/HomeInvasionModule.h"
#include "game/home/invasion/HomePanel.h"
#include "game/save/PlayerData.h"
#include "game/ui/LoadPanel.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/WorldBaseInfo.h"
#include "tables/animal_attack_level.h"

#include <algorithm>

static constexpr int Hour = 3600;

static HomeInvasionInfo &Invasion() { return *PlayerData::Me->homeInvasion; }

void InvasionState::SetHomeInvasionTrans() {
	bool isShown = HomePanel::Me && PlayerData::Me->explorationSchedule->IsCleanTower;
	At("UpRight/HomeInvasion")->Show(isShown);
	At("UpRight/FullMoon")->Show(isShown && PlayerData::Me->fullMoon->state);
	if (!isShown) return;
	ShowLevel();
	if (Invasion().InvasionIsHappen)
		ShowRunning();
	else
		ShowWaiting();
}

void InvasionState::CountDown() {
	// A running attack is left out, so this call cannot end one.
	if (At("UpRight/HomeInvasion")->Shown() && !Invasion().InvasionIsHappen) ShowWaiting();
}

/// The name's beginning stands apart from the rest.
void InvasionState::ShowLevel() {
	auto *level = CSV::animal_attack_level::Find(Invasion().Lv);
	if (!level) ReportOnce(Format("The invasion has no level {0}", Invasion().Lv));
	std::string name = level ? DescFormat::GetDesc(level->name()) : "";
	SetText("UpRight/HomeInvasion/HomeShow/Text", Substring(name, 0, 2));
	SetText("UpRight/HomeInvasion/HomeShow/Lv", Substring(name, 2));
}

void InvasionState::ShowRunning() {
	int64_t left = HomeInvasionModule::GetInvationHaveTime();
	// At exactly 0 it still goes on; it takes a negative time to end it.
	if (left < 0) HomeInvasionModule::EndRun();
	Show(DescFormat::GetWorldStockDesc(602) + IslandTime(left), 0, "");
}

void InvasionState::ShowWaiting() {
	double wait = Invasion().InvasionCDTime * Hour;
	auto left = int64_t(HomeInvasionModule::GetNextInvationTime());
	// The attack is due: the slider is full, and a hint takes the place of the time.
	if (left <= 0) return Show("", 1, DescFormat::GetWorldStockDesc(229));
	// With a wait of 48 hours, or 172800 seconds, and 43200 left, the slider stands at 129600 /
	// 172800 = 0.75.
	Show(Countdown(left), float((wait - double(left)) / wait), "");
}

void InvasionState::Show(const std::string &time, float elapsed, const std::string &hint) {
	SetText("UpRight/HomeInvasion/Text", time);
	SetText("UpRight/HomeInvasion/Hint", hint);
	Find<Image>("UpRight/HomeInvasion/Slider")->fill.amount = elapsed;
}

void InvasionState::SetHomeInvasionBtn(bool isHide) { At("HomeInvasion")->Show(HomePanel::Me && !isHide); }

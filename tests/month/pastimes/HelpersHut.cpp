/*
 * Plays what the hut offers: winning the first helper, opening chests, sending helpers out, and
 * fighting the trial, the giant and uninvited guests. Until the helper OldHob is there, Play only
 * works on his side task and returns false. Afterwards each call does one thing, in the order
 * chest, errand, trial, giant. The helpers read the game's records to choose and then act by taps.
 */
#include "engine/base/Texts.h"
#include "game/items/BackpackModule.h"
#include "game/modes/handymen/HandyManModule.h"
#include "game/modes/handymen/HandyManSystem.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/tasks/TaskEvents.h"
#include "game/world/MapIds.h"
#include "game/world/WorldRecords.h"
#include "tables/box_def.h"
#include "tests/month/pastimes/Evenings.h"
#include "tests/player/Finger.h"
#include "tests/player/Judgement.h"
#include "tests/player/Player.h"
#include "tests/player/Screens.h"

using namespace Finger;

namespace {

using Rules = HandyManModule;
constexpr int OldHob = 10001;

HandyManSystem &Handymen() { return *PlayerData::Me->handyManSystem; }
// Open when no failure is recorded, or when the waiting time has dropped below zero; at exactly
// zero he still waits.
bool CanTryTrial() { return Handymen().TrialFailTime == 0 || Rules::GetTrialMakeCoolNeedTime() < 0; }
bool CanFightGiant() {
	return BackpackModule::GetPropNum(HandymanTrials::GiantBossTicket) > 0 && Handymen().BigBoss->Hp > 0;
}

/// The side task that brings him.
MainTaskInfo *Invitation() {
	auto *task = GameInfoData::Me->SideTaskDic.Find("704001");
	return task ? task->get() : nullptr;
}

// Needs the side task to exist, which IsOffered has made sure of. While the task waits it is only
// pressed; the meal follows in a later call, when its state has moved on.
void Join(Player &player) {
	if (Invitation()->TaskState == MainTaskInfo::Waits) return Screens::PressSideTask(704001);
	player.Note("eats for two");
	Screens::UseFromBag(Judgement::BestMeal());
}

void Fight(Player &player, const std::string &against) {
	Tap("LostLandBossPanel/Fight");
	player.fights++;
	// Either button marks the end of the fight, and which one it is tells victory from defeat
	// below.
	WaitFor([] { return See("FightEventPanel/Ret") || See("FightEventPanel/Fail"); }, 300);
	player.Note((See("FightEventPanel/Ret") ? "beats " : "loses to ") + against);
	Tap(See("FightEventPanel/Ret") ? "FightEventPanel/Ret" : "FightEventPanel/Fail");
}

/// One may have followed a harvest, and comes back once. Whoever is killed meanwhile finds it in front of the hut.
void FightGuests(Player &player) {
	// Looks again after each fight, because a guest may return. When no button shows up within the
	// short wait, he goes on.
	while (WaitFor([] { return bool(See("HandymanDayBossPanel/Info/True")); }, 3)) {
		Tap("HandymanDayBossPanel/Info/True");
		Fight(player, "what has followed");
	}
}

/// Takes what somebody has brought, or sends him where nobody is.
void RunErrand(Player &player) {
	Tap("HandymanPanel/HandymanBtn");
	if (See("HandymanListPanel/Buttons/OneKey")) Tap("HandymanListPanel/Buttons/OneKey");
	Tap("HandymanListPanel/Ret");
	Tap("HandymanPanel/DelegateBtn");
	// Serves the first place that has something to do and returns, so one call runs at most one
	// errand. If the first place has a helper still out and the second one whose time is 0, the
	// harvest of the second is taken.
	for (int scene : WorldRecords::Progress().PassSceneID) {
		std::string line = Format("HandymanDelegatePanel/List/Viewport/Content/{0}/", scene);
		auto helper = Rules::GetHandyman(scene);
		if (helper && Rules::GetExploreNeedTime(*helper) <= 0) {
			Tap(line + "Reward");
			player.Note("takes a harvest");
			Tap("HandymanDelegateRewaedPanel/True");
			return FightGuests(player);
		}
		// A helper who is still out keeps his place occupied, so it is passed over.
		if (helper || !See("HandymanDelegatePanel/List/Viewport/Content/1001")) continue;
		Tap(line + "Icon");
		Tap("HandymanListPanel/Buttons/Place");
		Tap("HandymanDelegateRewaedPanel/True");
		return player.Note("sends somebody out");
	}
}

void OpenChest(Player &player) {
	for (auto &chest : CSV::box_def::ms_table) {
		// Skips chests of which he cannot open even one. The first that he can is opened once, and
		// the search ends.
		if (Rules::GetShopMaxNum(chest) < 1) continue;
		Tap("MainPanel/RightDown/Box");
		Tap(Format("HandymanChestsPanel/Tabs/{0}", chest.type()));
		Tap(Format("HandymanChestsPanel/List/Viewport/Content/{0}", chest.id()));
		Tap("HandymanChestsPanel/Right/OpenOne");
		if (See("SmallHintPanel/True")) Tap("SmallHintPanel/True");
		return player.Note(Format("opens chest {0}", chest.id()));
	}
}

} // namespace

bool HelpersHut::IsOffered() {
	// The pointer serves as a yes or no: without the side task there is no way to begin.
	if (!Rules::GetHandymanByID(OldHob)) return Invitation();
	return Rules::IsNeedRedPoint() || Rules::GetBoxRedPoint(0) || CanTryTrial() || CanFightGiant();
}

bool HelpersHut::Play(Player &player) {
	if (!Rules::GetHandymanByID(OldHob)) return Join(player), false;
	// Chests open from the main panel, so this comes before any recovering or walking home.
	if (Rules::GetBoxRedPoint(0)) return OpenChest(player), true;
	bool isForErrand = Rules::IsNeedRedPoint();
	// Recover is not even called for an errand; trial and giant are fights and wait for it.
	if ((!isForErrand && player.Recover()) || player.GoTo(MapIds::Home)) return false;
	Tap("HomeFunctionPanel/Image/HandyMan");
	// Guests show up in front of the hut's own panel, so they are dealt with before its buttons
	// are tapped.
	FightGuests(player);
	if (isForErrand) return RunErrand(player), true;
	if (CanTryTrial()) {
		Tap("HandymanPanel/TrialBtn");
		// The list counts from 0 and levels from 1: level 3 is entry 2.
		Tap(Format("HandymanTrialPanel/List/{0}", Handymen().TrialLv - 1));
		return Fight(player, Format("level {0} of stage {1}", Handymen().TrialLv, Handymen().Layers)), true;
	}
	Tap("HandymanPanel/LilianBtn");
	Tap("HandymanBigBossPanel/Fight");
	player.fights++;
	// Win or loss does not matter here; what the giant has left is noted either way.
	WaitFor([] { return See("FightEventPanel/Ret") || See("FightEventPanel/Fail"); }, 300);
	player.Note(Format("leaves the giant with {0}", Handymen().BigBoss->Hp));
	return true;
}

/// A helper who was out, a level of the trial and a chest.
bool HelpersHut::IsGoalReached() {
	return Handymen().Integral > 0 && Handymen().TrialLv > 1 && WorldRecords::Happened().OpenBoxTimes > 0;
}

/*
 * Runs what is due when the player arrives at home, in three stages that share the tutorial as a
 * gate. Arrive prepares records and the sharing popup, Settle refreshes the home and queues
 * announcements, and ShowHomeInvasionPlot opens a story. While GuidePanel exists, neither
 * announcements nor the story are started.
 */
#include "game/home/yard/Homecoming.h"

#include "game/home/buildings/BuildGenerate.h"
#include "game/home/invasion/EggsInfo.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/home/invasion/HomeTestPanel.h"
#include "game/home/yard/Visitors.h"
#include "game/modes/arena/ChallengesSystemData.h"
#include "game/modes/arena/PVPModule.h"
#include "game/shop/sharing/ShareMoudel.h"
#include "game/tasks/plots/HintPlotPanel.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/PopupWindowManager.h"
#include "game/units/Hero.h"
#include "game/world/MapIds.h"
#include "game/world/WorldRecords.h"
#include "game/world/clock/TimeSchedule.h"
#include "game/world/guide/GuidePanel.h"
#include "game/world/mainscreen/FunctionIconMovePanel.h"
#include "game/world/mainscreen/FunctionpenHintPanel.h"
#include "tables/animal_attack_def.h"

using namespace WorldRecords;
using HomeFunction::IsUnlocked;

bool HomeFunction::IsUnlocked(int function) { return Has(Progress().OpenFunctionList, function); }

namespace {

void EnrolInArena() {
	constexpr int ChallengeOnTheBoard = 3001;                              // a step of the tutorial
	// The tutorial begins only if the arena is open, its guide is unfinished and no other tutorial
	// is running.
	if (PVPModule::Arena().isFinishGuide || !IsUnlocked(HomeFunction::Arena) || GuidePanel::Me) return;
	GuidePanel::Begin(ChallengeOnTheBoard);
}

PopupWindow AnnouncementOf(int function) {
	return {
	    .popup =
	        [function] {
		        if (IsUnlocked(function)) return; // it was announced while this one waited
		        if (auto announcement = Open<FunctionpenHintPanel>()) announcement->Init({function});
	        },
	    .finished = [] { return !FunctionpenHintPanel::Me && !FunctionIconMovePanel::Me; },
	    .awaitSeconds = 0.1f,
	};
}

void AnnounceFunctions() {
	using namespace HomeFunction;
	PopupWindowManager::Windows due;
	if (!IsUnlocked(TileGame) && IsPassed(MapIds::FirstScene)) due.push_back(AnnouncementOf(TileGame));
	// The islands are announced once the function before them is open, the tile game once the
	// first scene is passed. Both can be due at once and then wait in one queue, tile game first.
	if (IsUnlocked(BeforeIslands) && !IsUnlocked(Islands)) due.push_back(AnnouncementOf(Islands));
	if (!due.empty()) Singleton<PopupWindowManager>::Instance->PopupWindow(std::move(due));
}

} // namespace

void Homecoming::Arrive() {
	constexpr int DaysSurvived = 1; // a reason to share
	BuildGenerate::AddLeaveOutBuild();
	ShareMoudel::ShowPropupUI(DaysSurvived, TimeSchedule::GetDay(), 0, 0);
	Visitors::StateOf(Visitors::AdOwl);
}

void Homecoming::Settle() {
	Hero::InitLiftAttrrib();
	// The reset comes first, as the reward flag is read from the same record just after it.
	PlayerData::Me->HomeEggsInfo->ResetData();
	if (PlayerData::Me->HomeEggsInfo->IsGetReward) HomeTestPanel::BeginNextStage(); // the game was ended over it
	EnrolInArena();
	// This is asked after EnrolInArena, which may itself have begun a tutorial.
	if (GuidePanel::Me) return; // the tutorial announces what has opened when it ends
	TimeSchedule::UpdateFunction();
	AnnounceFunctions();
}

void Homecoming::ShowHomeInvasionPlot() {
	if (GuidePanel::Me) return;
	HomeInvasionInfo &invasion = *PlayerData::Me->homeInvasion;
	invasion.IsShowEntrance = invasion.IsLookPlot;
	// Null stands for two cases, a story already seen and a missing row, and both end here.
	auto *rules = invasion.IsLookPlot ? nullptr : CSV::animal_attack_def::Get(1);
	if (!rules) return;
	if (auto story = Open<HintPlotPanel>()) story->Init(rules->plot_id(), 0, HintPlotType::动物入侵开场剧情);
}

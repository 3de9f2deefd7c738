#include "game/modes/lost_land/run/LostLandConclusionPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/boxes/BoxDropModule.h"
#include "game/items/rewards/RewardList.h"
#include "game/modes/lost_land/LostLandModule.h"
#include "game/modes/lost_land/run/Land.h"
#include "game/modes/ranks/LeaderboardMoudle.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/tasks/EventHappenTimes.h"
#include "game/tasks/TaskbarModule.h"
#include "game/ui/gestures/GuardedTap.h"

COMPONENT_NAME(LostLandConclusionPanel)

/// In seconds, without the rounds of hidden paths.
static int ExploredTime() {
	return Truncate(LostLandModule::GetExploreRoundTime() * (Land().ExploreBoxNum - Land().PassRoundTimes));
}

void LostLandConclusionPanel::Created() {
	for (const char *button : {"Ret", "True"}) OnGuardedTap(*node, button, [this] { OnClose(); });
	ShowStatistics();
	Find<RewardList>("Finds")->Show(Land().DropList);
	Report();
}

void LostLandConclusionPanel::ShowStatistics() {
	enum : int { Places = 1143, Time, Used, Experience, Bosses };
	const LostLandInfo &land = Land();
	int won = land.ChallengeBossTimes > 0
	              ? Truncate(float(land.ChallengeBossWinTimes) / float(land.ChallengeBossTimes) * 100)
	              : 0;
	SetText("Top/1", Word(Places) + AsText(land.ExploreBoxNum));
	SetText("Top/2", Word(Time) + TimeFormat::GetTimeFormat_2(ExploredTime(), "时分秒", ":"));
	SetText("Top/3", Word(Used) + AsText(Truncate(land.ExpendsResourceValue)));
	SetText("Top/4", Word(Experience) + AsText(land.ExploreExperience));
	SetText("Top/5", Format(Word(Bosses), land.ChallengeBossTimes) + AsText(won) + "%");
}

/// The rank list counts whole hours.
void LostLandConclusionPanel::Report() const {
	constexpr int Ranks = 4, Hour = 3600, CameToItsEnd = 215;
	LeaderboardMoudle::RecordsScoreOfRow(Ranks, ExploredTime() / Hour);
	TaskbarModule::UpdateTaskbarState_Type63();
	TalkingDataMoudle::GameEventMonitor("结算迷失之地");
	if (LostLandModule::ResourceIsEnough()) return;
	PlayerData::Me->eventHappenTimes->LostlandEndTimes++;
	TaskbarModule::UpdateTaskbarState_Type202_232(CameToItsEnd);
	BoxDropModule::EventHappen(GameEventType::迷失之地正常结算);
}

void LostLandConclusionPanel::OnClose() {
	Land().IsEndExplore = true;
	LoadPanel::ClosePanel(node);
}

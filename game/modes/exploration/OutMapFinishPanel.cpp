/*
 * Shows how a run ended and settles it on the way. Init either has RunStars count and book a
 * victory or marks the map's run as finished after a defeat, and Init_MoppingUp shows a victory
 * with the most stars. Both kinds of victory share ShowWin. The defeat sets isLost, which later
 * makes OnClose send the player home.
 */
#include "game/modes/exploration/OutMapFinishPanel.h"

#include "game/app/Words.h"
#include "game/items/rewards/RewardList.h"
#include "game/modes/expedition/OutMapUtil.h"
#include "game/modes/exploration/Leaving.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/modes/exploration/leaving/RunStars.h"
#include "game/pets/widgets/PetCell.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/ui/Screen.h"

namespace NewMap_2 {

COMPONENT_NAME(OutMapFinishPanel)
SCREEN(OutMapFinishPanel, .world = Screen::Still, .settlesDeath = true, .stays = true)

namespace {

enum : int { Back = 2305, WonForHome = 6920, IsOver = 13401, IsOverWithSpoils = 20140 };

void Report(std::string what, int mapID, std::string value) {
	TalkingDataMoudle::GameMonitorByKeyValuePair("凛冬将至", what + AsText(mapID), value);
}

} // namespace

void OutMapFinishPanel::Created() {
	Me = this;
	SetText("T2", Word(Words::Spoils));
	for (const char *button : {"Ret", "TrueBtn"}) OnClick(button, &OutMapFinishPanel::OnClose);
}

void OutMapFinishPanel::Init(int mapID, int result, const Records<PropInfo> &usePropList) {
	LoadPanel::ClearPanel();
	// A result other than 1 takes the path of defeat below.
	if (result == 1) {
		// The stars come first, since the rewards of Win depend on them.
		int stars = RunStars::Count(mapID, usePropList);
		ShowWin(stars, RunStars::Win(mapID, stars));
		return Report("通关成功_", mapID, "通关星级：" + AsText(stars));
	}
	isLost = true;
	OutMapUtil::GetOutMapData(mapID)->isFinish = true;
	SetText("Title", Word(Words::Defeat));
	// After a defeat the panel lists what rewardPropList holds; the text differs when that is
	// empty.
	const Records<PropInfo> &atHome = OutMapSystem::Instance->outBackpack.rewardPropList;
	SetText("Desc", Word(atHome.empty() ? IsOver : IsOverWithSpoils));
	SetText("TrueBtn/Text", Word(Back));
	At("Stars")->Show(false);
	ShowRewards(atHome);
	Report("通关失败_", mapID, "*");
}

void OutMapFinishPanel::Init_MoppingUp(int mapID) {
	ShowWin(RunStars::Most, RunStars::MopUp(mapID));
	Report("扫荡关卡_", mapID, "*");
}

void OutMapFinishPanel::ShowWin(int stars, const Records<PropInfo> &rewards) {
	SetText("Title", Word(Words::Victory));
	SetText("Desc", Word(WonForHome));
	SetText("TrueBtn/Text", Word(Words::Confirm));
	ShowStars(At("Stars"), stars);
	ShowRewards(rewards);
}

void OutMapFinishPanel::ShowRewards(const Records<PropInfo> &rewards) {
	// The heading goes away with an empty list.
	At("T2")->Show(!rewards.empty());
	Find<RewardList>("Rewards")->Show(rewards);
}

void OutMapFinishPanel::OnClose() {
	// Read before closing, as the panel may be gone once ClosePanel returns.
	bool goesHome = isLost;
	LoadPanel::ClosePanel(node);
	if (goesHome) Leaving::GoHome();
}

} // namespace NewMap_2

#include "game/modes/handymen/ScienceCityPanel.h"

#include "game/app/NotYet.h"
#include "game/modes/handymen/ScienceCity.h"
#include "game/save/GameInfoData.h"
#include "game/tasks/plots/HintPlotPanel.h"

COMPONENT_NAME(ScienceCityPanel)

static bool IsFirstVisit() { return !GameInfoData::Me->technologySystem->IsLookOpenHlot; }

void ScienceCityPanel::Created() { At("Image")->Show(IsFirstVisit()); }

void ScienceCityPanel::FirstFrame() {
	if (IsFirstVisit()) return void(Run(Welcome()));
	NotYet(); // the armour suit, mining, research, the shop, and the scientists with PlotTalkEffectPanel
	LoadPanel::ClosePanel(node);
	LoadPanel::TellNotOpen();
}

/// The end of this story closes the screen.
Task ScienceCityPanel::Welcome() {
	constexpr int Story = 104;
	constexpr float Pause = 2; // seconds
	co_await Seconds(Pause);
	if (auto story = Open<HintPlotPanel>()) story->Init(Story, 0, HintPlotType::科技迷城开场剧情二段);
}

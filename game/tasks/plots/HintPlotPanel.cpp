#include "game/tasks/plots/HintPlotPanel.h"

#include "engine/ui/Image.h"
#include "game/app/media/LoadSprite.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/save/PlayerData.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/tasks/TaskbarModule.h"
#include "game/tasks/plots/MainTaskAnimation.h"
#include "game/tasks/plots/PlotSequel.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/world/guide/GuidePanel.h"
#include "tables/maintask_def.h"
#include "tables/plot_def.h"

Global<Ref<HintPlotPanel>> HintPlotPanel::Me;

COMPONENT_NAME(HintPlotPanel)
SCREEN(HintPlotPanel, .stays = true)

static constexpr double TapPause = 0.5;   ///< real seconds in which a tap still belongs to what was there before
static constexpr double FingerTime = 0.3; ///< between the finger's two pictures

void HintPlotPanel::Created() {
	Me = this;
	maintask_Def = CSV::maintask_def::Find(PlayerData::Me->mainTaskInfo->TaskID);
	OnClick("BG", &HintPlotPanel::OnClickBG);
}

void HintPlotPanel::FirstFrame() {
	NodeRef guide = LoadPanel::GetPanelTrans("GuidePanel");
	if (GuidePanel::Me && guide) // the tutorial stays on top
		node->SetOrder(guide->Order() - (node->Order() < guide->Order()));
	At("Hand")->Show(bool(GuidePanel::Me));
}

void HintPlotPanel::Init(int plot_id, int EventState, HintPlotType type) {
	PlotTips = plot_id;
	plotType = type;
	ThisEventState = EventState;
	StartPlotID = EndPlotID = 0; // another story may have been open
	FindRows(plot_id);
	NowPlotID = StartPlotID;
	Begin();
}

void HintPlotPanel::Init(int ID, HintPlotType type, bool isLastPlot) {
	plotType = type;
	NowPlotID = ID;
	if (auto *row = CSV::plot_def::Get(ID)) FindRows(row->plot_id());
	if (isLastPlot)
		Finish();
	else
		Begin();
}

void HintPlotPanel::Begin() {
	IntoPanelTime = Clock::Real();
	UpdateHandImage(); // a task opens it after this frame's `Frame`
	if (NowPlotID == 0)
		Finish(); // there is no such story
	else
		InitPlot();
}

/// A few pictures are large and always stand in the middle.
void HintPlotPanel::PlacePicture(NodeRef picture, const CSV::plot_def &row) {
	int id = row.res_id();
	PlotLines::PlacePicture(picture, row);
	if (id == 10007 || id == 10008 || id == 10011) picture->SetLocalPos({0, 0});
	if (id == 10012) picture->scale = {2, 2, 1};
	if (id == 10010) picture->scale = {3, 3, 1};
}

void HintPlotPanel::OnClickBG() {
	if (Clock::Real() - IntoPanelTime > TapPause) NextPlot();
}

void HintPlotPanel::NextPlot() {
	const auto *row = CSV::plot_def::Get(NowPlotID);
	bool isLast = NowPlotID >= EndPlotID;
	if (row && row->ani_type() != 0) return StartFlight(isLast);
	if (isLast) return Finish();
	constexpr int TowerPicture = 10006;
	if (plotType == HintPlotType::动物入侵开场剧情 && row && row->res_id() == TowerPicture)
		PlayerData::Me->homeInvasion->TowerState = 2;
	NowPlotID++;
	InitPlot();
}

/// The row's picture flies to where it belongs; the flight opens this panel again when it has arrived, which may be
/// at once.
void HintPlotPanel::StartFlight(bool isLast) {
	OnClose();
	Open<MainTaskAnimation>();
	MainTaskAnimation::Me->Init(NowPlotID, false, plotType, isLast, _FinishCallBack);
}

// The end

void HintPlotPanel::Finish() {
	if (_FinishCallBack)
		_FinishCallBack();
	else
		OnClose();
	if (GuidePanel::Me) GuidePanel::Me->NextGuide();
	if (PlotSequel::Follow(plotType, PlotTips, NowPlotID)) return;

	constexpr int PageStory = 1018;
	if (PlotTips == PageStory) PlotSequel::ShowPage(1, 110010);
	GoOnWithTask();
}

/// Some tasks are to hear how an event ended, in one of two stories.
void HintPlotPanel::GoOnWithTask() {
	constexpr int Hear = 65, Anyhow = 1;
	if (!LoadPanel::PanelIsActive("SceneMapPanel") || !maintask_Def || maintask_Def->task_type() != Hear) return;
	auto *row = CSV::plot_def::Find(NowPlotID);
	if (!row || (row->plot_id() != maintask_Def->type_para3() && row->plot_id() != maintask_Def->type_para4())) return;
	if (PlayerData::Me->mainTaskInfo->TaskState != MainTaskInfo::Runs) return; // done with the fight already
	if (maintask_Def->type_para2() == Anyhow || maintask_Def->type_para2() == ThisEventState)
		TaskbarModule::UpdateMainTaskState(*PlayerData::Me->mainTaskInfo);
}

void HintPlotPanel::OnClose() { LoadPanel::ClosePanel(node); }

void HintPlotPanel::Frame() {
	PlotLines::Frame();
	if (!GuidePanel::Me) At("Hand")->Show(false); // the lesson has been skipped
	if (At("Hand")->Shown()) UpdateHandImage();
}

void HintPlotPanel::UpdateHandImage() {
	At("Hand")->SetLocalPos({400, PlotY() - 61}); // the window can change
	if (Clock::Game() - HandUpdateTime <= FingerTime) return;
	auto finger = Find<Image>("Hand/Image");
	const Sprite *down = LoadSprite::GetCommen("gide"), *up = LoadSprite::GetCommen("gide2");
	finger->sprite = finger->sprite == down ? up : down;
	HandUpdateTime = Clock::Game();
}

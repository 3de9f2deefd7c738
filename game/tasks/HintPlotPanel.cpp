/*
 * Steps through the rows of a story in plot_def, one tap for each, and shows them as a spoken
 * line, a plain line or a picture. One Init looks the rows up by plot_id, the other goes on at a
 * given row once a picture's flight is over. NowPlotID moves up to EndPlotID, and then Finish runs
 * the callback or closes the panel, moves the tutorial on, and lets a sequel or the hero's task
 * follow.
 */
#include "game/tasks/HintPlotPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/DescFormat.h"
#include "game/app/LoadSprite.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/save/PlayerData.h"
#include "game/tasks/MainTaskAnimation.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/tasks/PlotSequel.h"
#include "game/tasks/TaskbarModule.h"
#include "game/ui/LoadPanel.h"
#include "game/units/HeroInfo.h"
#include "game/world/GuidePanel.h"
#include "game/world/chapter2/DebrisInfoPanel.h"
#include "tables/maintask_def.h"
#include "tables/plot_def.h"

COMPONENT_NAME(HintPlotPanel)

static constexpr double TapPause = 0.5;   ///< real seconds in which a tap still belongs to what was there before
static constexpr double FingerTime = 0.3; ///< between the finger's two pictures
static constexpr float LineHeight = 109;  ///< how far the line's box reaches over its middle
static constexpr float Away = 10000;      ///< where parts stand that are not shown

void HintPlotPanel::Created() {
	Me = this;
	// Looked up once, so GoOnWithTask judges by the task that was current when the panel was made.
	// It may be none.
	maintask_Def = CSV::maintask_def::Find(PlayerData::Me->mainTaskInfo->TaskID);
	OnClick("BG", &HintPlotPanel::OnClickBG);
}

void HintPlotPanel::FirstFrame() {
	NodeRef guide = LoadPanel::GetPanelTrans("GuidePanel");
	if (GuidePanel::Me && guide) node->SetOrder(guide->Order()); // the tutorial stays on top
	At("Hand")->Show(bool(GuidePanel::Me));
}

void HintPlotPanel::Init(int plot_id, int EventState, HintPlotType type) {
	PlotTips = plot_id;
	plotType = type;
	ThisEventState = EventState;
	// Takes the first row with this plot_id. Without one StartPlotID stays 0, which Begin treats
	// as the end of the story.
	if (StartPlotID == 0)
		for (auto &row : CSV::plot_def::ms_table)
			if (row.plot_id() == plot_id) {
				StartPlotID = row.id();
				break;
			}
	FindEnd(plot_id);
	NowPlotID = StartPlotID;
	Begin();
}

void HintPlotPanel::Init(int ID, HintPlotType type, bool isLastPlot) {
	plotType = type;
	NowPlotID = ID;
	if (auto *row = CSV::plot_def::Get(ID)) FindEnd(row->plot_id());
	// The last row has been seen already, so the story ends without showing it again.
	if (isLastPlot)
		Finish();
	else
		Begin();
}

void HintPlotPanel::FindEnd(int plot_id) {
	// Runs through the whole table, so the last match stays. NextPlot counts ids up by one, so a
	// story's rows need ids without gaps.
	for (auto &row : CSV::plot_def::ms_table)
		if (row.plot_id() == plot_id) EndPlotID = row.id();
}

void HintPlotPanel::Begin() {
	// Set once per opening, so the pause holds back taps on the first row and not on later ones.
	IntoPanelTime = Clock::Real();
	// Positions count from the middle: on a canvas 1920 high this is 120 - 960 = -840, which is
	// 120 above the lower edge.
	PlotY = 120 - LoadPanel::GetCanvasTrans()->Size().y / 2;
	At("Hand")->SetLocalPos({400, PlotY - 61});
	if (NowPlotID == 0)
		Finish(); // there is no such story
	else
		InitPlot();
}

// One row

void HintPlotPanel::InitPlot() {
	// Clears away the previous row first, as the new one may lack words or a picture.
	OpenPlotState(0);
	const auto *row = CSV::plot_def::Get(NowPlotID);
	if (!row) return;
	// The line must come before the picture: ShowLine moves part 3 away through OpenPlotState, and
	// ShowPicture then brings it back without touching the line.
	if (!row->words().empty()) ShowLine(*row);
	if (row->res_id() != 0) ShowPicture(*row);
}

/// 1 somebody speaks, 2 a line without a speaker, 3 a picture; 0 nothing.
void HintPlotPanel::OpenPlotState(int StateID) {
	// Parts are pushed aside rather than hidden. A shown picture sits at height 0, the lines at
	// PlotY.
	for (int part : {1, 2, 3})
		At(AsText(part))->SetLocalPos({part == StateID ? 0 : Away, part == 3 && StateID == 3 ? 0 : PlotY});
}

void HintPlotPanel::ShowLine(const CSV::plot_def &row) {
	std::string line = DescFormat::GetDesc(row.words());
	if (row.icon_id() == 0) {
		OpenPlotState(2);
		SetText("2/Desc", line);
		return;
	}
	constexpr int Hero = 10000;
	std::string portrait = AsText(row.icon_id());
	// The hero's portrait depends on who is played: for ID 3 it is "10000_3".
	if (row.icon_id() == Hero) portrait += "_" + AsText(PlayerData::GetHero()->ID);
	OpenPlotState(1);
	auto icon = Find<Image>("1/Icon");
	icon->sprite = LoadSprite::GetPlotIcon(portrait);
	icon->NativeSize();
	std::string name = DescFormat::GetDesc(row.icon_name());
	SetText("1/Name", name);
	// Without a name the line goes to Desc2. The other field is emptied, or it would keep the
	// words of an earlier row.
	SetText("1/Desc", name.empty() ? "" : line);
	SetText("1/Desc2", name.empty() ? line : "");
}

/// In the middle of what the line leaves free. A few pictures are large and always stand in the middle.
void HintPlotPanel::ShowPicture(const CSV::plot_def &row) {
	int picture = row.res_id();
	bool isAlone = row.words().empty() || picture == 10007 || picture == 10008 || picture == 10011;
	float half = LoadPanel::GetCanvasTrans()->Size().y / 2;
	At("3")->SetLocalPos({0, 0});
	auto icon = Find<Image>("3/Icon");
	icon->sprite = LoadSprite::GetPlotPic(picture);
	icon->NativeSize();
	// With half = 960 and PlotY = -840 the line's box ends at -731, and the middle between that
	// and the top is 229 / 2 = 114.5.
	icon->node->SetLocalPos({0, isAlone ? 0 : (half + PlotY + LineHeight) / 2});
	if (picture == 10012) icon->node->scale = {2, 2, 1};
	if (picture == 10010) icon->node->scale = {3, 3, 1};
}

void HintPlotPanel::OnClickBG() {
	if (Clock::Real() - IntoPanelTime > TapPause) NextPlot();
}

void HintPlotPanel::NextPlot() {
	const auto *row = CSV::plot_def::Get(NowPlotID);
	bool isLast = NowPlotID >= EndPlotID;
	// Tested before isLast, since the last row's picture may have a flight too.
	if (row && row->ani_type() != 0) return StartFlight(isLast);
	if (isLast) return Finish();
	constexpr int TowerPicture = 10006;
	// Looks at the row being left, so the state changes when the tower's picture is tapped away,
	// not when it appears.
	if (plotType == HintPlotType::动物入侵开场剧情 && row && row->res_id() == TowerPicture)
		PlayerData::Me->homeInvasion->TowerState = 2;
	NowPlotID++;
	InitPlot();
}

/// The row's picture flies to where it belongs; the flight opens this panel again when it has arrived.
void HintPlotPanel::StartFlight(bool isLast) {
	LoadPanel::AddPanel("MainTaskAnimation");
	// If the flight's panel did not open, the story goes on as if the row had no flight.
	if (!MainTaskAnimation::Me) {
		if (isLast) return Finish();
		NowPlotID++;
		return InitPlot();
	}
	MainTaskAnimation::Me->Init(NowPlotID, false, plotType, isLast, isLast ? _FinishCallBack : nullptr);
	// Closes without Finish, as the tutorial and any sequel must wait until the picture has
	// arrived.
	OnClose();
}

// The end

void HintPlotPanel::Finish() {
	// A callback takes the place of closing, so whoever sets one also decides when the panel goes.
	if (_FinishCallBack)
		_FinishCallBack();
	else
		OnClose();
	if (GuidePanel::Me) GuidePanel::Me->NextGuide();
	// When a sequel takes over, the task is not moved on here.
	if (PlotSequel::Follow(plotType, PlotTips, NowPlotID)) return;

	constexpr int PageStory = 1018;
	if (PlotTips == PageStory) PlotSequel::ShowPage(1, 110010);
	GoOnWithTask();
}

/// Some tasks are to hear a story, or to hear how an event ended.
void HintPlotPanel::GoOnWithTask() {
	constexpr int Hear = 65, Anyhow = 1;
	if (!LoadPanel::PanelIsActive("SceneMapPanel") || !maintask_Def || maintask_Def->task_type() != Hear) return;
	// A type_para2 of 1 accepts every ending; with 2, the event must have ended in state 2.
	if (maintask_Def->type_para2() == Anyhow || maintask_Def->type_para2() == ThisEventState)
		TaskbarModule::UpdateMainTaskState(*PlayerData::Me->mainTaskInfo);
}

void HintPlotPanel::OnClose() { LoadPanel::ClosePanel(node); }

void HintPlotPanel::Frame() {
	// Set anew in each frame, so the story returns at the same row once DeadPanel is gone.
	node->SetLocalPos({LoadPanel::PanelIsActive("DeadPanel") ? 5000.f : 0, 0});
	if (At("Hand")->Shown()) UpdateHandImage();
}

void HintPlotPanel::UpdateHandImage() {
	if (Clock::Game() - HandUpdateTime <= FingerTime) return;
	auto finger = Find<Image>("Hand/Image");
	const Sprite *down = LoadSprite::GetCommen("gide"), *up = LoadSprite::GetCommen("gide2");
	// Whatever sprite the finger starts with, the two pictures take turns after the first change.
	finger->sprite = finger->sprite == down ? up : down;
	HandUpdateTime = Clock::Game();
}

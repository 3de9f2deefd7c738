/*
 * Announces new functions one at a time. Init drops those that need no announcement and shows the
 * first that is left. Confirm, which stands behind both buttons, notes it as opened and then
 * either passes the list to the panel with the flying icon or calls Init again with the rest.
 * While a plot is running or due, the panel is scaled to nothing and ShowAfterPlots brings it
 * back.
 */
#include "game/world/mainscreen/FunctionpenHintPanel.h"

#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/save/PlayerData.h"
#include "game/tasks/TaskbarModule.h"
#include "game/tasks/plots/HintPlotPanel.h"
#include "game/tasks/plots/MainTaskAnimation.h"
#include "game/tasks/plots/PlotPanel.h"
#include "game/ui/Screen.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/entry/EnterGameModule.h"
#include "game/world/mainscreen/FunctionIconMovePanel.h"
#include "game/world/mainscreen/MainPanel.h"
#include "tables/function_open_def.h"

COMPONENT_NAME(FunctionpenHintPanel)
SCREEN(FunctionpenHintPanel, .taps = Screen::Guided)

static std::vector<int> &Opened() { return PlayerData::Me->explorationSchedule->OpenFunctionList; }

void FunctionpenHintPanel::Created() {
	OnClick("True", &FunctionpenHintPanel::OnClickTrue);
	OnClick("Ret", &FunctionpenHintPanel::OnClickFalse);
}

void FunctionpenHintPanel::Init(std::vector<int> functions) {
	std::erase_if(functions, [this](int id) {
		// The function shown last is dropped too, so a repeated call does not announce it twice.
		// Ids without a row go as well, since the row is read below.
		return id == OldFunctionID || Util::ArrayContain(Opened(), id) || !CSV::function_open_def::Find(id);
	});
	OpenFunctionID = std::move(functions);
	if (OpenFunctionID.empty()) return LoadPanel::ClosePanel(node);
	OldFunctionID = OpenFunctionID.front();
	SetText("Title", Word(1050));
	SetText("Desc", DescFormat::GetDesc(CSV::function_open_def::Get(OldFunctionID)->desc()));
	SetText("True/Text", Word(Words::Confirm));
	Find<Image>("Icon")->sprite = LoadSprite::GetFunctionIcon(OldFunctionID);
	// Story goes by OldFunctionID, so this has to follow its assignment above.
	if (PlotPanel::Me || Story() != 0) Hide();
}

/// What is still to be told before the feature is announced; 0 for most of them.
int FunctionpenHintPanel::Story() const {
	constexpr int Artifacts = 2, GameCorner = 9;
	if (ToldFunctionID == OldFunctionID) return 0;
	return OldFunctionID == GameCorner ? 110009 : OldFunctionID == Artifacts ? 110011 : 0;
}

void FunctionpenHintPanel::Hide() {
	// The scale serves as the mark that ShowAfterPlots is under way. Without this check each
	// further call would start another one, and the story could be opened twice.
	if (node->scale.x == 0) return; // it is waiting already
	node->scale = {0, 0, 0};
	Run(ShowAfterPlots());
}

Task FunctionpenHintPanel::ShowAfterPlots() {
	static constexpr auto isQuiet = [] { return !PlotPanel::Me && !HintPlotPanel::Me && !MainTaskAnimation::Me; };
	co_await Until(isQuiet);
	if (int story = Story()) {
		// Set before the story opens: from here on Story gives 0 for this function, and a later
		// Hide does not tell it again.
		ToldFunctionID = OldFunctionID;
		if (auto panel = Open<HintPlotPanel>()) panel->Init(story, 1, HintPlotType::其他);
		co_await Until(isQuiet);
	}
	node->scale = {1, 1, 1};
}

void FunctionpenHintPanel::OnClickFalse() {
	constexpr int Arena = 8;
	// Read before Confirm, which can replace the list or close the panel.
	bool isArena = !OpenFunctionID.empty() && OpenFunctionID.front() == Arena;
	if (!Confirm() || !isArena) return;
	EnterGameModule::UpdateDayTask();
	EnterGameModule::UpdateWeekTask();
}

bool FunctionpenHintPanel::Confirm() {
	if (OpenFunctionID.empty()) return false;
	int id = OpenFunctionID.front();
	if (!Util::ArrayContain(Opened(), id)) Opened().push_back(id);
	std::vector<int> functions = OpenFunctionID;
	if (CSV::function_open_def::Get(id)->function_open_para2() == 1) {
		LoadPanel::ClosePanel(node);
		// The confirmed function is still in front. Of {3, 10}, 3 flies and 10 is announced after
		// its arrival.
		if (auto panel = Open<FunctionIconMovePanel>()) panel->Init(std::move(functions));
		return true;
	}
	if (MainPanel::Me) {
		MainPanel::Me->SetBtnPosition(id);
		MainPanel::Me->OpenFuncton();
	}
	functions.erase(functions.begin());
	// Asked before the list is moved away into Init, after which its content can no longer be
	// relied on.
	bool isLast = functions.empty();
	Init(std::move(functions));
	if (isLast) TaskbarModule::GetNewTask(*PlayerData::Me->mainTaskInfo);
	return true;
}

/*
 * Leads through the units of a riddle one after another. EnterUnit() asks RiddleChain for the
 * present unit, StartPlot() tells its opening, ShowPuzzle() opens a page or a separate panel, and
 * Solved() starts EndPlot(). NextEvent() then moves the chain on and enters the next unit, or
 * closes the panel after the last. The flags in the element's puzzleProgress record which of these
 * steps are done, so a reopened panel can skip them.
 */
#include "game/world/riddles/PuzzlePanel.h"

#include "game/app/Log.h"
#include "game/tasks/plots/HintPlotPanel.h"
#include "game/world/elements/MapElementModule.h"
#include "game/world/riddles/PlotSpineAnimationPlay.h"
#include "game/world/riddles/RiddleChain.h"
#include "game/world/riddles/boards/OutMapSlatePanel.h"
#include "game/world/riddles/boards/WaterPipePanel.h"
#include "game/world/riddles/pages/ProofBlockPage.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "tables/part_respond_event_def.h"
#include "tables/riddle_unit_def.h"

COMPONENT_NAME(PuzzlePanel)

/// By kind of puzzle, from the first on.
static constexpr const char *Pages[] = {"Puzzle_Clean", "Puzzle_Proof_Block", "Puzzle_Drag", "Puzzle_BirdEvolution",
                                        "Puzzle_RepairPyramiad"};

void PuzzlePanel::Init(MapWidgetNature &nature, std::function<void()> onCloseCallback) {
	// The shared pointer keeps the element alive while stories that wait over many frames still
	// use it.
	widgetNature = MapElementModule::Hold(nature);
	this->onCloseCallback = std::move(onCloseCallback);
	// Ends a story still waiting from an earlier Init(), which would otherwise go on with the new
	// unit's row.
	StopAll();
	EnterUnit();
}

void PuzzlePanel::OnClose() {
	if (auto callback = std::exchange(onCloseCallback, {})) callback();
	LoadPanel::ClosePanel(node);
}

void PuzzlePanel::EnterUnit() {
	isEnding = false;
	HidePages();
	riddle_Unit_Def = RiddleChain::PresentUnit(*widgetNature);
	if (!riddle_Unit_Def) return OnClose();
	if (widgetNature->puzzleProgress.IsLoadStartPlot) return ShowPuzzle();
	Run(StartPlot());
}

void PuzzlePanel::HidePages() {
	for (const char *page : Pages) At(page)->Show(false);
}

// Stories

void PuzzlePanel::ReLoadStartPlot() {
	HidePages();
	Run(StartPlot());
}

Task PuzzlePanel::StartPlot() {
	co_await Play({riddle_Unit_Def->start_type(), riddle_Unit_Def->start_para1(), riddle_Unit_Def->start_para2()});
	// Set only after the last story, so leaving halfway means that the opening is told again from
	// its first step.
	widgetNature->puzzleProgress.IsLoadStartPlot = true;
	ShowPuzzle();
}

Task PuzzlePanel::EndPlot() {
	isEnding = true;
	// What came with the last stone is looked at first.
	auto looksAtFind = [] { return LoadPanel::PanelIsActive("SolvingPuzzlesInfoPanel"); };
	if (looksAtFind()) co_await Until([looksAtFind] { return !looksAtFind(); });
	if (!widgetNature->puzzleProgress.IsLoadEndPlot)
		co_await Play({riddle_Unit_Def->end_type(), riddle_Unit_Def->end_para1(), riddle_Unit_Def->end_para2()});
	isEnding = false;
	widgetNature->puzzleProgress.IsLoadEndPlot = true;
	// Kinds from 4 on go to the next unit by themselves; kinds 1 to 3 stay on their page until
	// Confirm() is called.
	if (riddle_Unit_Def->puzzle_type() >= PuzzleKind::BirdEvolution) NextEvent();
}

Task PuzzlePanel::Play(Plots plots) {
	enum : int { Story = 1, Animation = 2 };
	// The first kind of 0 or less ends the list: {1, 2, 0} tells a story, then plays an animation.
	for (int i = 0; i < plots.kinds.size() && plots.kinds[i] > 0; i++) {
		if (plots.kinds[i] == Story)
			co_await Tell(ToInt(plots.para1[i]));
		else if (plots.kinds[i] == Animation)
			co_await Animate(std::string(plots.para1[i]), std::string(plots.para2[i]));
		else
			Log::Error("riddle_unit_def {0}: no such kind of plot: {1}", riddle_Unit_Def->id(), plots.kinds[i]);
	}
}

Task PuzzlePanel::Tell(int plotID) {
	auto story = Open<HintPlotPanel>();
	if (!story) co_return;
	// Shared with the callback, which may outlive this task or run before the wait below begins.
	auto isTold = std::make_shared<bool>();
	story->SetCallBack([isTold] {
		*isTold = true;
		LoadPanel::ClosePanel("HintPlotPanel");
	});
	story->Init(plotID, 0, HintPlotType::其他);
	// Somebody else may take the panel over for a story of his own, and close it.
	if (!*isTold)
		co_await Until([isTold] {
			return *isTold || !LoadPanel::PanelIsActive(2, {"HintPlotPanel", "MainTaskAnimation"});
		});
}

Task PuzzlePanel::Animate(std::string folder, std::string name) {
	LoadPanel::ClosePanel("HintPlotPanel");
	auto scene = Open<PlotSpineAnimationPlay>();
	if (!scene) co_return;
	scene->Init(folder, name, [scene] { scene->OnClose(); });
	if (PlotSpineAnimationPlay::Me) co_await Until([] { return !PlotSpineAnimationPlay::Me; });
}

// Puzzles

void PuzzlePanel::ShowPuzzle() {
	int kind = riddle_Unit_Def->puzzle_type(), id = riddle_Unit_Def->puzzle_id();
	// The puzzle may call back after this panel is gone, so it holds a Ref that is checked first.
	auto solved = [host = Ref(this)] {
		if (host) host->Solved();
	};
	bool isOnBoard = kind == PuzzleKind::WaterPipe || kind == PuzzleKind::Slate;
	if (isOnBoard && widgetNature->puzzleProgress.IsFinish) {
		Solved(); // only its closing stories are still to come
	} else if (kind == PuzzleKind::WaterPipe) {
		if (auto pipes = Open<WaterPipePanel>()) pipes->Init(id, solved, 0, {}, false);
	} else if (kind == PuzzleKind::Slate) {
		if (auto slate = Open<OutMapSlatePanel>()) slate->Init(id, solved);
	} else if (kind >= PuzzleKind::Clean && kind <= PuzzleKind::Pyramid) {
		// The order of Pages must follow PuzzleKind from Clean on: Drag is 3, so 3 - 1 gives index
		// 2, "Puzzle_Drag".
		NodeRef page = At(Pages[kind - PuzzleKind::Clean]);
		page->Show(true);
		page->Get<PuzzlePage>()->Init(*this, widgetNature, id);
	} else {
		Log::Error("riddle_unit_def {0}: no such kind of puzzle: {1}", riddle_Unit_Def->id(), kind);
		OnClose();
	}
}

void PuzzlePanel::Solved() {
	widgetNature->puzzleProgress.IsFinish = true;
	if (!isEnding) Run(EndPlot());
}

void PuzzlePanel::Confirm(const char *kindWord) {
	if (widgetNature->puzzleProgress.IsFinish)
		NextEvent();
	else
		OnClose();
	if (auto *element = CSV::part_respond_event_def::Get(widgetNature->ID))
		MapElementModule::ReportRiddleStep(*element, kindWord + AsText(widgetNature->NowEvent));
}

void PuzzlePanel::NextEvent() {
	LoadPanel::ClosePanel("WaterPipePanel");
	// MoveOn() clears puzzleProgress when there is a next unit, so EnterUnit() begins with that
	// unit's opening.
	if (RiddleChain::MoveOn(*widgetNature))
		EnterUnit();
	else
		OnClose();
}

#pragma once

#include "game/config/CSVRecord.h"
#include "game/ui/dialogs/Dialog.h"

class MapWidgetNature;
namespace CSV {
class riddle_unit_def;
}

/// Leads the player through the riddle of a map element: for each unit its opening stories, its puzzle and its closing
/// stories. Five kinds of puzzles are pages of this panel, two have panels of their own. It can be left at any moment,
/// and goes on there the next time.
class PuzzlePanel : public Dialog<PuzzlePanel> {
public:
	void Init(MapWidgetNature &nature, std::function<void()> onCloseCallback = {});
	void OnClose();

	/// For the puzzles: this one is solved. Its closing stories begin, once however often that is said.
	void Solved();
	/// The button of the pages that wait for the player. `kindWord` is what the statistics call the page.
	void Confirm(const char *kindWord);
	void ReLoadStartPlot();

private:
	/// The steps before or after a puzzle: a story or an animation each.
	struct Plots {
		CSV::Ints kinds;
		CSV::Texts para1, para2;
	};

	void EnterUnit();
	void HidePages();
	Task StartPlot();
	Task EndPlot();
	Task Play(Plots plots);
	Task Tell(int plotID);
	Task Animate(std::string folder, std::string name);
	void ShowPuzzle();
	void NextEvent();

	std::shared_ptr<MapWidgetNature> widgetNature;
	const CSV::riddle_unit_def *riddle_Unit_Def = nullptr;
	std::function<void()> onCloseCallback;
	bool isEnding = false; ///< the closing stories are being told
};

/*
 * Holds what the puzzle pages share: the way back, the start with a row, pictures and the story
 * after a mistake.
 */
#include "game/world/riddles/pages/PuzzlePage.h"

#include "game/app/media/LoadSprite.h"
#include "game/tasks/plots/HintPlotPanel.h"

void PuzzlePage::Created() {
	OnClick("Ret", [this] { host->OnClose(); });
}

void PuzzlePage::Init(PuzzlePanel &host, std::shared_ptr<MapWidgetNature> nature, int puzzleID) {
	this->host = &host;
	// Both fields must be set before Begin, because Progress() reads the record through nature.
	this->nature = std::move(nature);
	if (!Begin(puzzleID)) host.OnClose();
}

void PuzzlePage::ShowPicture(NodeRef widget, const std::string &name) {
	auto picture = widget->Find<Image>("");
	picture->sprite = LoadSprite::GetPuzzleRes(name);
	picture->NativeSize();
}

void PuzzlePage::TellMistake(int plotRow) {
	if (plotRow <= 0) return;
	if (auto story = Open<HintPlotPanel>()) story->Init(plotRow, HintPlotType::其他, false);
}

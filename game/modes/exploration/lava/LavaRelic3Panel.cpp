/*
 * Runs a puzzle in which four figures have to be lit in the right order. Each new touch goes into
 * the relic's data, which answers only once the sequence is full: then either the reward is shown
 * and the relic finished, or a fight follows and the figures go dark. The screen is redrawn from
 * AnswerRecords, so change that list first and call ShowFigures after it.
 */
#include "game/modes/exploration/lava/LavaRelic3Panel.h"

#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "tables/lava_relic_def.h"

namespace NewMap_2::LavaMap {

COMPONENT_NAME(LavaRelic3Panel)

static constexpr int Figures = 4, WrongOrder = 3227;

void LavaRelic3Panel::Created() {
	Begin(3);
	SetText("Content/Reset/Text", Word(Words::Reset));
	for (int figure = 1; figure <= Figures; figure++)
		OnClick(Format("Content/StoneFigure/{0}", figure), [this, figure] { Lighten(figure); });
	OnClick("Content/Reset", [this] { ResetAnswer(); });
	OnClick("Content/ShitaiCounty", [this] { ShowPuzzle(); });
	ResetAnswer();
}

void LavaRelic3Panel::ShowFigures() {
	for (int figure = 1; figure <= Figures; figure++) {
		bool isLit = Util::ArrayContain(lavaRelicData->AnswerRecords, figure);
		At(Format("Content/StoneFigure/{0}/Altar_1", figure))->Show(!isLit);
		At(Format("Content/StoneFigure/{0}/Altar_2", figure))->Show(isLit);
	}
}

void LavaRelic3Panel::ResetAnswer() {
	lavaRelicData->AnswerRecords.clear();
	ShowFigures();
}

void LavaRelic3Panel::Lighten(int figure) {
	// A figure that is already lit, or a finished relic, must not set off the check again.
	if (lavaRelicData->IsFinish || Util::ArrayContain(lavaRelicData->AnswerRecords, figure)) return;
	lavaRelicData->AddAnswer(figure, [this](bool isRight) {
		if (!isRight) return Punish(WrongOrder, [this] { ResetAnswer(); });
		PuzzleDrop(lavaRelicData->GetRelicDrop(0), [this] { LoadPanel::ClosePanel(node); });
		Finish();
	});
	ShowFigures();
}

// The tablet

void LavaRelic3Panel::ShowPuzzle() {
	// Without this a second tap would start another run over the same text.
	if (!At("Riddle")->Shown()) Run(UpdatePuzzle());
}

Task LavaRelic3Panel::UpdatePuzzle() {
	constexpr double EachLine = 3; // seconds
	At("Content/ShitaiCounty")->Show(false); // the line takes its place
	At("Riddle")->Show(true);
	// The first empty line ends it: with three lines the tablet shows for 9 seconds.
	for (int line = 0;; line++) {
		std::string text = lavaRelicData->GetPuzzleDesc(line);
		if (text.empty()) break;
		SetText("Riddle/Image/Text", text);
		co_await RealSeconds(EachLine);
	}
	At("Riddle")->Show(false);
	At("Content/ShitaiCounty")->Show(true);
}

} // namespace NewMap_2::LavaMap

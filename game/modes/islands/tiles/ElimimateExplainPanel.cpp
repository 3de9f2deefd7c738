/*
 * Steps through numbered pages, one of them visible at a time. Both buttons go through ShowPage,
 * which keeps PageIndex and sets the buttons to match.
 */
#include "game/modes/islands/tiles/ElimimateExplainPanel.h"

#include "game/app/Words.h"
#include "game/ui/Screen.h"

namespace IslandsPlunder {

COMPONENT_NAME(ElimimateExplainPanel)
SCREEN(ElimimateExplainPanel, .taps = Screen::Guided)

void ElimimateExplainPanel::Created() {
	OnClick("UpButton", [this] { ShowPage(PageIndex - 1); });
	OnClick("NextButton", [this] { ShowPage(PageIndex + 1); });
	ShowPage(PageIndex);
}

void ElimimateExplainPanel::ShowPage(int page) {
	// From page 4 the next button asks for 5, which closes the panel. Page 0 needs no check, since
	// UpButton is hidden on page 1.
	if (page > MaxPage) return LoadPanel::ClosePanel(node);
	PageIndex = page;
	for (int each = 1; each <= MaxPage; each++) At("Content")->At(AsText(each))->Show(each == page);
	At("UpButton")->Show(page > 1);
	SetText("NextButton/Text", Word(page == MaxPage ? Words::Finished : Words::NextPage));
}

} // namespace IslandsPlunder

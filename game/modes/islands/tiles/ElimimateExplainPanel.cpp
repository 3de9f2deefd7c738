#include "game/modes/islands/tiles/ElimimateExplainPanel.h"

#include "game/app/Words.h"
#include "game/ui/gestures/GuardedTap.h"

namespace IslandsPlunder {

COMPONENT_NAME(ElimimateExplainPanel)

void ElimimateExplainPanel::Created() {
	OnGuardedTap(*node, "UpButton", [this] { ShowPage(PageIndex - 1); });
	OnGuardedTap(*node, "NextButton", [this] { ShowPage(PageIndex + 1); });
	ShowPage(PageIndex);
}

void ElimimateExplainPanel::ShowPage(int page) {
	constexpr int Done = 2800, Next = 3044;
	if (page > MaxPage) return LoadPanel::ClosePanel(node);
	PageIndex = page;
	for (int each = 1; each <= MaxPage; each++) At("Content")->At(AsText(each))->Show(each == page);
	At("UpButton")->Show(page > 1);
	SetText("NextButton/Text", Word(page == MaxPage ? Done : Next));
}

} // namespace IslandsPlunder

/*
 * Shows one picture over a dark ground, placed just below the tutorial if that is loaded, until
 * its button closes it.
 */
#include "game/ui/dialogs/DisplayImagePanel.h"

#include "engine/draw/Painter.h"
#include "engine/ui/Image.h"
#include "game/ui/Screen.h"

COMPONENT_NAME(DisplayImagePanel)
SCREEN(DisplayImagePanel, .taps = Screen::Guided, .under = "GameHintPanel")

void DisplayImagePanel::Created() { OnClick("Ret", &DisplayImagePanel::OnClickRet); }

// With the tutorial at 7, a panel at 9 moves to 7; one at 3 moves to 6, because taking it out from
// below shifts the tutorial down by one.
void DisplayImagePanel::Init(const Sprite *info) {
	Find<Image>("")->sprite = info;
	// The tutorial stays above it.
	if (NodeRef guide = LoadPanel::GetPanelTrans("GuidePanel"))
		node->SetOrder(guide->Order() - (node->Order() < guide->Order()));
}

void DisplayImagePanel::Draw(Painter &painter, const Matrix &place) {
	painter.Plain(place, node->Box(), Color::Hex(0x0D1F22));
}

void DisplayImagePanel::OnClickRet() { LoadPanel::ClosePanel("DisplayImagePanel"); }

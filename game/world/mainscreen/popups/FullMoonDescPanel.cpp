/*
 * Fills a notice with its title, description and button text and closes it on a click; Me refers
 * to the one created last.
 */
#include "game/world/mainscreen/popups/FullMoonDescPanel.h"

#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/ui/LoadPanel.h"
#include "tables/werewolf.h"

COMPONENT_NAME(FullMoonDescPanel)

Global<Ref<FullMoonDescPanel>> FullMoonDescPanel::Me;

void FullMoonDescPanel::Created() {
	Me = this;
	SetText("Title", Word(190));
	// Without row 1 the description keeps the layout's text.
	if (auto *moon = CSV::werewolf::Get(1)) SetText("Desc", DescFormat::GetDesc(moon->desc()));
	SetText("Button/Text", Word(Words::Confirm));
	OnClick("Button", [this] { LoadPanel::ClosePanel(node); });
}

/*
 * Shows a text that the opener hands over, so Created only connects the button and Init has to
 * follow.
 */
#include "game/items/readers/ManuscriptsPanel.h"

#include "game/app/Words.h"
#include "game/items/readers/Reading.h"

COMPONENT_NAME(ManuscriptsPanel)

void ManuscriptsPanel::Created() { OnClick("True", &ManuscriptsPanel::OnClose); }

void ManuscriptsPanel::Init(std::string desc) {
	SetText("Desc", Reading::Unbroken(std::move(desc)));
	SetText("True/Text", Word(Words::Confirm));
}

/*
 * Writes four joined rows as the text once created, and closes when the confirm button is clicked.
 */
#include "game/items/readers/MagneticTapePanel.h"

#include "game/app/Words.h"
#include "game/items/readers/Reading.h"

COMPONENT_NAME(MagneticTapePanel)

void MagneticTapePanel::Created() {
	OnClick("True", &MagneticTapePanel::OnClose);
	Init();
}

void MagneticTapePanel::Init() {
	SetText("Desc", Reading::Lines({948, 949, 950, 951}));
	SetText("True/Text", Word(Words::Confirm));
}

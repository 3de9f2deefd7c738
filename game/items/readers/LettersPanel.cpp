/*
 * Fills the letter with four rows of the word table and a separate ending as soon as it is
 * created.
 */
#include "game/items/readers/LettersPanel.h"

#include "game/app/text/DescFormat.h"
#include "game/items/readers/Reading.h"

COMPONENT_NAME(LettersPanel)

void LettersPanel::Created() {
	OnClick("Ret", &LettersPanel::OnClose);
	Init();
}

void LettersPanel::Init() {
	SetText("Desc", Reading::Lines({926, 927, 928, 929}));
	SetText("End", DescFormat::GetWorldStockDesc(980));
}

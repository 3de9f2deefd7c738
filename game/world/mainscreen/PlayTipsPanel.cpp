/*
 * Shows a tip whose texts come from Init, to be called after opening; Button and Ret both just
 * close it.
 */
#include "game/world/mainscreen/PlayTipsPanel.h"

#include "game/app/Words.h"

COMPONENT_NAME(PlayTipsPanel)

void PlayTipsPanel::Created() {
	for (const char *button : {"Button", "Ret"}) OnClick(button, [] { LoadPanel::ClosePanel("PlayTipsPanel"); });
}

void PlayTipsPanel::Init(std::string titleName, std::string Desc) {
	SetText("Title", std::move(titleName));
	SetText("Desc", std::move(Desc));
	SetText("Button/Text", Word(Words::Confirm));
}

/*
 * Shows a picture with a text below one caption for confirming; its button closes the panel and
 * calls nothing back.
 */
#include "game/ui/dialogs/ShowImageHintPanel.h"

#include "engine/ui/Image.h"
#include "game/app/Words.h"

COMPONENT_NAME(ShowImageHintPanel)

void ShowImageHintPanel::Created() { OnClick("True", &ShowImageHintPanel::OnClose); }

void ShowImageHintPanel::Init(const Sprite *IconImage, std::string Desc) {
	Find<Image>("Icon")->sprite = IconImage;
	SetText("Desc", std::move(Desc));
	SetText("True/Text", Word(Words::Confirm));
}

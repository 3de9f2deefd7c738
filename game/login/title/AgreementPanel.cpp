/*
 * Fills in the title, button and agreement text once when the panel is created; both buttons only
 * hide the node, so the text stays in place for the next showing.
 */
#include "game/login/title/AgreementPanel.h"

#include "engine/ui/Scroll.h"
#include "game/app/Words.h"
#include "game/app/text/TextAsset.h"

COMPONENT_NAME(AgreementPanel)

void AgreementPanel::Created() {
	OnClick("Ret", &AgreementPanel::Hide);
	OnClick("True", &AgreementPanel::Hide);
	SetText("Title", Word(675));
	SetText("True/Text", Word(Words::Confirm));
	SetText("Scroll View/Viewport/Content/0", TextAsset::Load("UserHint_"));
	Find<Scroll>("Scroll View")->SetPosition({0, 1});
}

/*
 * Puts a yes or no question and sends the answer through one signal to all who listen. Both
 * buttons meet in Reply, which closes the dialog unless a listener has asked the next question in
 * it.
 */
#include "game/ui/dialogs/SecondaryConfirmationPanel.h"

#include "game/app/Words.h"
#include "game/ui/PutAside.h"

COMPONENT_NAME(SecondaryConfirmationPanel)
static const PutAside::Question keptConfirmation("SecondaryConfirmationPanel");

void SecondaryConfirmationPanel::Created() {
	OnClick("True", &SecondaryConfirmationPanel::OnClickTrue);
	OnClick("Cancel", &SecondaryConfirmationPanel::OnClickFalse);
}

void SecondaryConfirmationPanel::Init(std::string info, SecondaryConfirmationDelegate callback) {
	BeginFilling();
	SetText("Desc", std::move(info));
	SecondaryConfirmationEvent.Clear();
	// With an empty callback nobody listens at first, and either button simply closes the dialog.
	// Listeners added from outside last until the next Init.
	if (callback) SecondaryConfirmationEvent.Add(std::move(callback));
	SetText("True/Text", Word(Words::Confirm));
	SetText("Cancel/Text", Word(Words::Cancel));
}

void SecondaryConfirmationPanel::Reply(bool yes) {
	if (Answer({[this, yes] { SecondaryConfirmationEvent(yes); }})) LoadPanel::ClosePanel(node);
}

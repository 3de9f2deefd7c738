/*
 * Asks for a count within a range and passes it on when the player confirms. Cancelling and the
 * close button just close the panel, without telling the caller.
 */
#include "game/ui/dialogs/QuantityControlPanel.h"

#include "game/app/Words.h"
#include "game/ui/widgets/CountControl.h"

COMPONENT_NAME(QuantityControlPanel)

void QuantityControlPanel::Created() {
	Singleton_Simple::Created();
	SetText("True/Text", Word(Words::Confirm));
	SetText("False/Text", Word(Words::Cancel));
	OnClick("True", &QuantityControlPanel::OnClickConfirm);
	OnClick("False", &QuantityControlPanel::OnClose);
	OnClick("Ret", &QuantityControlPanel::OnClose);
	control = Find<CountControl>("Center");
}

void QuantityControlPanel::Init(std::string title, int count, int minCount, int maxCount,
                                std::function<void(int)> callback) {
	BeginFilling();
	SetText("Title", std::move(title));
	this->callback = std::move(callback);
	// The limits are passed on as they are, so the caller must give them in order.
	control->SetRange(minCount, maxCount);
	control->Set(count);
}

void QuantityControlPanel::OnClickConfirm() {
	// Callback and count are copied before the call, so filling the panel again from the callback
	// changes neither of them.
	if (Answer({[callback = callback, count = control->CountInRange()] {
		    if (callback) callback(count);
	    }}))
		OnClose();
}

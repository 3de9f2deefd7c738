/*
 * Lets the player set a count and hands it to one of two callbacks, depending on the button. The
 * close button counts as cancelling. Both ways run through Finish, which closes the panel unless
 * the callback has filled it again.
 */
#include "game/ui/dialogs/InputCountPanel.h"

#include "game/app/Words.h"
#include "game/ui/widgets/CountControl.h"

#include <algorithm>

COMPONENT_NAME(InputCountPanel)

void InputCountPanel::Created() {
	Singleton_Simple::Created();
	SetText("True/Text", Word(Words::Confirm));
	SetText("False/Text", Word(Words::Cancel));
	OnClick("True", &InputCountPanel::OnClickTrue);
	OnClick("False", &InputCountPanel::OnClickFalse);
	OnClick("Ret", &InputCountPanel::OnClickFalse);
	control = Find<CountControl>("Center");
	control->changed.Add([this](int) { control->Set(control->CountInRange()); });
}

void InputCountPanel::Init(std::string title, int currentCount, int maxCount, Callback trueCallbak,
                           Callback falseCallback) {
	BeginFilling();
	SetText("Title", std::move(title));
	this->trueCallbak = std::move(trueCallbak);
	this->falseCallback = std::move(falseCallback);
	// A negative maximum becomes 0, so the range is never upside down.
	control->SetRange(0, std::max(maxCount, 0));
	control->Set(currentCount);
}

// The callback is a copy, because one that calls Init replaces the stored callbacks while it is
// still running.
void InputCountPanel::Finish(Callback callback) {
	control->Set(control->CountInRange());
	if (Answer({[&] {
		    if (callback) callback(control->Count());
	    }}))
		LoadPanel::ClosePanel(node);
}

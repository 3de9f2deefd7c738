/*
 * Disables its node's button when shown and enables it one real second later, whatever its state
 * was before.
 */
#include "game/ui/widgets/LateButton.h"

#include "engine/ui/Button.h"

COMPONENT_NAME(LateButton)

void LateButton::Shown() { Run(Wait()); }

Task LateButton::Wait() {
	auto button = node->Get<Button>();
	button->Enable(false);
	co_await RealSeconds(1);
	button->Enable(true);
}

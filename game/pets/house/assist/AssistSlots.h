#pragma once

#include "engine/ui/Panel.h"

/// The slots of the assisting pets, and what these lend to the one that fights. An open slot leads to the pet list, a
/// locked one tells what opens it. Layouts place it with <petassist>.
class AssistSlots : public Panel {
public:
	void Show();

	void Created() override;
};

#pragma once

#include "game/ui/dialogs/Dialog.h"

/// The account's score in each stage of the achievements. Opened by its name only.
class MyIntegralPanel : public Dialog<MyIntegralPanel> {
public:
	void Created() override;
	void FirstFrame() override;
};

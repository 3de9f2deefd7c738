#pragma once

#include "game/ui/dialogs/Dialog.h"

class Image;

/// Shows a grand prize of the turntable that was just won.
class MonthCardGrandPrizePanel : public Dialog<MonthCardGrandPrizePanel> {
public:
	void Init(int pType, int pID, int count);

	void Created() override;
	void Frame() override;

private:
	Ref<Image> shown;
};

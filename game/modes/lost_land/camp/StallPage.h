#pragma once

#include "engine/ui/Panel.h"

class CountControl;

/// The camp's stall, which takes things of the Lost Land for others.
class StallPage : public Panel {
public:
	void Created() override;
	void Shown() override;

private:
	void InitLeft();
	void OnClickPropItem(int good);
	void InitShopRight();
	void OnClickBuy();
	void Buy(int goodID, int wanted);

	int ClickPropID = 0;
	Ref<CountControl> count;
};

#pragma once

#include "engine/ui/Panel.h"

/// On the screen of the dead: two potions bring him back, and after the perfect one nothing stays behind. Who has none
/// can pay with diamonds.
class PotionChoice : public Panel {
public:
	void Created() override;
	void Shown() override;

private:
	void ShowPotions();
	void Choose(int index);
	void Use();
	void Buy(int price);

	int SeletePropIndex = 1; ///< 1 the perfect one, 2 the other
};

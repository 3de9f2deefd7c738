#pragma once

#include "game/modes/lost_land/run/Supplies.h"
#include "game/ui/dialogs/Dialog.h"

class CountControl;

/// Asks how much of something comes along, and tells what it is worth in supplies.
class TransmutesPanel : public Panel {
public:
	void Created() override;

protected:
	/// `most` is how many there is room for, `units` what is shown first.
	void Ask(const Cost &item, float unitWorth, int owned, int most, int units, std::function<void(int)> packed);

private:
	void ShowWorth();

	Ref<CountControl> count;
	float worth = 0;
	int available = 0;
	std::function<void(int)> answer;
};

/// The food in the bag, and how much of one comes along in addition.
class FoodTransmutesPanel : public Dialog<FoodTransmutesPanel, TransmutesPanel> {
public:
	void Init(const Supplies &supplies, std::function<void(int food, int units)> packed);

private:
	void Choose(const Cost &food);

	Supplies supplies;
	std::function<void(int food, int units)> packed;
};

/// How much of one of the materials comes along, all in all.
class MaterialsTransmutesPanel : public Dialog<MaterialsTransmutesPanel, TransmutesPanel> {
public:
	void Init(const Supplies &supplies, int index, std::function<void(int units)> packed);
};

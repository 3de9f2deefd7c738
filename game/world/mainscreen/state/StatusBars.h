#pragma once

#include "engine/ui/Panel.h"

#include <optional>

/// The hero's health, vigour and food on the main screen, whoever changes them. A bar lights up when it is told of a
/// change, and glows red while next to nothing is left.
class StatusBars : public Panel {
public:
	enum Bar { Hp, Vigour, Food, Count };

	void FirstFrame() override;
	void Frame() override;

	void SetAttribName();
	/// Shows the value as a part of the highest; below 0 that is looked up.
	void UpdateAttrib(Bar bar, float highest);
	/// Marks the bars that a buff on the hero's life weighs on.
	void InitBuffHint();

private:
	void Fill(Bar bar, float highest);
	Task WatchHealth();

	/// The highest values as the warnings know them. Each is looked up every 10 seconds, at different times.
	float highest[Count] = {};
	float age[Count] = {0, 3, 6};
	std::optional<double> shown[Count];
};

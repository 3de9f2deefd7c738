#pragma once

#include "engine/ui/Panel.h"

/// What a tap on anything of the world map opens.
class PlaceClicks : public Panel {
public:
	void Created() override;

private:
	enum Guard { Always = 0, UnlessPaused = 1, IfTutorialAllows = 2, Both = 3 };
	void Bind(const std::string &path, Guard guard, std::function<void()> action);
	/// For each child of a group, with the number that is its name.
	void BindEach(const std::string &group, Guard guard, std::function<void(int)> action);

	void BindFirstChain();
	void BindSecondChain();
	void BindFigures();
};

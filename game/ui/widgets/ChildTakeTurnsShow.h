#pragma once

#include "engine/scene/Component.h"

/// Shows its children one after the other, over and over. No layout of the game carries it.
class ChildTakeTurnsShow : public Component {
public:
	float interval = 0.1f; ///< seconds
	FIELDS(interval)

	void FirstFrame() override { ShowOnly(0); }
	void Frame() override;

private:
	void ShowOnly(int child);
	int index = 0;
	double timer = 0;
};

#pragma once

#include "engine/scene/Component.h"

#include <vector>

/// Lets the letters "1", "2" … jump one after the other in a wave, then rest. Each letter is a child that rests at
/// height 0. No layout of the game carries it.
class TextJumoAnmation : public Component {
public:
	int TextNum = 6;       ///< letters
	int IntervalHignt = 4; ///< height of a letter at which the next one starts
	int JumpSpeed = 20, MaxHight = 10;
	int waitTime = 2; ///< seconds of rest
	FIELDS(TextNum, IntervalHignt, JumpSpeed, MaxHight, waitTime)

	void FirstFrame() override;
	void Frame() override;

private:
	void Begin();
	std::vector<int> MoveState; ///< of each letter: 1 rising, -1 falling, 0 idle
	double ST = 0;              ///< begin of the rest
};

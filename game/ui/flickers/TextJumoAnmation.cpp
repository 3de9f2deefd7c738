/*
 * Sends a wave through numbered children, with one state for each. A rising letter wakes the next,
 * and the last one to land starts the rest, in which the states are prepared for the next wave.
 */
#include "game/ui/flickers/TextJumoAnmation.h"

#include "engine/base/Texts.h"
#include "engine/scene/Node.h"

#include <algorithm>

COMPONENT_NAME(TextJumoAnmation)

void TextJumoAnmation::Begin() {
	// At least one entry, because the first is written even when TextNum is 0.
	MoveState.assign(size_t(std::max(1, TextNum)), 0);
	MoveState[0] = 1;
}

void TextJumoAnmation::FirstFrame() {
	Begin();
	ST = Clock::Game();
}

void TextJumoAnmation::Frame() {
	if (Clock::Game() - ST <= waitTime) {
		// A -1 is left over from the finished wave; once Begin has cleared it, the rest passes
		// untouched.
		if (std::find(MoveState.begin(), MoveState.end(), -1) != MoveState.end()) Begin();
		return;
	}
	for (size_t i = 0; i < MoveState.size(); i++) {
		int &state = MoveState[i];
		if (state == 0) continue;
		NodeRef letter = node->At(AsText(int(i) + 1));
		Vec3 place = letter->LocalPos();
		place = {place.x, place.y + Clock::Step() * float(state * JumpSpeed), 0};
		bool last = i + 1 == MoveState.size();
		if (state == 1) {
			// With the heights 4 and 10 the next letter starts at 4 while this one climbs on to
			// 10.
			if (place.y >= float(IntervalHignt) && !last && MoveState[i + 1] == 0)
				MoveState[i + 1] = 1;
			else if (place.y >= float(MaxHight))
				state = -1;
		} else if (place.y <= 0) {
			// A landed letter keeps its -1, so its neighbour cannot wake it again in the same
			// wave.
			place.y = 0;
			if (last) ST = Clock::Game();
		}
		letter->SetLocalPos(place);
	}
}

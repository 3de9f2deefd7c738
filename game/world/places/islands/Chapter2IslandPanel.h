#pragma once

#include "game/world/places/PlacePanel.h"

/// One of the three islands in the fog: why it cannot be reached yet, the crossing, and the first arrival.
class Chapter2IslandPanel : public PlaceDialog<Chapter2IslandPanel> {
public:
	/// Places::Island1 to Island3.
	void Init(int PlaceID);

	void Created() override { ClosesOn({"1/Ret", "1/True", "2/True"}); }

private:
	void Tell(int desc, int button);
	void OfferCrossing(int island, int desc);
	void Arrive(int island);
};

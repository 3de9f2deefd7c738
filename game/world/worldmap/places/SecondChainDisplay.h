#pragma once

#include "engine/ui/Panel.h"

/// Shows the second chain of riddles on the world map, each place when the one before it is done: the two doors, the
/// purifier, the spectrum, the islands with their energy stones, and the bosses in between. It also notes the steps
/// that are done once the map has shown them.
class SecondChainDisplay : public Panel {
public:
	void PlaceElements();
	/// In every frame.
	void UpdateCodeDoorTrans();

private:
	void ShowBuildings();
	void ShowSpectrum();
	void ShowIslands();
	void ShowEnd();
	bool StoneIsActive();
	void SinkIslands();
	NodeRef Boss(int id) const { return At("Boss/" + AsText(id)); }
	NodeRef SpectrumBeam(int stone) const { return At(Format("MapElement/Spectrum/{0}/Image", stone)); }

	bool hasToldOfStones = false;
};

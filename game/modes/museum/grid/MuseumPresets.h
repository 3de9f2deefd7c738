#pragma once

#include "game/modes/museum/collection/PlaceObject.h"

namespace Museum {

/// One layout that the player keeps: a copy of what stood on the map.
struct MuseumPreset {
	int index = 0;
	std::vector<PlacedInfo> museumDecorationInfoList, museumElementInfoList, museumElementPetInfoList;

	SAVED(index, museumDecorationInfoList, museumElementInfoList, museumElementPetInfoList)
	void Loaded();
};

/// Layouts that the player keeps. Part of Museum.
class MuseumPresets {
public:
	static constexpr int PresetCount = 3;

	static bool IsPresetUnlocked(int index);
	static void UnlockPreset(int index);
	/// The layout kept there; null when there is none.
	static const MuseumPreset *GetPreset(int index);
	static void SaveToPreset(int index);
	/// Takes everything back and puts up what was kept there, as far as the player still has it. False without such a
	/// layout.
	static bool UsePreset(int index);
};

}

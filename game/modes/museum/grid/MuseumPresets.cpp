/*
 * Copies what stands on the map into numbered layouts and puts such a layout up again through
 * MuseumPlacing. Using one first takes everything back into the stock, then places piece by piece
 * from that stock, so nothing is gained or lost by switching.
 */
#include "game/modes/museum/grid/MuseumPresets.h"

#include "game/app/Util.h"
#include "game/modes/museum/Museum.h"

#include <algorithm>

namespace Museum {

// A template, so that it serves both a layout being filled and a const one being read. Whatever is
// neither Decoration nor Element falls to the last list.
template<class Preset> static auto &ListOf(Preset &preset, PlaceType type) {
	if (type == PlaceType::Decoration) return preset.museumDecorationInfoList;
	return type == PlaceType::Element ? preset.museumElementInfoList : preset.museumElementPetInfoList;
}

void MuseumPreset::Loaded() {
	// Each thing gets its type from the list it lies in.
	for (PlaceType type : placeTypes)
		for (PlacedInfo &thing : ListOf(*this, type)) thing.type = type;
}

bool MuseumPresets::IsPresetUnlocked(int index) { return Util::ArrayContain(Museum::Instance->unlockPreset, index); }

void MuseumPresets::UnlockPreset(int index) {
	if (!IsPresetUnlocked(index)) Museum::Instance->unlockPreset.push_back(index);
}

const MuseumPreset *MuseumPresets::GetPreset(int index) {
	auto &presets = Museum::Instance->museumPresetList;
	auto found = std::ranges::find(presets, index, &MuseumPreset::index);
	// Points into the saved list, so it must not be held across a change of that list.
	return IsPresetUnlocked(index) && found != presets.end() ? &*found : nullptr;
}

void MuseumPresets::SaveToPreset(int index) {
	auto &museum = *Museum::Instance;
	if (!IsPresetUnlocked(index)) return;
	MuseumPreset layout{index};
	// Copies the things themselves and not the shared pointers, so moving one later does not alter
	// the layout.
	for (PlaceType type : placeTypes)
		for (auto &thing : museum.Placed(type)) ListOf(layout, type).push_back(*thing);
	auto found = std::ranges::find(museum.museumPresetList, index, &MuseumPreset::index);
	if (found == museum.museumPresetList.end())
		museum.museumPresetList.push_back(std::move(layout));
	else
		*found = std::move(layout);
}

/// What the player has now of something that grows where it stands: his exhibits, his flags and the showroom may have
/// another level than when he kept the layout.
static int PresentID(const PlacedInfo &thing) {
	bool isMade = thing.type == PlaceType::Decoration && !MuseumCollection::IsShowroomDecoration(thing.ID) &&
	              !MuseumFlags::IsFlagDecoration(thing.ID);
	auto row = thing.Row();
	// Made exhibits, and things without a row, keep the ID they were saved with.
	if (isMade || !row) return thing.ID;
	for (const MuseumProp &prop : Museum::Instance->Owned(thing.type)) {
		// Counts only what is in stock, which is why UsePreset clears the map first. If the layout
		// holds one ID of a family and the player now owns another of it, that other one is
		// placed.
		auto owned = PlaceObject::Find(thing.type, prop.ID);
		if (prop.Num > 0 && owned && owned->family == row->family) return prop.ID;
	}
	return thing.ID;
}

bool MuseumPresets::UsePreset(int index) {
	const MuseumPreset *preset = GetPreset(index);
	if (!preset) return false;
	// Comes after the test for null, so a missing layout leaves the map as it is. Pieces that
	// Place refuses are passed over and the rest still go up.
	MuseumPlacing::RemoveAll();
	for (PlaceType type : placeTypes)
		for (const PlacedInfo &thing : ListOf(*preset, type))
			MuseumPlacing::Place(type, PresentID(thing), thing.Cell());
	return true;
}

}

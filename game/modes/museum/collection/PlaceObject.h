#pragma once

#include "game/config/CSVTable.h"
#include "game/modes/museum/grid/MuseumMapData.h"
#include "game/save/Records.h"

#include <optional>

namespace Museum {

/// The three kinds of things that stand in the museum: decorations, exhibits and companions.
enum class PlaceType : int { Decoration = 1, Element = 2, ElementPet = 3 };
inline constexpr PlaceType placeTypes[] = {PlaceType::Decoration, PlaceType::Element, PlaceType::ElementPet};

/// The type of their items, 407 to 409.
constexpr int ItemType(PlaceType type) { return 406 + int(type); }
/// The kind of such an item; none for others, such as the flags' patterns.
constexpr std::optional<PlaceType> PlaceTypeOf(int itemType) {
	if (itemType < 407 || itemType > 409) return {};
	return PlaceType(itemType - 406);
}

/// What the tables say of such a thing, whichever of them it is.
struct PlaceObject {
	PlaceType type;
	int id, res_id;
	int size_x, size_y;
	int type_id; ///< of a decoration its tab, else the family
	int family;  ///< all levels of one thing share it
	int lv, score;
	int score2 = 0; ///< of an exhibit beyond the five best
	float scale = 1;
	int unclock_type;
	CSV::Ints unclock_id, unclock_para1, unclock_para2;

	/// None when there is no such row; `Get` logs that.
	static std::optional<PlaceObject> Find(PlaceType type, int id);
	static std::optional<PlaceObject> Get(PlaceType type, int id);

	/// A floor, on which other things stand.
	bool IsGround() const { return type == PlaceType::Decoration && type_id == 1; }
	MuseumMapData::Layer Layer() const { return IsGround() ? MuseumMapData::Ground : MuseumMapData::Object; }
	MuseumMapData::Rect At(Coordinate cell) const { return {cell, size_x, size_y}; }
};

/// One thing that stands on the map. Who holds it can move it and take it back (MuseumPlacing).
struct PlacedInfo {
	int ID = 0, x = 0, y = 0; ///< a row of its kind's table, and the lower left cell
	PlaceType type = PlaceType::Decoration;

	SAVED(ID, x, y)

	Coordinate Cell() const { return {x, y}; }
	std::optional<PlaceObject> Row() const { return PlaceObject::Find(type, ID); }
};

/// Things for the museum that the player owns and has not placed.
struct MuseumProp {
	int ID = 0, Type = 0, Num = 0; ///< the types 407 to 410 of items

	SAVED(ID, Type, Num)
};

}

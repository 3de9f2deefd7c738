#pragma once

/// The item-type codes that rules treat in a way of their own. item_type_def has all of them; what else there is lies
/// in the backpack. The name of a type tells what its ids mean where that is no item: an attribute, a right.
namespace PropType {

enum : int {
	Material = 1,
	Chest = 2, ///< opened by using it
	Clue = 4,  ///< to leave the island
	Snare = 5,
	ChoiceChest = 6,
	Curiosity = 7, ///< shown off in a pop-up
	Aid = 10,      ///< starts a function that lasts a while
	Food = 100,
	Medicine = 101,
	Equipment = 102,
	Pet = 103,
	TornPage = 104,
	EscapeClue = 105,
	Riddle = 106,
	TalismanShard = 107,
	ArcaneWeapon = 108,
	Diamond = 200,
	Gold = 201,
	TalentPoint = 202,
	HeroAttribute = 203,
	Activity = 204, ///< id 1 of the daily tasks, 2 of the weekly ones
	FestivalItem = 206,
	Speciality = 207,
	FirstBuilding = 300,
	LastBuilding = 305,
	Right = 400,
	Role = 401,
	Talent = 402,
	RoleSkin = 403,
	HeadFrame = 404,
	HomeSkin = 405,
	HomeDecoration = 406,
	MuseumDecoration = 407,
	MuseumElement = 408,
	MuseumElementPet = 409,
	MuseumFlagPattern = 410,
	Points = 500, ///< of the salvage, a festival's task book or the Lost Land, by id
	Artifact = 501,
	ArtifactShard = 502,
	Token = 505, ///< also what some shops are paid with
	Handyman = 506,
	HandymanEquipment = 507,
	ChestFragment = 508,
	GrowthMaterial = 509,
	HomePetItem = 602,
	ForeverEquipment = 604, ///< given by a row of forever_equipment_drop_def, counted by one of forever_equipment_def
	ArmourPart = 700,
	TripleTileTool = 701,
	GrownPet = 1030,   ///< a row of pet_add_attribute
	GameTalent = 1402, ///< from here on what only the present game owns
	GameRoleSkin = 1403,
	GameHeadFrame = 1404,
	GameHomeSkin = 1405,
	FreeDiamond = 2000, ///< announced only; features claim them from the game service
};

/// Whether it is built for the home's defence.
constexpr bool IsBuilding(int type) { return type >= FirstBuilding && type <= LastBuilding; }

} // namespace PropType

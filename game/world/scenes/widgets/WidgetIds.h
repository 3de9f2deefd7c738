#pragma once

/// The rows of part_respond_event_def that rules know by their number.
namespace WidgetIds {
enum : int {
	Bottle = 110001, ///< with which the tutorial begins
	HiddenInTutorial = 100046,
	Tombstone = 100204,
	WeevilChest = 400018,
	// The fire
	FireSlab = 400019,
	FireRiddle = 400000,
	FireSocket = 400011,
	FireFind = 400012,
	// The whirlpool
	WhirlpoolCause = 400020,
	Whirlpool = 100050,
	WashedUp = 400033,
	// The water
	Puffin = 100200,
	Dam = 100201,
	Pyramid = 100203,
	RabbitHole = 100205,
	FoxDen = 100206,
	WaterClue = 100207,
	// The volcanic island
	Crater = 500006,
	Vineyard = 500009,
	EmberNest = 500010,
	// The Cinder Path
	Stove = 1200012, ///< lit, it cooks
};
} // namespace WidgetIds

/// What a widget's `type` says; content/schema/maps.txt has their parameters.
namespace WidgetType {
enum : int {
	Reward = 1,
	Blessing = 2,
	Passage = 3,
	Exchange = 4,
	Merchant = 5,
	Find = 6,
	Chest = 7,
	TaskGiver = 8,
	MainTaskFight = 9,
	FarPassage = 10,
	Puzzle = 14,
	Story = 15,
	TripleTiles = 16,
	IslandPlace = 18,
	Notice = 19,
	Picture = 20,
	Lock = 21,
	Computer = 22,
	Jump = 23,
};
} // namespace WidgetType

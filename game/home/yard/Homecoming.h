#pragma once

/// Rows of function_open_def that have something at home.
namespace HomeFunction {
enum : int {
	LostLand = 1,
	Handymen = 4,
	ArtifactShow = 5,
	BeforeIslands = 7,
	Arena = 8,
	TileGame = 9,
	Islands = 10,
	Tournament = 12,
};
bool IsUnlocked(int function);
} // namespace HomeFunction

/// What is looked after each time that the player comes home: records that an older game lacks, and the stories and
/// announcements that wait for this place.
class Homecoming {
public:
	/// Before anything is drawn.
	static void Arrive();
	/// In the first frame.
	static void Settle();
	/// Once the screen is free: the story of the beasts at the gate, which brings the defence tower.
	static void ShowHomeInvasionPlot();
};

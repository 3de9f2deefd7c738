#pragma once

/// A visit to the hex map. The hero's own map stays the scene from which he came, so he wears his own gear there and
/// dies as everywhere. The map keeps what happened on it, but nothing of his: all that he found goes home with him.
class CausewayVisit {
public:
	static constexpr int Causeway = 100050; ///< the island's own hex map

	/// Before the map is shown. The companions of the present outing come along as copies.
	static void Begin(int mapID);
	/// When the map has closed, however that came, or a game that was killed there goes on; a fallen hero gets up first.
	/// Nothing happens otherwise.
	static void End();
	/// Whether he has something from there that isn't in the backpack yet. Whoever falls takes all of it home.
	static bool HasFinds();
	/// His companions go home before him. Who has joined him out there stays.
	static void SendCompanionsHome();
};

#pragma once

/// A fight that the present task of the story waits for. Against any other monster these do nothing.
class StoryFight {
public:
	static void Won(int monsterID);
	/// The story goes on after a defeat too.
	static void Lost(int monsterID);
	/// Whether a defeat costs the hero nothing.
	static bool IsHarmless(int monsterID);
};

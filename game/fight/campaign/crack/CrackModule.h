#pragma once

#include "game/save/Records.h"

struct CrackChallenge;
struct NewFightData;
struct PropInfo;

/// The rules of the crack: one win a day, level after level, and the pangolin's remarks on the way.
class CrackModule {
public:
	static CrackChallenge &Record();
	/// When the player comes to it: sets odd values right, and gives a new day its try.
	static void Enter();
	/// Of the chosen level; empty and 0 without a row.
	static std::string LevelName();
	static int DropID();
	static bool IsCleared();
	/// "Tries left: 1/1"
	static std::string TriesText();

	static void FightBegins(const NewFightData &fight);
	/// Spends the try, gives the rewards and chooses the next level.
	static Records<PropInfo> Win();
	static void Lose(const NewFightData &fight);
};

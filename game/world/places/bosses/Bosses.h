#pragma once

#include <memory>

struct MonsterInfo;

/// How the places of the world map make their monsters, show them and begin fights against them.
class Bosses {
public:
	/// Rows of monster_riddle_def.
	enum : int {
		Lizard = 1000,
		FirstTurtle = 1001,
		LastTurtle = 1010,
		Tortoise = 1011,
		Unbeatable = 1012,
		TideCrab = 1013,
		SeaSnake = 1014,
		OldMan = 1015,
		FogBeast = 1016,
	};
	enum Kind { Plain, OfCrypt, OfResources };
	static constexpr int FightWord = 268; ///< on the button that begins a fight

	static std::shared_ptr<MonsterInfo> Create(int id);
	/// Both do nothing without a monster.
	static void Fight(std::shared_ptr<MonsterInfo> monster, Kind kind = Plain);
	static void ShowAttributes(std::shared_ptr<MonsterInfo> monster);
};

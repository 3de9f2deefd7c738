#pragma once

#include <optional>
#include <string>
#include <vector>

struct MonsterInfo;
struct Sprite;

/// What the tables say of a monster, whether it is a boss or not.
struct MonsterKind {
	std::string name, description; ///< in the player's language
	bool isBoss = false;
	int picture = 0;
	float scale = 1;
	int size = 0;          ///< also names its sounds
	int barHeight = 0;     ///< of its health bar; a boss has it above its picture
	int chanceOfHero = 0;  ///< out of 10000, that it goes for him and not for his pet
	bool hitsBack = false; ///< when it is worked on
	std::vector<int> skills;

	/// Nothing, and a line in the log, when there is no such row.
	static std::optional<MonsterKind> Of(const MonsterInfo &monster);
	static std::optional<MonsterKind> Of(int id, bool isBoss = false);
	/// As maps and sheets show it.
	const Sprite *Portrait() const;
	/// "Level: 21" for one that has grown; nothing for the first level.
	static std::string LevelLine(int level);
};

/// Monsters that rules know by their numbers.
namespace KnownMonster {
enum : int {
	Beehive = 20001,
	Reported = 15029, ///< its fights are reported like those of a boss
	Duellist = 15030, ///< meets the hero without his pet
	LittleFox = 15071,
};
/// Bosses that the player has made stronger drop twice as much.
constexpr int DropFactor(int id) { return id >= 15009 && id <= 15013 ? 2 : 1; }
} // namespace KnownMonster

#pragma once

/// The kinds of formation fight.
enum class NewFightType : int {
	推塔 = 0,                ///< the campaign
	新副本 = 1,              ///< an exploration map
	外出 = 2,                ///< an outing
	裂缝 = 3,                ///< the crack
	车轮战 = 4,              ///< the wheel battle
	群岛掠夺 = 5,            ///< the islands
	野王争霸赛_PVP挑战 = 10, ///< the arena
	新副本秋天 = 11,         ///< the autumn map, and events of the lava map
	新副本沼泽 = 12,         ///< other fights on the maps beyond the fog, and those in mazes
	模拟挑战 = 13,           ///< a practice fight against another player's line-up
	巅峰对决 = 14,           ///< the tournament
	博物馆 = 15,             ///< a raid on a museum
	其他 = 100000,           ///< any other, such as the player's pets against each other
	小红龙试炼 = 100001,     ///< the trial of the egg
	陷阱挑战 = 100002        ///< what guards a catch in a snare
};

/// Fights against the line-up of a player. Talismans rest in them, and the skills of totems work.
constexpr bool IsBetweenPlayers(NewFightType type) {
	using enum NewFightType;
	return type == 群岛掠夺 || type == 野王争霸赛_PVP挑战 || type == 模拟挑战 || type == 巅峰对决 || type == 博物馆;
}

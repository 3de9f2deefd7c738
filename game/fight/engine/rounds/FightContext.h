#pragma once

#include "engine/base/Global.h"
#include "game/fight/engine/records/NewFightData.h"

/// The one fight that is being lined up, simulated or replayed. Rules that are given no fight data work on it. Part of
/// NewFightSkillModule.
class FightContext {
public:
	/// A screen sets it when it opens; a simulation does so itself.
	static inline Global<std::shared_ptr<NewFightData>> fightData;
	/// From 1; 0 before a fight. A replay sets it to the round that it shows.
	static inline Global<int> NowRoundNum;

	static void SetFightData(std::shared_ptr<NewFightData> data) { fightData = std::move(data); }
	static void SetNowRoundNum(int num) { NowRoundNum = num; }
};

#pragma once

#include "game/world/GameEventData.h"

#include <memory>

/// What grows each time it is beaten: a resource monster, by its row of instance_variation_def, or a resource map, by
/// its scene.
enum class SystemEnum : int { 变异笔记 = 1, 无序之境 = 2 };

/// The levels of resource monsters and resource maps, from 1 to 120, and how much more they give for them.
class SystemGrowsModule {
public:
	static std::shared_ptr<SystemGrowsData> Create(int Type, int ID, int Lv);
	/// One that was never asked for begins at level 1.
	static SystemGrowsData *GetSystemGrowsData(SystemEnum systemEnum, int SystemID);
	static void SystemGrows(SystemEnum systemEnum, int SystemID, int GrowLv);

	/// Factors on what drops: the usual things at every level, rare ones at every tenth.
	static float SystemNormalDropPara(SystemEnum systemEnum, int SystemID);
	static float SystemNormalDropParaByLv(int Lv);
	static float SystemRareDropPara(SystemEnum systemEnum, int SystemID);
	static float SystemRareDropParaByLv(int Lv);
};

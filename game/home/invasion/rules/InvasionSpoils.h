#pragma once

#include "game/items/PropInfo.h"
#include "game/save/Records.h"
#include "game/shop/Goods.h"

#include <optional>

namespace CSV {
class animal_attack_level;
}
struct HomeBuildInfo;

/// What a run brings and what it costs. Part of HomeInvasionModule.
class InvasionSpoils {
public:
	static constexpr int SpecialItem = 603;
	/// Goods of the shop's second kind.
	enum Goods { HalfTheWait = 1158, DoubleDrops = 1159 };
	static bool IsBought(Goods goods);

	/// All that came of a run.
	struct Settlement {
		struct Building {
			int id;
			float life; ///< the share that the run left of it
			Records<PropInfo> products;
		};
		int stars = 0, kills = 0;
		std::vector<Building> buildings;
		Records<PropInfo> drops, losses;
	};
	/// Grants production and drops, takes the losses and heals the home buildings. Nothing unless a run waits for it.
	static std::optional<Settlement> Settle();

	/// The three parts of that. Each changes the backpack and gives what is to be shown.
	static Records<PropInfo> GetHomeBuildDrop(const HomeBuildInfo &build);
	static Records<PropInfo> GetHomeInvasionDrop();
	static Records<PropInfo> HomeBagLoss();

	/// What the next win at a level brings at least; without a count what takes luck, more stars or a later win.
	static Records<PropInfo> Prospects(const CSV::animal_attack_level &level);

	/// Grants the map's special items for one monster; and how many of one of them that is.
	static void KillMonsterDrop();
	static int SpecialDropNum(int MapID, int PropID);
	/// Forgets the bonuses that were kept for the last invasion.
	static void ClearCache();

	static int GetStorageLimit(int ID);
	/// How many of an item the storages of the home hold; 0 when it has none there.
	static int GetStorageLimit(int PType, int PID);
	/// The chosen map's storage of skill points; 0 for none.
	static int PointsStorage();

	/// Not at the chosen level if it belongs to a festival.
	static bool BagIsAtRisk();
	static HomeBuildInfo *GetBagBuild();
	static float GetHomeBuildLostPara(const HomeBuildInfo &BagBuild);
	static bool PropIsCanLoss(int propType, int PropID);
};

#pragma once

#include "engine/base/Geometry.h"
#include "game/fight/engine/records/NewFightData.h"

/// Where the boxes of the two grids lie on a screen, and which columns hold somebody. The player's columns run to the
/// left from the middle, the enemy's to the right. Part of NewFightTypeModule.
class FightGrid {
public:
	static constexpr float BoxXSize = 89, BoxYSize = 89;
	static constexpr int MaxColumn = 5, MaxLine = 4;
	static constexpr int UnitStartX = -82, UnitStartY = 132, MonsterStartX = 82, MonsterStartY = 132;

	/// The middle of a box.
	static Vec2 GetPositionByBox(int column, int line);
	static Vec2 GetMonsterPositionByBox(int column, int line);
	/// The middle of the top box under a picture.
	static Vec2 GetStarPosition(Vec2 Position, Vec2 ImageSize);
	struct Box {
		int column = -1, line = -1;
		bool operator==(const Box &) const = default;
	};
	/// The player's box under a point; -1 where there is none.
	static Box GetBoxByPosition(Vec2 Position);
	/// The size of the picture under a unit of so many lines, and the other way round.
	static Vec2 GetFloorSize(int Size);
	static int GetBodyTypeSize(Vec2 ImageSize);
	/// The colour of a box by the AwakeLv of its unit.
	static std::string GetColorString(int ID);

	// UnitType says whose grid it is. A first column is MaxColumn when there is none.

	static bool GetColumIsNull(const FightMatrix &Square, int colum);
	static std::vector<int> GetAllColumn(const FightMatrix &Square);
	/// With a living unit that is not hidden, or that AttTaget can find. Its own camp sees everybody.
	static int GetFirstColumn(const FightMatrix &Square, int UnitType, bool IsSameCamp);
	static int GetFirstColumn(const FightMatrix &Square, int UnitType, FightUnit &AttTaget, bool IsSameCamp);
	/// The same for an enemy, who passes over those at the brink.
	static int GetEnemyFirstColumn(const FightMatrix &Square, int UnitType, FightUnit &AttTaget);
};

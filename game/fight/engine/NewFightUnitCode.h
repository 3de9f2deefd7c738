#pragma once

#include "game/fight/engine/records/NewFightData.h"

#include <cstdlib>
#include <span>

/// Keeps the two grids, and the numbers that name units. A cell code is 100 × column + 100 + the unit's place in the
/// list of its column. A unit code is 10000 × UnitType + that, and stays the same through a fight: 10200 is the hero,
/// first in column 1.
class NewFightUnitCode {
public:
	static constexpr int Lines = 4, Columns = 5;
	static constexpr int CellCode(int column, int index) { return 100 * column + 100 + index; }
	static constexpr int IndexOf(int code) { return code % 100; }
	static constexpr bool IsOnGrid(int column, int line, int size) {
		return column >= 0 && column < Columns && line >= 0 && size >= 1 && line <= Lines - size;
	}

	/// What the unit's top cell holds.
	static int GetUnitMatrixCode(const NewFightData &fightData, const FightUnit &target) {
		if (!IsOnGrid(target.ColumnNum, target.StartPoint, 1)) return 0;
		return fightData.Matrix(target.IsPlayers())[target.StartPoint][target.ColumnNum];
	}
	static void SetUnitMatrixCode(NewFightData &fightData, const FightUnit &target, int NewCode);
	static int GetUnitCode(const NewFightData &fightData, const FightUnit &target) {
		return target.UnitType * PerType + std::abs(GetUnitMatrixCode(fightData, target));
	}
	/// Null when the code names nobody.
	static FightUnit *GetUnit(const NewFightData &fightData, int Code) {
		return fightData.UnitAt(Code < UnitTypes::Monster * PerType, Code % PerType / 100 - 1, IndexOf(Code));
	}

	/// Write a grid anew from the units of its side.
	static void InitHeroMatrix(NewFightData &fightData);
	static void InitMonsterMatrix(NewFightData &fightData);
	static void InitMatrices(NewFightData &fightData);
	/// Whether nobody on it lives.
	static bool MatrixIsNull(const FightMatrix &Matrix);

	// Room on the player's grid. The cells of the unit that is being moved, SubstitutionCode, are free.

	/// Whether a unit fits there; it may take the place of the dead.
	static bool IsHaveNullFloor(const NewFightData &fightData, int column, int StarNum, int Size, int SubstitutionCode);
	static int GetColumnNullBox(const NewFightData &fightData, int column, int SubstitutionCode);
	static int GetColumnNullBox(const NewFightData &fightData, int column, std::span<const int> SubstitutionCode);
	/// The height of the largest unit that fits into the column.
	static int GetColumnContinuitiesNullBox(const NewFightData &fightData, int column, int SubstitutionCode);

	/// True when NO other unit lives in the column.
	static bool ColumnIsHaveOtherUnit(const FightMatrix &SquareMatrix, int column, int TargetCode);
	/// In how many columns before this one somebody lives.
	static int HaveColumnNumAtFirst(const FightMatrix &SquareMatrix, int column);

private:
	static constexpr int PerType = 10000;
};

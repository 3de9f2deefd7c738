/*
 * Writes the two grids of a fight from the lists of units, and answers from them who lives where
 * and what room is left. A cell holds 0 when empty, a unit's cell code while it lives, and the
 * same code negated once it is dead, so tests for more than 0 find the living. The grids do not
 * follow the units by themselves: after a move or a death they must be written again before they
 * are asked.
 */
#include "game/fight/engine/NewFightUnitCode.h"

#include <algorithm>

void NewFightUnitCode::SetUnitMatrixCode(NewFightData &fightData, const FightUnit &target, int NewCode) {
	if (!IsOnGrid(target.ColumnNum, target.StartPoint, target.Size)) return;
	FightMatrix &matrix = fightData.Matrix(target.IsPlayers());
	for (int line = 0; line < target.Size; line++) matrix[target.StartPoint + line][target.ColumnNum] = NewCode;
}

static void InitMatrix(NewFightData &fightData, bool players) {
	FightMatrix &matrix = fightData.Matrix(players) = {};
	for (const auto &[column, units] : fightData.Side(players)) {
		for (int index = 0; index < int(units.size()); index++) {
			const FightUnit &unit = *units[index];
			if (!NewFightUnitCode::IsOnGrid(unit.ColumnNum, unit.StartPoint, unit.Size)) {
				if (players && !unit.IsDead() && int64_t(unit.StartPoint) + unit.Size > NewFightUnitCode::Lines) return;
				continue;
			}
			// The second unit in the list of column 2 gets 100 × 2 + 100 + 1 = 301, or -301 when
			// dead. The index counts the dead and those off the grid too, so a code leads back to
			// the right place in the list.
			int code = NewFightUnitCode::CellCode(unit.ColumnNum, index) * (unit.IsDead() ? -1 : 1);
			for (int line = 0; line < unit.Size; line++) matrix[unit.StartPoint + line][unit.ColumnNum] = code;
		}
	}
}

void NewFightUnitCode::InitHeroMatrix(NewFightData &fightData) { InitMatrix(fightData, true); }
void NewFightUnitCode::InitMonsterMatrix(NewFightData &fightData) { InitMatrix(fightData, false); }

void NewFightUnitCode::InitMatrices(NewFightData &fightData) {
	InitHeroMatrix(fightData);
	InitMonsterMatrix(fightData);
}

bool NewFightUnitCode::MatrixIsNull(const FightMatrix &Matrix) { return HaveColumnNumAtFirst(Matrix, Columns) == 0; }

bool NewFightUnitCode::IsHaveNullFloor(const NewFightData &fightData, int column, int StarNum, int Size,
                                       int SubstitutionCode) {
	if (!IsOnGrid(column, StarNum, Size)) return false;
	// Cells of the dead are negative and so pass, unlike in GetColumnNullBox, which counts only
	// empty cells and those of the given codes.
	for (int line = StarNum; line < StarNum + Size; line++)
		if (int cell = fightData.HeroSquareMatrix[line][column]; cell > 0 && cell != SubstitutionCode) return false;
	return true;
}

int NewFightUnitCode::GetColumnNullBox(const NewFightData &fightData, int column, int SubstitutionCode) {
	return GetColumnNullBox(fightData, column, std::span(&SubstitutionCode, 1));
}

int NewFightUnitCode::GetColumnNullBox(const NewFightData &fightData, int column,
                                       std::span<const int> SubstitutionCode) {
	if (!IsOnGrid(column, 0, 1)) return 0;
	return int(std::ranges::count_if(fightData.HeroSquareMatrix, [&](const auto &line) {
		return line[column] == 0 || std::ranges::count(SubstitutionCode, line[column]) > 0;
	}));
}

int NewFightUnitCode::GetColumnContinuitiesNullBox(const NewFightData &fightData, int column, int SubstitutionCode) {
	int free = GetColumnNullBox(fightData, column, SubstitutionCode), run = 0;
	if (free == 0) return 0;
	for (const auto &line : fightData.HeroSquareMatrix) {
		if (line[column] == 0 || line[column] == SubstitutionCode)
			run++;
		else if (run > 0)
			break;
	}
	return std::max(run, free - run);
}

bool NewFightUnitCode::ColumnIsHaveOtherUnit(const FightMatrix &SquareMatrix, int column, int TargetCode) {
	// A column off the grid counts as having nobody.
	if (!IsOnGrid(column, 0, 1)) return true;
	return std::ranges::none_of(SquareMatrix,
	                            [&](auto &line) { return line[column] > 0 && line[column] != TargetCode; });
}

int NewFightUnitCode::HaveColumnNumAtFirst(const FightMatrix &SquareMatrix, int column) {
	int count = 0;
	for (int before = 0; before < std::min(column, Columns); before++)
		count += !ColumnIsHaveOtherUnit(SquareMatrix, before, 0);
	return count;
}

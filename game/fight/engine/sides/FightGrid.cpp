/*
 * Converts between boxes and screen points, fits floor pictures to unit sizes, and searches a
 * matrix for the first column that counts. The three searches share FirstColumn and differ in the
 * test that a unit must pass.
 */
#include "game/fight/engine/sides/FightGrid.h"

#include "game/fight/engine/rounds/ThisFight.h"
#include "game/fight/engine/rounds/UnitControl.h"

// Has to rise and hold MaxLine entries, as GetBodyTypeSize takes the first height that fits.
constexpr float FloorWidth = 85, FloorHeights[] = {85, 176, 263, 350};

Vec2 FightGrid::GetPositionByBox(int column, int line) {
	return {UnitStartX - BoxXSize * float(column), UnitStartY - BoxYSize * float(line)};
}

Vec2 FightGrid::GetMonsterPositionByBox(int column, int line) {
	return {MonsterStartX + BoxXSize * float(column), MonsterStartY - BoxYSize * float(line)};
}

Vec2 FightGrid::GetStarPosition(Vec2 Position, Vec2 ImageSize) {
	return {Position.x, Position.y + ImageSize.y / 2 - BoxYSize / 2};
}

// Half a box is added because UnitStartX and UnitStartY are the middle of the first box, not its
// corner. A point exactly on the far edge gets -1 for that coordinate alone. The negated test also
// turns away NaN.
FightGrid::Box FightGrid::GetBoxByPosition(Vec2 Position) {
	float column = (UnitStartX + BoxXSize / 2 - Position.x) / BoxXSize;
	float line = (UnitStartY + BoxYSize / 2 - Position.y) / BoxYSize;
	if (!(column >= 0 && column <= MaxColumn && line >= 0 && line <= MaxLine)) return {};
	return {column < MaxColumn ? int(column) : -1, line < MaxLine ? int(line) : -1};
}

Vec2 FightGrid::GetFloorSize(int Size) {
	return Size >= 1 && Size <= MaxLine ? Vec2{FloorWidth, FloorHeights[Size - 1]} : Vec2{1, 1};
}

// A height of 100 needs 2 lines; above 350 the answer is 0.
int FightGrid::GetBodyTypeSize(Vec2 ImageSize) {
	for (int size = 1; size <= MaxLine; size++)
		if (ImageSize.y <= FloorHeights[size - 1]) return size;
	return 0;
}

std::string FightGrid::GetColorString(int ID) {
	constexpr const char *FromSecond[] = {"#CBE7FF", "#EFCFCC", "#CFF2E7", "#D8C7E5", "#F4E9CB"};
	return ID >= 2 && ID <= 6 ? FromSecond[ID - 2] : "#F8F8F6";
}

bool FightGrid::GetColumIsNull(const FightMatrix &Square, int colum) {
	return NewFightUnitCode::ColumnIsHaveOtherUnit(Square, colum, 0);
}

std::vector<int> FightGrid::GetAllColumn(const FightMatrix &Square) {
	std::vector<int> columns;
	for (int column = 0; column < MaxColumn; column++)
		if (!GetColumIsNull(Square, column)) columns.push_back(column);
	return columns;
}

// Goes column by column, so the lowest column wins whatever the line. Codes of 0 or less are empty
// cells.
template<class Counts> static int FirstColumn(const FightMatrix &matrix, int type, bool allCount, Counts &&counts) {
	for (int column = 0; column < FightGrid::MaxColumn; column++) {
		for (const auto &line : matrix) {
			if (line[column] <= 0) continue;
			if (allCount) return column;
			FightUnit *unit =
			    ThisFight::Data().UnitAt(UnitTypes::IsPlayers(type), column, NewFightUnitCode::IndexOf(line[column]));
			// A code with no unit behind it still counts as occupied.
			if (!unit || counts(*unit)) return column;
		}
	}
	return FightGrid::MaxColumn;
}

// Being at the brink is not enough: more than 1 hit point left keeps the unit in.
static bool IsOutOfTheFight(const FightUnit &unit) { return unit.IsAtTheBrink() && unit.HpLeft() <= 1; }

int FightGrid::GetFirstColumn(const FightMatrix &Square, int UnitType, bool IsSameCamp) {
	return FirstColumn(Square, UnitType, IsSameCamp, [](FightUnit &unit) { return !UnitControl::Hide(unit); });
}

int FightGrid::GetFirstColumn(const FightMatrix &Square, int UnitType, FightUnit &AttTaget, bool IsSameCamp) {
	return FirstColumn(Square, UnitType, IsSameCamp,
	                   [&](FightUnit &unit) { return UnitControl::TargetIsCanBeFind(AttTaget, unit); });
}

int FightGrid::GetEnemyFirstColumn(const FightMatrix &Square, int UnitType, FightUnit &AttTaget) {
	return FirstColumn(Square, UnitType, false, [&](FightUnit &unit) {
		return !IsOutOfTheFight(unit) && UnitControl::TargetIsCanBeFind(AttTaget, unit);
	});
}

/*
 * Builds the monsters' side of a fight from a line-up row and keeps what the line-up gains by
 * being defeated. InitMonsterUnit_2 checks each place of the five lines, creates a unit and its
 * monster record, and builds the matrix last. MonsterGrow writes levels and defeats into the save;
 * the next set-up reads the levels, and GrowthFactors the defeats. Both are stored under the
 * line-up's ID as text.
 */
#include "game/fight/engine/sides/EnemySide.h"

#include "engine/base/Report.h"
#include "engine/base/Texts.h"
#include "game/fight/engine/NewFightUnitCode.h"
#include "game/fight/engine/RowChecks.h"
#include "game/fight/engine/records/NewFightTypeSystem.h"
#include "game/pets/snares/SnaresSystem.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/units/Attributes.h"
#include "game/units/Monster.h"
#include "game/units/MonsterInfo.h"
#include "tables/group_monster_def.h"
#include "tables/group_monster_gather.h"
#include "tables/group_monster_grow.h"

#include <algorithm>
#include <cmath>

namespace {

using Gather = CSV::group_monster_gather;

/// The lists of a row that describe one column, a monster at each place.
struct Line {
	// One index runs through all these lists, so the same slot means the same monster in each. The
	// factors are the exception: they hold for the whole line.
	CSV::Ints monster, level, race, location, color, size, view, skillSet, growth;
	CSV::Floats factors;

	bool Describes(int slot) const {
		// Growth may be shorter, since a missing entry just means no gain.
		return std::ranges::all_of(std::array{level, race, location, color, size, view, skillSet},
		                           [&](CSV::Ints list) { return slot < list.size(); });
	}
};

std::array<Line, NewFightUnitCode::Columns> LinesOf(const Gather &row) {
#define LINE(n)                                                                                                        \
	Line {                                                                                                             \
		row.line_##n##_monster(), row.line_##n##_lv(), row.line_##n##_race(), row.line_##n##_monster_location(),       \
		    row.line_##n##_color(), row.line_##n##_grid(), row.line_##n##_group_attack_vision(),                       \
		    row.line_##n##_monster_feature(), row.growth_##n##_lv(), row.line_##n##_group_attack_para()                \
	}
	return {LINE(1), LINE(2), LINE(3), LINE(4), LINE(5)};
#undef LINE
}

NewFightTypeSystem &Saved() { return *GameInfoData::Me->newFightTypeSystem; }

int CappedLevel(int level, int gain) {
	// Added in 64 bits, so that a large level and gain can't overflow before the cap applies.
	return int(std::clamp<int64_t>(int64_t(level) + gain, INT32_MIN, EnemySide::HighestLevel));
}

int LevelsGained(int gatherID, size_t column, size_t slot) {
	const auto *columns = Saved().MonsterLvDic.Find(AsText(gatherID));
	// Reads without creating anything: a line-up, column or slot that has never grown gives 0.
	return columns && column < columns->size() && slot < (*columns)[column].size() ? (*columns)[column][slot] : 0;
}

std::vector<float> Times(std::vector<float> factors, const std::vector<float> &further) {
	// Multiplies place by place and leaves alone what the second list doesn't reach: {2, 3, 4}
	// times {1.5} is {3, 3, 4}. An empty second list changes nothing.
	for (size_t i = 0; i < std::min(factors.size(), further.size()); i++) factors[i] *= further[i];
	return factors;
}

/// Null when the monster can stand there.
const char *FaultOf(const Line &line, int slot, RowChecks::Column &column) {
	// The order matters: the later checks read lists at this slot, which is only allowed once
	// Describes has agreed.
	if (!line.Describes(slot)) return "lacks values";
	if (!CSV::group_monster_def::Find(line.monster[slot])) return "has no row";
	return column.Place(line.location[slot], line.size[slot]);
}

void AddMonster(NewFightData &fight, const Line &line, int column, int slot, int level,
                const std::vector<float> &factors) {
	// Dereferenced unchecked, so FaultOf must have passed this slot before.
	const auto &kind = *CSV::group_monster_def::Find(line.monster[slot]);
	auto record = Monster::CreateMonster(kind.monster_id(), 0, 1, false, false);
	record->NewFightView = line.view[slot];
	record->NewFightSkillSetID = line.skillSet[slot];
	record->NewFightLv = level;
	record->NewFightResTabID = kind.id();
	record->NewFightAttPara = factors;

	// The first factor scales hit points, and a line without factors counts as 1: 250 with a
	// factor of 1.5 gives 375. The unit starts at full hit points.
	int hp = Truncate(Monster::GetMonsterAttrib(*record, Attributes::Hp) * (factors.empty() ? 1 : factors[0]));
	// UnitIndex is the place that the record takes in MonsterUnitList, so it must be read before
	// the record is added below. Locations count from 1 in the table and from 0 in StartPoint.
	fight.MonsterSquareDic[column].push_back(std::make_shared<FightUnit>(FightUnit{
	    .UnitType = UnitTypes::Monster,
	    .UnitID = kind.monster_id(),
	    .UnitIndex = int(fight.MonsterUnitList.size()),
	    .resTabID = kind.id(),
	    .UnitLv = level,
	    .UnitRace = line.race[slot],
	    .AwakeLv = line.color[slot],
	    .SkillSetID = line.skillSet[slot],
	    .ColumnNum = column,
	    .StartPoint = line.location[slot] - 1,
	    .Size = line.size[slot],
	    .ViewRange = line.view[slot],
	    .MaxHp = hp,
	    .Hp = hp,
	    .AttribPara = line.factors,
	    .NewFightAttPara = factors,
	}));
	fight.MonsterUnitList.push_back(std::move(record));
}

} // namespace

void EnemySide::InitMonsterUnit(NewFightData &fightData, int gatherID) {
	// No further factors, and -1 stands for the levels of the row.
	InitMonsterUnit_2(fightData, gatherID, {}, -1);
}

void EnemySide::InitMonsterUnit_2(NewFightData &fightData, int gatherID, const std::vector<float> &para, int lv) {
	// Cleared before the row is looked up, so an unknown ID leaves an empty side and not the
	// monsters of the last fight.
	fightData.MonsterSquareDic.Clear();
	fightData.MonsterUnitList.clear();
	fightData.MonsterGatherID = gatherID;
	const Gather *row = Gather::Get(gatherID);
	for (int column = 0; row && column < NewFightUnitCode::Columns; column++) {
		const Line line = LinesOf(*row)[column];
		// Line, row and caller multiply: 1.2, 2 and 0.5 give 1.2 in the first place.
		std::vector<float> factors = Times(Times(line.factors, row->group_attack_para()), para);
		RowChecks::Column taken;
		for (int slot = 0; slot < line.monster.size(); slot++) {
			// A 0 marks an empty place and is passed over without a report.
			if (line.monster[slot] == 0) continue;
			// A monster that can't stand there is left out, and the rest of the line is still set
			// up.
			if (const char *fault = FaultOf(line, slot, taken)) {
				ReportOnce(Format("Monster {0} of line {1} in line-up {2} {3}", slot + 1, column + 1, gatherID, fault));
				continue;
			}
			// Gained levels are added to a level given by the caller too: 30 with a gain of 5 is
			// 35.
			int level = CappedLevel(lv != -1 ? lv : line.level[slot], LevelsGained(gatherID, column, slot));
			AddMonster(fightData, line, column, slot, level, factors);
		}
	}
	NewFightUnitCode::InitMonsterMatrix(fightData);
}

void EnemySide::MonsterGrow(int gatherID) {
	const Gather *row = Gather::Find(gatherID);
	if (!row) return;
	int &defeats = Saved().MonsterDeadTimesDic[AsText(gatherID)];
	// Added as a double, so that the count can't overflow an int.
	defeats = Truncate(defeats + 1.0);
	auto &columns = Saved().MonsterLvDic[AsText(gatherID)];
	for (size_t column = 0; const Line &line : LinesOf(*row)) {
		if (columns.size() <= column) columns.emplace_back();
		std::vector<int> &gains = columns[column++];
		// Only ever lengthened, so gains already saved are kept, and new places start at 0: gains
		// {2} with growth {1, 1} become {3, 1}.
		gains.resize(std::max(gains.size(), size_t(line.growth.size())));
		for (int slot = 0; slot < line.growth.size(); slot++) gains[slot] = CappedLevel(gains[slot], line.growth[slot]);
	}
}

int EnemySide::BossGrade(const NewFightData &fightData) {
	const int *challenges =
	    PlayerData::Me->snaresSystem->SnaresExtraChallengeTimesDic.Find(AsText(fightData.GroupMonsterGrowID));
	return challenges ? *challenges : 0;
}

std::array<float, 4> EnemySide::GrowthFactors(const NewFightData &fightData) {
	std::array<float, 4> factors{1, 1, 1, 1};
	// Defeats count only when the fight asks for it, and up to the row's limit: a coefficient of
	// 1.1, a limit of 5 and 7 defeats give 1.1 to the power of 5, about 1.61, in all four factors.
	if (const Gather *row = fightData.IsAddAttribLvPara ? Gather::Find(fightData.MonsterGatherID) : nullptr)
		if (const int *defeats = Saved().MonsterDeadTimesDic.Find(AsText(row->id())))
			factors.fill(float(std::pow(row->group_monster_grow_coefficient(),
			                            std::max(std::min(*defeats, row->group_monster_grow_time()), 0))));

	auto *boss = CSV::group_monster_grow::Find(fightData.GroupMonsterGrowID);
	// A grade set on the fight goes before the saved number of challenges; 0 means that none is
	// set.
	int challenges = fightData.BossGrade != 0 ? fightData.BossGrade : BossGrade(fightData);
	// Also keeps the division below from a maximum of zero.
	if (!boss || boss->grade_max() < 1) return factors;
	// The share of the highest grade, at most 1. It is added to the factors, not multiplied: grade
	// 3 of 10 with a maximum coefficient of 2 adds 0.6. The fourth factor gets nothing from it.
	float grade = float(std::min(challenges, boss->grade_max())) / float(boss->grade_max());
	factors[0] += grade * boss->growth_coefficient1_max();
	factors[1] += grade * boss->growth_coefficient2_max();
	factors[2] += grade * boss->growth_coefficient3_max();
	return factors;
}

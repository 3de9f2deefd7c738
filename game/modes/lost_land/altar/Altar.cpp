/*
 * Raises the altar with offered items and turns its levels into points for attributes. AddAltarExp
 * takes the items and leaves the experience to SpendExp, which buys levels until it runs short or
 * meets a wall, as every tenth level is until purged. Purging pays for the wall and lets kept
 * experience go on. Level, experience and points are one record for all maps, but each map has to
 * unlock the altar before GetAltarAdd gives anything there.
 */
#include "game/modes/lost_land/altar/Altar.h"

#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/app/text/NumFormat.h"
#include "game/modes/lost_land/run/Land.h"
#include "game/ui/Toast.h"
#include "game/world/WorldRecords.h"
#include "tables/lostland_altar.h"
#include "tables/lostland_altar_def.h"

#include <algorithm>

using Rules = CSV::lostland_altar_def;
using Level = CSV::lostland_altar;

namespace {

constexpr int LevelsToWall = 10;

LostLandAltars &Record() { return Land().lostLandAltars; }

/// The place of an attribute among those that take points; -1 for others.
int IndexOf(int attribute) {
	auto *rules = Altar::AltarRules();
	for (int i = 0; rules && i < rules->attribute_type().size(); i++)
		if (rules->attribute_type()[i] == attribute) return i;
	return -1;
}

} // namespace

const Rules *Altar::AltarRules() { return Rules::Find(1); }

const Rules *Altar::AltarHere() {
	// Falls back on the common rules for a map without a row of its own. Only the price of
	// unlocking is taken from here.
	for (const Rules &row : Rules::ms_table)
		if (row.map_id() == Land().MapID) return &row;
	return AltarRules();
}

bool Altar::AltarIsUnlocked() { return WorldRecords::Has(Record().UnLockMapList, Land().MapID); }

int Altar::GetAltarLvUpExp(int level) {
	auto *row = Level::Find(level);
	return row ? row->need_exp() : 0;
}

int Altar::GetAltarLvLimit() { return AltarRules() ? AltarRules()->level_max() : 0; }
bool Altar::AltarIsAtTop() { return Record().Lv >= GetAltarLvLimit(); }

bool Altar::AltarIsAtWall() {
	// At level 10 with no purge, 0 is less than 10 and the wall stands; after one purge 10 is not
	// less than 10, and the way is free up to 20. Level 0 is no wall.
	return Record().Lv % LevelsToWall == 0 && Record().UnLockTimes * LevelsToWall < Record().Lv;
}

int Altar::NextWall() { return (Record().UnLockTimes + 1) * LevelsToWall; }

// Offerings

int Altar::OfferingExp(int type, int id) {
	int exp = 0;
	auto *rules = AltarRules();
	// Stays 0 for an item that the altar does not take, and AddAltarExp then leaves it alone. Of
	// equal entries the last one counts.
	for (int i = 0; rules && i < rules->cost_item_type().size(); i++)
		if (rules->cost_item_type()[i] == type && rules->cost_item_id()[i] == id) exp = rules->exp()[i];
	return exp;
}

/// What it still takes to the highest level.
static int64_t ExpToTheTop() {
	int64_t exp = -Record().Exp;
	for (int level = Record().Lv; level < Altar::GetAltarLvLimit(); level++) exp += Altar::GetAltarLvUpExp(level);
	return std::max<int64_t>(exp, 0);
}

/// It takes no more than it has a use for.
void Altar::AddAltarExp(int type, int id, int count) {
	int64_t each = OfferingExp(type, id);
	if (each < 1) return;
	Cost offering{type, id, count};
	// The least of what was asked for, what is owned and what is of use, rounded up: with 250 to
	// go and 100 for each item, 3 are taken. At the top nothing is missing, so the count is 0 and
	// nothing is paid.
	offering.count = int(std::min<int64_t>({count, offering.Owned(), (ExpToTheTop() + each - 1) / each}));
	if (offering.count < 1 || !Costs{offering}.Pay()) return;
	Record().Exp = NumFormat::Sum(Record().Exp, each * offering.count);
	SpendExp();
}

/// As many levels as the experience pays for. Before a wall it is only kept; at the highest level it is lost.
void Altar::SpendExp() {
	while (!AltarIsAtWall()) {
		int need = GetAltarLvUpExp(Record().Lv);
		// A level without a price ends the loop, which would otherwise never stop.
		if (need < 1 || Record().Exp < need) return;
		Record().Exp -= need;
		if (!AltarIsAtTop()) AltarLvUp();
	}
}

void Altar::TellRise(int before) {
	enum : int { Risen = 1664, RisenSeveral = 17900 };
	int levels = Record().Lv - before;
	if (levels > 0) Toast(levels == 1 ? Word(Risen) : Format(Word(RisenSeveral), levels));
}

void Altar::AltarLvUp() {
	// The level rises first, so the points are those of the level just reached.
	auto *row = Level::Find(++Record().Lv);
	int points = row ? row->skill_point() : 0;
	Record().AltarsPoint += points;
	// The maximum grows along with the free points; the gap between the two is what has been
	// spent, as HasSpentPoints reads it.
	Record().MaxAltarsPoint += points;
}

// Prices

Costs Altar::PurgePrice() {
	auto *row = AltarIsAtWall() && !AltarIsAtTop() ? Level::Find(Record().Lv) : nullptr;
	return row ? Costs::Of(row->clean_item_type(), row->clean_item_id(), row->clean_item_num()) : Costs();
}

bool Altar::Purging() {
	// Paying stands last because it takes the items: a purge refused for another reason costs
	// nothing.
	if (!AltarIsAtWall() || AltarIsAtTop() || !PurgePrice().Pay()) return false;
	Record().UnLockTimes++;
	// The exploration that is on gets its purge as well, not just those to come.
	Land().PurgingTimes++;
	SpendExp();
	return true;
}

int Altar::NeededForWalls(int type, int id) {
	int count = 0;
	// Adds up the walls still standing below the highest level. With one purge done and a limit of
	// 50 these are 20, 30 and 40.
	for (int wall = NextWall(); wall < GetAltarLvLimit(); wall += LevelsToWall)
		if (auto *row = Level::Find(wall))
			for (const Cost &cost : Costs::Of(row->clean_item_type(), row->clean_item_id(), row->clean_item_num()))
				if (cost.type == type && cost.id == id) count += cost.count;
	return count;
}

Costs Altar::ResetPrice() {
	auto *rules = AltarRules();
	return rules ? Costs::Of(rules->reset_item_type(), rules->reset_item_id(), rules->reset_item_num()) : Costs();
}

bool Altar::HasSpentPoints() { return Record().AltarsPoint < Record().MaxAltarsPoint; }

bool Altar::ResetAltarPoint() {
	if (!HasSpentPoints() || !ResetPrice().Pay()) return false;
	// All points come back at once, and the spent ones are wiped with them, or they would count
	// twice.
	Record().AltarsPoint = Record().MaxAltarsPoint;
	Record().AddPointDic.Clear();
	return true;
}

Costs Altar::UnlockPrice() {
	auto *altar = AltarHere();
	return altar ? Costs::Of(altar->unlock_item_type(), altar->unlock_item_id(), altar->unlock_item_num()) : Costs();
}

bool Altar::UnlockAltar() {
	if (AltarIsUnlocked() || !UnlockPrice().Pay()) return false;
	Record().UnLockMapList.push_back(Land().MapID);
	return true;
}

// Points

bool Altar::SpendPoint(int AttribID) {
	if (Record().AltarsPoint < 1) return false;
	Record().AltarsPoint--;
	Record().AddPointDic[AsText(AttribID)]++;
	return true;
}

float Altar::GetAltarAdd(int AttribID) {
	const int *points = Record().AddPointDic.Find(AsText(AttribID));
	int index = IndexOf(AttribID);
	// An attribute with 3 points at 2 each gains 6. A valid index means that the rules exist, so
	// they need no check of their own.
	return points && index >= 0 && AltarIsUnlocked() ? float(*points * AltarRules()->attribute_add()[index]) : 0;
}

int Altar::GetAltarAttributePara(int AttribID) {
	int index = IndexOf(AttribID);
	// Attributes that take no points get 1 here, not 0.
	return index < 0 ? 1 : AltarRules()->attribute_add()[index];
}

bool Altar::ArtifactIsCanEffect(int AttribID) {
	return AltarIsUnlocked() && AltarRules() &&
	       Util::ArrayContain(AltarRules()->attribute_canbe_taken_away(), AttribID);
}

// Shows until the story has been seen, and after that only while the altar of this map is locked
// and its price can be met.
bool Altar::AltarIsShowRedPoint() { return !Record().IsLookPlot || (!AltarIsUnlocked() && UnlockPrice().AreMet()); }

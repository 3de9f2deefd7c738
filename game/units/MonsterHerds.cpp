/*
 * Simulates the animal herds that PlayerData keeps in RaceDic, keyed by their number as text.
 * MonsterGrow runs one round: it adds herds that are absent or due back, lets the animals of the
 * others die or breed by chance, then has MonsterRelation push the herds that each one influences.
 * MonsterReLive does only the adding. An animal counts both in its team and in the herd's Num, and
 * ResetRaceNum rebuilds Num from the teams. An empty herd keeps its DeadTime, from which
 * SecondsUntilBack measures the absence.
 */
#include "game/units/MonsterHerds.h"

#include "engine/base/Random.h"
#include "engine/base/Texts.h"
#include "game/app/GameCDManager.h"
#include "game/app/Util.h"
#include "game/modes/forever_equipment/ArtifactModule.h"
#include "game/modes/handymen/HandyManModule.h"
#include "game/modes/remademap/MapStores.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/shop/FileShopInfo.h"
#include "game/tasks/ActivitiesModule.h"
#include "game/units/RaceInfo.h"
#include "game/world/OpenMap.h"
#include "game/world/WorldBaseInfo.h"
#include "tables/game_para.h"
#include "tables/monster_grow.h"
#include "tables/monster_nameplate.h"

#include <algorithm>
#include <cmath>

/// Null for a herd that was never made.
static RaceInfo *Herd(int id) {
	auto *herd = PlayerData::Me->RaceDic.Find(AsText(id));
	return herd ? herd->get() : nullptr;
}

static int64_t Now() { return PlayerData::GetWorldInfo()->TheWorldTimeLong; }
static void HasDied(RaceInfo &herd) { herd.DeadTime = AsText(Now()); }

/// Things to be gathered that stand among the herds but are none.
static bool IsHerd(const CSV::monster_grow &row) {
	return row.monster_name().find("场景单位") == std::string_view::npos;
}

/// During the festival of beasts they breed and return quicker.
static float FestivalPara() {
	constexpr int Beasts = 4;
	auto *para = ActivitiesModule::GetHappenHolidy() == Beasts ? CSV::game_para::Get(46) : nullptr;
	// Stays above 0, since SecondsUntilBack divides by it.
	return para && para->para() > 0 ? para->para() : 1;
}

double MonsterHerds::SecondsUntilBack(int RaceID) {
	auto *herd = Herd(RaceID);
	if (!herd) return 0;
	double days = GameCDManager::GetMonsterRaceReliveCD(GetRaceMapID(RaceID), RaceID) / FestivalPara();
	// A wait of 2 days at a festival factor of 2 is 86400 seconds; 80000 after the death, 6400 are
	// left. An unreadable DeadTime counts as 0.
	return days * 86400 - double(Now() - ReadInt64(herd->DeadTime).value_or(0));
}

/// Whether a herd that died out has been away long enough.
static bool IsDue(int RaceID) { return MonsterHerds::SecondsUntilBack(RaceID) < 10; }

int MonsterHerds::SeasonIndex() {
	bool isRemade = RemakeMap::MapManager::GetMapType() == RemakeMap::MapType::主线重做;
	// The IDs count from 1 or from 51, so 53 outside the remade map gives index 2.
	return PlayerData::GetWorldInfo()->SeasonID - (isRemade ? 1 : 51);
}

/// The chance out of 10000, which differs by season, that something happens to one animal.
static float ChanceNow(int chance, CSV::Floats seasons, float factor = 1) {
	int season = MonsterHerds::SeasonIndex();
	float share = season >= 0 && season < seasons.size() ? seasons[season] : 0;
	// A chance of 2000 with a season share of 0.5 becomes 3000; a share of -1 stops it, and a
	// season without an entry counts as 0.
	return factor * (share + 1) * float(chance);
}

static bool Happens(int chance, CSV::Floats seasons, float factor = 1) {
	return ChanceNow(chance, seasons, factor) > float(Random::Range(0, 10000));
}

void MonsterHerds::AddRace(int RaceID) {
	auto *row = CSV::monster_grow::Find(RaceID);
	if (!row) return;
	auto herd = std::make_shared<RaceInfo>();
	herd->ID = RaceID;
	herd->Num = row->breed_probability() == 0 ? MonsterMaxNum(RaceID) : row->base_unit_num();
	int teams = std::min(row->monster_team_num(), row->monster_team_max_num().size());
	// A herd that does not breed starts at its most, shared evenly: base 20, most 28 and 3 teams
	// add 2 to each. The rest of 2 is dropped when ResetRaceNum counts the teams.
	int more = teams > 0 ? (herd->Num - row->base_unit_num()) / teams : 0;
	for (int i = 0; i < teams; i++)
		herd->RaceModelList.push_back({.MaxNum = row->monster_team_max_num()[i] + more,
		                               .Num = row->monster_team_include_num()[i] + more,
		                               .x = row->monster_grow_unit_position_x()[i],
		                               .y = row->monster_grow_unit_position_y()[i]});
	HasDied(*herd);
	// Replaces a herd of the same number, so a pointer that Herd gave before may no longer be
	// used. ResetRaceNum needs the entry to be there.
	PlayerData::Me->RaceDic[AsText(RaceID)] = herd;
	ResetRaceNum(RaceID);
}

int MonsterHerds::GetRaceNum(int RaceID) {
	ResetRaceNum(RaceID);
	auto *herd = Herd(RaceID);
	return herd ? herd->Num : 0;
}

int MonsterHerds::MonsterMaxNum(int MonsterID) {
	auto *row = CSV::monster_grow::Find(MonsterID);
	if (!row) return 0;
	constexpr int MoreAnimals = 3;
	float handymen = HandyManModule::GetRaceUpdataPara(GetRaceMapID(MonsterID), MoreAnimals);
	int most = row->max_unit_num() + Truncate(ArtifactModule::GetArtifactAddPara(23, 1, MonsterID, 0)) +
	           Truncate(handymen * float(row->max_unit_num()) / 10000);
	const auto &talents = PlayerData::Me->ThisFileShopInfo->TalentList;
	int fifth = Util::ArrayContain(talents, 101) ? Truncate(float(most) * 0.2f) : 0;
	int tenth = Util::ArrayContain(talents, 105) ? Truncate(float(most) * 0.1f) : 0;
	// Both talents reckon from the same number: 55 gives 55 + 11 + 5 = 71.
	return most + fifth + tenth;
}

int MonsterHerds::GetRaceMapID(int MoansterID) {
	auto *plate = CSV::monster_nameplate::Find(MoansterID);
	return plate ? plate->instance_id() : 0;
}

void MonsterHerds::ResetRaceNum(int RaceID) {
	auto *herd = Herd(RaceID);
	if (!herd) return;
	int most = MonsterMaxNum(RaceID);
	herd->Num = 0;
	for (RaceModelInfo &team : herd->RaceModelList) {
		team.MaxNum = std::min(team.MaxNum, most);
		team.Num = std::clamp(team.Num, 0, most);
		herd->Num += team.Num;
	}
}

void MonsterHerds::ResetMonsterPosition() {
	for (const auto &row : CSV::monster_grow::ms_table) {
		auto *herd = IsHerd(row) ? Herd(row.id()) : nullptr;
		if (!herd) continue;
		if (int(herd->RaceModelList.size()) != row.monster_team_num()) {
			// A team count other than the table's needs new teams, so the herd starts afresh and
			// loses its numbers.
			AddRace(row.id());
			continue;
		}
		for (int i = 0; i < row.monster_team_num(); i++) {
			herd->RaceModelList[i].x = row.monster_grow_unit_position_x()[i];
			herd->RaceModelList[i].y = row.monster_grow_unit_position_y()[i];
		}
	}
}

void MonsterHerds::KillMonster(int RaceID, int RaceModelIndex) {
	auto *herd = Herd(RaceID);
	// The cast turns a negative index into a huge one, which is refused too.
	if (!herd || size_t(RaceModelIndex) >= herd->RaceModelList.size()) return;
	RaceModelInfo &team = herd->RaceModelList[RaceModelIndex];
	team.Num = std::max(team.Num - 1, 0);
	herd->Num--;
	if (herd->Num <= 0) HasDied(*herd);
}

bool MonsterHerds::MonsterDead(int RaceID, RaceModelInfo &rModelInfo) {
	auto *row = CSV::monster_grow::Find(RaceID);
	auto *herd = Herd(RaceID);
	if (!row || !herd) return false;
	// The team must belong to this herd, for both counts fall. A last death is stamped by
	// MonsterGrow after its loop.
	if (Happens(row->die_probability(), row->die_season_para())) {
		rModelInfo.Num--;
		herd->Num--;
		return true;
	}
	if (herd->Num == 0) HasDied(*herd);
	return false;
}

void MonsterHerds::MonsterBreed(int RaceID, RaceModelInfo &rModelInfo) {
	auto *row = CSV::monster_grow::Find(RaceID);
	auto *herd = Herd(RaceID);
	if (!row || !herd) return;
	int most = MonsterMaxNum(RaceID);
	if (row->breed_probability() == 0 && herd->RaceModelList.size() == 1) {
		// What does not breed is always complete.
		RaceModelInfo &all = herd->RaceModelList[0];
		// Only the rise of the limit is added: most 12, MaxNum 10 and Num 7 become MaxNum 12 and
		// Num 9. The herd's Num follows at the next ResetRaceNum.
		int more = std::max(most - all.MaxNum, 0);
		all.MaxNum += more;
		all.Num += more;
	}
	if (!Happens(row->breed_probability(), row->breed_season_para(), FestivalPara())) return;
	rModelInfo.Num++;
	herd->Num++;
	rModelInfo.MaxNum = std::min(std::max(rModelInfo.MaxNum, rModelInfo.Num), most);
}

float MonsterHerds::ExpectedGrowth(int RaceID, int size) {
	auto *row = CSV::monster_grow::Find(RaceID);
	if (!row || row->renew() <= 0) return 0;
	auto share = [](float chance) { return std::clamp(chance / 10000, 0.0f, 1.0f); };
	float deaths = float(size) * share(ChanceNow(row->die_probability(), row->die_season_para()));
	float births =
	    (float(size) - deaths) * share(ChanceNow(row->breed_probability(), row->breed_season_para(), FestivalPara()));
	// Size 100 with shares of 0.1 and 0.2 loses 10, bears 18 from the 90 left and so grows by 8,
	// or by 5 if the most is 105.
	return std::min(births - deaths, float(std::max(MonsterMaxNum(RaceID) - size, 0)));
}

void MonsterHerds::MonsterGrow() {
	for (const auto &row : CSV::monster_grow::ms_table) {
		if (!IsHerd(row)) continue;
		int id = row.id();
		auto *herd = Herd(id);
		if (!herd) {
			AddRace(id);
			continue;
		}
		if (row.renew() <= 0) continue;
		ResetRaceNum(id);
		if (herd->Num < 1) {
			if (herd->MapID == 0) herd->MapID = GetRaceMapID(id);
			if (IsDue(id)) AddRace(id);
			continue;
		}
		int before = herd->Num, most = MonsterMaxNum(id);
		// Each team's size is read once, so newborns wait for the next round, and an animal that
		// died does not breed.
		for (RaceModelInfo &team : herd->RaceModelList)
			for (int animals = team.Num; animals > 0; animals--)
				if (!MonsterDead(id, team) && herd->Num < most) MonsterBreed(id, team);
		ResetRaceNum(id);
		// Works at once on the other herds, so those later in the table grow from the changed
		// numbers.
		MonsterRelation(id, before);
		if (herd->Num == 0) HasDied(*herd);
	}

	OpenMap::Refresh();
}

void MonsterHerds::MonsterRelation(int RaceID, int LastRaceNum) {
	auto *row = CSV::monster_grow::Find(RaceID);
	auto *herd = Herd(RaceID);
	int most = MonsterMaxNum(RaceID);
	if (!row || !herd || most < 1) return;
	for (int i = 0; i < row->influence_unit().size(); i++) {
		int id = row->influence_unit()[i];
		// A herd that is missing gives 0 and is skipped, so Herd(id) below is not null.
		int others = GetRaceNum(id);
		if (others < 1) continue;
		RaceInfo &other = *Herd(id);
		double base = row->base_balance_para()[i], full = double(herd->Num) / most;
		double pressure = std::pow(base, full) - std::pow(base, double(row->balance_para()[i]));
		// There is no pressure where the fullness equals balance_para. Base 4, fullness 1 and
		// balance 0.5 give 4 - 2 = 2; with 50 animals and an influence of -1 that is -100.
		int change = Truncate(pressure * double(int64_t(LastRaceNum) * row->influence_para()[i]));
		// Takes no more than there are, so -100 on a herd of 30 becomes -30. The loop below relies
		// on it to end.
		change = std::clamp(change, -others, std::max(MonsterMaxNum(id) - others, 0));

		// One animal after the other, from team to team.
		auto &teams = other.RaceModelList;
		for (size_t at = 0; change != 0; at = (at + 1) % teams.size()) {
			RaceModelInfo &team = teams[at];
			int one = change > 0 ? 1 : -1;
			if (one < 0 && team.Num < 1) continue;
			team.Num += one;
			team.MaxNum = std::max(team.MaxNum, team.Num);
			other.Num += one;
			change -= one;
		}
		if (other.Num < 1) HasDied(other);
	}
}

void MonsterHerds::MonsterReLive() {
	for (const auto &row : CSV::monster_grow::ms_table) {
		if (!IsHerd(row)) continue;
		auto *herd = Herd(row.id());
		if (!herd) {
			AddRace(row.id());
			continue;
		}
		ResetRaceNum(row.id());
		if (herd->Num > 0) continue;
		herd->MapID = GetRaceMapID(row.id());
		if (row.renew() > 0 && IsDue(row.id())) AddRace(row.id());
	}
}

void MonsterHerds::StrengthenBoss() {
	auto &herds = PlayerData::Me->RaceDic;
	for (const auto &[old, stronger] : FileSaveData::Me->GProperty.functionAccess.BossStrengthDic) {
		auto *found = herds.Find(old);
		if (!found || old == AsText(stronger)) continue;
		// The copy keeps the herd alive while its old entry is erased. A herd already under the
		// stronger number is replaced.
		auto herd = *found;
		herd->ID = stronger;
		herds.Erase(old);
		herds[AsText(stronger)] = herd;
	}
}

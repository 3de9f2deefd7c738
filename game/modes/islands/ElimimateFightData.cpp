/*
 * Holds the state of an island fight from the draw of the camps to the service's verdict.
 * InitElimimateIslanderData sets the island and has to come before Reset, because the hit points
 * that EnterCamp fills depend on the island's multiple. Reset builds the camps, damage then lowers
 * MonsterHps, and once CampIsDead holds, AddCampIndexNum goes on to the next camp. DataReporting
 * saves the report and sends it. Conclude settles island and bounty from the answer, whether it
 * comes directly or later through ConcludeUnheard.
 */
#include "game/modes/islands/ElimimateFightData.h"

#include "engine/base/Texts.h"
#include "game/app/RandomUtil.h"
#include "game/app/text/TimeFormat.h"
#include "game/modes/festivals/IslandAssassin.h"
#include "game/modes/islands/IslandEliminateData.h"
#include "game/modes/islands/IslandRefusals.h"
#include "game/modes/islands/IslandsPlunder.h"
#include "game/net/requests/Payload.h"
#include "game/save/FileSaveData.h"
#include "game/save/TimeSystem.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "tables/island_def.h"
#include "tables/island_triple_monster_camp_def.h"
#include "tables/island_triple_monster_def.h"

#include <algorithm>

namespace IslandsPlunder {

using NetServices::Payload;

// An empty list gives 0 instead of a read outside it.
static int DrawOf(CSV::Ints list) { return list.empty() ? 0 : list[RandomUtil::Range(0, list.size())]; }

// The camps

const CSV::island_triple_monster_def &ElimimateMonsterData::Row() const {
	// Neither row is checked for null: Reset passes on only camps that exist, and AddCamp keeps
	// only monsters that were found. Index is the slot in the camp's row, not the place in the
	// vector.
	auto *camp = CSV::island_triple_monster_camp_def::Get(CampID);
	return *CSV::island_triple_monster_def::Get(camp->monster_slot()[Index]);
}

float ElimimateMonsterData::MonsterSize() const {
	return CSV::island_triple_monster_camp_def::Get(CampID)->monster_body_multiple()[Index];
}

float ElimimateMonsterData::GetMonsterHp() const {
	return CSV::island_triple_monster_camp_def::Get(CampID)->monster_hp_multiple() * float(Row().monster_damage());
}

void ElimimateFightData::Reset(const Json &monsterInfo) {
	StartTime = EndTime = 0;
	DamageStatistics = 0;
	CampIndex = 0;
	elimimateRoundDatas.clear();
	MonsterCamps.clear();
	bounty.clear();
	for (int round = 1; round <= Camps; round++) {
		const Json &chosen = monsterInfo[AsText(round)];
		int campID = chosen["camp"].Int();
		// A round for which monsterInfo names no camp, or one the table lacks, draws from the
		// camps of that round number.
		if (campID == 0 || !CSV::island_triple_monster_camp_def::Get(campID)) {
			std::vector<int> camps;
			for (auto &camp : CSV::island_triple_monster_camp_def::ms_table)
				if (camp.round_number() == round) camps.push_back(camp.id());
			// The round is left out, so MonsterCamps may be shorter than Camps.
			if (camps.empty()) continue;
			campID = camps[size_t(RandomUtil::Range(0, int(camps.size())))];
		}
		AddCamp(campID, chosen["monster_attribute"]);
	}
	EnterCamp();
}

void ElimimateFightData::AddCamp(int campID, const Json &attributes) {
	constexpr int Attributes = 5;
	CSV::Ints slots = CSV::island_triple_monster_camp_def::Get(campID)->monster_slot();
	std::vector<ElimimateMonsterData> camp;
	for (int i = 0; i < std::min(slots.size(), Places); i++) {
		auto *monster = CSV::island_triple_monster_def::Find(slots[i]);
		if (!monster) continue;
		int attribute = monster->monster_attribute();
		// The row decides first, then the given attributes under the monster's id, and only then
		// chance, from 1 to 5.
		if (attribute == 0) attribute = attributes[AsText(monster->id())].Int();
		if (attribute == 0) attribute = RandomUtil::Range(1, Attributes + 1);
		// Keeps i, so gaps remain: if the second of three slots has an unknown monster, the others
		// stand at 0 and 2.
		camp.push_back({campID, i, attribute});
	}
	if (!camp.empty()) MonsterCamps.push_back(std::move(camp));
}

const std::vector<ElimimateMonsterData> &ElimimateFightData::GetCampMonsterData() const {
	// Past the last camp callers get this empty list; it is static because the reference must stay
	// valid after the return.
	static const std::vector<ElimimateMonsterData> none;
	return CampIndex < int(MonsterCamps.size()) ? MonsterCamps[size_t(CampIndex)] : none;
}

int ElimimateFightData::GetCampID() const {
	return GetCampMonsterData().empty() ? 0 : GetCampMonsterData().front().CampID;
}

void ElimimateFightData::EnterCamp() {
	// Places without a monster stay at 0 and so count as dead in CampIsDead.
	MonsterHps = {};
	for (auto &monster : GetCampMonsterData()) MonsterHps[size_t(monster.Index)] = HpOf(monster);
}

bool ElimimateFightData::CampIsDead() const {
	return std::ranges::all_of(MonsterHps, [](int hp) { return hp < 1; });
}

bool ElimimateFightData::AddCampIndexNum() {
	// Also steps past the last camp; then the hit points are all 0 and the answer is false.
	CampIndex++;
	EnterCamp();
	return CampIndex < int(MonsterCamps.size());
}

// Hit points

int ElimimateFightData::HpOf(const ElimimateMonsterData &monster) const {
	const CSV::island_def *row = island ? island->Row() : nullptr;
	// Cut to a whole number for each monster, and the sums below add these, so maximum and
	// remainder start out equal.
	return Truncate((row ? row->island_hp_multiple() : 1) * monster.GetMonsterHp());
}

int ElimimateFightData::MonsterCampMaxHp(int index) const {
	int sum = 0;
	if (index < int(MonsterCamps.size()))
		for (auto &monster : MonsterCamps[size_t(index)]) sum += HpOf(monster);
	return sum;
}

int ElimimateFightData::MonsterMaxHp() const {
	int sum = 0;
	for (int camp = 0; camp < int(MonsterCamps.size()); camp++) sum += MonsterCampMaxHp(camp);
	return sum;
}

int ElimimateFightData::MonsterResidueHp() const {
	int sum = 0;
	// Live values for the present camp and full ones for those ahead: of three camps with 1000
	// each, the second down to 400, 1400 are left of 3000.
	for (int hp : MonsterHps) sum += hp;
	for (int camp = CampIndex + 1; camp < int(MonsterCamps.size()); camp++) sum += MonsterCampMaxHp(camp);
	return sum;
}

float ElimimateFightData::MonsterResidueHpPara() const {
	return float(MonsterResidueHp()) / float(std::max(MonsterMaxHp(), 1));
}

const ElimimateMonsterData *ElimimateFightData::GetMonsterData(int index) const {
	auto &camp = GetCampMonsterData();
	// By Index and not by position, because slots may be missing; a gap gives null.
	auto found = std::ranges::find(camp, index, &ElimimateMonsterData::Index);
	return found == camp.end() ? nullptr : &*found;
}

void ElimimateFightData::DeleteMonsterHp(int index, int Damage) {
	// Counts the full blow, even what exceeds the hit points: 50 against 30 adds 50 and leaves 0.
	DamageStatistics += float(Damage);
	int &hp = MonsterHps.at(size_t(index));
	hp = std::max(0, hp - Damage);
}

// Attacking

float ElimimateFightData::RestraintRelationship(int AttType, int DefendType) {
	constexpr int Attributes = 5;
	constexpr float Factors[Attributes][Attributes] = {
	    {1, 1, 1, 1, 1.3f},          {1.1f, 1, 1.2f, 0.8f, 0.9f}, {1.1f, 0.8f, 1, 1.2f, 0.9f},
	    {1.1f, 1.2f, 0.8f, 1, 0.9f}, {0.7f, 1.1f, 1.1f, 1.1f, 1},
	};
	auto isKnown = [](int type) { return type >= 1 && type <= Attributes; };
	// The attacker picks the row: 2 against 3 gives 1.2, 3 against 2 gives 0.8. An unknown type on
	// either side gives 1.
	return isKnown(AttType) && isKnown(DefendType) ? Factors[AttType - 1][DefendType - 1] : 1;
}

/// The front pair falls first, then the pair behind it, and at last the one in the rear. While both of a pair stand,
/// two companions take the second.
int ElimimateFightData::GetAttTarget(int PetIndex) const {
	auto stands = [this](size_t place) { return MonsterHps[place] > 0; };
	bool takesSecond = PetIndex == 1 || PetIndex == 4;
	// The pairs are places 0 with 2 and 1 with 3; 4 stands in the rear. If 0 is down and 2 stands,
	// every companion takes 2.
	for (int first : {0, 1}) {
		int second = first + 2;
		if (stands(size_t(first))) return takesSecond && stands(size_t(second)) ? second : first;
		if (stands(size_t(second))) return second;
	}
	// 0 is also the answer when none stands, so only CampIsDead tells whether the camp is beaten.
	return stands(4) ? 4 : 0;
}

// The boards

int ElimimateFightData::GetElimimateLevelID() const {
	constexpr int LastOfFirst = 3;
	const CSV::island_def *row = island ? island->Row() : nullptr;
	if (!row) return 0;
	// Camps 0 to 3 draw from the first list, later ones from the second. Another call may draw
	// another level, so the caller has to keep the id for GetElimimateLimitTime.
	return DrawOf(CampIndex <= LastOfFirst ? row->island_triple_level1() : row->island_triple_level2());
}

int ElimimateFightData::GetElimimateLimitTime(int levelID) const {
	constexpr int Unknown = 30;
	const CSV::island_def *row = island ? island->Row() : nullptr;
	if (!row) return Unknown;
	std::vector<int> levels(row->island_triple_level1().begin(), row->island_triple_level1().end());
	levels.insert(levels.end(), row->island_triple_level2().begin(), row->island_triple_level2().end());
	// The times run along both lists put together: with three levels in the first, the second's
	// first level has time number 3, counted from 0. An unknown level or a list of times too short
	// gives 30.
	auto place = std::ranges::find(levels, levelID) - levels.begin();
	return place < std::min<long>(long(levels.size()), row->island_round_time().size())
	           ? row->island_round_time()[int(place)]
	           : Unknown;
}

// The holder

void ElimimateFightData::InitElimimateIslanderData(std::shared_ptr<Island> fought) {
	island = std::move(fought);
	auto &holder = elimimateIslanderData;
	holder = {};
	bool isFoughtFor =
	    island->occupyingUserID != Island::Nobody && AsText(island->occupyingUserID) != FileSaveData::UserID();
	holder.IsHaveIslander = island->plunderUserID != Island::Nobody || isFoughtFor;
	// The holder was emptied above, so nothing of an earlier island remains.
	if (!holder.IsHaveIslander) return;
	holder.HeadPortraitID = island->plunderHead["head"].Int();
	holder.HeadbandID = island->plunderHead["headRing"].Int();
	holder.IslanderName = island->plunderNickname;
	holder.Time = std::max(island->combat, 0);
	Json pets = Payload::Unquoted(island->stageData["petIDs"]),
	     rounds = Payload::Unquoted(island->stageData["RoundMonsterHp"]);
	for (const Json &pet : pets.Elements()) holder.LineUpPets.push_back(pet.Int());
	for (const Json &part : rounds.Elements()) holder.elimimateRoundDatas.push_back(part.Float());
}

void ElimimateFightData::InitElimimateIslanderData_2(const Json &json) {
	auto &holder = elimimateIslanderData;
	// Changes only who the holder is; his time, pets and rounds stay as InitElimimateIslanderData
	// read them.
	holder.IsHaveIslander = json["userID"].Int() > 0;
	if (!holder.IsHaveIslander) return;
	if (json["head"].IsObject()) {
		holder.HeadPortraitID = json["head"]["head"].Int();
		holder.HeadbandID = json["head"]["headRing"].Int();
	}
	holder.IslanderName = json["nickname"].AsText();
}

// The report

void ElimimateFightData::DataReporting(Judged judged) {
	Json rounds = Json::Array(), pets = Json::Array();
	for (auto &round : elimimateRoundDatas) rounds.Add(round.MonsterResidueHpPara);
	for (int pet : IslandEliminateData::Instance->Lineup) pets.Add(pet);
	Json run = Json::Object()
	               .Set("PassUseTime", float(EndTime - StartTime))
	               .Set("DamageStatistics", DamageStatistics)
	               .Set("RoundMonsterHp", rounds)
	               .Set("petIDs", pets);
	auto answered = [judged = std::move(judged), island = island](const Json &answer) {
		bool isHeard = Refusals::IsJudged(answer);
		// Without a judgement the island keeps waiting and the stored report remains.
		island->isAwaited = !isHeard;
		if (isHeard) IslandsPlunder::Instance->unheardReport.clear();
		judged(isHeard ? Instance->Conclude(answer) : Verdict::Unheard, answer);
	};
	island->isAwaited = true;
	IslandsPlunder::Instance->bountyIsland = island->id;
	IslandsPlunder::Instance->bountyResult = 1;
	IslandsPlunder::Instance->unheardReport =
	    Json::Object()
	        .Set("islandID", island->id)
	        .Set("totalTime", TotalTime())
	        .Set("stageData", run)
	        .Set("date", int64_t(TimeFormat::GetNowSecondsTime()) - TimeSystem::ZoneAhead)
	        .Write();
	PurchaseDropModule::SaveNow(); // a kill before the answer costs neither the island nor its bounty
	IslandsPlunder::Instance->ReportThreeConsumerIslandChallengeResult(island->id, TotalTime(), run, answered);
}

// Thousandths of the unit of StartTime and EndTime, cut to a whole number: 12.5 gives 12500.
int ElimimateFightData::TotalTime() const { return Truncate((EndTime - StartTime) * 1000); }

void ElimimateFightData::ConcludeUnheard(int islandID, const Json &answer) {
	island = std::make_shared<Island>(Island{.id = islandID});
	// The ampersand belongs to the first name only: waiting is a copy, taken before Conclude sets
	// bountyIsland to 0.
	int &bountyIsland = IslandsPlunder::Instance->bountyIsland, waiting = bountyIsland;
	if (Conclude(answer) == Verdict::Refused) bountyIsland = waiting; // the service had heard of it before
	IslandAssassin::IslandAssassin::ShowBounty(std::exchange(bounty, {}));
}

void ElimimateFightData::GiveUpReport() {
	island->isAwaited = false;
	IslandsPlunder::Instance->unheardReport.clear();
	IslandsPlunder::GiveUpTiles(island->id, TotalTime());
}

ElimimateFightData::Verdict ElimimateFightData::Conclude(const Json &answer) {
	struct Case {
		int code;
		bool isForQueue, isWon;
	};
	constexpr int FromHolder = 30000;
	constexpr Case Cases[] = {{20000, false, true}, {FromHolder, false, true}, {40000, true, true},
	                          {17736, true, false}, {17746, false, false},     {17747, false, false}};
	auto &plunder = *IslandsPlunder::Instance;
	plunder.bountyIsland = 0; // its settlement gives it
	plunder.Take(*island, answer);
	Json holder = Payload::Unquoted(Payload::Unquoted(answer["island"])["originPlunderInfo"]);
	InitElimimateIslanderData_2(holder);
	auto found = std::ranges::find(Cases, answer["code"].Int(), &Case::code);
	// A code outside the table settles nothing: no bounty is given and the plunder is not
	// concluded.
	if (found == std::end(Cases)) return Verdict::Refused;
	if (found->isForQueue) elimimateIslanderData = {}; // a place there beats nobody: he stays
	GiveBounty(found->isWon);
	plunder.Conclude(*island, {
	                              .isForQueue = found->isForQueue,
	                              .isWon = found->isWon,
	                              .harvest = found->code == FromHolder ? answer["harvest"].Int() : 0,
	                              .date = answer["time"],
	                              .holder = holder["userID"].Int(),
	                              .holderName = holder["nickname"].AsText(),
	                          });
	return found->isWon ? Verdict::Won : Verdict::Lost;
}

void ElimimateFightData::GiveBounty(bool isWon) {
	using IslandAssassin::IslandAssassin;
	// Kept in the field until it is shown; ConcludeUnheard takes it out as it shows it, so the
	// same bounty is not shown again.
	bounty = IslandAssassin::GiveBounty(IslandAssassin::BountyOrderDropType::群岛, isWon ? 1 : 2);
}

} // namespace IslandsPlunder

#pragma once

#include "engine/base/Json.h"
#include "game/app/Singleton.h"
#include "game/items/PropInfo.h"

#include <array>
#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace CSV {
class island_triple_monster_def;
}

namespace IslandsPlunder {

class Island;

/// A monster of a camp.
struct ElimimateMonsterData {
	int CampID = 0;
	int Index = 0; ///< its place in the camp
	int AttribType = 0;

	const CSV::island_triple_monster_def &Row() const;
	float MonsterSize() const; ///< of its picture
	float GetMonsterHp() const;
};

/// How a round of the player has left the monsters.
struct ElimimateRoundData {
	int CampID = 0, CampIndex = 0;  ///< when it began
	float MonsterResidueHpPara = 0; ///< what stands of all camps, of 1
};

/// Who holds the island, and how he took it.
struct ElimimateIslanderData {
	bool IsHaveIslander = false;
	std::string IslanderName;
	int HeadPortraitID = 0, HeadbandID = 0;
	int Time = 0; ///< that he took for it, in milliseconds; 0 when not known
	std::vector<int> LineUpPets;
	std::vector<float> elimimateRoundDatas; ///< what stood after each of his rounds
};

/// One tile challenge for an island of the special waters: its camps of monsters, one behind the other, and how far the
/// player is with them.
class ElimimateFightData : public Singleton_Normal<ElimimateFightData> {
public:
	static constexpr int Camps = 5, Places = 5;

	double StartTime = 0, EndTime = 0; ///< of the run, in game time without the pauses
	float DamageStatistics = 0;        ///< all that the companions have dealt
	ElimimateIslanderData elimimateIslanderData;
	std::vector<ElimimateRoundData> elimimateRoundDatas;
	std::vector<std::vector<ElimimateMonsterData>> MonsterCamps;
	int CampIndex = 0;
	std::array<int, Places> MonsterHps{}; ///< of the present camp; 0 where nobody stands
	std::shared_ptr<Island> island;

	int TotalTime() const; ///< of the run, in milliseconds; none before its end

	/// Remembers the island, and who holds it.
	void InitElimimateIslanderData(std::shared_ptr<Island> island);
	/// The holder as the answer to a report names him; null for nobody.
	void InitElimimateIslanderData_2(const Json &holder);

	/// Begins a run against the camps that the service has chosen. One that no table knows is drawn anew.
	void Reset(const Json &monsterInfo);

	/// The present camp; empty when all are beaten.
	const std::vector<ElimimateMonsterData> &GetCampMonsterData() const;
	int GetCampID() const;
	bool CampIsDead() const;
	/// The next camp takes its place; false when there is none.
	bool AddCampIndexNum();

	int HpOf(const ElimimateMonsterData &monster) const;
	int MonsterMaxHp() const; ///< of all camps
	int MonsterCampMaxHp(int index) const;
	int MonsterResidueHp() const;       ///< what still stands
	float MonsterResidueHpPara() const; ///< the same, of 1
	/// Null for an empty place.
	const ElimimateMonsterData *GetMonsterData(int index) const;
	void DeleteMonsterHp(int index, int Damage);

	/// How much harder an attribute hits another.
	static float RestraintRelationship(int AttType, int DefendType);
	/// Whom the companion at that place attacks.
	int GetAttTarget(int PetIndex) const;

	/// The board of the next round, and its seconds.
	int GetElimimateLevelID() const;
	int GetElimimateLimitTime(int levelID) const;

	/// How the service has judged a run.
	enum class Verdict { Unheard, Refused, Lost, Won };
	using Judged = std::function<void(Verdict verdict, const Json &answer)>;
	/// Tells the service of the finished run, and gives the player what follows from its answer. While nothing is heard
	/// it may be sent again: it counts once.
	void DataReporting(Judged judged);
	/// One that nobody has answered is not sent again.
	void GiveUpReport();
	/// The service has judged a run that a killed game had left unheard.
	void ConcludeUnheard(int islandID, const Json &answer);
	/// What a run has brought besides, until somebody shows it.
	Records<PropInfo> bounty;
	void GiveBounty(bool isWon);

private:
	void EnterCamp();
	void AddCamp(int campID, const Json &attributes);
	Verdict Conclude(const Json &answer);
};

} // namespace IslandsPlunder

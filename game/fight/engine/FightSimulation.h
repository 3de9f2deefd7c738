#pragma once

#include "engine/base/Json.h"
#include "engine/scene/Task.h"
#include "game/fight/engine/records/FightProgress.h"
#include "game/fight/engine/rounds/Dice.h"
#include "game/fight/engine/rounds/FightStatistics.h"

#include <functional>

/// Works out a whole formation fight before anything of it is shown, and leaves its course for a replay. It needs no
/// screen, and the same sides with the same seed always fight the same fight.
///
///     FightSimulation fight(data, NewFightType::裂缝);
///     fight.Run();                              // or, in a screen: Run(fight.PreloadFightProgress());
///     if (fight.FightResult == FightSimulation::Won) fight.MonsterGrow();
class FightSimulation : public FightProgress, public FightStatistics {
public:
	static constexpr int MostRounds = 30;

	/// Makes the built sides ready and publishes them as the present fight. In the campaign the player's units begin
	/// unhurt, elsewhere with their Hp; the enemy's keep their Damage. `lv` is the layer or event within the mode.
	FightSimulation(std::shared_ptr<NewFightData> data, NewFightType type, int lv = 0, int otherPara = 0,
	                uint64_t seed = DrawSeed());
	FightSimulation(const FightSimulation &) = delete;
	static uint64_t DrawSeed();

	const NewFightType fightType;
	const int FightLayerID;
	const int otherPara; ///< for the report of the result
	/// The round that comes next; at the end the one that decided the fight, or 31 when none did.
	int RoundNum = 1;
	bool IsLoadEnd = false;
	/// What the game service has answered to the report; null until then.
	Shared<Json> ResultCallBackData;
	/// Called after each turn of a unit, for whoever watches a simulation.
	std::function<void()> afterTurn;

	/// The whole fight at once.
	void Run();
	/// The same with the set-up and round 1 at once, and then a round in each frame. The simulation must outlive it.
	Task PreloadFightProgress();
	/// Their steps. Setting up again, after the enemy's side was rebuilt, begins the next fight of a run.
	void SetUp();
	void RunRound();

	/// Done by the constructor, and again for the next fight of a run: clears what the last one has left on the units,
	/// notes the attributes with which each begins, and sets the enemy's shown hit points.
	void MakeReady();
	/// Before the replay, so that screens show attributes without what totems took later.
	void ClearPreFightData();
	/// After a win: the beaten line-up grows stronger.
	void MonsterGrow();

	/// What a mode does with the result of each fight of its type, as soon as that is known. `name` is the type's in the
	/// analytics of bounties; null where none is to be had. A mode says so in a file of its own:
	/// `static const FightSimulation::Report report(…);`
	struct Report {
		Report(NewFightType type, const char *name, void (*send)(FightSimulation &fight));
	};
	/// Whether its mode does so. Then the result counts, however little of the fight is watched.
	bool IsReported() const;

private:
	friend class ThisFight;

	void ClearUnits();
	void InitialAttrib();
	void SetMonsterStartHp();
	void BeginRound();
	void TakeTurns();
	void TakeTurn(const OrderEntry &entry);
	void Attack(FightUnit &attacker, const FightUnits &targets, int strike);
	void TriggerSkillInjured(float BaseDamage);
	void EndRound();
	void Finish();
	void ReportChallengeResult();

	void Add(std::shared_ptr<FightRecord> record);
	void NoteHitPoints(FightRecord &record);
	void AddInjuredUnit(FightUnit &unit, int injury);
	/// Sets the result when a side has nobody left, the player's first. At the start of a round, those at the brink are
	/// nobody either.
	void Decide(bool atRoundStart);

	Dice dice;
	OrderedMap<int, int> hitPoints; ///< keeps its room, so that the map of each record is made in one piece
};

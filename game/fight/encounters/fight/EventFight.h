#pragma once

#include "engine/base/Global.h"
#include "engine/base/Signal.h"
#include "game/fight/encounters/Encounter.h"
#include "game/fight/encounters/FightType.h"
#include "game/fight/encounters/fight/FightSkills.h"
#include "game/fight/encounters/fight/Fighters.h"

#include <functional>

/// What a fight on a map is begun with.
struct FightRequest {
	int eventID = 0;
	std::shared_ptr<MonsterInfo> monster;
	bool isOfCrypt = false, isResource = false;
	int times = 1; ///< one after the other, from the monster's team
	FightType type = FightType::其他;
	int dropID = 0;                 ///< of a task's fight
	std::function<void(int)> onWon; ///< gets 1
};

/// A fight on a map from its first round to its end, and the next of its series. Hero, pet and monster take turns until
/// one side is down or the rounds are used up. It needs no screen:
///
///     EventFight fight(stage);
///     if (fight.Prepare(request)) Run(fight.Run());
class EventFight : public Encounter {
public:
	explicit EventFight(EventStage &stage) : Encounter(stage) {}

	Fighters units{Minfo};
	FightSkills skills{*this};
	FightType ThisFightType = FightType::其他;
	bool MonsterIsCryptMonster = false, MonsterIsResourceMonster = false;
	int FightDrop = 0;
	std::function<void(int)> FightFinishCallBack;
	int RoundNum = 0, MaxRound = 0;
	double HeroOldHp = 0; ///< before the first fight; some kinds give it back
	bool IsLost = false;

	/// One fight is over, won or lost, and all that follows from it has been done. Running away ends none.
	static Global<Signal<FightType, bool>> ended;

	/// False, with a line in the log and nothing changed, when a row that it needs is missing.
	bool Prepare(const FightRequest &request);
	/// Tells tasks and reports of a fight that begins.
	void ReportBeginning() const;
	/// Fights until the series is over.
	Task Run();
	/// Another series, against the same team.
	Task RunAgain(int times);

	bool PetIsCanFight() const;
	/// There is one, it is fed and it may fight; it may lie on the ground.
	bool IsPetPresent() const { return PetIsCanFight() && units.HasFedPet(); }
	bool CanRunAway() const;
	bool IsBoss(int id) const;
	/// Gives him the health with which he came.
	void RestoreHero();

	/// What artifacts, the home and permanent equipment give a unit, in all but the plain kind of fight.
	enum class Bonus { Damage = 1, Recovery = 2, Armour = 3 };
	float BonusOf(int unit, Bonus bonus) const;

private:
	void RefreshPet();
	void NextMonster();
	Task Rounds();
	bool Settle();
	void End(bool isWon);
};

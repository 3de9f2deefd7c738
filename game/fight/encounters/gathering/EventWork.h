#pragma once

#include "game/fight/encounters/Encounter.h"

/// Felling, digging, reaping and picking up, so many times in a row: stroke after stroke until the target is used up,
/// the tool breaks or what hits back has won. Like a fight it needs no screen.
class EventWork : public Encounter {
public:
	static constexpr int MostWork = 150;   ///< a target's health beyond this does not count
	static constexpr int LeastStroke = 10; ///< however clumsy the hero is

	explicit EventWork(EventStage &stage) : Encounter(stage) {}

	enum class Result { None, Success, Failure } FightResults = Result::None;

	/// False, with a line in the log, when the event or its target has no row.
	bool Prepare(int eventID, std::shared_ptr<MonsterInfo> target);
	Task Run(int times);

	/// Whether the hero has in his hand what this work takes.
	bool HasTool() const;
	/// While the tutorial shows its first find, nothing is taken or given until the player touches it.
	void PayWhatWasHeldBack();
	/// Lists all that the run has brought, if it had more than one success.
	void ShowDropRecord();

private:
	Task WorkOnOne();
	Task Stroke(int unit);
	void Hit(int unit);
	Task WearTool();
	void WearSmock();

	void FightWin();
	void FightFail();
	void FightInterrupt(int why); ///< a text
	void End();
	Spoils RollSpoils() const;
	void Pay();
	void AddToSummary();

	int successes = 0;              ///< since the last summary
	Records<PropInfo> DropPropInfo; ///< and what they brought
};

#pragma once

#include "engine/scene/Task.h"
#include "game/fight/encounters/fight/FightSkills.h"
#include "game/fight/encounters/rules/Exchange.h"

class EventStage;

/// One turn of a fight, played out: the attacker goes in and strikes, blows go to and fro, he goes back. The dice have
/// fallen before it begins, but each blow does its damage only when it lands.
class FightAction {
public:
	FightAction(EventFight &fight, const Exchange &exchange);

	Task Play();
	/// Somebody fell and gets up again, so the fight is not decided after it.
	bool IsReLive = false;

private:
	Task Blows();
	Task Attack();
	Task StrikeBack(Blow blow);
	Task SecondHit();
	Task Chase();
	Task GoBack();

	void Land(int target, const Blow &blow, const std::string &line);
	std::string DamageLine() const;
	void AddExtras();
	void TryRevival(int target, int by);
	void ShowIfFallen(int unit) const;
	bool MustChase() const;
	void Recover();
	std::string StatusLine() const;
	void PayForIt();

	EventFight &fight;
	Fighters &units;
	EventStage &stage;
	Exchange exchange;
	int attacker, defender; ///< after a chase the hero is the defender
	PassiveSkill immunity;
	std::vector<FightSkills::Extra> extras;
	int ArtifactDamage = 0;
};

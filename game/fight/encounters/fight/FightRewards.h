#pragma once

#include "game/fight/encounters/rules/Spoils.h"

#include <vector>

class EventFight;
struct FightRequest;

/// What a fight on a map pays. Each kind of fight takes it from a table of its own.
class FightRewards {
public:
	explicit FightRewards(EventFight &fight) : fight(fight) {}

	/// Whether the rows are there from which such a fight would pay. Logs what is missing.
	static bool HasSource(const FightRequest &request);

	/// Rolls, shows and gives what was won. The factor comes from the event's level.
	void InitReward(float RewardNumPara);
	/// A resource monster that was beaten before leaves something even when it wins.
	void FailReward();

private:
	std::optional<Spoils> FixedRewards() const;
	std::vector<int> DropIDs();
	std::vector<int> OfLostLandEvent();
	std::vector<int> OfLostLandCamp();
	int OfMonster();
	void RecordProgress() const;
	Spoils Roll(const std::vector<int> &dropIDs, float RewardNumPara) const;
	float FactorOf(const PropInfo &item) const;
	void Pay(Spoils spoils, bool inBox = true);

	EventFight &fight;
	DropFactors factors;
};

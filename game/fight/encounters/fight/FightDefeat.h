#pragma once

class EventFight;

/// All that follows from losing a fight on a map, with the hero down or the rounds used up. In many kinds of fight he
/// gets up unharmed.
class FightDefeat {
public:
	explicit FightDefeat(EventFight &fight) : fight(fight) {}

	void FightFail();
	/// The player leaves the screen after it.
	void Leave() const;

private:
	bool IsSparedByFogShape() const;
	void ReportBoss() const;
	void ApplyToFeature() const;

	EventFight &fight;
};

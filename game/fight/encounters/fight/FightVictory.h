#pragma once

class EventFight;

/// All that follows from winning a fight on a map: for the herd, the bag, the feature that the fight belongs to, and
/// the story. It also decides whether the series goes on.
class FightVictory {
public:
	explicit FightVictory(EventFight &fight) : fight(fight) {}

	void FightWin();
	/// The player leaves the screen after it.
	void Leave() const;

private:
	float RaiseEventLevel() const;
	void EventExtraDrop() const;
	void ApplyToFeature() const;
	void GoOnWithSeries() const;
	void EndSingleFight() const;
	void RecordFirstKillOfBoss() const;
	void ShowBossAftermath() const;
	void Report() const;
	static void HearTortoise();

	EventFight &fight;
};

#pragma once

#include "engine/scene/Task.h"

#include <string>

class Spoils;

/// What a unit's picture is doing.
enum class FightState : int {
	None,
	GoToFightPosition, ///< and attacks there
	Att,
	GoToStartPostion,
	BeInjure,
	OtherEventHeroAtt, ///< a stroke with the tool
	OtherEventMonsterAtt,
	Miss,
	ChaseAtt, ///< on to the hero, and attacks there
};

/// Where a fight or a piece of work is shown. This one shows nothing and takes no time, so that a whole event runs
/// without a screen; the screens put their pictures in its place. Units are those of EventUnit.
class EventStage {
public:
	virtual ~EventStage() = default;

	/// Game time; 0 is one frame.
	virtual Task Wait(float seconds) { co_return; }
	virtual Task Act(int unit, FightState action, int target) { co_return; }

	/// There is a new opponent.
	virtual void ShowOpponent() {}
	/// Gear, counts or what can be done next have changed.
	virtual void ShowState() {}
	virtual void Tell(const std::string &line) {}
	/// Lists the first few of them, which then need no toast.
	static constexpr size_t ListedSpoils = 5;
	virtual void ShowSpoils(const Spoils &spoils) {}
	/// A use has cost no durability.
	virtual void ShowSpared() {}

	/// A text over a unit. Behind a bar there may be the id of the skill that it is about.
	virtual void Float(int unit, const std::string &text) {}
	virtual void ShowHurt(int unit) {}
	virtual void ShowFallen(int unit) {}
	virtual void ShowSkill(int target, int skillID) {}
	virtual void ShowRevival(int unit, int skillID) {}
};

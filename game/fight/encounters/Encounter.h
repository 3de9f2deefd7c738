#pragma once

#include "game/fight/encounters/EventStage.h"
#include "game/fight/encounters/rules/Spoils.h"

#include <memory>

struct MonsterInfo;
struct RaceModelInfo;

/// What fights and work on a map have in common: an event, an opponent that may be one of a herd's team, and a run of
/// so many of them, one after the other.
class Encounter {
public:
	explicit Encounter(EventStage &stage) : stage(stage) {}
	Encounter(const Encounter &) = delete;

	EventStage &stage;
	int NowEventID = 0; ///< 0 for none
	std::shared_ptr<MonsterInfo> Minfo;
	bool IsFight = false;             ///< the run goes on
	int FightTimes = 1, MaxTimes = 1; ///< still to do, this one included; and in all
	Spoils DropInfoList;              ///< of the whole run
	/// How the hero stands at some moment.
	struct Standing {
		double health = 0;
		float blow = 0; ///< what one of the opponent usually takes from him, as he is dressed
	};
	Standing before;  ///< when he began with the present one
	int heldBack = 0; ///< successes that the herd will only know of once the tutorial goes on

	/// Null for none.
	const CSV::instance_event_def *Event() const;
	int Kind() const; ///< see EventKind
	bool IsOfHerd() const;
	/// Null when the opponent belongs to no herd.
	RaceModelInfo *Team() const { return TeamOf(*Minfo); }
	static RaceModelInfo *TeamOf(const MonsterInfo &monster);
	int LeftInTeam() const; ///< 0 without one
	bool HasMoreInTeam() const { return LeftInTeam() > 0; }

	/// One of a unit's lines for that moment (see EventActionDesc).
	std::string LineOf(int unit, int moment, bool isHeroInIt = true) const;

	Standing HowHeStands() const;
	/// Whether as much again as since then could kill him, now that he may be dressed worse.
	bool IsTooMuchSince(const Standing &then) const;
	/// Whether a run should end because its next one could kill him. Then the log says so.
	bool IsTooMuchForHim() const;

	/// Takes health, and leaves a wound in proportion.
	static void HurtHero(int damage);
	static int WoundOf(int damage);
	/// The herd has one less, and the scene is a step nearer to being passed.
	void TakeFromHerd() const;
	/// Counts a success among those of its kind.
	void CountSuccess() const;
	/// Notes for the death screen who it was.
	void RecordKiller() const;
	/// Reports the scene and the target, with that ending behind its name.
	void ReportEvent(std::string_view ending) const;
};

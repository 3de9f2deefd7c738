#pragma once

#include "game/save/Saved.h"

#include <memory>

struct AcquisitionEventRecords;
struct MonsterInfo;

/// How many of an event's herd are to be taken without the player's hand, and the taking itself. It wears out what lies
/// in the backpack, never what the hero wears.
struct AutomaticAcquisitionEventData {
	int EventID = 0, MapID = 0;
	int Num = 0, LastNum = 0; ///< for the next run, and of the last one
	SAVED(EventID, MapID, Num, LastNum)

	void Init(int eventID) { EventID = eventID; }
	/// Takes `Num`, or as many as can be taken.
	AcquisitionEventRecords AutomaticAcquisition() const;
	/// Takes so many of one team, and shows a report of its own.
	void AutomaticAcquisition(int count, int Index) const;

	/// See EventKind; 0 for an event without a row.
	int Kind() const;
	/// The type of tool that the event takes; 0 for none.
	int GetEventEquipType() const;
	/// The durability that so many would cost, about.
	int GetUseEquipDurabilityByTimes(int count) const;
	int GetUseEquipDurability() const { return GetUseEquipDurabilityByTimes(Num); }
	int GetRaceNum() const;

private:
	/// One of that team. False when it could not be taken; the records then say why.
	bool TakeOne(AcquisitionEventRecords &Records, int team) const;
	void Fight(AcquisitionEventRecords &Records) const;
	bool Acquisition(AcquisitionEventRecords &Records, MonsterInfo &Minfo) const;
	void EventDrop(AcquisitionEventRecords &Records) const;
	void EventExtraDrop() const;

	int TargetID() const;
	int RaceID() const;
	int SizeOfTeam(int team) const; ///< -1 beyond the last
	int RoundsOfBestWin() const;
	int WearOfFight() const; ///< of what lies in the bag now
	int HeroEventDamage(int propID) const;
};

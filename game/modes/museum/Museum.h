#pragma once

#include "game/app/NotYet.h"
#include "game/save/InSlot.h"
#include "game/save/Saved.h"

struct Pet;

namespace Museum {

/// Things for the museum that the player owns and has not placed.
struct MuseumProp {
	int ID = 0, Type = 0, Num = 0; ///< the types 407 to 410 of items

	SAVED(ID, Type, Num)
};

/// The player's museum.
class Museum : public InSlot<Museum> {
public:
	/// What its flags add to an attribute of the hero (objectType 1) or the pets (2).
	int GetFlagAttribute(int objectType, int attributeID) { return NotYet(0); }
	/// The share that they add to it: 0.1 for 10 percent.
	float GetFlagAttributePercent(int objectType, int attributeID) { return NotYet(0); }

	/// Lets the player in.
	void OpenMuseumPanel();

	void MakeDecoration(int id, int count) { AddProp(407, id, count); }
	void UnlockElement(int id, int count) { AddProp(408, id, count); }
	void UnlockElementPet(int id, int count) { AddProp(409, id, count); }
	void DropFlagPattern(int id, int count) { AddProp(410, id, count); }
	int GetPropCount(int type, int ID) const;
	/// False when there were too few; those are gone then.
	bool DeletePropCount(int type, int ID, int count);

	/// Whether today's gift for signing in waits.
	bool IsShowRedPoint() const { return NotYet(false); }
	/// A pet that goes into the warehouse leaves the museum's formations.
	void PetPutInWarehouse(Pet &pet) { NotYet(); }
	/// Lets the time of its flags go on.
	void OnUpdateFlag() { NotYet(); }

private:
	void AddProp(int type, int id, int count);
};

}

#pragma once

#include "game/items/PropInfo.h"
#include "game/units/Pet.h"

/// What the player carries on an expedition. Equipment has an entry for each piece; other items have one for each kind.
/// It takes whatever it is given: the screens see to it that nobody carries too much.
struct OutBackpack {
	bool PetIsPort = false; ///< the pets have been arranged for fights
	Records<PropInfo> propList;
	Records<PropInfo> rewardPropList;  ///< gathered in this run; weighs nothing
	Records<PropInfo> offeredPropList; ///< lies before the player, until he has taken it or left it
	Records<Pet> petList;

	int weight = 200; ///< what the player alone can carry

	SAVED(PetIsPort, propList, rewardPropList, offeredPropList, petList)

	/// What can be carried, with the pets' help, and what is.
	float GetLoadWeight() const;
	float GetPropWeight() const;
	/// How many of a kind still fit in.
	int GetRoomFor(int type, int id) const;
	/// Whether it can be that much heavier. A bag that gets no heavier is never too heavy.
	bool CanCarry(float more) const;

	int GetPropCount(int type, int id) const;
	/// Puts something in. A pet joins the others, and gold goes home.
	void DropProp_OutMap(int type, int ID, int count);
	/// The same for a thing as it is. Broken equipment is thrown away.
	void DropProp_OutMap(const std::shared_ptr<PropInfo> &propInfo);

	/// Takes some out, or all when there are fewer.
	void DeleteProp(int type, int id, int count);
	/// Takes out that very piece of equipment, or some of a kind. False when there is none.
	bool DeleteProp(std::shared_ptr<PropInfo> propInfo, int count);

	/// What was in some of a kind: a water skin is kept when its water is gone.
	void ReturnContainer(int type, int id, int count);

	/// What an ordinary revival costs: up to five things.
	Records<PropInfo> LossShop();
	/// Notes something that this run has brought.
	void Drop(int type, int ID, int count);
};

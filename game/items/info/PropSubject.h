#pragma once

#include "engine/base/Geometry.h"
#include "game/items/OperationPlace.h"
#include "game/items/PropInfo.h"

#include <functional>

struct MonsterInfo;
struct Pet;

/// Whether a count is known: a drop may only be announced.
enum class PropInfoType {
	掉落预览数量不明, ///< nobody knows it yet
	其他              ///< it is known
};

/// What the item pop-up tells about, and what can be done with it there.
struct PropSubject {
	int type = 0, id = 0, num = 0;
	int star = 0;       ///< of forever equipment, whose icon depends on it
	bool inBag = false; ///< opened from a bag
	bool equipped = false, isHomePet = false, isAttribProp = false;
	PropInfoType infoType = PropInfoType::其他;
	OperationPlace place = OperationPlace::Normal;
	Color iconColor;
	std::shared_ptr<Pet> pet;
	std::shared_ptr<MonsterInfo> monster;
	std::function<void(int count)> sell, use;
	std::function<void(int count)> store; ///< puts them into the warehouse, for which there is a button then
	/// How many the bag has by now: it shows and offers as many, and closes when none are left. Empty where none come
	/// or go.
	std::function<int()> left;

	/// The very piece of equipment: the worn one, or the one chosen in the open bag. Null for a kind of piece.
	const PropInfo *Piece() const;
	/// An attribute of a pet, role, building or monster, as the pop-up shows it.
	float GetAttribNum(int AttribID) const;
	std::string GetAttType() const; ///< how it attacks at home
};

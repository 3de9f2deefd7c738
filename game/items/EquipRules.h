#pragma once

#include "game/items/OperationPlace.h"
#include "game/items/PropInfo.h"

/// Equipment: what a piece is worth, putting it on and taking it off. A piece of type n is worn in place n - 1. In the
/// remade world it has neither type nor worth. Part of PropModule.
class EquipRules {
public:
	static int GetEquipType(int EquipID); ///< 1 to 7, 0 for none
	static std::string GetEquipTypeDesc(int EquipID);

	/// Durability of a new piece, without and with what the player's bonuses add.
	static int GetEquipBaseAbrasion(int EquipID);
	static int GetEquipAbrasion(int EquipID);

	/// What a piece adds to an attribute (game/units/Attributes.h), with and without the bonuses of artifacts and the
	/// like; and the parts of that which come from its table row and from the smithy.
	static float GetEquipAttrib(int EquipID, int AttribID);
	static float GetEquipAttrib2(int EquipID, int AttribID);
	static float GetEquipBaseAttribNum(int EquipID, int AttribID);
	static float GetEquipStrengthenAttrib(int EquipID, int AttribID);

	/// Puts on a copy of the piece; the caller takes it out of its bag. What was worn there goes into the bag of that
	/// place. False when it cannot be worn.
	static bool UseEquip(const PropInfo &prop, OperationPlace usePropPlace);
	static void UnloadEquip(int EquipIndex, OperationPlace operationPlace);

	/// The steps of both, without bags and toasts: the piece that was worn in a place (null for none), and a copy of a
	/// piece into its empty place.
	static std::shared_ptr<PropInfo> TakeOff(int EquipIndex);
	static void PutOn(const PropInfo &prop);
};

#pragma once

#include "game/home/strengthen/GameStrengthenInfo.h"

/// What can be strengthened, besides the hero: the `type` of StrengthenMoudle.
namespace StrengthenKind {
enum : int { Equipment = 1, Pet, Home };
}

/// How far equipment, pets and the home have been strengthened, and how far they can be. A record belongs to a row of
/// equipment_strengthen_def or pet_strengthen_def, and so to every piece or pet of that line; the home has one.
class StrengthenMoudle {
public:
	static constexpr int TheHome = 1; ///< its ID

	/// Made when it is first asked for; null for other types.
	static StrengthenAttrib *GetStrengthenAttrib(int type, int ID);
	/// The highest level and grade, with what the account has bought; 0 without a row.
	static int GetStrengthenLvMax(int type, int ID);
	static int GetAdvancedLvMax(int type, int ID);
	/// The bought share by which a line of equipment or pets gains more; 0.2 for a fifth.
	static float GetDamageShare(int type, int ID);
	/// The home's grade.
	static int GetBuildProtection();
	/// Brings the lines of pets that are too high back to their limits. Other types stay.
	static void CorrectStrengthenAndAdvanced(int type);
};

#pragma once

#include <array>
#include <string>

namespace CSV {
class armour_parts_def;
}

/// The armour suit: six places, each with a part in it and a level of its own that outlives the part. A form is a set
/// of six places; form 1 is the suit, which makes the hero stronger and goes down into the pit. The other three wait.
class ArmorModule {
public:
	static constexpr int Suit = 1, Forms = 4, Places = 6;
	enum Attribute { Drill = 1, Tank, Hull };
	enum SuitEffect { SoonerRepaired = 1, SoonerInFight, SoonerGathered }; ///< each in hours

	static int GetArmorAttrib(int form, int attribute);
	/// What the suit adds to a hero's attribute.
	static int GetArmorHeroAttrib(int AttribID);
	static int GetArmorScoring(int form);
	/// The row of armour_suit_def that the six parts of a form make up; 0 for none.
	static int GetArmorSuitID(int form);
	static int GetSuitEffect(int type);

	/// The highest level of a place, and the chance of its next one in percent.
	static int GetPartStrengthMaxLimit(int place);
	static float GetStrengthPara(int place);
	/// What a level adds to the parts in its place, in percent.
	static int GetStrengthGrowth(int level);

	/// Whether the player has that part, in the bag or on the suit.
	static bool IsHaveArmorPair(int part);
	/// Whether a part lies in each place of the suit.
	static bool IsComplete();
	/// The parts of a form by place, 0 for none.
	static std::array<int, Places> &PartsOf(int form);
	/// Wears a part out of the bag; what was in its place goes back there. False when it is not in the bag.
	static bool Equip(int part);
	/// Tries the next level of a place, which takes its materials either way. Gives the text that tells what came of
	/// it.
	static int Strengthen(int place);

	/// Gives parts that research has earned once more, where the player has none.
	static void ResetBaseArmor();
	/// Brings levels, oil and hull back to their limits.
	static void CorrectionData();

	/// What the player calls it, or the station did.
	static std::string GetName();
	/// What screens say of a form, a place, what a suit does, and all that a part does.
	static std::string GetArmorFormDesc(int form);
	static std::string GetArmorPairDesc(int place);
	static std::string GetSuitEffectDesc(int type, int para1, int para2, int para3);
	static std::string GetPartDesc(const CSV::armour_parts_def &part);
};

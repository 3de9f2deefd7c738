#pragma once

#include "game/units/hero/HeroAttributes.h"
#include "game/units/hero/HeroBonuses.h"
#include "game/units/hero/HeroEnvironment.h"
#include "game/units/hero/HeroTravel.h"
#include "game/units/hero/HeroVitals.h"

#include <string>
#include <string_view>
#include <vector>

struct HeroInfo;
struct PropInfo;
enum class PetProjectionType : int;

/// The rules of the hero under one name: Hero::GetHeroAttrib, Hero::ChangeHeroFood … Each part has a file of its own;
/// here are how he comes to be, his gold and what he wears.
class Hero : public HeroAttributes, public HeroBonuses, public HeroVitals, public HeroEnvironment, public HeroTravel {
public:
	/// Makes the present hero one who stands at the home, unhurt, with nothing but his name.
	static void CreateHero(int mapType, int ID, std::string_view Name);
	/// A further hero, for a world of that type.
	static HeroInfo CreateHero(int mapType, int ID);

	/// Keeps it between 0 and 2,100,000,000.
	static void ChangeGold(int Num);

	/// The piece if it is worn in its place. A torch that has burnt for a world day is gone.
	static PropInfo *FindEquipByID(int EquipID);
	/// Looks whether a worn torch has burnt out meanwhile.
	static void BurnTorch();

	/// Keeps a copy of the hero's present place in a line-up under a key made of several parts.
	static void SaveOtherPetProjectionData(PetProjectionType type, const std::vector<std::string> &keyParas);

	/// On the other island he is what his role makes him: nothing can be worn or worn out there.
	enum class TemType { hot, cold };
	static float GetRemakeMapHeroAttrib(int AttribID);
	static float GetRemakeMapHeroBaseAttrib(int AttribID);
	static float GetRemakeMapEquipAttrib(int AttribID) { return 0; }
	static int GetRemakeMapEquipTemValue(TemType type) { return 0; }
	/// What is left of a monster's blow.
	static float RemakeMapEquipDefend(float BaseDamage);
	static void RemakeMapEquipCostByUse(int EquipID) {}
	static void RemakeMapEquipUpdate() {}
	static void RemakeMapUpdate();
	static void ResetHintArrow() {}
};

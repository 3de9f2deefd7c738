/*
 * Checks the hero's basic bookkeeping: starting values, shown name, gold limits, worn items, keys
 * of stored line-ups and the bounds in the remade world. A test takes the fresh hero of the
 * fixture, changes a field, a worn item or the clock by hand, calls the function in question and
 * reads the outcome from the same save data. Worn items lie in an array reached through
 * HeroInfo::EquipArray and not through the hero pointer, so creating another hero must not disturb
 * them.
 */
#include "game/pets/lineups/PetProjectionType.h"
#include "game/save/FileSaveData.h"
#include "game/units/hero/HeroName.h"
#include "tables/word_stock.h"
#include "tests/game/units/hero/HeroWorld.h"

using HeroTest = HeroWorld;

TEST_F(HeroTest, ANewHeroStandsAtTheHomeUnhurt) {
	EXPECT_EQ(hero->Name, "Ann");
	EXPECT_EQ(hero->AttribList, std::vector<std::string>(36, "0"));
	EXPECT_EQ(hero->AttribParaList, hero->AttribList);
	EXPECT_EQ(hero->MoveState.StartPlaceID, 1000);
	EXPECT_EQ(hero->MoveState.Position_y, "40");
	EXPECT_EQ(hero->Hp, 1000);
	EXPECT_EQ(hero->OldHpLimit, 1000);
	EXPECT_EQ(hero->Vigor, 400);
	EXPECT_EQ(hero->Food, 500);
	EXPECT_EQ(hero->OldFoodLimit, 500);

	// One for another world leaves this one's equipment alone.
	Wear(0, 11);
	HeroInfo other = Hero::CreateHero(1, 15);
	EXPECT_EQ(other.ID, 15);
	EXPECT_EQ(other.Hp, 50);
	EXPECT_EQ(other.AttribList.size(), 36u);
	EXPECT_EQ(HeroInfo::EquipArray()[0].ID, 11);
}

TEST_F(HeroTest, ANameThatNobodyHasChosenFollowsTheLanguage) {
	// One row holds the word in both languages, so a stored name can be translated in either
	// direction. The number behind the word marks a name as unchosen: the bare word, or the word
	// behind another character, is shown as it was typed.
	OnlyRows words{CSV::word_stock::ms_table, R"([{"id": 18640, "desc": {"zh": "漂流者", "en": "Castaway"}}])"};
	FileSaveData::Me->GSystem.language = 2;
	for (auto [name, shown] :
	     {std::pair("漂流者40321", "Castaway40321"), std::pair("Castaway7", "Castaway7"), std::pair("漂流者", "漂流者"),
	      std::pair("老漂流者7", "老漂流者7"), std::pair("1234", "1234")}) {
		hero->nickName = name;
		EXPECT_EQ(HeroName(*hero), shown);
	}
	FileSaveData::Me->GSystem.language = 0;
	hero->nickName = "Castaway7";
	EXPECT_EQ(HeroName(*hero), "漂流者7");
}

TEST_F(HeroTest, GoldStaysWithinItsBounds) {
	// The sum must not overflow on its way to the bounds. 2100000000 + 100000000 is more than a
	// 32-bit int holds and still has to end at the upper bound, as 10 + INT_MIN has to end at 0.
	struct {
		int have, change, then;
	} cases[] = {
	    {5, -10, 0}, {5, 7, 12}, {2099999990, 100, 2100000000}, {2100000000, 100000000, 2100000000}, {10, INT_MIN, 0}};
	for (auto &c : cases) {
		hero->Gold = c.have;
		Hero::ChangeGold(c.change);
		EXPECT_EQ(hero->Gold, c.then);
	}
}

TEST_F(HeroTest, FindsWhatIsWornInItsPlace) {
	// Places count from 0 and equip_type from 1: type 1 is found at index 0 and the torch of type
	// 5 at index 4.
	Wear(0, 11);
	Wear(2, 12); // belongs elsewhere
	EXPECT_EQ(Hero::FindEquipByID(11), &HeroInfo::EquipArray()[0]);
	EXPECT_EQ(Hero::FindEquipByID(12), nullptr);
	EXPECT_EQ(Hero::FindEquipByID(999), nullptr);

	PropInfo &torch = HeroInfo::EquipArray()[4];
	torch = {.ID = 20014, .WearStartTime = 1000, .WearTotalTime = 80000};
	// Looking a thing up also throws it away when its time is over. At 6400 after WearStartTime
	// the torch is found; at 6401 the call returns null and sets the ID in its place to 0.
	world->TheWorldTimeLong = 1000 + 6400;
	EXPECT_EQ(Hero::FindEquipByID(20014), &torch);
	world->TheWorldTimeLong++;
	EXPECT_EQ(Hero::FindEquipByID(20014), nullptr);
	EXPECT_EQ(torch.ID, 0);
}

TEST_F(HeroTest, KeepsPlacesOfLineUpsUnderKeysOfTheirOwn) {
	hero->ProjectionDataDic["60"] = "2_1";
	Hero::SaveOtherPetProjectionData(PetProjectionType::博物馆进攻, {"12", "3"});
	EXPECT_EQ(hero->otherProjectionDataDic["12_3"], "2_1");
	// The key is made of the two parts joined by "_". The same parts saved for the other type take
	// away the entry that the first call made.
	Hero::SaveOtherPetProjectionData(PetProjectionType::博物馆防守, {"12", "3"});
	EXPECT_FALSE(hero->otherProjectionDataDic.Contains("12_3"));
}

TEST_F(HeroTest, InTheRemadeWorldHisRoleBoundsHim) {
	RemakeMap::MapManager::SwichMapType(RemakeMap::MapType::主线重做, 1);
	// Fetched again after the switch, because the fixture's pointer was taken in the ordinary
	// world.
	HeroInfo &other = *PlayerData::GetHero();
	other.Hp = other.Vigor = 50;
	Hero::ChangeHeroHp(-10);
	Hero::ChangeHeroVigor(-60);
	Hero::ChangeHeroInnerInjury(5);
	other.Food = -3;
	Hero::RemakeMapUpdate();
	EXPECT_EQ(other.Hp, 40);
	EXPECT_EQ(other.Vigor, 0);
	EXPECT_EQ(other.Food, 0);
	EXPECT_EQ(other.inner_injury, 0);
	EXPECT_EQ(Hero::GetHpVaule(0), 0);
	EXPECT_EQ(Hero::RemakeMapEquipDefend(-5), -5);
	// Something worn softens a loss only: -5 becomes 0, while a gain of 5 passes unchanged.
	Wear(3, 11);
	EXPECT_EQ(Hero::RemakeMapEquipDefend(-5), 0);
	EXPECT_EQ(Hero::RemakeMapEquipDefend(5), 5);
}

/*
 * Pins down the saved form of the unit records: which keys are written, in which order, and what
 * becomes of values that an older save has or lacks. Records are turned into text and parsed
 * again, or compared with the exact text where the format of numbers matters too. The helpers at
 * the top do the reading, list the keys and call the separate way in which a pet in storage is
 * written. A failure here means that existing saves may no longer be read as they were.
 */
#include "engine/base/Json.h"
#include "game/units/HeroInfo.h"
#include "game/units/MonsterInfo.h"
#include "game/units/RaceInfo.h"

#include <gtest/gtest.h>

namespace {

// The record starts with its defaults and is then read into, so keys that the text lacks keep
// their default values.
template <class T> T Read(std::string_view text) {
	T record;
	ReadSaved(record, Json::Parse(text).value());
	return record;
}

/// The keys of a record's text in their order.
std::string Keys(const std::string &text) {
	// Each key is followed by a space, the last one too, which is why the expected lists end in
	// one.
	std::string keys;
	// Held in a variable so that the parsed text outlives the loop over its members.
	Json json = Json::Parse(text).value();
	for (const auto &[key, value] : json.Members()) keys += key + " ";
	return keys;
}

// SaveStored writes bare members without the braces around them, so the object has to be opened
// and closed here.
std::string StoredText(const Pet &pet) {
	JsonWriter writer;
	writer.BeginObject();
	pet.SaveStored(writer);
	writer.EndObject();
	return writer.text;
}

} // namespace

// The full form holds each field even when it is empty. The stored form leaves out places on the
// map and adds state only where it differs from the default. The third, for a pet whose
// outWarehouse is false, is a short core.
TEST(UnitRecords, APetIsWrittenInThreeForms) {
	Pet pet;
	EXPECT_EQ(Keys(SavedText(pet)),
		"UnitID NewFightTypePosition IsPhantoms IsSkillUse IsLock ID FoodValue FeedTimes FeedDay Hp MaxHp x y placeX "
		"placeY StarLv StarStrengthenExp StarStrengthenLV StarStrengthenTimes StarGrowVauleString MapID "
		"BreakthroughTimes SkillList UseStrengthenPropDic ProjectionDataDic ProjectionHpDataDic otherProjectionDataDic "
		"skillState sustainedBuff petStateData petStateData2 awakenLv NewFightColumnNum NewFightStartPoint NewFightSzie "
		"DisabledSkillIDs islandList outWarehouse ");
	const char *Stored =
		"UnitID NewFightTypePosition IsLock ID FoodValue FeedTimes FeedDay Hp MaxHp StarLv StarStrengthenExp "
		"StarStrengthenLV StarStrengthenTimes StarGrowVauleString BreakthroughTimes awakenLv outWarehouse ";
	EXPECT_EQ(Keys(StoredText(pet)), Stored);

	// Each of these three changes makes its key appear in the stored form, where it was missing a
	// moment ago. The objects are then written whole, so the fields that still have their defaults
	// are there as well.
	pet.petStateData.SlotIndex = 2;
	pet.skillState.IsImprison = true;
	pet.ProjectionDataDic["3"] = "1_2";
	Json stored = Json::Parse(StoredText(pet)).value();
	EXPECT_EQ(stored["petStateData"].Write(), R"({"StateType":0,"SlotIndex":2})");
	EXPECT_EQ(stored["skillState"].Write(), R"({"IsInvisibility":false,"IsImprison":true,"IsQuickKill":false})");
	EXPECT_EQ(stored["ProjectionDataDic"].Write(), R"({"3":"1_2"})");

	// Now both ways of writing give the same short list, and the state set above is dropped. The
	// keys come in an order of their own, not in that of the full form.
	pet.outWarehouse = false;
	const char *Core = "BreakthroughTimes UnitID ID awakenLv StarGrowVauleString StarStrengthenExp StarStrengthenLV "
					   "outWarehouse ";
	EXPECT_EQ(Keys(SavedText(pet)), Core);
	EXPECT_EQ(Keys(StoredText(pet)), Core);
}

// A plain copy has its own Hp but the same ProjectionHpDataDic, so an entry made through the copy
// is seen in the original. Code that must not touch the original has to use DeepCopy.
TEST(UnitRecords, ACopyOfAPetSharesPlacementsAndHitPointRecords) {
	Pet pet, copy = pet;
	copy.Hp = 5;
	copy.ProjectionHpDataDic["3"] = "0.5";
	EXPECT_EQ(pet.Hp, 0);
	EXPECT_EQ(pet.ProjectionHpDataDic["3"], "0.5");
	Pet stored = DeepCopy(pet);
	stored.ProjectionHpDataDic["3"] = "1";
	EXPECT_EQ(pet.ProjectionHpDataDic["3"], "0.5");
}

// The old key EquipArray fills equipArray, and a null in it leaves an empty piece with ID 0 in its
// place, so that the pieces after it do not move up. Parts that the text does not mention, such as
// MoveState, come out with their defaults.
TEST(UnitRecords, AHeroOfAnOlderSave) {
	auto hero = Read<HeroInfo>(R"({"Hp":5,"EquipArray":[{"ID":101},null,{"ID":103}],"IsBuyLimitShop":true,
		"BuffDic":{"7":{"ID":7,"StartTime":"60","LastEffectTime":"50"}},"DeadInfo":{"Reason":"x"}})");
	EXPECT_EQ(hero.Hp, 5);
	EXPECT_EQ(hero.equipArray[2].ID, 103);
	EXPECT_EQ(hero.equipArray[1].ID, 0);
	// The text says "50", but this time is not taken over from a save.
	EXPECT_EQ(hero.BuffDic["7"].LastEffectTime, "0");
	EXPECT_EQ(hero.MoveState.MapID, 1000);
	EXPECT_EQ(hero.lifeAttribState.FoodState, 6);
	EXPECT_TRUE(hero.IsBuyLimitShop);

	Json saved = Json::Parse(SavedText(hero)).value();
	// Two of these names were read from the old text a moment ago; reading them is supported,
	// writing them is not.
	for (const char *name : {"EquipArray", "IsBuyLimitShop", "pet", "IsInSaftZone"}) EXPECT_FALSE(saved.Has(name));
	// A position that has not been set is written as null, not as 0.
	EXPECT_EQ(saved["MoveState"]["Position_x"].Write(), "null");
	EXPECT_EQ(saved["skillState"].Size(), 3u);
}

TEST(UnitRecords, MonstersAndHerds) {
	// The whole text is compared, so order and number format count: the shield is written as 5.0,
	// hit points as 0, and the two shares as strings. Fields missing from it, such as isInvader,
	// are not saved.
	MonsterInfo monster;
	monster.Shield = 5;
	EXPECT_EQ(SavedText(monster),
		R"({"Lv":1,"NewFightTypePosition":"","ID":0,"FoodValue":0,"Hp":0,"MaxHp":0,"ModleIndex":0,"x":0,"y":0,)"
		R"("TabID":0,"IsIncarnate":false,"AttribPara":"1","AttribAttPara":"1","SplitTimes":0,"SplitTalentID":0,)"
		R"("SplitMother":-1,"Shield":5.0,"MaxShield":0.0,"ShieldBreak":false,"SkillList":[],"monsterTalentInfos":[],)"
		R"("skillState":{"IsInvisibility":false,"IsImprison":false,"IsQuickKill":false}})");
	// MapID is set to 9 but does not show up in the text, so a herd's map cannot be learned from
	// its own record.
	RaceInfo race{.ID = 3, .Num = 2, .RaceModelList = {{.MaxNum = 4, .Num = 2, .x = 1, .y = 5}}, .MapID = 9};
	EXPECT_EQ(SavedText(race),
		R"({"ID":3,"Num":2,"DeadTime":"0","RaceModelList":[{"MaxNum":4,"Num":2,"x":1,"y":5}]})");
}

/*
 * Checks how PetData keeps pets in line-ups and carries their wounds from one fight to the next. A
 * placement is text under the number of its projection type, such as 53 with "2_1", and the hit
 * points left are kept under the same number in ProjectionHpDataDic, mostly as a part of the
 * maximum. PetUp and PetDown change a pet at once, while the PVPPet calls work on a copy made by
 * SetCopyPetProjectionData, which reaches the pets only through a save. Home defenders, outings
 * and exploration maps have lists of their own, rebuilt from these records.
 */
#include "game/fight/engine/records/NewFightData.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/save/GameInfoData.h"
#include "tests/game/pets/PetWorld.h"

using enum PetProjectionType;
using PetLineUpsTest = PetWorld;

/// Units of a line-up: "7 at 2_0 with 50 of 100".
static std::string Units(const Records<Pet> &units) {
	std::vector<std::string> all;
	for (const auto &unit : units)
		all.push_back(Format("{0} at {1}_{2} with {3} of {4}", unit->ID, unit->NewFightColumnNum,
		                     unit->NewFightStartPoint, unit->Hp, unit->MaxHp));
	return Join(all, ", ");
}

TEST_F(PetLineUpsTest, APetServesInOneOfTheFirstThree) {
	auto pet = Add({.ID = 7}), other = Add({.ID = 8});
	PetData::PetUp(*pet, 出战, 0, 0);
	// Has no effect, because the pet already serves under type 1; it keeps 0_0 there and gets no
	// entry for type 2.
	PetData::PetUp(*pet, 助战, 1, 0);
	PetData::PetUp(*pet, PVP挑战, 2, 1);
	// A second cell for the same type is ignored too: the pet stays at 2_1 and does not move to
	// 3_1.
	PetData::PetUp(*pet, PVP挑战, 3, 1);
	// PetUp does not ask whether the cell is taken, so two pets now share 2_1.
	PetData::PetUp(*other, PVP挑战, "2_1");
	EXPECT_EQ(Placements(*pet), "1:0_0 53:2_1");

	// Hit points belong to a placement and must go with it, or the pet would start its next fight
	// under this type at half strength.
	pet->ProjectionHpDataDic["53"] = "0.5";
	PetData::PetDown(PVP挑战, "2_1");
	EXPECT_EQ(Placements(*pet), "1:0_0");
	EXPECT_TRUE(pet->ProjectionHpDataDic->empty());
	EXPECT_EQ(Placements(*other), "53:2_1") << "only the first one leaves";

	PetData::PetUp(*pet, 博物馆进攻, 1, 1);
	pet->ProjectionHpDataDic["60"] = "5000";
	// For this type the hit points outlive the placement, whereas 车轮战 loses both in a later test.
	PetData::PetAllDownByType(博物馆进攻);
	EXPECT_EQ(pet->ProjectionHpDataDic["60"], "5000") << "the museum goes on counting its recovery";

	EXPECT_EQ(PetData::GetFightPetProjection()->ID, 7);
	PetData::FightPetDown(OperationPlace::Normal);
	// Index 12 begins with the digit 1, so taking down place 1 must compare the whole number and
	// leave this pet alone.
	PetData::PetUp(*pet, 助战, 12, 0);
	PetData::AssistPetDown(1);
	EXPECT_EQ(Placements(*pet), "2:12_0");
	PetData::AssistPetDown(12);
	EXPECT_EQ(Placements(*pet), "");
	other->otherProjectionDataDic["Museum_61_1"] = "1_1";
	PetData::ClearPetUpData();
	EXPECT_EQ(Placements(*other), "");
	EXPECT_TRUE(other->otherProjectionDataDic->empty()) << "nor does it guard the museum";
}

TEST_F(PetLineUpsTest, UnitsComeWithWhatTheLastFightLeftThem) {
	// The cell "oops" cannot be read: the pet is left out of the units for 51, but the entry
	// itself stays in its dictionary.
	auto first = Add({.ID = 7, .CodeID = 5}, "50:2_0 51:1_1"), second = Add({.ID = 8}, "50:0_1 51:oops");
	// A pet with ID 0 yields no unit, even though it has a valid cell.
	Add({.ID = 0}, "50:3_0");
	Records<Pet> units;
	PetData::GetNewFightPetProjection(units, 航海日志);
	EXPECT_EQ(Units(units), "7 at 2_0 with 300 of 300, 8 at 0_1 with 50 of 50");
	EXPECT_EQ(units[0]->NewFightSzie, 2);

	first->ProjectionHpDataDic["51"] = "0.25";
	// The vector still holds the two units of the call before. Only one comes out, so the call
	// replaces the content and does not append.
	PetData::GetNewFightPetProjection(units, 外出布阵);
	EXPECT_EQ(Units(units), "7 at 1_1 with 75 of 300");
	// 0.00333 of 300 is 0.999, which has to be rounded to 1; cutting it off would turn a survivor
	// into a beaten pet.
	first->ProjectionHpDataDic["51"] = "0.00333"; // one of 300, as it is recorded
	PetData::GetNewFightPetProjection(units, 外出布阵);
	EXPECT_EQ(Units(units), "7 at 1_1 with 1 of 300");

	// A pet can be moved by its CodeID or by the cell it stands on: 5 is first, and 0_1 is where
	// second stands.
	PetData::NewFightPetValueChange(航海日志, 5, "4_0");
	PetData::NewFightPetValueChange(航海日志, "0_1", "1_1");
	EXPECT_EQ(Placements(*first), "50:4_0 51:1_1");
	PetData::NewFightPetDown(航海日志, 1, 1);
	EXPECT_EQ(Placements(*second), "51:oops");
}

TEST_F(PetLineUpsTest, AFightIsRememberedAsAPartOfTheHitPoints) {
	// The part left is (most - damage) / most with five decimals, so 200 of 300 gives 0.66667. It
	// is held between 0 and 1, which covers overkill and healing. Less than one whole point, as
	// with 299.5 of 300, counts as 0, and a maximum of 0 gives 0 instead of a division by zero.
	struct {
		int most;
		float damage;
		const char *left;
	} cases[] = {{10000, 9999, "0.0001"}, {100000, 99999, "0"}, {300, 100, "0.66667"}, {300, 300, "0"},
	             {300, 999, "0"},         {300, -50, "1"},      {300, 299.5f, "0"},    {0, 0, "0"}};
	// The cases share this pet, so each begins with what the one before recorded. The new value
	// must come from the report's MaxHp and Damage alone.
	auto pet = Add({.ID = 7}, "54:0_0");
	for (auto &c : cases) {
		Records<Pet> units;
		PetData::GetNewFightPetProjection(units, 车轮战);
		NewFightData fight{.UnitList = units};
		auto unit = [&](int type, int index) {
			return std::make_shared<NewFightTypeUnitInfo>(
			    NewFightTypeUnitInfo{.UnitType = type, .UnitIndex = index, .MaxHp = c.most, .Damage = c.damage});
		};
		// The pet is the entry of type 2 with index 0. Index 7 has no counterpart in a UnitList of
		// one and has to be passed over.
		fight.HeroSquareDic[0] = {unit(1, 0), unit(2, 0), unit(2, 7)};
		PetData::RecordHPInfo(fight, 车轮战);
		EXPECT_EQ(pet->ProjectionHpDataDic["54"], c.left) << c.damage;
	}
}

TEST_F(PetLineUpsTest, EditingChangesNothingUntilItIsSaved) {
	auto first = Add({.ID = 7}, "1:0_0 53:2_0"), second = Add({.ID = 8});
	PetData::SetCopyPetProjectionData(PVP挑战);
	PetData::SetPetCodeID();
	EXPECT_TRUE(first->CodeID >= 1 && first->CodeID <= 8) << first->CodeID;
	EXPECT_TRUE(second->CodeID >= 101 && second->CodeID <= 108) << second->CodeID;
	// Handing out codes does not count as an edit.
	EXPECT_FALSE(PetData::PetProjectionDataIsChange(PVP挑战));

	PetData::PVPPetUp(*second, PVP挑战, 1, 0);
	PetData::PVPPetUp(*second, PVP挑战, 1, 1); // stands already
	PetData::PVPPetValueChange(PVP挑战, first->CodeID, "3_0");
	Records<Pet> units;
	PetData::GetPVPPetProjection(units, PVP挑战);
	EXPECT_EQ(Units(units), "7 at 3_0 with 300 of 300, 8 at 1_0 with 50 of 50");
	EXPECT_TRUE(PetData::PetProjectionDataIsChange(PVP挑战));
	// The units already show the edited cells, but the pet's own dictionary keeps 2_0 until the
	// save.
	EXPECT_EQ(Placements(*first), "1:0_0 53:2_0");

	PetData::SavePetProjectionData(PVP挑战);
	EXPECT_EQ(Placements(*first), "1:0_0 53:3_0");
	EXPECT_EQ(Placements(*second), "53:1_0");

	PetData::SetCopyPetProjectionData(PVP挑战);
	PetData::PVPPetDown(PVP挑战, 3, 0);
	PetData::PVPPetValueChange(PVP挑战, "1_0", "0_0");
	// The three parts are joined to the key Museum_53_2, and the line-up is written to
	// otherProjectionDataDic under it.
	PetData::SaveOtherPetProjectionData(PVP挑战, {"Museum", "53", "2"});
	EXPECT_EQ(Placements(*first), "1:0_0");
	EXPECT_EQ(second->otherProjectionDataDic["Museum_53_2"], "0_0");

	PetData::SetCopyPetProjectionData(PVP挑战);
	// Saving an empty line-up removes the key and does not leave an empty text behind.
	PetData::PVPPetAllDownByType(PVP挑战);
	PetData::SaveOtherPetProjectionData(PVP挑战, {"Museum", "53", "2"});
	EXPECT_EQ(Placements(*second), "");
	EXPECT_TRUE(second->otherProjectionDataDic->empty());
}

TEST_F(PetLineUpsTest, TheBeatenLeaveTheWheelBattle) {
	// What rounds to no hit points costs the pet its unit and its placement: 0.00001 of 300 is
	// 0.003. More than the whole is cut to 300. NaN is the odd one, since the pet keeps its place
	// with 0 hit points.
	const std::pair<const char *, const char *> cases[] = {{"0", ""},
	                                                       {"0.00001", ""},
	                                                       {"0.5", "7 at 0_0 with 150 of 300"},
	                                                       {"3", "7 at 0_0 with 300 of 300"},
	                                                       {"NaN", "7 at 0_0 with 0 of 300"}};
	for (auto [left, line] : cases) {
		PlayerData::GetPetHouse().clear();
		auto pet = Add({.ID = 7}, "54:0_0");
		pet->ProjectionHpDataDic["54"] = left;
		PetData::SetCopyPetProjectionData(车轮战);
		Records<Pet> units;
		PetData::GetPVPPetProjection(units, 车轮战);
		EXPECT_EQ(Units(units), line) << left;
		EXPECT_EQ(pet->ProjectionDataDic->empty(), *line == 0) << left;
	}
	// The pet of the last case: its NaN has been replaced by "0".
	Pet &pet = *PlayerData::GetPetHouse()[0];
	EXPECT_EQ(pet.ProjectionHpDataDic["54"], "0");
	// With the placement gone already, the call must still clear the hit points that were left
	// over.
	pet.ProjectionDataDic->Clear();
	PetData::PetAllDownByType(车轮战);
	EXPECT_TRUE(pet.ProjectionHpDataDic->empty());
}

TEST_F(PetLineUpsTest, DefendersKeepTheirWoundsWhenTheyArePlacedAnew) {
	auto first = Add({.ID = 7}, "3:1_2"), second = Add({.ID = 8}, "3:3_4_102");
	// "5" is not a full cell, so this pet does not become a defender, yet GetHomePetNum counts it
	// as the third.
	Add({.ID = 8}, "3:5");
	auto &defenders = PlayerData::Me->homeInvasion->PlacePetList;
	PetData::GetHomePetProjection();
	EXPECT_EQ(Placements(*first), "3:1_2_101") << "of an older save";
	ASSERT_EQ(defenders.size(), 2u);
	EXPECT_EQ(defenders[1]->placeX, 3);
	EXPECT_EQ(defenders[1]->y, 4);
	EXPECT_EQ(defenders[1]->MapID, 102);
	EXPECT_EQ(PetData::GetHomePetNum(), 3);
	// Rebuilding the list turns hit points into a part of the maximum and back. Walking through
	// all 300 values shows that no rounding on the way loses or adds a point.
	for (int hp = 1; hp <= 300; hp++) {
		defenders[0]->Hp = hp;
		PetData::GetHomePetProjection();
		ASSERT_EQ(defenders[0]->Hp, hp);
	}
	defenders[0]->Hp = 150;
	// The level raises the maximum from 300 to 600. The part is kept and not the number, so 150 of
	// 300 becomes 300 of 600.
	first->StarStrengthenLV = 10;
	PetData::GetHomePetProjection();
	EXPECT_EQ(defenders[0]->Hp, 300) << "half of 600";
	EXPECT_EQ(defenders[1]->Hp, 50);
}

TEST_F(PetLineUpsTest, PetsOnAnOutingTravelInFivePlaces) {
	auto &places = GameInfoData::Me->goOutConfigurationData->PetList;
	auto traveller = [](int id, int place) {
		auto pet = Add({.ID = id}, "51:0_0");
		pet->petStateData = {.StateType = 1, .SlotIndex = place};
		return pet;
	};
	// Two pets claim place 1, and place 9 lies beyond the five there are.
	auto first = traveller(7, 1), second = traveller(8, 1), third = traveller(7, 4), lost = traveller(7, 9);
	PetData::OutPetUp();
	ASSERT_EQ(places.size(), 5u);
	// Free places are filled with a pet of ID 0, so the list keeps its length and can be indexed
	// by place.
	EXPECT_EQ(places[0]->ID, 0);
	EXPECT_EQ(places[1]->ID, 8) << "of two the later one";
	// The search by index goes to the house and finds the earlier pet, although the list above
	// holds the later one in place 1.
	EXPECT_EQ(PetData::GetOutPetByIndex(1, ScenarioType::外出场景), first);
	EXPECT_FALSE(PetData::GetOutPetByIndex(1, ScenarioType::新副本));

	for (int hp = 0; hp <= 300; hp++) {
		places[4]->Hp = hp;
		PetData::UpdateOutProjectionHpData();
		PetData::OutPetUp();
		ASSERT_EQ(places[4]->Hp, hp);
	}
	// A maximum of 0 must be recorded as "0" and not as the result of a division by zero.
	places[4]->MaxHp = 0;
	PetData::UpdateOutProjectionHpData();
	EXPECT_EQ(third->ProjectionHpDataDic["51"], "0");
	lost->ProjectionHpDataDic["51"] = "0.2";
	PetData::ResetOutProjectionHpData();
	EXPECT_EQ(third->ProjectionHpDataDic["51"], "1");
	EXPECT_EQ(lost->ProjectionHpDataDic["51"], "1") << "who was called back on the way rests at home, too";

	PetData::OutPetDown(4);
	EXPECT_EQ(Placements(*third), "");
	EXPECT_EQ(third->petStateData.SlotIndex, 0);
	EXPECT_TRUE(third->ProjectionHpDataDic->empty());
	EXPECT_EQ(PetData::GetOutPetByID(7), first);
	EXPECT_EQ(PetData::GetPetNumCanOut(), 4);
	// An empty dictionary alone does not rule a pet out, as third has one and still counts. Only
	// the pet of ID 8 drops out together with its placement.
	second->ProjectionDataDic->Clear();
	EXPECT_EQ(PetData::GetPetNumCanOut(), 3) << "who only defends the home stays there";
}

TEST_F(PetLineUpsTest, PetsOnAnExplorationMap) {
	OutMapSystem &maps = *OutMapSystem::Instance;
	auto pet = Add({.ID = 7}, "201:1_0 200:0_0 51:2_0");
	pet->petStateData2 = {.StateType = 2, .SlotIndex = 2};
	PetData::NewMapPetUp();
	// Until the player is on a map such as 100000, NewMapPetUp places nobody.
	EXPECT_TRUE(maps.outBackpack.petList.empty());
	maps.playerData.MapID = 100000;
	PetData::NewMapPetUp();
	EXPECT_EQ(PetData::GetFightPet(OperationPlace::NewMap), maps.outBackpack.petList[2]);
	EXPECT_EQ(PetData::GetOutPetByIndex(2, ScenarioType::新副本)->ID, 7);
	// Removes only the entry for 200. The one for 201 goes with NewMapPetAllDown, and the outing
	// under 51 outlasts both.
	PetData::NewMapPetDown(3);
	EXPECT_EQ(Placements(*pet), "201:1_0 51:2_0");
	PetData::NewMapPetAllDown();
	EXPECT_EQ(Placements(*pet), "51:2_0");
	// The slot is kept, unlike with OutPetDown, which sets it back to 0.
	EXPECT_EQ(pet->petStateData2.SlotIndex, 2);
}

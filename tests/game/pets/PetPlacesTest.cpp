/*
 * Checks that the modes which keep their own note of a companion follow when he is freed,
 * consumed, stored, sent to evolve, taken in or reset. The fixture enters one pet in many line-ups
 * and reads back, as a single string, where anybody still stands. The tests act through the game's
 * own calls and screens, then compare that string, the house list or the pet's dictionaries. Pets
 * that merely went away must still be found among everyone and must recover like those at home.
 */
#include "game/app/Util.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/items/PropType.h"
#include "game/items/sheet/PlayerInfoPanel.h"
#include "game/items/warehouse/WarehouseSystem.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/modes/museum/Museum.h"
#include "game/modes/wheelbattle/WheelBattle.h"
#include "game/modes/wheelbattle/WheelBattleSquarePanel.h"
#include "game/pets/PetLeaving.h"
#include "game/pets/growth/advance/PetAdvance.h"
#include "game/pets/growth/awakening/AwakenPlans.h"
#include "game/pets/house/parting/PetParting.h"
#include "game/save/GameInfoData.h"
#include "game/world/riddles/ChapterIIOptimizationData.h"
#include "game/world/riddles/station/Evolution.h"
#include "tables/pet_def.h"
#include "tables/pet_evolve.h"
#include "tests/game/pets/PetScreens.h"

namespace {

/// Many modes know a companion. Whatever one place does to him, the others stand it.
class PetPlaces : public PetScreens {
protected:
	// Used in two forms that must agree: as text it is the key in ProjectionDataDic, and cast to
	// PetProjectionType it is what Fighting asks for.
	static constexpr int Formations[] = {50, 51, 52, 53, 54, 55, 56, 57, 58, 59, 60, 61, 200, 201, 202, 203};

	/// One who stands wherever he can without being on duty at home.
	static std::shared_ptr<Pet> AddEverywhere(int species) {
		auto pet = Add(species, 30);
		for (int type : Formations) pet->ProjectionDataDic[AsText(type)] = "1_0";
		pet->petStateData = {1, 0};
		for (auto type : {PetProjectionType::博物馆进攻, PetProjectionType::博物馆防守})
			pet->otherProjectionDataDic[Museum::Museum::FormationKey(type, 1)] = "1_0";
		return pet;
	}
	/// The line-ups in which anybody stands: "50 53 museum".
	static std::string Fighting() {
		// Numbers come first in the order of Formations, then "museum", then one "outing" for each
		// filled slot. An empty string means that none of these places holds anybody.
		std::vector<std::string> found;
		for (int type : Formations) {
			Records<Pet> units;
			PetData::GetNewFightPetProjection(units, PetProjectionType(type));
			if (!units.empty()) found.push_back(AsText(type));
		}
		if (Museum::Museum::HasFormation(PetProjectionType::博物馆防守, 0)) found.push_back("museum");
		// The outing list is read after OutPetUp has run, and slots whose ID is 0 are passed over.
		PetData::OutPetUp();
		for (const auto &unit : GameInfoData::Me->goOutConfigurationData->PetList)
			if (unit->ID) found.push_back("outing");
		return Join(found, " ");
	}
	static EvolveData &Device() { return ChapterIIOptimizationData::Instance->evolveData; }
};

TEST_F(PetPlaces, WhoeverIsGoneFightsNowhere) {
	const CSV::pet_evolve &target = *CSV::pet_evolve::ms_table.begin();
	// Handed out once before the rounds, because the evolving case expects Evolution::Start to
	// succeed.
	for (const Cost &cost : Evolution::Materials(target)) Give({cost.type, cost.id}, cost.count);
	// comesBack tells whether the pet must still be among Everyone after he has left the house:
	// true for the stored and the evolving one, false for those who are gone for good.
	struct {
		const char *name;
		int species;
		std::function<void(const std::shared_ptr<Pet> &)> go;
		bool comesBack = false;
	} const ways[] = {{"set free", Dog, [](auto &pet) { PetRelease::Release({pet}); }},
	                  {"used up by another's growth", Dog, [](auto &pet) { PetAdvance::WithPets(Add(Crab), {pet}); }},
	                  {"used up by an awakening", Dog,
	                   [](auto &pet) {
		                   AwakenPlans::Awaken(std::vector{AwakenPlan{Add(Dog), {pet}}});
	                   }},
	                  {"paid", Dog, [](auto &) { BackpackModule::DeleteProp(PropType::Pet, Dog, 1); }},
	                  {"stored", Dog, [](auto &pet) { PetLeaving::PutInWarehouse(pet); }, true},
	                  {"evolving", target.belong_id(),
	                   [&](auto &pet) {
		                   // AddEverywhere gave him level 30; the target may ask for another, and
		                   // Start has to accept him.
		                   pet->StarStrengthenLV = target.need_level();
		                   EXPECT_TRUE(Evolution::Start(Device(), pet, target));
	                   },
	                   true}};
	for (auto &way : ways) {
		// Former rounds leave pets behind, such as the Crab that was raised or the Dog that was
		// awakened, and DeleteProp could take the wrong Dog.
		House().clear();
		auto pet = AddEverywhere(way.species);
		// Without this check an empty line-up afterwards would prove nothing.
		ASSERT_NE(Fighting(), "") << way.name;
		way.go(pet);
		EXPECT_FALSE(Util::ArrayContain(House(), pet)) << way.name;
		EXPECT_EQ(Fighting(), "") << way.name;
		EXPECT_EQ(Util::ArrayContain(PetData::Everyone(), pet), way.comesBack) << way.name;
	}
}

TEST_F(PetPlaces, WhoeverIsAwayRestsAsTheOthersDo) {
	auto worn = [](int species) {
		auto pet = Add(species, 10);
		pet->ProjectionHpDataDic["54"] = "0";
		pet->ProjectionHpDataDic["60"] = "1000";
		return pet;
	};
	auto here = worn(Dog), stored = worn(Crab), evolving = worn(Boar);
	PetLeaving::PutInWarehouse(stored);
	// He is taken from his places and put into the device by hand, so this test needs neither the
	// level nor the materials of a real start.
	PetLeaving::Leave(evolving);
	Device().Init(evolving, 0, 1);
	// The first pair of updates runs before time moves. Whatever it does to "54", the entry is
	// written again below, so that the pair eight days later has something to clear for all three.
	Museum::Museum::UpdateStateValue();
	WheelBattle::WheelBattle::Instance->WeeklyUpdate();
	for (auto &pet : {here, stored, evolving}) pet->ProjectionHpDataDic["54"] = "0";
	Do("later 8d");
	Museum::Museum::UpdateStateValue();
	WheelBattle::WheelBattle::Instance->WeeklyUpdate();
	// Empty means that both "54" and "60" are gone, wherever the pet was kept.
	for (auto &pet : {here, stored, evolving}) EXPECT_TRUE(pet->ProjectionHpDataDic->empty()) << pet->ID;
}

TEST_F(PetPlaces, WhoeverHasJustComeStandsGuardAsOneCompanion) {
	PetData::TakeIn(PetData::CreatPet(Foglet));
	auto pet = House().back();
	EXPECT_FALSE(PetData::IsSecret(*CSV::pet_def::Find(Foglet)));
	for (bool hasNumber : {true, false}) { // older games gave him none
		if (!hasNumber) pet->UnitID = "";
		// The text holds x, y and map: place 4, 4 on map 101.
		pet->ProjectionDataDic["3"] = "4_4_101";
		PetData::GetHomePetProjection();
		Do("later 1s");
		game.Restart();
		Do("resume");
		Game::Pass(1);
		LoadPanel::AddPanel("PlayerInfoPanel");
		PlayerInfoPanel::Me->Init(4);
		Game::Pass(0.1);
		EXPECT_EQ(Canvas::Node()->At("PlayerInfoPanel/Content/BG/1/Left/2/Scroll View/Viewport/Content")->Count(), 1);
		// Fetched again, since the pet held from before the restart is not the one in the loaded
		// house. The second round changes this one too.
		pet = House().back();
		auto guard = PlayerData::Me->homeInvasion->PlacePetList.at(0);
		// The guard is a record of its own and must lead back to the pet in the house, also in the
		// round where the UnitID was blanked before the restart.
		EXPECT_EQ(PetData::Original(guard), pet);
	}
}

TEST_F(PetPlaces, WhoeverHasBegunAnewLeavesTheLineUpsThatAskForMore) {
	auto strong = Add(Dog, 10), weak = Add(Boar, 10);
	strong->ProjectionDataDic["54"] = "0_0";
	weak->ProjectionDataDic["54"] = "1_0";
	// Both pets stand in line-up 54 at level 10 and go through the same panel and button, so the
	// reset alone explains why one of them loses his entry.
	PetReset(PetReset::Level).CarryOut({weak});
	Open<WheelBattle::WheelBattleSquarePanel>()->Init();
	Game::Pass(0.3);
	Tap("WheelBattleSquarePanel/FightBtn");
	EXPECT_TRUE(strong->ProjectionDataDic->Contains("54"));
	EXPECT_FALSE(weak->ProjectionDataDic->Contains("54"));
}

} // namespace

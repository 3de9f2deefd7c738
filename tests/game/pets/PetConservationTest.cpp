/*
 * Plays thousands of random pet operations and checks after each that pets and items changed by
 * exactly what the operation announced. Each step carries out one operation and posts its stated
 * costs, losses and refunds to the books; Check then counts the house, the warehouse and the items
 * anew and compares. The steps share the books, the set of locked pets and the tally of successes,
 * all of which outlast the restarts of the game. A second test compares the rewards of releasing a
 * raised pet with the refund of a reset.
 */
#include "game/app/MainApp.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/items/warehouse/WarehouseSystem.h"
#include "game/pets/PetLeaving.h"
#include "game/pets/growth/PetFeeding.h"
#include "game/pets/growth/advance/PetAdvance.h"
#include "game/pets/growth/advance/PetStarUp.h"
#include "game/pets/growth/awakening/AwakenPlans.h"
#include "game/pets/growth/levelup/PetLevelUp.h"
#include "game/pets/house/parting/PetParting.h"
#include "game/pets/lineups/PetDuty.h"
#include "game/pets/snares/SnareResults.h"
#include "game/pets/snares/SnareSlots.h"
#include "game/pets/snares/SnaresSystem.h"
#include "game/save/FileSaveData.h"
#include "tests/game/pets/PetScreens.h"

#include <random>

namespace {

/// Does everything that can be done with pets, at random, and keeps books of what each step says it takes and gives.
class PetConservation : public PetScreens {
protected:
	using Key = std::pair<int, int>;
	static constexpr int Kinds[] = {Dog, Crab, Boar, Gull, Foglet};
	static constexpr ItemKind Basket{5, 5};
	// An item that a step posts must be listed here, and a pet in Kinds. Otherwise the books gain
	// a key that Owned does not have, and the two maps differ.
	static constexpr ItemKind Counted[] = {Biscuit, Bell,         BeastStone,  BirdStone,  {509, 20015},
	                                       Fodder,  CulturePoint, Items::Gold, {1, 10105}, Basket};

	// The fixed seed repeats the same sequence of numbers on each run, which makes a failing turn
	// repeatable.
	std::mt19937 dice{7};
	std::map<Key, int> books;
	std::set<std::string> locked; ///< by unit id
	std::map<std::string, int> done;

	// Gives 0 to count - 1. The count must not be 0, so Any needs at least one pet in the house.
	int Below(size_t count) { return int(dice() % count); }
	std::shared_ptr<Pet> Any() { return House()[Below(House().size())]; }
	// Gives two different pets, or one if both draws hit the same.
	Records<Pet> Some() {
		Records<Pet> pets{Any(), Any()};
		if (pets[0] == pets[1]) pets.pop_back();
		return pets;
	}
	static Records<Pet> &Stored() { return Warehouse::WarehouseSystem::Instance->petList; }

	void Spent(const Costs &costs) {
		for (auto [type, id, count] : costs) books[{type, id}] -= count;
	}
	void Lost(const Records<Pet> &pets) {
		for (const auto &pet : pets) books[{PropType::Pet, pet->ID}]--;
	}
	void Got(const PetRefund &refund) {
		for (size_t i = 0; i < refund.nums.size(); i++) books[{refund.types[i], refund.ids[i]}] += refund.nums[i];
		for (const auto &pet : refund.pets) books[{PropType::Pet, pet->ID}]++;
	}
	void Grant(ItemKind item, int count) {
		Give(item, count);
		books[{item.type, item.id}] += count;
	}
	static std::map<Key, int> Owned() {
		std::map<Key, int> owned;
		for (ItemKind item : Counted) owned[{item.type, item.id}] = Held(item);
		// A kind of which none is left still needs its 0, because the books keep the key and the
		// maps are compared entry by entry.
		for (int id : Kinds) owned[{PropType::Pet, id}] = 0;
		for (const auto &pets : {House(), Stored()})
			for (const auto &pet : pets) owned[{PropType::Pet, pet->ID}]++;
		return owned;
	}

	bool Level() {
		auto pet = Any();
		// A pet without a next level gets an empty plan. Paying that may succeed, but it does not
		// count as a success below.
		LevelPlan plan = Below(2) ? PetLevelUp::ToMax(*pet) : PetLevelUp::NextLevel(*pet).value_or(LevelPlan());
		int before = pet->StarStrengthenLV;
		if (!PetLevelUp::Pay(*pet, plan, false)) return false;
		EXPECT_EQ(pet->StarStrengthenLV, before + plan.levels);
		Spent(plan.costs);
		return plan.levels > 0;
	}
	bool Feed() {
		int pieces = Below(4);
		if (!PetFeeding::Feed(*Any(), pieces)) return false;
		Spent({{Fodder.type, Fodder.id, pieces}});
		return true;
	}
	bool Star() {
		auto pet = Any();
		// The price has to be read before the star is added; afterwards it would be that of the
		// following star.
		auto costs = PetStarUp::CostOfNext(*pet);
		if (!PetStarUp::AddStar(*pet)) return false;
		Spent(*costs);
		return true;
	}
	bool Advance() {
		int points = Below(9);
		if (PetAdvance::WithPoints(*Any(), points)) Spent({{CulturePoint.type, CulturePoint.id, points}});
		// The pet to advance is drawn separately and may be among its own materials. Nothing is
		// posted when the call refuses, so a refusal must leave all of them in place.
		auto materials = Some();
		if (!PetAdvance::WithPets(Any(), materials)) return false;
		Lost(materials);
		return true;
	}
	bool Awaken() {
		auto plans = AwakenPlans::ForAllAt(Below(4));
		EXPECT_TRUE(AwakenPlans::Awaken(plans)) << "the plans share a pet, or take more stones than there are";
		for (const AwakenPlan &plan : plans) {
			Lost(plan.materials);
			// Stones get a tally of their own, since plans that use only pets would leave this
			// payment untested.
			for (auto [id, num] : plan.stones) Spent({{509, id, num}}), done["stones"]++;
		}
		return !plans.empty();
	}
	bool Release() {
		auto pets = Some(), going = pets;
		// Release below still receives the whole selection and has to spare the locked pets and
		// those on duty by itself. If it let one go, the books would show it.
		std::erase_if(going, [](auto &pet) { return pet->IsLock || PetDuty::IsOnDuty(*pet); });
		Got(PetRelease::RewardOf(going));
		Lost(going);
		PetRelease::Release(pets);
		return !going.empty();
	}
	bool Reset() {
		PetReset reset(Below(4) ? PetReset::Level : PetReset::Awakening);
		auto pet = Any();
		bool applies = reset.AppliesTo(*pet);
		// The refund is worked out from the state that CarryOut clears, so it comes first.
		// CarryOut also runs on a pet the reset does not apply to, which must change nothing in
		// the books.
		if (applies) Got(reset.RefundOf({pet}));
		reset.CarryOut({pet});
		return applies;
	}
	bool Serve() {
		// Nothing is posted here: a change of duty may neither cost nor yield anything. Eight of
		// twelve draws toggle the fighting pet.
		auto pet = Any();
		switch (Below(12)) {
		case 0: PetDuty::RetreatAll(); break;
		case 1: PetData::PetUp(*pet, PetProjectionType::家园防守, Format("{0}_1_101", done["serve"])); break;
		case 2:
		case 3: PetDuty::PickToAssist(*pet, 1 + Below(2)); break;
		default: PetDuty::ToggleFighting(*pet);
		}
		// Rebuilding the list of guards only half the time also lets the other steps meet a list
		// that has not been refreshed.
		if (Below(2)) PetData::GetHomePetProjection();
		return true;
	}
	bool Lock() {
		auto pet = Any();
		// The set is keyed by unit id, so the pet needs one before it is locked. At most four are
		// locked at a time, which leaves enough for the steps that skip locked pets.
		PetData::SetPetUnitID(House(), *pet);
		pet->IsLock = !pet->IsLock && locked.size() < 4;
		pet->IsLock ? void(locked.insert(pet->UnitID)) : void(locked.erase(pet->UnitID));
		return true;
	}
	bool Store() {
		// Moves in either direction are not posted, because Owned counts the house and the
		// warehouse together.
		Warehouse::WarehouseSystem::Instance->OpenWarehouse(2);
		if (Stored().empty() || Below(2))
			PetLeaving::PutInWarehouse(Any());
		else
			House().push_back(Warehouse::WarehouseSystem::Instance->RemoveWarehouse(Stored().front()));
		return true;
	}
	bool Catch() {
		constexpr int Slot = 10041;
		if (!SnareSlots::Set(Slot, Basket.id)) return false;
		Spent({{Basket.type, Basket.id, 1}});
		SnareResults::Begin(Slot);
		// The second call must not yield another pet; only one Boar is posted.
		for (int twice = 0; twice < 2; twice++) SnareResults::KeepPet(Slot);
		SnareResults::DismissBoss();
		books[{PropType::Pet, Boar}]++;
		return true;
	}

	void Check() {
		ASSERT_EQ(Owned(), books);
		std::set<std::string> stillLocked;
		for (const auto &pets : {House(), Stored()})
			for (const auto &pet : pets)
				if (pet->IsLock) stillLocked.insert(pet->UnitID);
		ASSERT_EQ(stillLocked, locked);
		// At most one pet holds the place under key 1, and the hero's own record of a companion
		// must name that same pet.
		ASSERT_LE(std::ranges::count_if(House(), [](auto &pet) { return pet->ProjectionDataDic->Contains("1"); }), 1);
		const std::string &companion = PlayerData::GetHero()->pet.UnitID;
		ASSERT_TRUE(companion.empty() || companion == PetData::GetFightPet()->UnitID);
		ASSERT_LE(int(PlayerData::Me->homeInvasion->PlacePetList.size()), PetData::GetHomePetNum());
	}
};

TEST_F(PetConservation, PetsAndItemsChangeOnlyByWhatIsStated) {
	using Self = PetConservation_PetsAndItemsChangeOnlyByWhatIsStated_Test;
	// The steps are protected members, so their addresses have to be taken through the test's own
	// class.
	const std::pair<const char *, bool (Self::*)()> steps[] = {
	    {"level", &Self::Level},   {"feed", &Self::Feed},       {"star", &Self::Star},   {"advance", &Self::Advance},
	    {"awaken", &Self::Awaken}, {"release", &Self::Release}, {"reset", &Self::Reset}, {"serve", &Self::Serve},
	    {"lock", &Self::Lock},     {"store", &Self::Store},     {"catch", &Self::Catch}};
	books = Owned();
	// Each turn first fills the house to 30, so that releases and awakenings cannot empty it, and
	// grants one to six of a random item to pay with.
	for (int turn = 1; turn <= 3000; turn++) {
		while (House().size() < 30) Grant({PropType::Pet, Kinds[Below(std::size(Kinds))]}, 1);
		Grant(Counted[Below(std::size(Counted))], 1 + Below(6));
		auto [name, step] = steps[Below(std::size(steps))];
		done[name] += (this->*step)();
		// The books are not reloaded, so a pet or item lost in saving or loading shows up in the
		// next Check.
		if (turn % 500 == 0) {
			Do("later 1s");
			game.Restart();
			Do("resume");
		}
		// A fatal assertion leaves only Check itself; this wrapper also ends the test, at the
		// first turn that went wrong.
		ASSERT_NO_FATAL_FAILURE(Check()) << "turn " << turn << ", " << name;
	}
	// Steps that were refused all the time would keep the books right without proving anything.
	for (auto [name, step] : steps) EXPECT_GT(done[name], 10) << name;
	EXPECT_GT(done["stones"], 3);
}

TEST_F(PetConservation, NobodyProfitsByRaisingAPetBeforeItIsSetFree) {
	auto count = [](const PetRefund &refund, int type) {
		int sum = 0;
		for (size_t i = 0; i < refund.types.size(); i++) sum += refund.types[i] == type ? refund.nums[i] : 0;
		return sum;
	};
	// The reward of an unraised pet is subtracted, so that only what the raising added is
	// compared. That surplus, times the release factor, may not exceed what a reset of the same
	// pet returns.
	auto plain = Add(Gull);
	for (bool hasCard : {false, true}) {
		FileSaveData::Me->GProperty.Vip.IsBuyVIP = hasCard;
		for (int level : {30, 60, 150}) {
			auto raised = Add(Gull, level);
			for (int type : {Biscuit.type, Items::Gold.type})
				EXPECT_LE(PetRelease::Factor() * (count(PetRelease::RewardOf({raised}), type) -
				                                  count(PetRelease::RewardOf({plain}), type)),
				          count(PetReset(PetReset::Level).RefundOf({raised}), type))
				    << type << " at level " << level << ", with card " << hasCard;
		}
	}
}

} // namespace

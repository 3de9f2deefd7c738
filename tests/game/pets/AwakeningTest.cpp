/*
 * Checks which stones and pets an awakening spends, what its panel allows, and what a reset gives
 * back. AwakenPlans::IsAwaken proposes a plan without spending anything, and Awaken carries out
 * one or several plans together. The panel tests reach the same rules by tapping through slots,
 * chooser and question. Costs noted on a pet when it is awakened are what the reset later draws
 * on.
 */
#include "game/pets/growth/AwakenPanel.h"
#include "game/pets/growth/awakening/AwakenPlans.h"
#include "game/pets/house/parting/PetParting.h"
#include "game/pets/widgets/PetTexts.h"
#include "game/save/PetRecords.h"
#include "tables/pet_awake_def.h"
#include "tests/game/pets/PetScreens.h"

using testing::ElementsAre;
using testing::EndsWith;
using testing::UnorderedElementsAre;

namespace {

class Awakening : public PetScreens {
protected:
	const std::string Single = "AwakenPanel/Single/Right/", OneKey = "AwakenPanel/OneKey/";

	// Opens the chooser of a slot, taps one entry and confirms it. The slot must be visible, which
	// it is only at home.
	void Fill(int slot, int choice) {
		Tap(Single + "Down/Slots", slot);
		Tap("AwakenPanel/Chooser", choice);
		Tap("AwakenPanel/Chooser/True");
	}
	// One character for each listed pet, in the order of the rows: "x-" means that only the first
	// is ticked. Without rows the text is empty.
	std::string Ticks() const {
		std::string ticks;
		for (const NodeRef &row : Canvas::Node()->At(OneKey + "Scroll View/Viewport/Content")->Children())
			ticks += row->At("Choose/Mark")->Shown() ? "x" : "-";
		return ticks + (Shown(OneKey + "Down/All/Mark") ? " all" : "");
	}
};

TEST_F(Awakening, StonesComeBeforePetsAndTheLeastPetFirst) {
	// Two places to fill, each by a pet or by 6 stones, which keeps the sums below small.
	ChangedRows two(CSV::pet_awake_def::ms_table,
	                R"([{"id": 0, "cost_pet": [2, 2], "cost_pet_quality": [0, 0], "rock_num": 6}])");
	auto boar = Add(Boar), crab = Add(Crab), foglet = Add(Foglet, 5);
	// Neither dog may be used: one is locked and the other already awakened.
	Add(Dog)->IsLock = true;
	Add(Dog, 0, 1);
	Give(BeastStone, 10);
	Give(BirdStone, 6);
	auto fox = Add(Fox, 3);

	auto plan = AwakenPlans::IsAwaken(boar);
	// Of 10 beast stones 6 fill one place. The 4 left are too few for the other, so the fox fills
	// it.
	EXPECT_EQ(plan->StoneCount(BeastStone.id), 6);
	EXPECT_THAT(plan->materials, ElementsAre(fox));
	auto water = AwakenPlans::IsAwaken(crab);
	EXPECT_EQ(water->stones.size(), 2u) << "takes those of every race";
	// The boar's plan leaves 4 + 6 = 10 stones, enough for one place, and the foglet has to fill
	// the other.
	EXPECT_THAT(AwakenPlans::IsAwaken(crab, {&*plan, 1})->materials, ElementsAre(foglet))
	    << "what the other plan leaves";
	EXPECT_FALSE(AwakenPlans::IsAwaken(foglet)) << "takes only copies";
	EXPECT_FALSE(AwakenPlans::IsAwaken(Add(Boar, 0, 5)));

	// Each plan was made as if it were alone. Together they want 6 + 12 = 18 stones of the 16
	// held, so the whole call is refused and nothing is spent.
	const AwakenPlan both[] = {*plan, *water};
	EXPECT_FALSE(AwakenPlans::Awaken(both));
	EXPECT_EQ(Held(BeastStone) + Held(BirdStone), 16);
	EXPECT_EQ(boar->awakenLv, 0);
}

TEST_F(Awakening, ByHandOnlyAtHomeAndWithEverySlotFilled) {
	auto pet = Add(Boar, 0, 2), copy = Add(Boar, 0, 1), kin = Add(Fox);
	Give(BeastStone, 7);
	Open<AwakenPanel>()->Init(pet, false);
	Game::Pass(0.1);
	EXPECT_EQ(Read(Single + "Notice"), Word(2745));
	EXPECT_FALSE(Shown(Single + "Down"));

	GoHome();
	Tap("AwakenPanel/Single/Pets", pet);
	EXPECT_EQ(Read(Single + "Down/Cost"), "消耗：初醒小野猪，任意同族的未觉醒伙伴");
	Fill(0, 0);
	Tap(Single + "Down/Awaken");
	EXPECT_TRUE(Told(13560));
	Fill(1, 1); // the fox, and then the stones in its place
	Fill(1, 1);
	Tap(Single + "Down/Awaken");
	EXPECT_EQ(pet->awakenLv, 3);
	// The copy was spent; the fox was not, because stones had taken its place, which leaves 7 - 6
	// = 1 stone.
	EXPECT_THAT(House(), ElementsAre(pet, kin));
	EXPECT_EQ(Held(BeastStone), 1);
}

TEST_F(Awakening, TellsWhyNobodyIsListed) {
	for (int reason : {PetWords::NoPets, PetWords::NoneToAwaken}) {
		Open<AwakenPanel>()->Init(nullptr, false);
		Game::Pass(0.1);
		EXPECT_EQ(Read("AwakenPanel/Single/Pets/Null"), Word(reason));
		EXPECT_EQ(Read("AwakenPanel/Single/Null"), "") << "there is nobody to choose";
		LoadPanel::ClosePanel("AwakenPanel");
		// Added after the check, so the first round runs with an empty house and the second with a
		// pet that has nothing left to awaken.
		Add(Boar, 0, AwakenPlans::Full);
	}
}

TEST_F(Awakening, ARaisedPetGoesOnlyWithoutAPlainOneAndAfterAQuestion) {
	GoHome();
	auto pet = Add(Boar, 60), raised = Add(Boar), plain = Add(Boar);
	// A higher growth alone makes a pet count as trained, even at level 0.
	raised->StarGrowVauleString = "1.9";
	EXPECT_THAT(AwakenPlans::IsAwaken(pet)->materials, ElementsAre(plain));
	EXPECT_FALSE(AwakenPlans::IsAwaken(pet)->UsesTrained());
	// With the plain copy locked, the raised one is all that is left to spend.
	plain->IsLock = true;
	EXPECT_THAT(AwakenPlans::IsAwaken(pet)->materials, ElementsAre(raised));
	EXPECT_TRUE(AwakenPlans::IsAwaken(pet)->UsesTrained());

	Open<AwakenPanel>()->Init(pet, false);
	Game::Pass(0.1);
	int reach = PetData::GetPetGroupAttackVision(*pet);
	EXPECT_EQ(Read(Single + "Gains/Lines/2/Now") + " " + Read(Single + "Gains/Lines/2/Next"),
	          AsText(reach) + " " + AsText(reach + 1));
	Fill(0, 0);
	Tap(Single + "Down/Awaken");
	EXPECT_TRUE(Read("SmallHintPanel/Desc").starts_with(Word(2925)));
	// Nothing may be spent before the question is answered.
	EXPECT_EQ(pet->awakenLv, 0);
	Tap("SmallHintPanel/True");
	EXPECT_EQ(pet->awakenLv, 1);
	EXPECT_THAT(House(), UnorderedElementsAre(pet, plain));
}

TEST_F(Awakening, AResetGivesBackCopiesAndStonesForAllOthers) {
	GoHome();
	auto paid = [](const Pet &pet) {
		// Works on a copy of the pet, so asking for the refund leaves the real one as it is.
		PetRefund back = PetReset(PetReset::Awakening).RefundOf({std::make_shared<Pet>(pet)});
		std::string text;
		for (const auto &one : back.pets) text += AsText(one->ID) + " ";
		for (size_t i = 0; i < back.nums.size(); i++) text += Format("{0}x{1} ", back.ids[i], back.nums[i]);
		return text;
	};
	auto awaken = [](const std::shared_ptr<Pet> &pet) {
		auto plan = AwakenPlans::IsAwaken(pet);
		return plan && AwakenPlans::Awaken({&*plan, 1});
	};
	// The third awakening takes an awakened copy, and one of its race or stones.
	auto withFox = Add(Boar, 0, 2);
	// The four copies in the refund are two for the earlier awakenings, the one spent now, and the
	// one that had been spent on that. The fox comes back as 6 stones.
	Add(Boar, 0, 1), Add(Fox);
	ASSERT_TRUE(awaken(withFox));
	EXPECT_EQ(paid(*withFox), "11002 11002 11002 11002 20011x6 ") << "two of them were spent in an older version";
	auto withStones = Add(Boar, 0, 2);
	Add(Boar, 0, 1), Add(Fox);
	Give(BeastStone, 6);
	ASSERT_TRUE(awaken(withStones));
	EXPECT_EQ(paid(*withStones), "11002 11002 11002 11002 20011x6 ");
	auto ofWater = Add(Crab, 0, 2);
	Add(Crab, 0, 1);
	Give(BirdStone, 6);
	ASSERT_TRUE(awaken(ofWater));
	EXPECT_THAT(paid(*ofWater), EndsWith(" 20015x6 ")) << "of its own race, though it takes those of every race";
	Pet noted = *withFox; // as older versions did
	// A cost noted as a pet brings back that pet, here the fox, instead of 6 stones.
	noted.AwakenCosts.back() = {2, PropType::Pet, Fox, 1};
	EXPECT_EQ(paid(noted), "11002 11002 11002 11002 11005 ");

	// The fifth awakening takes one that had been through three of its own.
	auto fifth = Add(Boar, 0, 4);
	// Locked so that withStones becomes the material and withFox is still there for the reset at
	// the end.
	withFox->IsLock = true;
	Give(BeastStone, 12);
	ASSERT_TRUE(awaken(fifth));
	EXPECT_EQ(fifth->AwakenCosts.size(), 2u);
	EXPECT_EQ(paid(*fifth), "11002 11002 11002 11002 11002 11002 11002 11002 11002 11002 11002 11002 20011x33 ")
	    << "what its material was awakened with comes back, too";
	withFox->IsLock = false;

	PetReset(PetReset::Awakening).CarryOut({withFox});
	// All stones given earlier were spent, so these 6 are the ones paid back for the fox.
	EXPECT_EQ(Held(BeastStone), 6);
	EXPECT_TRUE(withFox->AwakenCosts.empty());
}

TEST_F(Awakening, AllAtOnceSparesTrainedPetsUnlessTheyAreTicked) {
	GoHome();
	auto boar = Add(Boar, 9), gull = Add(Gull, 8), trained = Add(Gull, 1), odd = Add(Boar, 2), plain = Add(Boar);
	Open<AwakenPanel>();
	Tap("AwakenPanel/OneKeyTop");
	EXPECT_EQ(Ticks(), "--");
	Tap(OneKey + "Down/Awaken");
	EXPECT_TRUE(Told(2426));
	// Ticks only the boar, which has an untrained copy to spend. The gull's only copy is at level
	// 1, so the gull has to be ticked by hand.
	Tap(OneKey + "Down/All");
	EXPECT_EQ(Ticks(), "x-");
	Tap(OneKey + "Scroll View/Viewport/Content/1/Choose");
	Tap(OneKey + "Down/All");
	EXPECT_EQ(Ticks(), "xx all");
	Tap(OneKey + "Down/Awaken");
	EXPECT_TRUE(Read("SmallHintPanel/Desc").starts_with(Word(2925)));
	Tap("SmallHintPanel/True");
	// The boar took the plain copy rather than the one at level 2, and the gull took the trained
	// one.
	EXPECT_THAT(House(), UnorderedElementsAre(boar, gull, odd));
	EXPECT_EQ(boar->awakenLv + gull->awakenLv, 2);
	EXPECT_EQ(Ticks(), "");
	EXPECT_TRUE(Shown(OneKey + "Steps/2/RedPoint")) << "the third boarlet would do for the next step";
}

} // namespace

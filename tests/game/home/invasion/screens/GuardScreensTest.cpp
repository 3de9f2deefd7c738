/*
 * Taps through the screens for the pets that guard the home: the list, training, more places,
 * healing and revival. Guards are posted directly into the records by their cell, and the tests
 * look them up by that cell again, because a restart or a recovery can replace or remove the
 * object behind it. Prices are checked on both sides: a purse or bag that falls short must bring a
 * hint and leave things as they were, a sufficient one must pay exactly once. Purchases for
 * diamonds run against the tests' own online service.
 */
#include "game/home/invasion/HomeInvasionSkill.h"
#include "game/home/invasion/guards/RevivePanel.h"
#include "game/pets/house/BuddyCabinListPanel.h"
#include "game/units/Attributes.h"
#include "tables/animal_attack_map.h"
#include "tables/pet_def.h"
#include "tests/game/home/invasion/screens/AtTheGate.h"
#include "tests/game/net/Online.h"

namespace {

constexpr int NoneLeft = 1772, IsWell = 1780, AllBought = 1954;
constexpr int Herbs = 10013;
constexpr Cell Kennel{26, 15}, Rock{29, 15};

class GuardScreens : public AtTheGate {
protected:
	void OpenList() { Tap("MainPanel/HomeInvasion/PetList"); }
	// The life is changed in the records, so the map has to be redrawn before the fallen guard can
	// be tapped as such.
	static void Fell(Cell post) {
		GuardAt(post)->Hp = 0;
		HomePanel::Me->Redraw();
	}
};

// Two entries remain although he has three pets: the crab on guard, which comes first and is
// chosen, and the dog. The new one is a fighter and is left out.
TEST_F(GuardScreens, TheListShowsGuardsFirstAndNoFighters) {
	constexpr int Boarlet = 11002;
	Give({{PropType::Pet, Boarlet, 1}});
	Post(Crab, Kennel);
	OpenList();
	EXPECT_THAT(Entries("HomePetListPanel/Left/Pets"), testing::SizeIs(2));
	EXPECT_THAT(Read("HomePetListPanel/Left/Limit/Text"), testing::EndsWith("1/2"));
	Do("see HomePetListPanel/Right/TrueBtn");
	Tap(Entry("HomePetListPanel/Left/Pets", 1));
	Do("gone HomePetListPanel/Right/TrueBtn"); // the dog is an all-rounder
}

TEST_F(GuardScreens, TheListKnowsWhoHasComeWhileItWasCovered) {
	Post(Crab, Kennel);
	OpenList();
	Tap(Entry("HomePetListPanel/Left/Pets", 1));
	Tap("HomePetListPanel/Left/Limit/Image");
	// Arrives while the dialog for buying a place lies over the list, which must take it in when
	// it is uncovered.
	Give({{PropType::Pet, Crab, 1}});
	Tap("BuyHomeLimitPanel/Ret");
	EXPECT_THAT(Entries("HomePetListPanel/Left/Pets"), testing::SizeIs(3));
	Do("gone HomePetListPanel/Right/TrueBtn"); // the dog is still chosen
}

// One bone meal adds 30 life and a pet may have 10 of them, so the largest choice takes 10 of 14
// and adds 300. Cancelling first must cost nothing.
TEST_F(GuardScreens, TrainingStopsAtItsAllowanceAndLastsBeyondThePost) {
	// Looks the guard up at each call, which lets it be used after the restart too.
	auto life = [] { return PetData::GetBaseAttrib(*GuardAt(Kennel), Attributes::Hp, true); };
	Post(Crab, Kennel);
	float before = life();
	Give({{TrainingItem, BoneMeal, 14}});
	OpenList();
	Tap("HomePetListPanel/Right/TrueBtn");
	Tap(Entry("HomePetStrengthPanel", BoneMeal));
	Tap("HomePetStrengthPanel/UseUI/False");
	EXPECT_EQ(Owned(TrainingItem, BoneMeal), 14);
	Tap(Entry("HomePetStrengthPanel", BoneMeal));
	Tap("HomePetStrengthPanel/UseUI/Count/Max");
	EXPECT_THAT(Read("HomePetStrengthPanel/UseUI/Hint"), testing::EndsWith("+ 300"));
	Tap("HomePetStrengthPanel/UseUI/True");
	EXPECT_EQ(Owned(TrainingItem, BoneMeal), 4);
	EXPECT_EQ(life(), before + 300);
	EXPECT_THAT(Read("HomePetListPanel/Right/Attrib/1"), testing::EndsWith(AsText(int(before) + 300)));
	ExpectToast(Entry("HomePetStrengthPanel", BoneMeal), Word(NoneLeft));

	SaveAndKill();
	// With the skills gone the 300 must remain, so they belong to the pet itself.
	Invasion().SkillDic.Clear();
	EXPECT_EQ(life(), before + 300);
	// Back in the house the crab still has its allowance used up; leaving the post does not renew
	// it.
	HomeGuards::Withdraw(GuardAt(Kennel));
	for (const auto &pet : PlayerData::GetPetHouse())
		if (pet->ID == Crab) EXPECT_EQ(HomeGuards::Allowance(*pet, BoneMeal), 0);
}

TEST_F(GuardScreens, AGuardIsAsStrongAsItsCompanionHasBecomeMeanwhile) {
	Post(Crab, Kennel);
	GuardAt(Kennel)->Hp /= 2;
	int life = GuardAt(Kennel)->MaxHp, hp = GuardAt(Kennel)->Hp;
	// The guard and the companion it came from are separate objects. The change is made to the
	// companion, and closing the cabin has to carry it over.
	auto pet = PetData::Original(GuardAt(Kennel));
	Open<BuddyCabinListPanel>()->Init(IntoBuddyCabinListPanelType::点击图标, 0);
	game.Pass(0.1);
	pet->StarStrengthenLV = 30;
	Tap("BuddyCabinListPanel/Ret");
	EXPECT_EQ(GuardAt(Kennel)->StarStrengthenLV, 30);
	EXPECT_GT(GuardAt(Kennel)->MaxHp, life);
	// The greatest life grows and the present life with it, so the share stays the same but for
	// rounding to whole numbers.
	EXPECT_NEAR(double(GuardAt(Kennel)->Hp) / GuardAt(Kennel)->MaxHp, double(hp) / life, 0.01) << "its wounds stay";
}

TEST_F(GuardScreens, APlaceIsBoughtOnlyOnceTheServiceHasTheDiamonds) {
	Online::LogIn(game, 40);
	OpenList();
	Tap("HomePetListPanel/Left/Limit/Image");
	// Makes the next payment fail. That tap must not add a place, while the following one goes
	// through: 40 diamonds become 5 and the limit rises from 2 to 3.
	Online::Do("spoil /pay/consumeGoods code 500");
	Tap("BuyHomeLimitPanel/TrueBtn");
	Tap("ShowHintInfoPanel/Button");
	EXPECT_EQ(Invasion().BuyHomePetLimitTimes, 0);
	Tap("BuyHomeLimitPanel/TrueBtn");
	EXPECT_EQ(Online::Diamonds(), 5);
	EXPECT_THAT(Read("HomePetListPanel/Left/Limit/Text"), testing::EndsWith("0/3"));

	Tap("HomePetListPanel/Left/Limit/Image");
	Tap("BuyHomeLimitPanel/TrueBtn");
	// The 5 diamonds left do not pay for a second place, and the count must still be 1 after a
	// restart.
	EXPECT_TRUE(IsOpen("ShopPanel")) << "with too few";
	Kill();
	EXPECT_EQ(Invasion().BuyHomePetLimitTimes, 1);
}

TEST_F(GuardScreens, NoPlaceIsSoldBeyondTheLast) {
	Invasion().BuyHomePetLimitTimes = 10;
	OpenList();
	ExpectToast("HomePetListPanel/Left/Limit/Image", Word(AllBought));
}

/// Those of another map count, too, and there may be more of them than this one has places.
TEST_F(GuardScreens, WhoPaysForAPlaceThatLeavesNoRoomIsTold) {
	const std::string StillFull = Word(HomeGuards::StillFull);
	// Reads the text before leaving by the return button, so nothing is bought and the next round
	// starts with the same limit.
	auto told = [&](const std::string &screen, const std::string &text) {
		bool isTold = Read(screen + "/" + text).find(StillFull) != std::string::npos;
		Tap(screen + "/Ret");
		return isTold;
	};
	// There are 2 places. With 2 guards one more place leaves room for a third; with 3 it only
	// catches up, and the warning is due. The dialog of the purchase and that of the skill must
	// agree.
	for (int guards : {2, 3}) {
		Invasion().PlacePetList.clear();
		for (int i = 0; i < guards; i++) Post(Crab, {26 + i, 15});
		OpenList();
		Tap("HomePetListPanel/Left/Limit/Image");
		EXPECT_EQ(told("BuyHomeLimitPanel", "Hint"), guards > 2);
		Tap("HomePetListPanel/Ret");
		Tap("MainPanel/HomeInvasion/Skill");
		Tap("HomeSkillPanel/Tips/2");
		Tap("HomeSkillPanel/2/9");
		EXPECT_EQ(told("HomeSkillUnLockPanel", "SkillDesc"), guards > 2);
		Tap("HomeSkillPanel/Ret");
	}
}

TEST_F(GuardScreens, EveryPlaceThatIsSoldComes) {
	constexpr int OneMoreBasket = 9;
	HomeInvasionSkill::Learn(OneMoreBasket);
	for (auto &map : CSV::animal_attack_map::ms_table) {
		Invasion().MapID = map.id();
		// Buys on until no more is offered. The limit must be the map's own places, one for the
		// skill and one for each purchase; the check after the loop covers the last of them.
		for (Invasion().BuyHomePetLimitTimes = 0; HomeGuards::CanBuyPlace(); Invasion().BuyHomePetLimitTimes++)
			EXPECT_EQ(PetData::GetHomePetLimit(), map.initial_pet_num() + 1 + Invasion().BuyHomePetLimitTimes);
		EXPECT_EQ(PetData::GetHomePetLimit(), map.initial_pet_num() + 1 + Invasion().BuyHomePetLimitTimes) << map.id();
	}
}

// Healing costs 10 for each wounded crab. 9 gold are refused; 25 fall to 15 for the one that was
// tapped and to 5 for the other. The fallen one is neither healed nor charged.
TEST_F(GuardScreens, HealingOneOffersToHealTheOthersButNotTheFallen) {
	constexpr Cell Grave{31, 16};
	for (Cell post : {Kennel, Rock, Grave}) Post(Crab, post);
	TapPet(0);
	ExpectToast("HomePetInfoPanel/Use", Word(IsWell));
	Tap("HomePetInfoPanel/Ret");
	for (Cell post : {Kennel, Rock}) GuardAt(post)->Hp /= 2;
	Fell(Grave);
	Gold() = 9;
	TapPet(0);
	ExpectToast("HomePetInfoPanel/Use", Word(Words::NotEnoughGold));

	Gold() = 25;
	Tap("HomePetInfoPanel/Use");
	EXPECT_EQ(Gold(), 15);
	Tap("TreatPanel/TrueBtn");
	EXPECT_EQ(Gold(), 5);
	for (Cell post : {Kennel, Rock}) EXPECT_EQ(GuardAt(post)->Hp, GuardAt(post)->MaxHp);
	EXPECT_EQ(GuardAt(Grave)->Hp, 0);
}

TEST_F(GuardScreens, BetweenRunsEitherDialogRevivesForMaterials) {
	Post(Dog, Kennel);
	// Both dialogs go through the same steps: herbs without grease are refused and kept, and with
	// the grease added the guard stands up at full life and both materials are used up.
	for (std::string button : {"HomePetInfoPanel/Use", "RevivePanel/TrueBtn"}) {
		Fell(Kennel);
		button.starts_with("Revive") ? Open<RevivePanel>()->Init(GuardAt(Kennel)) : TapPet(0);
		Give({{PropType::Material, Herbs, 3}});
		ExpectToast(button, Word(Costs::NotEnough));
		Give({{TrainingItem, Grease, 1}});
		Tap(button);
		EXPECT_EQ(GuardAt(Kennel)->Hp, GuardAt(Kennel)->MaxHp) << button;
		EXPECT_EQ(Owned(PropType::Material, Herbs) + Owned(TrainingItem, Grease), 0);
		Do("gone " + button);
	}
}

TEST_F(GuardScreens, InARunARevivalCostsDiamondsAndThePetFightsOn) {
	Online::LogIn(game, 1);
	Post(Dog, {28, 17});
	StartRun();
	GuardAt({28, 17})->Hp = 0;
	TapPet(0);
	ExpectToast("HomePetInfoPanel/Use", Word(Words::NotEnoughDiamonds));
	Do("diamonds 5");
	Tap("HomePetInfoPanel/Use");
	EXPECT_EQ(Online::Diamonds(), 3);
	EXPECT_FALSE(IsOpen("HomePetInfoPanel"));
	// The pet stands near the way of the invaders, so a wound on the first of them shows that it
	// fights again after the revival.
	auto first = InvasionRecords::Invaders().front();
	EXPECT_TRUE(Until([&] { return first->Hp < first->MaxHp; }));
}

TEST_F(GuardScreens, EveryPetThatCanGuardCostsSomethingToReviveInARun) {
	// Goes through the whole table, so a new kind of guard without a price fails here. One star is
	// the lowest case tried.
	for (auto &row : CSV::pet_def::ms_table) {
		Pet pet;
		pet.ID = row.id();
		pet.StarLv = 1;
		if (row.type() > HomeGuards::Fighter) EXPECT_GT(HomeGuards::RevivalDiamonds(pet), 0) << row.id();
	}
}

} // namespace

#include "game/home/buildings/BuildingWork.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/home/strengthen/IntoStrengthenPanel.h"
#include "game/home/strengthen/OutPutBuildModule.h"
#include "game/home/strengthen/StrengthenMoudle.h"
#include "game/home/strengthen/Strengthening.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/delivery/Rights.h"
#include "game/units/Pet.h"
#include "game/units/PetData.h"
#include "tests/game/home/AtHome.h"
#include "tests/game/net/Online.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

namespace {

struct Room {
	int building, door, kind;
	std::string panel;
};
const Room Heros{1, 1, Strengthening::OfHero, "PlayerNurturesPanel"},
    Homes{1, 2, StrengthenKind::Home, "HomeNurturesPanel"},
    Equipments{2, 1, StrengthenKind::Equipment, "EquipNurturesPanel"},
    Pets{2, 2, StrengthenKind::Pet, "PetNurturesPanel"};

class RoomsTest : public AtHome {
protected:
	static Strengthening Of(const Room &room) { return *Strengthening::Of(room.kind, 1); }
	static void Reach(const Room &room, int level, int grade) {
		auto set = [=](auto &record) { record.StrengthenLv = level, record.AdvancedLv = grade; };
		room.kind == Strengthening::OfHero ? set(TheHero()) : set(*StrengthenMoudle::GetStrengthenAttrib(room.kind, 1));
	}
	void Enter(const Room &room) {
		LoadPanel::ClearPanel();
		Open<IntoStrengthenPanel>()->Init(room.building);
		if (room.door == 2) Do("tap IntoStrengthenPanel/Doors/2");
		Do("tap IntoStrengthenPanel/Into");
		if (room.kind == StrengthenKind::Home) Do("tap BuildLvUpPanel/BaseBuild");
	}
};

TEST_F(RoomsTest, EachTakesWhatItShowsUpToTheTop) {
	for (const Room &room : {Heros, Homes, Equipments, Pets}) {
		SCOPED_TRACE(room.panel);
		const std::string Right = room.panel + "/Right/";
		Reach(room, 19, 0);
		Enter(room);
		Costs costs = Of(room).StepCosts();
		Do(Format("see {0}Material/2/Num 0/{1}", Right, costs[1].count));
		ExpectToast(Right + "Uplifted", Word(191));
		EXPECT_EQ(Widget(Right + "Diamond")->Shown(), room.kind != StrengthenKind::Home);
		Give(costs);
		ExpectToast(Right + "Uplifted", Word(768));
		EXPECT_THAT(Owned(), IsEmpty());
		EXPECT_EQ(Read(Right + "Uplifted/Text"), Word(756));
		EXPECT_EQ(Read(Right + "Next/Limit"), Word(757) + "：40");

		Reach(room, Of(room).LevelCap(), Of(room).GradeCap());
		ExpectToast(Right + "Uplifted", Word(753));
		EXPECT_EQ(Read(Right + "Max"), Word(753));
		Do("gone " + Right + "Material/1");
		Do("gone " + Right + "Diamond");
	}
}

TEST_F(RoomsTest, DiamondsMakeUpOnlyWhenThePaymentIsConfirmed) {
	Reach(Heros, 30, 1);
	Give({{PropType::Gold, 0, 7}});
	int price = Of(Heros).StepCosts().MissingInDiamonds();
	auto pay = [&] {
		Enter(Heros);
		Do("tap PlayerNurturesPanel/Right/Diamond");
		Do(Format("see SmallHintPanel {0}", price));
		Do("tap SmallHintPanel/True");
	};
	Online::LogIn(game, price - 1);
	pay();
	Online::LogIn(game, 100);
	Online::Do("spoil /pay/consumeGoods code 500");
	pay();
	EXPECT_EQ(TheHero().StrengthenLv, 30);
	EXPECT_EQ(TheHero().Gold, 7);
	pay();
	EXPECT_EQ(TheHero().StrengthenLv, 31);
	EXPECT_EQ(TheHero().Gold, 0);
	EXPECT_EQ(Online::Diamonds(), 100 - price);
	Do("see PlayerNurturesPanel/Right/Now/Text 31/40");
}

TEST_F(RoomsTest, FeedingTakesExactlyTheTickedPieces) {
	const std::string Box = "EquipNurturesPanel/ChooseMaterialUI/", Slot = "EquipNurturesPanel/Right/Material/Special/";
	Reach(Equipments, 60, 2);
	Give({{PropType::Equipment, 1011, 6}});
	auto &bag = PlayerData::GetbackpackInfo()->PropList;
	for (int i = 0; int durable : {50, 10, 40, 20, 60, 30}) bag[i++]->Durable = durable;
	auto durabilities = [&] {
		std::vector<int> left;
		for (auto &piece : bag)
			if (piece->Type == PropType::Equipment) left.push_back(piece->Durable);
		return left;
	};
	HeroInfo::EquipArray()[0].ID = 1012;
	Enter(Equipments);
	Do("see [EquipNurturesPanel/Left/Scroll View/Viewport/Content/1/Num] " + Word(783) + "7");
	Do("tap " + Slot + "Icon");
	for (int place : {0, 4, 1, 2, 1}) Do(Format("tap [{0}Scroll View/Viewport/Content/{1}]", Box, place));
	Do("see " + Box + "Need 2/3");
	Do("tap " + Box + "True");
	EXPECT_THAT(durabilities(), ElementsAre(10, 40, 20, 30));
	Do("see " + Slot + "Num 2/3");
	Do("see " + Slot + "Add");
	ExpectToast("EquipNurturesPanel/Right/Uplifted", Word(191));
	Give(Of(Equipments).StepCosts());
	ExpectToast("EquipNurturesPanel/Right/Uplifted", Word(13560));
	Do("tap " + Slot + "Icon");
	Do("tap " + Box + "Automatic");
	Do("tap " + Box + "True");
	EXPECT_THAT(durabilities(), ElementsAre(40, 20, 30));
	Do("tap " + Slot + "Icon");
	Do("gone " + Box + "True");
	Do("gone " + Slot + "Add");
	ExpectToast("EquipNurturesPanel/Right/Uplifted", Word(769));
	EXPECT_THAT(durabilities(), ElementsAre(40, 20, 30));
}

TEST_F(RoomsTest, PlainPetsAreFedFirstRaisedOnesAfterAQuestionAndNobodyWhoServes) {
	constexpr int Boarlet = 11002;
	const std::string Box = "PetNurturesPanel/ChooseMaterialUI/";
	Reach(Pets, 60, 2); // asks for two
	Give({{PropType::Pet, Boarlet, 6}});
	Records<Pet> pets = PlayerData::GetPetHouse();
	for (int i = 0; i < 6; i++) pets[i]->FoodValue = 20 * i;
	pets[0]->IsLock = true;
	PetData::PetUp(*pets[1], PetProjectionType::出战, 0, 0);
	PetData::PetUp(*pets[2], PetProjectionType::家园防守, "3_4_1001");
	pets[3]->StarStrengthenLV = 60;
	pets[4]->StarGrowVauleString = "1.9";
	auto feed = [&] {
		Enter(Pets);
		Do("tap PetNurturesPanel/Right/Material/Special/Icon");
		Do("tap " + Box + "Automatic");
		Do("tap " + Box + "True");
	};
	feed();
	Do("see SmallHintPanel/Desc 小野猪");
	Do("tap SmallHintPanel/False");
	EXPECT_EQ(PlayerData::GetPetHouse().size(), 6u);
	Do("tap " + Box + "True");
	Do("tap SmallHintPanel/True");
	EXPECT_THAT(PlayerData::GetPetHouse(), ElementsAre(pets[0], pets[1], pets[2], pets[3]));
	EXPECT_FALSE(Of(Pets).IsHungry());
}

/// Neither diamonds nor the catalogue bring back whom he has locked.
TEST_F(RoomsTest, ALockedPetHasToBeUnlockedFirst) {
	constexpr int Boarlet = 11002, PutInFirst = 13560, PetsStay = 17740;
	Reach(Pets, 20, 0);
	Give({{PropType::Pet, Boarlet, 1}});
	PlayerData::GetPetHouse()[0]->IsLock = true;
	Enter(Pets);
	ExpectToast("PetNurturesPanel/Right/Diamond", Word(PutInFirst));
	Do("tap PetNurturesPanel/Right/Material/Special/Icon");
	EXPECT_EQ(Read("PetNurturesPanel/ChooseMaterialUI/Null"), Word(PetsStay));
}

TEST_F(RoomsTest, ARightIsOfferedUntilItIsBought) {
	PurchaseDropModule::SetShopInfo(2, 1402, 1);
	Enter(Equipments);
	Do("tap EquipNurturesPanel/Left/Tips/2");
	Do("tap EquipNurturesPanel/Right/TraitRaise");
	Do("gone EquipNurturesPanel/TraitRaiseUI/0/GoShop");
	Do("see EquipNurturesPanel/TraitRaiseUI/0/Name 已购买");
	Do("see EquipNurturesPanel/TraitRaiseUI/1/GoShop");
}

TEST_F(RoomsTest, ACardTakesItsGradeAndItsItemOnce) {
	constexpr int FogCrystal = 10105;
	const std::string Learn = "PlayerNurturesPanel/Left/CardInfo/UnLock";
	Enter(Heros);
	Do("gone PlayerNurturesPanel/Left/LeftBtn"); // this is the first card
	for (int card : {2, 3}) {
		Do("tap PlayerNurturesPanel/Left/RightBtn");
		EXPECT_THAT(Read("PlayerNurturesPanel/Left/CardInfo/Icon/Name"), testing::StartsWith(AsText(card) + "/"));
	}
	Give({{1, FogCrystal, 4}});
	ExpectToast(Learn, Word(760));
	Reach(Heros, 20, 1);
	ExpectToast(Learn, Word(770));
	ExpectToast(Learn, Word(785));
	EXPECT_THAT(TheHero().UnLockSkillCardList, ElementsAre(3));
	EXPECT_EQ(Owned(), BagOf({{1, FogCrystal, 1}}));
}

TEST_F(RoomsTest, ACardThatTheHeroBringsAlongIsNotSoldToHim) {
	constexpr int FogCrystal = 10105;
	Enter(Heros);
	Give({{1, FogCrystal, 1}});
	ExpectToast("PlayerNurturesPanel/Left/CardInfo/UnLock", Word(785));
	EXPECT_EQ(Owned(), BagOf({{1, FogCrystal, 1}}));
}

TEST_F(RoomsTest, ACardTellsWhenItIsMastered) {
	constexpr int OldSailor = 101;
	const std::string Desc = "PlayerNurturesPanel/Left/CardInfo/Info/Desc";
	Enter(Heros);
	std::string before = Read(Desc);
	Rights::DropFunction(OldSailor);
	Do("tap PlayerNurturesPanel/Left/RightBtn");
	std::string next = Read(Desc);
	Do("tap PlayerNurturesPanel/Left/LeftBtn");
	std::string mastered = before; // the last line says where no card helps
	mastered.insert(mastered.rfind('\n'), "\n" + Format(Word(11200), "卡牌的本领再强一半。"));
	EXPECT_EQ(Read(Desc), mastered);
	EXPECT_THAT(next, Not(HasSubstr("再强一半")));
}

TEST_F(RoomsTest, TheHomesCardGoesOnWithItsGrade) {
	Reach(Homes, 40, 1);
	Give(Of(Homes).StepCosts());
	Enter(Homes);
	Do("see HomeNurturesPanel/Left/Hint 1阶");
	Do("tap HomeNurturesPanel/Right/Uplifted");
	Do("see HomeNurturesPanel/Left/Hint 2阶");
	Do("tap HomeNurturesPanel/Left/LeftBtn");
	Do("see HomeNurturesPanel/Left/Hint 1阶");
}

TEST_F(RoomsTest, TheHomesFirstGradeBringsTheOrchard) {
	Reach(Homes, 20, 0);
	Give(Of(Homes).StepCosts());
	Enter(Homes);
	Do("see HomeNurturesPanel/Left/Desc " + Word(758));
	Do("tap HomeNurturesPanel/Right/Uplifted");
	Do("see HomeNurturesPanel/Left/Desc " + Word(785));
	Do("tap HomeNurturesPanel/Ret");
	Do("tap BuildLvUpPanel/101/Icon");
	EXPECT_FALSE(IsOpen("OutputBuildPanel"));
	OutPutBuildModule::Find(100)->LastGetTime = "-99999";
	Do("until BuildLvUpPanel/100/DropHint* 2");
	Do("tap BuildLvUpPanel/100/Icon");
	Do("see OutputBuildPanel/Material/0/Num 2");
	ExpectToast("OutputBuildPanel/Get", Word(823));
	ExpectToast("OutputBuildPanel/Get", Word(822));
	EXPECT_EQ((Owned()[{PropType::Food, 2}]), 2);
}

TEST_F(RoomsTest, WhatIsWholeStaysSoWhenTheHomeIsImproved) {
	FunctionBuild &smithy = Stand(DeviceType::Smithy, 1004), &bed = Stand(DeviceType::Bed, 1000);
	smithy.Durable = BuildGenerate::GetBuildAbrasion(1004);
	bed.Durable = BuildGenerate::GetBuildAbrasion(1000) / 2;
	for (int grade = 0; grade < 7; grade++) {
		Reach(Homes, 20 * (grade + 1), grade);
		Give(Of(Homes).StepCosts());
		ASSERT_EQ(Of(Homes).TakeStep(), Strengthening::Outcome::Advanced);
		EXPECT_FALSE(BuildingWork::NeedsRepair(smithy)) << grade;
		EXPECT_NEAR(BuildingWork::Condition(bed), 0.5, 0.01) << grade;
	}
}

} // namespace

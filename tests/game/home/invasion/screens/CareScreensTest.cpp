/*
 * Taps through the screens that look after the defences between runs: repairing, tearing down,
 * taking back and rebuilding. Veteran puts a worn building straight into the records, and the
 * tests then go through the panels and compare gold, diamonds and life with what was promised.
 * Buildings are tapped by their place in the list, which moves up when one before them disappears.
 * Each test ends with a check that no errors were reported.
 */
#include "game/world/WorldRecords.h"
#include "tests/game/home/invasion/screens/AtTheGate.h"
#include "tests/game/net/Online.h"

namespace {

using InvasionRecords::Defences;
using testing::HasSubstr;

constexpr int NeedsNoRepair = 130, NothingLost = 1977;

class CareScreens : public AtTheGate {
protected:
	void TearDown() override { EXPECT_EQ(Errors(), ""); }
	/// One that has stood through a run, and has that share of its life left.
	static std::shared_ptr<DefenseBuild> Veteran(int id, Cell cell, float share) {
		auto build = Build(id, cell);
		build->PlaceTime = Invasion().InvasionTimes - 1;
		build->Hp = int(float(build->MaxHp) * share);
		HomePanel::Me->Redraw();
		return build;
	}
};

// The purse covers exactly two repairs and one coin. The first is paid at once, the offer names
// the price of the second alone, and the 1 left over shows that the ruin was neither charged nor
// repaired.
TEST_F(CareScreens, RepairingOneOffersToRepairTheOthersButNoRuins) {
	auto first = Veteran(Tower, {26, 20}, 0.5f), second = Veteran(Tower, {28, 20}, 0.5f),
	     ruin = Veteran(Wall, {30, 18}, 0);
	int price = DefendBuildModule::GetRepairNeedGold(*first);
	// One coin short, so the tap must be refused with a hint.
	Gold() = price - 1;
	TapBuilding(0);
	ExpectToast("DefendBuildPanel/Repair/Button", Word(Words::NotEnoughGold));
	Gold() = 2 * price + 1;
	Tap("DefendBuildPanel/Repair/Button");
	EXPECT_THAT(Read("TreatPanel/Desc"), HasSubstr(AsText(price)));
	Tap("TreatPanel/TrueBtn");
	EXPECT_EQ((std::vector{first->Hp, second->Hp, ruin->Hp}), (std::vector{first->MaxHp, second->MaxHp, 0}));
	EXPECT_EQ(Gold(), 1);
	TapBuilding(0);
	ExpectToast("DefendBuildPanel/Repair/Button", Word(NeedsNoRepair));
}

TEST_F(CareScreens, WithoutGoldTheOthersAreRepairedForDiamonds) {
	Online::LogIn(game, 100);
	auto first = Veteran(Tower, {26, 20}, 0.5f), second = Veteran(Tower, {28, 20}, 0.5f);
	// Just enough for the first, so accepting the offer for the second finds an empty purse and
	// leads to the choice that includes diamonds.
	Gold() = DefendBuildModule::GetRepairNeedGold(*first);
	TapBuilding(0);
	Tap("DefendBuildPanel/Repair/Button");
	Tap("TreatPanel/TrueBtn");
	EXPECT_LT(second->Hp, second->MaxHp);
	Tap("AdFunctionPanel/Scroll View/Viewport/Content/diamond/Go");
	EXPECT_EQ(second->Hp, second->MaxHp);
	EXPECT_LT(Online::Diamonds(), 100);
}

TEST_F(CareScreens, TearingDownPaysForWhatIsLeft) {
	Veteran(Gate, {26, 20}, 0.5f);
	Gold() = 0;
	TapBuilding(0);
	Tap("DefendBuildPanel/Destory/Button");
	// The first tap only asks; the 7 gold come after the answer.
	EXPECT_EQ(Gold(), 0);
	Do("see SmallHintPanel 修好");
	Tap("SmallHintPanel/True");
	EXPECT_EQ(Gold(), 7);
	Do("gone HomePanel/Image/DefendBuildList/0/Image");
}

TEST_F(CareScreens, WhatCouldBeTakenBackWholeIsTornDownOnlyAfterAQuestion) {
	Veteran(Gate, {26, 20}, 1);
	Gold() = 0;
	TapBuilding(0);
	// The refusal comes first, and the check at the top of the second round shows that it paid
	// nothing.
	for (const char *answer : {"False", "True"}) {
		EXPECT_EQ(Gold(), 0);
		Tap("DefendBuildPanel/Destory/Button");
		Do("see SmallHintPanel 收回");
		Tap(std::string("SmallHintPanel/") + answer);
	}
	EXPECT_GT(Gold(), 0);
	Do("gone HomePanel/Image/DefendBuildList/0/Image");
}

TEST_F(CareScreens, AHomeBuildingTellsWhatItGivesOrProtects) {
	Tap("HomePanel/Image/BuildList/5/Image");
	EXPECT_EQ(Read("HomeBuildPanel/OutPut"), "野莓*6、蘑菇*3");
	Tap("HomeBuildPanel/TrueBtn");
	Tap("HomeBuildPanel/HintUI/Button");
	Tap("HomeBuildPanel/Ret");
	Tap("HomePanel/Image/BuildList/3/Image");
	EXPECT_THAT(Read("HomeBuildPanel/Attrib/1"), HasSubstr("1500/1500"));
	EXPECT_THAT(Read("HomeBuildPanel/OutPut"), testing::EndsWith("100%"));
}

// Without a ruin the panel says so and its button merely closes it. With one, too few diamonds
// turn the price red and lead to the shop, while the panel stays open beneath and must follow the
// new balance.
TEST_F(CareScreens, TheRebuildBringsRuinsBackForDiamonds) {
	Online::LogIn(game, 0);
	Tap("HomePanel/FunctionBtn/Reduction");
	EXPECT_EQ(Read("HomeReductionPanel/Desc"), Word(NothingLost));
	Tap("HomeReductionPanel/TrueBtn");
	EXPECT_FALSE(IsOpen("HomeReductionPanel"));

	constexpr int BetterRebuild = 1947, PlacedSince = 17746;
	Veteran(Tower, {26, 20}, 0);
	// Built after the last run, unlike the tower, so that the hint about what was placed since has
	// a reason to appear.
	Build(Wall, {30, 18});
	int price = HomeInvasionModule::ReductionPrice();
	Tap("HomePanel/FunctionBtn/Reduction");
	for (int text : {BetterRebuild, PlacedSince}) EXPECT_THAT(Read("HomeReductionPanel/Hint"), HasSubstr(Word(text)));
	EXPECT_THAT(Read("HomeReductionPanel/Desc"), HasSubstr(InRed(AsText(price))));
	Tap("HomeReductionPanel/TrueBtn");
	EXPECT_TRUE(IsOpen("ShopPanel"));
	LoadPanel::ClosePanel("ShopPanel");
	Do("diamonds 50");
	game.Pass(0.1);
	// The red comes from colour markup in the text, so its absence shows that the price is now
	// affordable.
	EXPECT_THAT(Read("HomeReductionPanel/Desc"), testing::Not(HasSubstr("color")));
	Tap("HomeReductionPanel/TrueBtn");
	EXPECT_EQ(Online::Diamonds(), 50 - price);
	Do("see HomePanel/Image/DefendBuildList/0/Image");
	// The tower must still be whole after the restart, so the rebuild has been saved along with
	// the payment.
	Kill();
	EXPECT_EQ(Defences()[0]->Hp, Defences()[0]->MaxHp);
}

// Of four walls the first three are unhurt. Each recovery moves the list up, so tapping place 0
// twice takes two different walls and leaves 2; only the first tap brings the question.
TEST_F(CareScreens, OnlyTheFirstBuildingThatIsTakenBackIsAskedAbout) {
	for (int x : {26, 28, 30}) Build(Wall, {x, 18});
	Veteran(Wall, {32, 18}, 0.5f);
	BeginRecovery();
	TapBuilding(3);
	Tap("DefendBuildPanel/Ret"); // a damaged one stays
	TapBuilding(0);
	Tap("RecyclingPanel/TrueBtn");
	TapBuilding(0);
	EXPECT_EQ(Defences().size(), 2u);
	Tap(SideButton("True"));

	// A new round of recovery asks again, and a refusal leaves both walls standing.
	BeginRecovery();
	TapBuilding(0);
	Tap("RecyclingPanel/FalseBtn");
	EXPECT_EQ(Defences().size(), 2u);
}

TEST_F(CareScreens, TheTickTakesBackAllThatAreUnhurt) {
	for (int x : {26, 28, 30}) Build(Wall, {x, 18}), Post(Crab, {x, 15});
	// A single point of life is enough to keep the middle wall and the middle crab out of the
	// recovery.
	Defences()[1]->Hp--;
	GuardAt({28, 15})->Hp--;
	BeginRecovery();
	for (bool isPet : {false, true}) {
		isPet ? TapPet(0) : TapBuilding(0);
		Tap("RecyclingPanel/OneKey");
		Tap("RecyclingPanel/TrueBtn");
	}
	EXPECT_EQ(Defences().size(), 1u);
	EXPECT_EQ(Invasion().PlacePetList.size(), 1u);
	EXPECT_TRUE(GuardAt({28, 15}));
	OpenTab(Pets);
	EXPECT_THAT(Entries(SideList()), testing::SizeIs(3)) << "two crabs and the dog";
}

TEST_F(CareScreens, TheTowersCleaningIsShownAsItGoes) {
	// A reference into the records, so the open panel sees the later change without being opened
	// anew.
	auto &progress = WorldRecords::Progress();
	progress.IsCleanTower = false;
	progress.CleanTowerPara = "41.5";
	LoadPanel::AddPanel("CleanTowerPanel");
	Do("see CleanTowerPanel/Progress 41.50%");
	Do("gone CleanTowerPanel/Button");
	progress.IsCleanTower = true;
	Tap("CleanTowerPanel/Button");
	EXPECT_FALSE(IsOpen("CleanTowerPanel"));
}

} // namespace

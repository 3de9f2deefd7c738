/*
 * Lets the hero die under various conditions and checks when DeadPanel appears, what each way back
 * costs and what stays behind. Die sets the clock and the cause, takes the last health and waits
 * for the panel; a test then taps one of its buttons and reads health, backpack and the boxes of
 * Inheritance. The day matters, since the panel offers different buttons in the first hundred days
 * and later. The world's clock is also watched, as it has to stand still while certain panels are
 * open.
 */
#include "game/fight/death/DeadPanel.h"
#include "engine/base/Texts.h"
#include "engine/files/Files.h"
#include "game/fight/death/Inheritance.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/host/stores/PracticePaymentPanel.h"
#include "game/items/Backpack.h"
#include "game/items/BackpackModule.h"
#include "game/save/GameInfoData.h"
#include "game/save/SlotSave.h"
#include "game/save/files/GameFilePath.h"
#include "game/units/HeroInfo.h"
#include "game/world/clock/TimeSchedule.h"
#include "game/world/entry/EntryNotices.h"
#include "tables/revival_def.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/ui/Looks.h"
#include "tests/game/world/mainscreen/MainScreen.h"

#include <gmock/gmock.h>

using testing::IsEmpty;

namespace {

class DeadPanelTest : public MainScreen {
protected:
	// The guide is closed and its step set forward, so that no tutorial covers the buttons the
	// tests tap. The second that passes at the end lets the screen settle.
	void SetUp() override {
		MainScreen::SetUp();
		LoadPanel::ClosePanel("GuidePanel");
		Progress().GuideID = 600;
		PlayerData::Me->homeInvasion->IsLookPlot = true; // no story holds the clock when he wakes at home
		PlayerData::GetHero()->nickName = "Ann";
		game.Pass(1);
	}
	HeroInfo &TheHero() { return *PlayerData::GetHero(); }
	// Days count from 0 and the time is one hour into the day: Die(99) sets 99 * 86400 + 3600 =
	// 8557200, which is still within the first hundred days, and Die(100) is the first after them.
	void Die(int day) {
		PlayerData::GetWorldInfo()->TheWorldTimeLong = day * 86400 + 3600;
		// The game gets a moment to take in the new time before he dies. Otherwise the leap and
		// the death would fall into the same frame.
		game.Pass(0.5);
		TheHero().Hp = 0;
		TheHero().DeadInfo.MonsterID = 50101;
		game.Pass(0.5);
		ASSERT_TRUE(IsOpen("DeadPanel"));
	}
	// Sets the number and does not add to it, so 0 takes away what he had.
	void GivePotions(int count) { BackpackModule::ResetPropNum(1, 10081, count); }
};

TEST_F(DeadPanelTest, NobodyDiesWhileHePays) {
	int answers = 0;
	// Only a yes adds to answers, so the 1 below means that he agreed and was heard exactly once.
	PracticePaymentPanel::Ask(4, 400, 6, [&](bool isAgreed) { answers += isAgreed; });
	game.Pass(0.5);
	// No MonsterID is set here, unlike in Die, and so the panel has to find words for an unknown
	// cause.
	TheHero().Hp = 0;
	game.Pass(2);
	EXPECT_FALSE(IsOpen("DeadPanel"));
	Do("tap PracticePaymentPanel/True");
	EXPECT_EQ(answers, 1);
	Do("until DeadPanel 2");
	EXPECT_EQ(Read("DeadPanel/State/1"), "没人看见是怎么回事") << "an unknown cause has words too";
}

TEST_F(DeadPanelTest, NobodyDiesBehindANoticeAfterWhichHeCanOnlyLeave) {
	// Read once for all three notices: no frame passes between the closing of one and the opening
	// of the next, so the clock must not move in the whole loop.
	int64_t time = PlayerData::GetWorldInfo()->TheWorldTimeLong;
	for (const char *notice : {"AntiAddictionPanel", "ObsessHintPanel", "LogOutHintPanel"}) {
		LoadPanel::AddPanel(notice);
		TheHero().Hp = 0;
		game.Pass(2);
		EXPECT_FALSE(IsOpen("DeadPanel")) << notice;
		EXPECT_TRUE(IsOpen(notice));
		EXPECT_EQ(PlayerData::GetWorldInfo()->TheWorldTimeLong, time) << notice;
		// He has to be well again before the notice goes, or he would die as soon as nothing holds
		// the death back.
		TheHero().Hp = 100;
		LoadPanel::ClosePanel(notice);
	}
}

TEST_F(DeadPanelTest, NobodyStarvesWhileHeReadsWhatHeDidNotAskFor) {
	EntryNotices::Tell("Snow fell overnight.");
	Do("until SmallHintPanel");
	int64_t time = PlayerData::GetWorldInfo()->TheWorldTimeLong;
	// Five seconds with the hint open and five after it is closed: the clock stands in the first
	// and runs in the second.
	game.Pass(5);
	EXPECT_EQ(PlayerData::GetWorldInfo()->TheWorldTimeLong, time);
	Do("tap SmallHintPanel/True");
	EXPECT_FALSE(IsOpen("SmallHintPanel"));
	game.Pass(5);
	EXPECT_GT(PlayerData::GetWorldInfo()->TheWorldTimeLong, time);
}

TEST_F(DeadPanelTest, APotionBringsHimBackInTheFirstHundredDays) {
	GivePotions(1);
	// It is opened before he dies, to see that his death closes it.
	LoadPanel::AddPanel("PropInfoPanel");
	Die(99);
	EXPECT_FALSE(IsOpen("PropInfoPanel")) << "it would speak of what he no longer has";
	EXPECT_THAT(Blemishes(DeadPanel::Me->node), IsEmpty());
	TakePicture("DeadPanel-Early");
	int64_t time = PlayerData::GetWorldInfo()->TheWorldTimeLong;
	game.Pass(5);
	EXPECT_EQ(PlayerData::GetWorldInfo()->TheWorldTimeLong, time) << "the world waits";

	Do("tap DeadPanel/ReliveButton/Prop");
	EXPECT_FALSE(IsOpen("DeadPanel"));
	EXPECT_GT(TheHero().Hp, 100);
	EXPECT_EQ(BackpackModule::GetPropNum(1, 10081), 0);
	TakePicture("OpenEyesPanel");
	game.Pass(4);
	EXPECT_FALSE(IsOpen("OpenEyesPanel"));
	EXPECT_TRUE(IsOpen("HomeFunctionPanel"));
	EXPECT_GT(PlayerData::GetWorldInfo()->TheWorldTimeLong, time);

	// The same button a second time, now with an empty stock: the tap must not bring him back.
	Die(99);
	Do("tap DeadPanel/ReliveButton/Prop");
	EXPECT_TRUE(IsOpen("DeadPanel")) << "there is no potion left";
}

TEST_F(DeadPanelTest, WhoFellInHisSleepIsAwakeAfterwards) {
	GivePotions(1);
	// The sleep is set before he dies, so the return has to clear the flag and must not bring the
	// sleep panel back.
	TheHero().heroState = {.IsSleep = true, .SleepContinueTime = 12, .bedID = 1000};
	Die(1);
	Do("tap DeadPanel/ReliveButton/Prop");
	EXPECT_FALSE(TheHero().heroState.IsSleep);
	EXPECT_FALSE(IsOpen("SleepPanel"));
}

TEST_F(DeadPanelTest, WhoStarvedWakesUpWellFed) {
	// state is a reference and follows the hero, while fed and awake are copies from before the
	// harm.
	const LifeAttribState &state = TheHero().lifeAttribState;
	const int fed = state.FoodState, awake = state.VigorState;
	GivePotions(1);
	Hero::ChangeHeroFood(-1e4);
	Hero::ChangeHeroVigor(-1e4);
	Hero::ChangeHeroInnerInjury(100);
	// Makes sure that the harm has been done. If the states had not changed, the comparisons at
	// the end would hold without any healing.
	EXPECT_TRUE(state.FoodState != fed && state.VigorState != awake && state.Inner_injuryState != 0);
	Die(5);
	Do("tap DeadPanel/ReliveButton/Prop");
	EXPECT_EQ(state.FoodState, fed);
	EXPECT_EQ(state.VigorState, awake);
	EXPECT_EQ(state.Inner_injuryState, 0);
}

// Each return takes a tenth of the full health until only limit_hp is left. With a full health of
// 200 and a limit of 50 the losses would add up to 20, 40 and so on to 140, then 150, and stay
// there.
TEST_F(DeadPanelTest, LaterEachReturnCostsHealthDownToALimit) {
	auto *row = CSV::revival_def::Get(1);
	// Read before the first death, because each loss is a tenth of the full value and not of what
	// is left.
	float highest = Hero::GetHeroMaxHp();
	int before = 0;
	// Twelve tenths are more than the whole, so the limit is reached before the loop ends.
	for (int death = 0; death < 12; death++) {
		// Something to leave behind is needed at each death, or no box would be filled.
		BackpackModule::ResetPropNum(1, 10002, 7);
		Die(100 + death);
		if (death == 0) {
			EXPECT_THAT(Blemishes(DeadPanel::Me->node), IsEmpty());
			TakePicture("DeadPanel-Later");
		}
		Do("tap DeadPanel/NormalResurgence");
		// The first two deaths fill the two open places. From the third on a box has to be given
		// up, and the death is not settled until he has chosen which: MonsterID is still set.
		if (death >= 2) {
			EXPECT_GT(TheHero().DeadInfo.MonsterID, 0) << "there is no room for what he leaves behind";
			Do("tap [InheritancePanel/Content/Scroll View/Viewport/Content/2/Content/Replace]");
			Do("tap SmallHintPanel/True");
		}
		game.Pass(4);
		int lost = std::min(before + int(highest / 10), int(highest) - row->limit_hp());
		EXPECT_EQ(TheHero().DeadInfo.DeleteHp, lost);
		before = lost;
	}
	EXPECT_EQ(int(highest) - before, row->limit_hp());
}

TEST_F(DeadPanelTest, APotionIsDrunkBeforeAnythingIsLeftBehind) {
	GivePotions(1);
	TheHero().DeadInfo.DeleteHp = 50;
	TheHero().NowOpenChapterID = 2;
	Die(100);
	EXPECT_THAT(Read("DeadPanel/PunishmentDesc/1"), testing::HasSubstr("材料、食物、药品和杂物各有35%"));
	Do("tap DeadPanel/PropResurgence");
	EXPECT_EQ(TheHero().DeadInfo.DeleteHp, 0) << "it heals the losses of earlier returns";
	EXPECT_FALSE(IsOpen("DeadPanel"));
	auto &boxes = GameInfoData::Me->Inheritance->inheritanceDatas;
	ASSERT_EQ(boxes.size(), 1);
	EXPECT_FALSE(boxes[0]->InheritancePropInfos.empty());
	// Of a single piece nothing is kept, so if the box were packed before he drinks, the potion
	// would lie in it.
	for (auto &prop : boxes[0]->InheritancePropInfos) EXPECT_NE(prop->ID, 10081);
}

TEST_F(DeadPanelTest, AfterThePerfectPotionNothingStaysBehind) {
	FileSaveData::Me->GSystem.LoginCallBack.userID = "7"; // or nobody knows how many diamonds he has
	GivePotions(0);
	BackpackModule::ResetPropNum(1, 10093, 1);
	Die(3);
	Do("tap DeadPanel/SeleteProp");
	EXPECT_THAT(Blemishes(DeadPanel::Me->node->At("SeletePropUI")), IsEmpty());
	TakePicture("DeadPanel-Potions");
	Do("tap DeadPanel/SeletePropUI/Prop/2");
	// Place 2 is the ordinary potion, of which he has none. Without diamonds the tap leads to the
	// shop, and the death stays open behind it.
	Do("tap DeadPanel/SeletePropUI/Use");
	EXPECT_TRUE(IsOpen("DeadPanel")) << "he has neither that one nor diamonds";
	BackpackModule::ResetPropNum(1, 10081, 4); // bought there
	Do("tap ShopPanel/Ret");
	// Back from the shop the panel has to show the new number, and no price for what he already
	// owns.
	Do("see DeadPanel/SeletePropUI/Prop/2/Num 4");
	Do("gone DeadPanel/SeletePropUI/Price");
	// Place 1 is the potion 10093. It is used up, and no box is made.
	Do("tap DeadPanel/SeletePropUI/Prop/1");
	Do("tap DeadPanel/SeletePropUI/Use");
	EXPECT_FALSE(IsOpen("DeadPanel"));
	EXPECT_EQ(BackpackModule::GetPropNum(1, 10093), 0);
	EXPECT_TRUE(GameInfoData::Me->Inheritance->inheritanceDatas.empty());
}

TEST_F(DeadPanelTest, WhoHasBoughtThatComesBackUnharmedWithAllThatHeCarries) {
	FileSaveData::Me->GProperty.functionAccess.NondestructiveResurrection = true;
	BackpackModule::ResetPropNum(1, 10002, 7);
	Die(3);
	Do("tap DeadPanel/NondestructiveResurgence");
	EXPECT_FALSE(IsOpen("DeadPanel"));
	EXPECT_EQ(BackpackModule::GetPropNum(1, 10002), 7);
	EXPECT_TRUE(GameInfoData::Me->Inheritance->inheritanceDatas.empty());
}

// Both open places are taken, and he carries nothing that can be lost. So he must not be asked to
// replace a box, and both old ones stay, with or without a potion.
TEST_F(DeadPanelTest, WhoHasNothingToLeaveKeepsWhatLiesThere) {
	auto keepsakes = std::make_shared<Dead::InheritanceData>();
	keepsakes->InheritancePropInfos = {std::make_shared<PropInfo>(PropInfo{.ID = 10002, .Type = 1, .Num = 80})};
	auto &boxes = GameInfoData::Me->Inheritance->inheritanceDatas;
	for (int potions : {0, 1}) {
		boxes = {keepsakes, keepsakes};
		// This replaces the whole list, so the potion has to be given afterwards.
		PlayerData::GetbackpackInfo()->PropList = {
		    std::make_shared<PropInfo>(PropInfo{.ID = 10064, .Type = 1, .Num = 1})}; // a crowbar is never lost
		GivePotions(potions);
		Die(100);
		Do(potions ? "tap DeadPanel/PropResurgence" : "tap DeadPanel/NormalResurgence");
		game.Pass(4);
		EXPECT_FALSE(IsOpen("DeadPanel")) << potions;
		EXPECT_EQ(boxes.size(), 2);
		EXPECT_EQ(boxes[0], keepsakes);
		EXPECT_EQ(BackpackModule::GetPropNum(1, 10081), 0);
	}
	boxes.push_back(std::make_shared<Dead::InheritanceData>());
	GameInfoData::Me->Inheritance->Loaded();
	EXPECT_EQ(boxes.size(), 2) << "an older game has empty ones";
}

TEST_F(DeadPanelTest, AFarewellEndsTheGameForGood) {
	// Puts the game on the disk first. Without a folder there, its absence at the end would prove
	// nothing.
	MainApp::Me->SaveFile(false);
	SlotSave::End();
	std::string folder = GameFilePath::GetfilePath(AsText(FileSaveData::Me->FolderOf(0)));
	ASSERT_TRUE(Files::Exists(folder));
	Die(3);
	Do("tap DeadPanel/ReliveButton/Reopen");
	Do("tap SecondaryConfirmationPanel/True");
	EXPECT_TRUE(FileSaveData::Me->IsUsed(0)) << "he is asked twice";
	Do("tap SecondaryConfirmationPanel/True");
	EXPECT_FALSE(FileSaveData::Me->IsUsed(0));
	EXPECT_FALSE(Files::Exists(folder));
	EXPECT_TRUE(IsOpen("SelectPeoplePanel"));
	EXPECT_FALSE(IsOpen("MainPanel"));
	// A save that was still under way or came later would create the folder again.
	game.Pass(5);
	EXPECT_FALSE(Files::Exists(folder));
	LoadPanel::AddPanel("PracticePaymentPanel");
	auto order = [](const char *panel) { return LoadPanel::GetPanelTrans(panel)->Order(); };
	EXPECT_GT(order("PracticePaymentPanel"), order("SelectPeoplePanel")) << "or no role could be paid for";
}

} // namespace

/*
 * Checks what a fallen hero leaves in a box, how a box is claimed and how boxes pass to the next
 * hero. Building an InheritanceData from a number takes the share out of the backpack at once,
 * while BoxOf fills a box with chosen props and leaves the backpack alone. Boxes are kept in
 * GameInfoData's Inheritance; on the way to a new game they lie in FileSaveData's Keepsakes, and
 * they leave that place only when the new game is on the disk. The backpack is emptied before each
 * test, so the counts come from the test's own props.
 */
#include "game/fight/death/Inheritance.h"
#include "game/fight/death/InheritancePanel.h"
#include "game/items/Backpack.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/items/PropType.h"
#include "game/save/FileSaveData.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/save/SlotSave.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/world/ExplorationSchedule.h"
#include "tests/game/login/Logins.h"
#include "tests/game/ui/Looks.h"
#include "tests/game/ui/Playing.h"

#include <gmock/gmock.h>

#include <map>

using Dead::InheritanceData;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

namespace {

constexpr int Timber = 10002, Crowbar = 10064, Compass = 13000, Axe = 1021;

std::shared_ptr<PropInfo> Prop(int type, int id, int num, int durable = 0) {
	return std::make_shared<PropInfo>(PropInfo{.ID = id, .Type = type, .Num = num, .Durable = durable});
}

class InheritanceTest : public PlayingTest {
protected:
	void SetUp() override {
		PlayingTest::SetUp();
		Hero::CreateHero(0, 1, "Ann");
		// A new hero may own something already, which would spoil the counts.
		Bag().clear();
	}
	static Records<PropInfo> &Bag() { return PlayerData::GetbackpackInfo()->PropList; }
	static Dead::Inheritance &Boxes() { return *GameInfoData::Me->Inheritance; }
	// Moves the list into a box that is not yet among the boxes; AddInheritanceData puts it there.
	static std::shared_ptr<InheritanceData> BoxOf(Records<PropInfo> props) {
		auto box = std::make_shared<InheritanceData>();
		box->InheritancePropInfos = std::move(props);
		return box;
	}
};

TEST_F(InheritanceTest, TheSunlightShardIsExplainedOnceNotWhenItComesBack) {
	constexpr int SunlightShard = 10060;
	DropModule::AddDropProp(PropType::Material, SunlightShard, 1, DropPropWay::其他);
	EXPECT_TRUE(IsOpen("ShowHintInfoPanel"));
	// Closed by hand, or the check after the second drop would see the first hint.
	LoadPanel::ClosePanel("ShowHintInfoPanel");
	DropModule::AddDropProp(PropType::Material, SunlightShard, 1, DropPropWay::其他);
	EXPECT_FALSE(IsOpen("ShowHintInfoPanel"));
}

TEST_F(InheritanceTest, AShareOfEachStackStaysBehind) {
	// What stays behind is rounded up. Half of 7 is 3.5, so 4 are left and 3 kept; in chapter 2 it
	// is 35%, 7 of 20. A single piece is therefore lost whole, however small the share has become.
	struct {
		const char *name;
		int chapter;
		bool beastIsBeaten;
		int num, kept, left;
	} const cases[] = {{"half", 1, false, 7, 3, 4},
	                   {"the last one", 1, false, 1, 0, 1},
	                   {"later less", 2, false, 20, 13, 7},
	                   {"then little", 2, true, 10, 8, 2},
	                   {"one is whole", 2, true, 1, 0, 1}};
	for (auto &c : cases) {
		SCOPED_TRACE(c.name);
		PlayerData::GetHero()->NowOpenChapterID = c.chapter;
		auto &beaten = PlayerData::Me->explorationSchedule->KillBossID;
		// The list is set in both cases, since the beast of an earlier case would otherwise still
		// count as beaten.
		beaten = c.beastIsBeaten ? std::vector{1016} : std::vector<int>();
		Bag() = {Prop(PropType::Material, Timber, c.num)};
		InheritanceData box(5);
		EXPECT_EQ(BackpackModule::GetPropNum(PropType::Material, Timber), c.kept);
		ASSERT_EQ(box.InheritancePropInfos.size(), 1);
		EXPECT_EQ(box.InheritancePropInfos[0]->Num, c.left);
	}
}

TEST_F(InheritanceTest, WhatIsNeededStaysWithTheHero) {
	// A crowbar, a clue, an empty slot and a prop of an unknown type: none goes into the box, and
	// the backpack keeps all four entries.
	Bag() = {Prop(PropType::Material, Crowbar, 4), Prop(PropType::Clue, Compass, 1), Prop(0, 0, 0), Prop(9999, 1, 5)};
	EXPECT_THAT(InheritanceData(5).InheritancePropInfos, IsEmpty());
	EXPECT_EQ(Bag().size(), 4);
}

TEST_F(InheritanceTest, OfEqualEquipmentEverySecondPieceStaysBehind) {
	// Half of the equal pieces stay behind, rounded down this time: of 5 it is 2, and a single one
	// is safe.
	for (auto [pieces, left] : std::map<int, int>{{1, 0}, {3, 1}, {4, 2}, {5, 2}}) {
		Bag().clear();
		for (int i = 0; i < pieces; i++) Bag().push_back(Prop(PropType::Equipment, Axe, 1, 60));
		// Another kind of equipment, alone of its kind. It stays with him and is the 1 added
		// below: 5 pieces and this one are 6 entries, less 2 makes 4.
		Bag().push_back(Prop(PropType::Equipment, Axe + 10, 1, 60));
		InheritanceData box(5);
		EXPECT_EQ(Bag().size(), pieces - left + 1);
		ASSERT_EQ(box.InheritancePropInfos.size(), left ? 1 : 0);
		// Equally worn pieces share one entry in the box, with their number in Num.
		if (left) EXPECT_EQ(box.InheritancePropInfos[0]->Num, left);
	}
	// Same kind but different wear: again half of the four stay behind, but as two entries, since
	// one entry can hold only one Durable.
	Bag() = {Prop(PropType::Equipment, Axe, 1, 10), Prop(PropType::Equipment, Axe, 1, 20),
	         Prop(PropType::Equipment, Axe, 1, 30), Prop(PropType::Equipment, Axe, 1, 40)};
	EXPECT_EQ(InheritanceData(5).InheritancePropInfos.size(), 2) << "each as worn as it was";
}

TEST_F(InheritanceTest, ABoxIsClaimedOnce) {
	// With half the factor 5 become 3 and 1 stays 1, so claims are rounded up.
	for (auto [factor, num] : std::map<float, int>{{0.5f, 3}, {1.0f, 5}}) {
		Bag().clear();
		auto box = BoxOf({Prop(PropType::Material, Timber, 5), Prop(PropType::Material, 10000, 1)});
		Boxes().AddInheritanceData(box);
		Boxes().GetInheritance(box, factor);
		// The first call takes the box off the list. The pointer still holds it, and a second
		// claim must add nothing.
		Boxes().GetInheritance(box, factor);
		EXPECT_EQ(BackpackModule::GetPropNum(PropType::Material, Timber), num);
		EXPECT_EQ(BackpackModule::GetPropNum(PropType::Material, 10000), 1) << "half of one is one";
		EXPECT_THAT(Boxes().inheritanceDatas, IsEmpty());
		EXPECT_TRUE(IsOpen("InheritanceShowPanel"));
	}
}

TEST_F(InheritanceTest, TheNextHeroFindsWhatTheLastOneLeft) {
	Boxes().AddInheritanceData(BoxOf({Prop(PropType::Material, Timber, 5)}));
	Boxes().UnlockInheritanceCount = 4;
	// PassOn puts the boxes among the Keepsakes, and SaveFile has to follow before the restart,
	// because the next game reads them from there.
	Boxes().PassOn();
	FileSaveData::SaveFile();
	PlayerData::Clear();
	EXPECT_THAT(Boxes().inheritanceDatas, IsEmpty());
	game.Restart();
	Boxes().AddInheritanceData(BoxOf({Prop(PropType::Material, 10000, 1)}));
	// Called twice, as after a kill: the old box must be taken over once, which makes 2 with the
	// one added here.
	for (int times = 0; times < 2; times++) Boxes().TakeOver();
	EXPECT_EQ(FileSaveData::Me->Keepsakes.size(), 1)
	    << "killed before its first save, the new game has left them there";
	auto save = [] {
		SlotSave::Begin(0);
		SlotSave::End();
	};
	{
		// Lives only to the end of this block, so the first save fails and the one after it finds
		// the disk in order.
		DyingDisk full(0);
		save();
	}
	EXPECT_EQ(FileSaveData::Me->Keepsakes.size(), 1) << "the new game is on no disk yet";
	save();
	EXPECT_EQ(FileSaveData::Me->Keepsakes.size(), 0);
	ASSERT_EQ(Boxes().inheritanceDatas.size(), 2);
	// The older box comes first, and the number of unlocked places is handed on as well.
	EXPECT_EQ(Boxes().inheritanceDatas[0]->InheritancePropInfos[0]->ID, Timber);
	EXPECT_EQ(Boxes().UnlockInheritanceCount, 4);
}

TEST_F(InheritanceTest, WhatTwoHeroesLeftLiesBehindNoLock) {
	auto three = [] {
		for (int i = 0; i < 3; i++) Boxes().AddInheritanceData(BoxOf({Prop(PropType::Material, Timber, 5)}));
	};
	// Three boxes from the last hero and three of his own make six, more than the places open at
	// the start. Each must be open to a claim, and none is free.
	three();
	Boxes().PassOn();
	PlayerData::Clear();
	three();
	Boxes().TakeOver();
	LoadPanel::AddPanel("InheritancePanel");
	NodeRef places = Canvas::Node()->At("InheritancePanel/Content/Scroll View/Viewport/Content");
	EXPECT_EQ(places->Count(), 6);
	for (const NodeRef &place : places->Children()) EXPECT_TRUE(place->At("Content/Button/Diamond")->Visible());
	EXPECT_FALSE(Boxes().HasFreeInheritanceBox());

	// Two open places for six boxes: loading has to raise the number to that of the boxes.
	Boxes().UnlockInheritanceCount = 2;
	Boxes().Loaded();
	EXPECT_EQ(Boxes().UnlockInheritanceCount, 6) << "an older game has locked them";
}

TEST_F(InheritanceTest, NoDiamondsGoForABoxThatAnAdvertHasOpenedMeanwhile) {
	Online::LogIn(game, 50);
	Boxes().AddInheritanceData(BoxOf({Prop(PropType::Material, Timber, 10)}));
	LoadPanel::AddPanel("InheritancePanel");
	game.Pass(0.1);
	// Holds the answer to the payment back, so the box can be claimed in another way while it is
	// on its way.
	Online::Do("spoil /pay/consumeGoods late 3");
	Do("tap [InheritancePanel/Content/Scroll View/Viewport/Content/1/Content/Button/Diamond]");
	// The claim at half gives 5 of 10. When the late answer comes, the box is gone: no more
	// timber, and all 50 diamonds are still there.
	Boxes().GetInheritance(Boxes().inheritanceDatas[0], 0.5f);
	game.Pass(5);
	EXPECT_EQ(BackpackModule::GetPropNum(PropType::Material, Timber), 5);
	EXPECT_EQ(Online::Diamonds(), 50);
}

TEST_F(InheritanceTest, ASaveCannotAskForMorePlacesThanTheScreenHas) {
	// A number below the range comes back as 5, 7 stays as it is, and a huge one is cut to 100.
	for (auto [saved, places] : {std::pair(-1, 5), {7, 7}, {2'000'000'000, 100}}) {
		Boxes().MaxInheritanceCount = saved;
		Boxes().Loaded();
		EXPECT_EQ(Boxes().MaxInheritanceCount, places);
	}
}

TEST_F(InheritanceTest, ThePlacesShowWhatIsInThem) {
	struct {
		const char *name;
		int width, height, language;
	} const screens[] = {{"4x3", 1024, 768, 0}, {"21x9-en", 1680, 720, 2}};
	Records<PropInfo> many;
	// Numbers from 1 to 37, so one and two digits are both seen. With the axes the box has 14
	// entries, more than the 11 its place shows.
	for (int i = 0; i < 13; i++) many.push_back(Prop(PropType::Material, 10000 + i, 3 * i + 1));
	many.push_back(Prop(PropType::Equipment, Axe, 2));
	Boxes().AddInheritanceData(BoxOf(many));
	for (auto &screen : screens) {
		UseScreen(screen.width, screen.height, screen.language);
		auto look = [&](const char *panel, const std::string &name) {
			// A moment for the panel to lay itself out before the picture is taken and its nodes
			// are examined.
			game.Pass(0.1);
			TakePicture(name + "-" + screen.name);
			EXPECT_THAT(Blemishes(Canvas::Node()->At(panel)), IsEmpty()) << name << " " << screen.name;
		};
		LoadPanel::AddPanel("InheritancePanel");
		look("InheritancePanel", "InheritancePanel");
		NodeRef places = Canvas::Node()->At("InheritancePanel/Content/Scroll View/Viewport/Content");
		EXPECT_EQ(places->Count(), 5);
		EXPECT_EQ(places->At("1/Content/Scroll View/Viewport/Content")->Count(), 11);
		// The three kinds of place side by side: the first holds the box, the second is open but
		// empty, the third is locked.
		EXPECT_TRUE(places->At("2/Null")->Visible());
		EXPECT_TRUE(places->At("3/Lock")->Visible());
		Do("tap [InheritancePanel/Content/Scroll View/Viewport/Content/1/Content/Arrow]");
		look("InheritanceShowPanel", "InheritanceShowPanel");
		LoadPanel::ClosePanel("InheritanceShowPanel");
		// Acts on the InheritancePanel that is still open beneath the one just closed.
		Dead::InheritancePanel::Instance->SetReplace(true, {});
		look("InheritancePanel", "InheritancePanel-Replace");
		LoadPanel::ClosePanel("InheritancePanel");
		// Lets the closing take effect, so the next screen begins with a new panel in its own size
		// and language.
		game.Pass(0.1);
	}
}

} // namespace

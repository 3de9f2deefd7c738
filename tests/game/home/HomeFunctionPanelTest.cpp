/*
 * Drives the yard of the player's home through its widgets. The tests write straight into the
 * save's records (buildings, invasion, visitors, skins, tasks), let the game run on with game.Pass
 * or a scripted Do step, and then compare sprites, texts, toasts and open panels found by their
 * paths. Because the panels need time to follow a changed record, nearly all checks come after
 * such a pass or after an explicit redraw. Restarts and trips to the world map repeat what the
 * home does on arrival, and a few tests put their own rows into a table so that the numbers they
 * check are known.
 */
#include "engine/ui/Image.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/TimeFormat.h"
#include "game/fight/engine/records/NewFightTypeSystem.h"
#include "game/home/buildings/SkinInfo.h"
#include "game/home/invasion/EggsInfo.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/home/strengthen/GameStrengthenInfo.h"
#include "game/home/yard/HomeAdornmentPanel.h"
#include "game/home/yard/Visitors.h"
#include "game/items/DropModule.h"
#include "game/items/PropType.h"
#include "game/modes/handymen/ScienceCity.h"
#include "game/modes/ranks/LoadRankInfo.h"
#include "game/save/GameInfoData.h"
#include "game/shop/FileShopInfo.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/world/LinkJump.h"
#include "game/world/MapJumpModule.h"
#include "game/world/WorldRecords.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "game/world/worldmap/ResourceMapInfo.h"
#include "tables/home_test.h"
#include "tables/part_respond_event_def.h"
#include "tests/game/home/AtHome.h"
#include "tests/game/ui/Looks.h"

using namespace WorldRecords;

namespace {

class HomeTest : public AtHome {
protected:
	// Prefix for the things that lie on the yard's picture and therefore move along with it when
	// it is dragged.
	static inline const std::string Picture = "HomeFunctionPanel/Image/";
	// Returns the pointer itself, so comparing two results tells whether the same loaded sprite is
	// shown, not whether two pictures look alike.
	static const Sprite *SpriteOf(const std::string &path) { return Widget(path)->Get<Image>()->sprite; }
	static HomeInvasionInfo &Invasion() { return *PlayerData::Me->homeInvasion; }
	// Goes out to the world map and back, so that whatever depends on arriving at home happens
	// once more. The short pass after each jump gives it time to take effect.
	void ComeAgain() {
		MapJumpModule::MapJump(MapIds::WorldMap, true);
		game.Pass(0.1);
		MapJumpModule::MapJump(MapIds::Home, true);
		game.Pass(0.1);
	}
	/// The eastern half of the yard.
	static void LookEast() { Widget("HomeFunctionPanel/Image")->SetLocalPos({-380, 60}); }
};

TEST_F(HomeTest, TheUpperButtonsLeaveTheBedFree) {
	// World height of a point in the widget, given as a fraction of the widget's own height from
	// its origin: 0 is the origin, -0.5 lies half its height below it. The bed's origin is
	// compared with that lower point of the festival button, so the button cannot cover the bed's
	// middle.
	auto height = [](const std::string &path, float half) {
		NodeRef widget = Widget(path);
		return widget->ToWorld().Apply(Vec2{0, widget->Size().y * half}).y;
	};
	// One very wide screen (1440 by 648) and one of 4:3 (1024 by 768), since the picture and the
	// buttons are laid out differently relative to each other as the shape changes.
	for (int width : {1440, 1024}) {
		UseScreen(width, width == 1024 ? 768 : 648, 0);
		game.Pass(0.2);
		EXPECT_LT(height(Picture + "BuildList/0_1000/Image", 0), height("MainPanel/UpLeft/Festival", -0.5f)) << width;
	}
}

TEST_F(HomeTest, ABuildingLooksAsItIs) {
	// The cases show which condition wins: an unbuilt bed looks unbuilt even with durability 500
	// and a skin, a built one with durability 0 is a ruin whatever its skin, and only then does
	// the skin count. Skin 1 gives "1000_1", skin 0 the plain picture of device 1000.
	struct {
		bool isBuilt;
		int durable, skin;
		const Sprite *look;
	} cases[] = {{false, 500, 1, LoadSprite::GetDevice("Unbuilt")},
	             {true, 0, 1, LoadSprite::GetDevice("BuildRuins")},
	             {true, 1, 1, LoadSprite::GetDeviceSkin("1000_1")},
	             {true, 1, 0, LoadSprite::GetDevice(1000)}};
	for (auto c : cases) {
		Building(DeviceType::Bed).IsBuild = c.isBuilt;
		Building(DeviceType::Bed).Durable = c.durable;
		PlayerData::Me->THisSkinInfo->BedSkin = c.skin;
		// The records were changed behind the panel's back, so the list is rebuilt before its
		// sprites are read.
		HomeFunctionPanel::Me->InitBuildList();
		EXPECT_EQ(SpriteOf(Picture + "BuildList/0_1000/Image"), c.look);
		EXPECT_EQ(Widget(Picture + "BuildList/0_1000/Image/Build")->Shown(), !c.isBuilt);
		// The sleep panel's picture is compared just for the two beds that stand and have
		// durability left; the site and the ruin end here.
		if (!c.isBuilt || c.durable < 1) continue;
		Do("tap " + Picture + "BuildList/0_1000/Image");
		EXPECT_EQ(SpriteOf("SleepPanel/Content/Picture"), c.look) << "he lies in what he sees outside";
		Do("tap SleepPanel/Ret");
	}
	// Six entries, against the seven buildings a save holds. The crystal has no spot among them
	// and answers with (-1, -1, 0), which callers must not take for a real place.
	EXPECT_EQ(Widget(Picture + "BuildList")->Count(), 6);
	EXPECT_EQ(HomeFunctionPanel::Me->GetBuildPostion(DeviceType::Crystal), Vec3(-1, -1, 0));
}

TEST_F(HomeTest, ADragThatBeginsOnABuildingMovesThePicture) {
	float before = Widget("HomeFunctionPanel/Image")->LocalPos().x;
	// The drag starts and ends on buildings, so both could take it for a tap. It has to move the
	// picture more than 150 to the left and leave the smithy shut.
	Do("drag " + Picture + "BuildList/*_1004/Image " + Picture + "BuildList/*_1003/Image");
	EXPECT_LT(Widget("HomeFunctionPanel/Image")->LocalPos().x, before - 150);
	EXPECT_FALSE(IsOpen("SmithyPanel"));
	Do("tap HomeFunctionPanel/Export");
	EXPECT_TRUE(IsOpen("WorldMapPanel"));
	// Going out ends the yard's panel and clears Me, so code that may run elsewhere has to check
	// it first.
	EXPECT_FALSE(HomeFunctionPanel::Me);
}

TEST_F(HomeTest, OpensWithAnOlderOrDamagedSave) {
	// An empty list stands for a save from before the buildings were recorded; loading has to fill
	// it up to seven.
	PlayerData::Me->FunctonBuildList.clear();
	SaveAndRestart();
	EXPECT_EQ(PlayerData::Me->FunctonBuildList.size(), 7u);

	// Each of these breaks a record differently: an ID that belongs to no building visited below,
	// a word where a number is stored, times that cannot be read as numbers. After the restart the
	// smithy must be found under 1004 again and the bed under 1000, which shows that loading mends
	// the records instead of stopping at them.
	Building(DeviceType::Smithy).ID = 9999;
	Building(DeviceType::Crystal).AttribList = {"much"};
	Invasion().HappenTime = TheHero().heroState.SleepEndTime = "noon";
	Visitors::StateOf(Visitors::HiddenFigure)->UseTime = "dusk";
	for (int id : {100, 999})
		PlayerData::Me->GStregthen->OutputBuildInfoDic[AsText(id)] =
		    std::make_shared<OutputBuildInfo>(OutputBuildInfo{id, 77, "dawn"});
	SaveAndRestart();
	game.Pass(1);
	Visit(1004);
	Do("tap SmithyPanel/Ret");
	Visit(1000);
	Do("see SleepPanel/NoBuild");
}

TEST_F(HomeTest, TheStoryOfTheBeastsBringsTheTower) {
	Invasion().IsLookPlot = false;
	ComeAgain();
	Do("gone " + Picture + "Defend");
	// The story has several pages, one tap each. The limit of 20 lets a story that never sets
	// IsLookPlot fail at the checks below instead of running forever.
	for (int taps = 0; taps < 20 && !Invasion().IsLookPlot; taps++) {
		Do("until HintPlotPanel");
		Do("tap HintPlotPanel/BG");
	}
	game.Pass(0.5);
	EXPECT_EQ(SpriteOf(Picture + "Defend"), LoadSprite::GetCommen("TowerState_2"));
	ExpectToast(Picture + "Defend", Word(1925));
	EXPECT_FALSE(Progress().IsCleanTower);
	// IsLookPlot is set by now, so a second arrival must not tell the story again.
	ComeAgain();
	EXPECT_FALSE(IsOpen("HintPlotPanel"));
}

TEST_F(HomeTest, TheBeastsWaitUntilATaskHasHandedOverItsReward) {
	Invasion().IsLookPlot = false;
	MainTaskInfo &task = *PlayerData::Me->mainTaskInfo;
	// Handed in but not yet rewarded: on loading, the plot and the reward panel are still due, and
	// the beasts' story has to queue behind both.
	task.TaskID = 1;
	task.TaskState = MainTaskInfo::HandedIn;
	task.IsGetReward = false;
	SaveAndRestart(); // the game had ended over the reward
	Do("until PlotPanel");
	// A full second in which the story could wrongly open. Without it the check would hold simply
	// because nothing had had time to happen.
	game.Pass(1);
	EXPECT_FALSE(IsOpen("HintPlotPanel"));
	Do("listen");
	Do("until GetMainTaskRewardPanel/True");
	game.Pass(1);
	EXPECT_FALSE(IsOpen("HintPlotPanel"));
	Do("tap GetMainTaskRewardPanel/True");
	Do("until HintPlotPanel");
}

TEST_F(HomeTest, TheTowerCountsTowardsTheNextInvasion) {
	Progress().IsCleanTower = true;
	Invasion().InvasionCDTime = 4;
	// The share is the time since InitTime over InvasionCDTime in hours: 1.01 / 4 is 25.25%, shown
	// as 25%, and 4 / 4 is 100%. The extra hundredth keeps the first case clear of the edge at
	// exactly a quarter. The red dot belongs to the full bar alone.
	for (auto [hours, text] : {std::pair(1.01, "25%"), {4.0, "100%"}}) {
		Invasion().InitTime = TimeFormat::GetNowSecondsTime() - hours * 3600;
		game.Pass(0.2);
		EXPECT_EQ(Read(Picture + "Defend/Slider/Text"), text);
		EXPECT_EQ(Widget(Picture + "Defend/RedPoint")->Shown(), hours == 4);
	}
}

TEST_F(HomeTest, ThingsAppearInTheYardWithTheirFeatures) {
	// Cuts the table to one row that gives nothing but an id, so the shipped rows have no say in
	// what the yard shows.
	OnlyRows stages(CSV::home_test::ms_table, R"([{"id": 1}])");
	// The inner lambda copies the number, because it runs long after unlock has returned and a
	// reference to the parameter would dangle.
	auto unlock = [](int function) { return [=] { Progress().OpenFunctionList.push_back(function); }; };
	std::pair<const char *, std::function<void()>> cases[] = {
	    {"Egg", [] { PlayerData::Me->mainTaskInfo->TaskID = 3; }},
	    {"PetHouse",
	     [] {
		     Give({{PropType::Pet, 11001, 1}});
	     }},
	    {"PetHouse/RedPoint",
	     [] {
		     Progress().PetHouseIsUnLock = true;
		     Progress().PetHouseLv = 10;
	     }},
	    {"LostLand", unlock(1)},
	    {"HandyMan", unlock(4)},
	    {"ScienceCity", [] { GameInfoData::Me->technologySystem->IsLookOpenHlot = true; }},
	    {"NewFight", [] { GameInfoData::Me->newFightTypeSystem->towerSystem.IsOpen = true; }},
	    {"Tombstone/RedPoint", [] { HomeFunctionPanel::Me->ShowDeadTombstone(true); }},
	};
	// The cases share one save and nothing is undone between them, so a thing must still be hidden
	// after all earlier ones have appeared. That shows it reacts to its own condition and not to a
	// neighbour's.
	for (auto &[thing, open] : cases) {
		EXPECT_FALSE(Widget(Picture + thing)->Visible()) << thing;
		open();
		game.Pass(0.2);
		EXPECT_TRUE(Widget(Picture + thing)->Visible()) << thing;
	}
	// Panels opened by the changes above could lie over the yard and catch the tap meant for the
	// tombstone.
	LoadPanel::ClearPanel();
	LookEast();
	Do("tap " + Picture + "Tombstone");
	EXPECT_TRUE(IsOpen("InheritancePanel"));
	// Opening the inheritance counts as having seen the news, which puts out the dot lit by
	// ShowDeadTombstone(true).
	EXPECT_FALSE(Widget(Picture + "Tombstone/RedPoint")->Shown());
}

TEST_F(HomeTest, AClockSetBackBeginsTheEggsWaitAnew) {
	OnlyRows stages(CSV::home_test::ms_table, R"([{"id": 1}])");
	EggsInfo &egg = *PlayerData::Me->HomeEggsInfo;
	egg.IsGiveMaterial = true;
	// A start 86400 seconds ahead is what remains when the clock is set back by a day. Left alone,
	// the egg would need that day on top of its usual wait; the start is moved to the present
	// instead.
	egg.StateStartTime = TimeFormat::GetNowSecondsTime() + 86400;
	game.Pass(0.2);
	EXPECT_NEAR(egg.StateStartTime, TimeFormat::GetNowSecondsTime(), 1);
}

TEST_F(HomeTest, LinksOpenTheWorkshopsThatStand) {
	// Jump 15 leads to the smithy, which is only a site so far: nothing opens, and a message asks
	// to build it at home first. The same jump works once Stand has put up device 1004.
	LinkJump::InitJump(15, 0, 0);
	EXPECT_FALSE(IsOpen("SmithyPanel"));
	Do("see \"先在家里建造铁匠铺\"");
	Stand(DeviceType::Smithy, 1004);
	Stand(DeviceType::Workbench, 1005);
	LinkJump::InitJump(15, 0, 0);
	Do("tap SmithyPanel/Ret");
	LinkJump::InitJump(16, 0, 0);
	// The square brackets keep a path with a blank in it together as one argument of the step.
	Do("see [DrugHousePanel/Center/Left/Scroll View/Viewport/Content/301]");
}

TEST_F(HomeTest, TheBillboardNamesTheBestAndSaysWhenItIsShut) {
	// Places a list under 102 by hand and then calls the loaded hook itself, so the billboard
	// redraws as if the ranks had just arrived, without any network.
	auto ranks = PlayerData::Me->LoadRankDic[102] = std::make_shared<LoadRankInfo>();
	for (const char *name : {"abcdefghij", "abcdefghijk"}) ranks->NowRankList.Add(Json().Set("nickName", name));
	(*RankLists::loaded)(102);
	// Ten letters fit. The eleventh makes the name be cut to ten with dots behind it, and a place
	// that nobody holds reads 无.
	EXPECT_EQ(Read(Picture + "Billboard/1"), "abcdefghij");
	EXPECT_EQ(Read(Picture + "Billboard/2"), "abcdefghij...");
	EXPECT_EQ(Read(Picture + "Billboard/3"), "无");
	LookEast();
	ExpectToast(Picture + "PeakPVP", "巅峰对决还没有开放，先走通黑水潭");
}

TEST_F(HomeTest, AVisitorWhoHadCompanyStaysUntilHeHasTraded) {
	constexpr int Sardines = 11;
	const std::string Owl = Picture + "Visitors/AdOwl", Leave = "tap CollectionEventsPanel/BtnList/BtnList/Quit/Button";
	// The single tin that the second choice, 递一罐沙丁鱼, will take.
	DropModule::AddDropProp(PropType::Food, Sardines, 1, DropPropWay::其他);
	// Keeping the owl company (陪它看海) does not use up the visit: after leaving, it is still there
	// and offers the trade. Only the trade ends it, with 飞走了 in the text and the owl gone. A day
	// later it is back and starts with the first choice, so its progress was reset too.
	const std::vector<std::string> steps{"bring " + Owl,
	                                     "tap " + Owl,
	                                     "tap \"陪它看海\"",
	                                     "listen",
	                                     Leave,
	                                     "wait 1",
	                                     "tap " + Owl,
	                                     "tap \"递一罐沙丁鱼\"",
	                                     "wait 0.3",
	                                     "tap CollectionEventsPanel/Consume/True",
	                                     "until ShowRewardPanel",
	                                     "tap ShowRewardPanel/Ret",
	                                     "wait 0.3",
	                                     "see CollectionEventsPanel/State_1/Desc2 飞走了",
	                                     Leave,
	                                     "wait 1",
	                                     "gone " + Owl,
	                                     "later 24h",
	                                     "until " + Owl + " 1",
	                                     "tap " + Owl,
	                                     "see CollectionEventsPanel 陪它看海"};
	for (const std::string &step : steps) Do(step);
}

TEST_F(HomeTest, AVisitorLeavesAGiftAndComesBackADayLater) {
	const std::string Area = Picture + "Visitors/Area/";
	LookEast();
	Do("gone " + Area + "Mike");
	Do("tap " + Area + "MysteryMan");
	Do("tap MapWidgetPanel_1/Button");
	game.Pass(1);
	EXPECT_GT(TheHero().Gold, 0);
	LoadPanel::ClearPanel();
	game.Pass(0.6);
	Do("gone " + Area + "MysteryMan");
	Do("later 23h");
	// The visitor stays away for 24 hours, so after 23 there are 3600 seconds left. The ten
	// seconds of tolerance cover the time the steps themselves take.
	EXPECT_NEAR(double(Visitors::GetUpdateNeedTime(Visitors::MysteryMan)), 3600, 10);
	Do("later 1h");
	Do("until " + Area + "MysteryMan 1");
	// Passing the first map decides who stands there: Mike appears and MysteryMan leaves, although
	// his own wait is over.
	PlayerData::Me->resourceMapInfo->IsPassMap_1 = true;
	Do("until " + Area + "Mike 1");
	Do("gone " + Area + "MysteryMan");
}

TEST_F(HomeTest, TheFirstRuleThatRunsOutBringsAVisitorBack) {
	// HiddenFigure has two rules and needs just one of them. Type 1 counts hours of world time, so
	// moving that clock by 5 * 3600 seconds brings him back while the 24 of the other rule are
	// still running. Type 0 brings nobody back, however long one waits.
	ChangedRows rows(CSV::part_respond_event_def::ms_table,
	                 R"([{"id": 100056, "renew_type": [2, 1], "renew_para": [24, 5]},
		{"id": 100054, "renew_type": [0], "renew_para": [1]}])");
	for (int id : {Visitors::HiddenFigure, Visitors::SnowSculpture}) {
		auto visitor = Visitors::StateOf(id);
		visitor->SetIsUse(true);
		// A visit is stamped by two clocks, the real one as a number and the world's as text; the
		// test later moves the second alone.
		visitor->RealUseTime = TimeFormat::GetNowSecondsTime();
		visitor->UseTime = AsText(WorldTime());
		EXPECT_FALSE(Visitors::GetMapWidgetNature(id));
	}
	WorldTime() += 5 * 3600;
	EXPECT_TRUE(Visitors::GetMapWidgetNature(Visitors::HiddenFigure));
	EXPECT_FALSE(Visitors::GetMapWidgetNature(Visitors::SnowSculpture));
	// A visitor who does not return also has 0 left to wait, so 0 by itself does not mean that he
	// is due.
	EXPECT_EQ(Visitors::GetUpdateNeedTime(Visitors::SnowSculpture), 0);
}

TEST_F(HomeTest, LooksAreWornOnlyWhenOwned) {
	const std::string Use = "HomeAdornmentPanel/Info/Use";
	SkinInfo &worn = *PlayerData::Me->THisSkinInfo;
	Open<HomeAdornmentPanel>();
	ExpectToast(Use, Word(467));
	// Home skins are owned through the shop's record in PlayerData, decorations through
	// HomeDecorateList in FileSaveData; a look absent from its own list is refused. Pressing Use
	// on an owned home skin puts it on, and pressing it again takes it off, back to the picture of
	// map 1000.
	PlayerData::Me->ThisFileShopInfo->HomeSkinList.push_back(1);
	ExpectToast(Use, Word(468));
	EXPECT_EQ(SpriteOf("HomeFunctionPanel/Image"), LoadSprite::GetHomeSkin(1));
	ExpectToast(Use, Word(469));
	EXPECT_EQ(SpriteOf("HomeFunctionPanel/Image"), LoadSprite::GetMap(1000));

	Do("tap HomeAdornmentPanel/Tips/2");
	Do("tap [HomeAdornmentPanel/Scroll View/Viewport/Content/2]");
	ExpectToast(Use, Word(470));
	FileSaveData::Me->GProperty.HomeDecorateList.push_back(2);
	ExpectToast(Use, Word(471));
	// The decoration goes to the device being shown, here the bed, and leaves the crystal as it
	// was.
	EXPECT_EQ(std::pair(worn.BedSkin, worn.CrystalSkin), std::pair(2, 0));
	// Leafs through the three levels of the bed, with pictures "1000_2", "1100_2" and "1200_2". At
	// the last one the arrow disappears, so there is no way past the end.
	for (int device : {1000, 1100, 1200}) {
		if (device > 1000) Do("tap HomeAdornmentPanel/Info/Device/Right");
		EXPECT_EQ(SpriteOf("HomeAdornmentPanel/Info/Device/Image"), LoadSprite::GetDeviceSkin(Format("{0}_2", device)));
	}
	Do("gone HomeAdornmentPanel/Info/Device/Right");
	Do("tap HomeAdornmentPanel/Info/Default");
	EXPECT_EQ(worn.BedSkin, 0);
}

} // namespace

/*
 * Plays places of the world map by hand: hidden pieces in a sunbeam, resource monsters and maps, a
 * herd's description and the fog over chapters. Each case begins from the same start, "strong",
 * writes the progress it needs into the records, then taps and waits for the expected panel or
 * text. The longer cases are built from two helpers, one that brings the hero from a map marker to
 * a place and one that carries out an event within a scene.
 */
#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/save/FileSaveData.h"
#include "game/ui/Toast.h"
#include "game/world/MapJumpModule.h"
#include "game/world/WorldRecords.h"
#include "tests/game/ui/Looks.h"
#include "tests/game/world/places/AtPlaces.h"

#include <set>

namespace {

class PlacesOnTheMap : public AtPlaces {
protected:
	void SetUp() override { game.Begin("strong"); }
	void GoTo(const std::string &marker, const std::string &button, const std::string &panel) {
		Tap("WorldMapPanel/" + marker);
		Tap(panel + "/" + button);
		// From afar the button sends the hero off and closes the panel, so the panel's return
		// means that he has arrived.
		Do("until " + panel + " 30");
	}
	/// Works or fights, and leaves the screen of that, unless a reward has come to lie over it.
	void Meet(int event, const std::string &panel) {
		Do("touch " + AsText(event));
		Do("until " + panel + "/Ret 90 tapping SkillSetPanel/Fight AutomaticBattlePanel/True");
		// The event that completes the map ends here, which leaves its reward open for the caller
		// to look at.
		if (WorldRecords::IsPassed(WorldRecords::Whereabouts().MapID)) return;
		if (IsOpen("ShowRewardPanel")) Tap("ShowRewardPanel/Ret");
		Do("unbox");
		Tap(panel + "/Ret");
	}
};

TEST_F(PlacesOnTheMap, TheSunbeamReachesAllPiecesInEveryWindow) {
	Progress().KillBossID = {1000, 1011};
	PropModule::PutOn(*PropModule::CreatProp(PropType::Equipment, 10000, 1));
	for (auto [width, height] : {std::pair{1024, 768}, {1920, 1080}, {2400, 1080}, {900, 900}}) {
		UseScreen(width, height, 0);
		// The sweep below takes time, so each window starts again from ten in the morning.
		WorldTime() = 10 * 3600;
		Do("until WorldMapPanel/MapElement/PlayTips_3/Sunshine 5");
		// The thirty steps of 0.05 to the left undo this 1.5, so the sweep goes the whole way
		// back. A piece counts if it is seen at any one step; the three need not show together.
		Do("tilt right 1.5");
		std::set<int> found;
		for (int step = 0; step < 30; step++) {
			Do("tilt left 0.05");
			for (int piece = 1; piece <= 3; piece++)
				if (!hand.Do(Format("see WorldMapPanel/MapElement/PlayTips_3/HiddenElement/{0}/Image", piece)))
					found.insert(piece);
		}
		EXPECT_EQ(found.size(), 3u) << width << " x " << height;
	}
}

TEST_F(PlacesOnTheMap, AResourceMonsterGrowsWithItsDefeat) {
	Progress().IsFinishJigsaw = Progress().IsUnLockStrength_1 = true;
	GoTo("StrengthenBuild/5", "Monsters/2/Fight", "ResourceMonsterPanel");
	Tap("ResourceMonsterPanel/Monsters/2/Fight");
	Do("until ShowRewardPanel 60 tapping SkillSetPanel/Fight");
	Do("until \"Lv:2 [0/1]\" 20 tapping BoxDropPanel/TrueBtn ShowRewardPanel/Button FightEventPanel/Ret");
	Do("see ResourceMonsterPanel/Monsters/2/Lose");
	// The beaten monster has risen to Lv:2 and used up its one fight, while its neighbour keeps
	// both level and fight.
	Do("see ResourceMonsterPanel/Monsters/1/Name Lv:1 [1/1]");
}

TEST_F(PlacesOnTheMap, AResourceMapIsPlayedToItsRewardAndOpensAgainTheNextDay) {
	constexpr int StarIron = 10133, FogCrystal = 10105, Pickaxe = 6013, Sickle = 7013, NotGrownBack = 15501;
	Progress().IsUnLockStrength_1 = true;
	for (int tool : {Pickaxe, Sickle}) Give(tool, 1, PropType::Equipment);
	GoTo("StrengthenBuild/4", "Left/Go", "ResourceMapPanel");
	Tap("ResourceMapPanel/Right/Lock");
	Tap("ResourceMapPanel/TraitRaiseUI/True");
	// Granted directly, so that the second map can be entered without a purchase.
	FileSaveData::Me->GProperty.functionAccess.IsUnLockRescoureMap = true;

	struct Map {
		std::string side;
		int scene, beasts, vein, yield;
	};
	for (const Map &map : {Map{"ResourceMapPanel/Left/", 10002, 51091, 52091, StarIron},
	                       Map{"ResourceMapPanel/Right/", 10003, 51092, 52092, FogCrystal}}) {
		Tap(map.side + "Condition");
		Do("see PassConditionHintPanel/Desc " + Word(545));
		LoadPanel::ClosePanel("PassConditionHintPanel");
		Tap(map.side + "Go");
		Do("until SceneMapPanel");
		Do("wait 2");
		EXPECT_EQ(WorldRecords::Whereabouts().MapID, map.scene);
		// The first map ends with a fight, the second with a piece of work.
		if (map.scene == 10002) Meet(map.vein, "OtherEventPanel");
		Meet(map.beasts, "FightEventPanel");
		// Taken after the vein of the first map but before that of the second, so the gain must
		// come from what closes each map.
		int before = Owned(map.yield);
		Meet(map.beasts, "FightEventPanel");
		if (map.scene == 10003) Meet(map.vein, "OtherEventPanel");
		Do("see ShowRewardPanel");
		EXPECT_GT(Owned(map.yield), before);
		Do("until ResourceMapPanel 20 tapping BoxDropPanel/TrueBtn ShowRewardPanel/Ret FightEventPanel/Ret "
		   "OtherEventPanel/Ret WorldMapPanel/StrengthenBuild/4");
		Do("see " + map.side + "Name Lv:2");
		Do("is " + map.side + "Go/Text " + Word(Words::Enter)); // he stands before it
		// The map has just been used up, so another Go brings this refusal.
		Do("until \"" + Word(NotGrownBack) + "\" 5 tapping " + map.side + "Go");
	}

	// 25 hours reach past the next midnight whatever the hour is now.
	WorldTime() += 25 * 3600;
	Do("wait 3");
	Do("see ResourceMapPanel/Left/Num 1/1");
	Tap("ResourceMapPanel/Left/Go");
	Do("until SceneMapPanel/TaskData");
}

TEST_F(PlacesOnTheMap, ALongPressTellsOfAHerd) {
	MapJumpModule::MapJump(1001, true);
	game.Pass(2);
	const std::string boars = "SceneMapPanel/Image/MonsterList/10_50101/0/Image";
	Do("bring " + boars);
	Do("hold " + boars + " 1");
	Do("is RaceInfoPanel/Title 野猪");
}

TEST_F(PlacesOnTheMap, AFogOpensWhatItsChapterAllows) {
	Tap("WorldMapPanel/Fog/3");
	Tap("ChapterDescPanel/Button");
	Progress().PassSceneID = {1005};
	Tap("WorldMapPanel/Fog/2");
	Tap("ChapterOpenPanel/Open");
	EXPECT_EQ(Toast(), Word(193));
	// Scene 1005 alone was refused with text 193; with four full days gone as well, the chapter
	// may open.
	WorldTime() = 4 * 86400;
	Do("wait 0.1");
	EXPECT_EQ(Read("ChapterOpenPanel/Time"), Word(11460));
	Do("until ChapterScenarioPanel 5 tapping ChapterOpenPanel/ConfirmedPanel/True ChapterOpenPanel/Open");
	Tap("ChapterScenarioPanel/Button", 2);
	// The opened fog is nearly transparent but still takes the next tap, which now lists the
	// chapter's scenes.
	EXPECT_LT(Canvas::Node()->Find<Image>("WorldMapPanel/Fog/2")->color.a, 0.1f);
	Tap("WorldMapPanel/Fog/2");
	Do("see ChapterSceneListPanel 雾松林");
}

} // namespace

/*
 * Ties taps on the map's nodes to what they open. Created binds each path once, with a guard that
 * is tested at the tap and not at the binding. The actions mostly hand a place number to
 * PlaceScreens::Show, or open a panel directly where the target has no such number or depends on
 * progress. Some also set flags in the exploration progress, which FirstChainDisplay reads in its
 * frames to stop a marker's flicker. The paths must match the names of the nodes, and in the
 * groups a child's name is the number its action receives.
 */
#include "game/world/worldmap/places/PlaceClicks.h"

#include "game/app/Words.h"
#include "game/app/text/NumFormat.h"
#include "game/fight/campaign/crack/CrackChallengePanel.h"
#include "game/home/strengthen/IntoStrengthenPanel.h"
#include "game/modes/expedition/OutMapListPanel.h"
#include "game/modes/expedition/OutMapUtil.h"
#include "game/modes/wheelbattle/WheelBattleChallengePanel.h"
#include "game/shop/adverts/rewards/OwlPanel.h"
#include "game/tasks/TaskbarModule.h"
#include "game/ui/ListenMouseClick.h"
#include "game/ui/Screen.h"
#include "game/ui/dialogs/ShowHintInfoPanel.h"
#include "game/world/MapIds.h"
#include "game/world/WorldRecords.h"
#include "game/world/guide/GuidePanel.h"
#include "game/world/places/Places.h"
#include "game/world/places/altar/HiddenElementPanel.h"
#include "game/world/places/altar/StoneDropPanel.h"
#include "game/world/places/bosses/Bosses.h"
#include "game/world/places/bosses/Chapter2OldManPanel.h"
#include "game/world/places/butterflies/ScratchingMusicPanel.h"
#include "game/world/places/chapters/ChapterDescPanel.h"
#include "game/world/places/chapters/ChapterOpenPanel.h"
#include "game/world/places/doors/IntoJigsawPanel.h"
#include "game/world/places/doors/IntoLockStrengthPanel.h"
#include "game/world/places/workdesk/IntoProcessBuildPanel.h"
#include "game/world/worldmap/ChapterSceneListPanel.h"
#include "game/world/worldmap/SceneInfoPanel.h"
#include "game/world/worldmap/WorldMapPanel.h"
#include "game/world/worldmap/places/PlaceScreens.h"
#include "game/world/worldmap/travel/Journey.h"
#include "tables/instance_chapter_def.h"

using namespace WorldRecords;

namespace {

std::function<void()> ScreenOf(int place) {
	return [place] { PlaceScreens::Show(place); };
}

/// For a place that flickers until it has been tapped.
std::function<void()> NoticedScreenOf(int place, bool ExplorationSchedule::*wasTapped) {
	return [=] {
		// Set before the screen is asked for, so the flicker ends with the tap itself, whatever
		// Show does.
		Progress().*wasTapped = true;
		PlaceScreens::Show(place);
	};
}

// The words are looked up at the tap, not at the binding, so they are those in force at that
// moment.
std::function<void()> Hint(int title, int text) {
	return [=] {
		if (auto hint = Open<ShowHintInfoPanel>()) hint->Init(Word(title), Word(text));
	};
}

void OnClickFog(int chapter) {
	// Stands before the table lookup, so this chapter's fog leads to the exploration maps even
	// without a row. Until both conditions hold, it is treated like the other chapters.
	if (chapter == WorldMapPanel::ExpeditionChapter && OutMapUtil::IsHaveMapUnLock() && Progress().newMapAnimation)
		return void(Open<OutMapListPanel>());
	auto *row = CSV::instance_chapter_def::Get(chapter);
	if (!row) return;
	// With chapter 2 as the latest open one, chapters 1 and 2 list their scenes. Chapter 3 gets
	// the opening panel if its row says is_open 1, and otherwise the description.
	if (chapter <= PlayerData::GetHero()->NowOpenChapterID) {
		if (auto list = Open<ChapterSceneListPanel>()) list->Init(chapter);
	} else if (row->is_open() == 1) {
		if (auto panel = Open<ChapterOpenPanel>()) panel->Init(chapter);
	} else {
		if (auto panel = Open<ChapterDescPanel>()) panel->Init(chapter);
	}
}

void OnClickButterflies() {
	constexpr int ButterfliesTapped = 1; // of what is done only once
	// Once the lizard has come the tap opens nothing, yet it still counts for the task.
	if (!Progress().LizardManIsShow) PlaceScreens::Show(Places::Tracker);
	TaskbarModule::SetTask1000State(ButterfliesTapped);
}

// Meant for the two door buildings: a number other than CodeDoorBuilding reads the first door's
// flag.
void EnterStrengthenBuild(int building) {
	// The two flags are numbered in the order in which the doors are opened.
	if (building == Places::CodeDoorBuilding ? Progress().IsUnLockStrength_2 : Progress().IsUnLockStrength_1) {
		if (auto panel = Open<IntoStrengthenPanel>()) panel->Init(building);
	} else {
		if (auto panel = Open<IntoLockStrengthPanel>()) panel->Init(building);
	}
}

void OnClickStrengthenBuild(int building) {
	auto count = [](int &taps) { taps = NumFormat::Sum(taps, 1); };
	// Buildings and places are numbered separately, so each case translates: the Crypt building
	// leads to the place CryptEntrance. A child whose number has no case does nothing when tapped,
	// and only the two kinds of resource building count their taps.
	switch (building) {
	case Places::CodeDoorBuilding:
	case Places::LockedDoorBuilding: return EnterStrengthenBuild(building);
	case Places::Crypt: return PlaceScreens::Show(Places::CryptEntrance);
	case Places::ResourceMapBuilding:
		PlaceScreens::Show(Places::ResourceMaps);
		return count(Happened().clickResourceMapTimes);
	case Places::ResourceMonsterBuilding:
		PlaceScreens::Show(Places::ResourceMonsters);
		return count(Happened().clickResourceMonsterTimes);
	case Places::CrackBuilding: Open<CrackChallengePanel>(); return;
	case Places::WheelBuilding: Open<WheelBattle::WheelBattleChallengePanel>(); return;
	}
}

void OnClickChapter2Boss(int boss) {
	// The old man has a panel of his own; the other bosses go by their place number, from which
	// PlaceScreens picks the panel.
	if (boss != Bosses::OldMan) return PlaceScreens::Show(Places::OfBoss(boss));
	Open<Chapter2OldManPanel>();
}

void OnClickProcessBuild() {
	// The desk's own screen is for a journey's StartPlaceID that is already the desk; from
	// elsewhere the panel for going in comes first.
	if (Whereabouts().StartPlaceID == Places::WorkDesk) return PlaceScreens::Show(Places::WorkDesk);
	Open<IntoProcessBuildPanel>();
}

void OnClickVolcanicIsland() { Journey::GoTo(MapIds::Volcano); }

} // namespace

// The guard is a set of bits, and Both is 1 + 2. Bit 1 drops the tap while the world stands still.
// Bit 2 leaves the decision to ListenMouseClick during a tutorial; without it a tap is dropped as
// long as a GuidePanel exists. So even Always, which is 0, yields to a tutorial, though not to a
// pause.
void PlaceClicks::Bind(const std::string &path, Guard guard, std::function<void()> action) {
	OnClick(path, [guard, action = std::move(action)] {
		if ((guard & UnlessPaused) && Screen::WorldStands()) return;
		if (!(guard & IfTutorialAllows) && GuidePanel::Me) return; // it would not let the place's screen be closed
		if (!(guard & IfTutorialAllows) || ListenMouseClick::GetButtonIsCanClick()) action();
	});
}

// Children whose names are not numbers are passed over. The children are listed once, at the
// binding, so one added later gets no action from here.
void PlaceClicks::BindEach(const std::string &group, Guard guard, std::function<void(int)> action) {
	for (const NodeRef &child : At(group)->Children())
		if (auto number = ReadInt(child->name))
			Bind(group + "/" + child->name, guard, [action, number] { action(*number); });
}

void PlaceClicks::Created() {
	BindEach("Fog", Both, OnClickFog);
	Bind("Home", Both, [] {
		if (auto panel = Open<SceneInfoPanel>()) panel->Init(MapIds::Home);
	});
	Bind("VolcanicIsland/VolcanicIsland", IfTutorialAllows, OnClickVolcanicIsland);
	BindFirstChain();
	BindSecondChain();
	BindFigures();
}

// The whole chain is bound with UnlessPaused, so a pause or a tutorial keeps its riddles shut.
void PlaceClicks::BindFirstChain() {
	using namespace Places;
	using Flags = ExplorationSchedule;
	const std::string first = "MapElement/PlayTips_1/", second = "MapElement/PlayTips_2/",
	                  third = "MapElement/PlayTips_3/";
	Bind(first + "Butterflies", UnlessPaused, OnClickButterflies);
	// The loop counts from 0, while the node names and OfLock count from 1: lock 0 is RetPoint_1.
	for (int lock = 0; lock < Locks; lock++)
		Bind(first + "RetPoint_" + AsText(lock + 1), UnlessPaused, [lock] {
			// The locks remain on the map after the lizard has come, but then they no longer
			// react.
			if (!Progress().LizardManIsShow) PlaceScreens::Show(OfLock(lock + 1));
		});
	Bind(first + "1000", UnlessPaused, NoticedScreenOf(OfBoss(Bosses::Lizard), &Flags::IsClickBoss_1000));

	Bind(second + "DataConsole", UnlessPaused, NoticedScreenOf(Console, &Flags::IsClickDataConsole));
	Bind(second + "Bridge", UnlessPaused, NoticedScreenOf(Bridge, &Flags::IsClickBridge));
	BindEach(second + "Turtles", UnlessPaused, [](int turtle) { PlaceScreens::Show(OfTurtle(turtle)); });
	Bind(second + "Altars", UnlessPaused, NoticedScreenOf(Altar, &Flags::IsClickAltars));
	Bind(second + "1011", UnlessPaused, NoticedScreenOf(OfBoss(Bosses::Tortoise), &Flags::IsClickBoss_1011));

	BindEach(third + "HiddenElement", UnlessPaused, [](int element) {
		if (auto panel = Open<HiddenElementPanel>()) panel->Init(element);
	});
	Bind(third + "Stone", UnlessPaused, [] {
		// The same notice as in NoticedScreenOf, written out because this panel is opened directly
		// and not by a place number.
		Progress().IsClickStone = true;
		Open<StoneDropPanel>();
	});
}

void PlaceClicks::BindSecondChain() {
	using namespace Places;
	constexpr int SomethingNew = 1050, IslandInFog = 1051; // texts
	// Unlike the rest of this chain, the buildings can be used in a tutorial that allows the
	// click.
	BindEach("StrengthenBuild", IfTutorialAllows, OnClickStrengthenBuild);
	BindEach("Boss", Always, OnClickChapter2Boss);
	Bind("MapElement/CodeDoor", Always, ScreenOf(CodeDoor));
	Bind("MapElement/Purifier", Always, ScreenOf(Purifier));
	Bind("MapElement/Sudoku", Always, ScreenOf(Sudoku));
	BindEach("MapElement/Spectrum", Always, [](int part) { PlaceScreens::Show(OfSpectrum(part)); });
	BindEach("MapElement/Stone", Always, [](int stone) { PlaceScreens::Show(OfEnergyStone(stone)); });
	for (int island = 0; island < Islands; island++)
		Bind("Island" + AsText(island + 1), Always, ScreenOf(OfIsland(island + 1)));
	Bind("IslandHint", Always, Hint(SomethingNew, IslandInFog));
	Bind("ProcessBuild", Always, OnClickProcessBuild);
}

void PlaceClicks::BindFigures() {
	constexpr int FollowTheSun = 3027, FogThatStays = 15481; // texts
	// The bubble is found once, at the binding, and must live as long as the tap does. Each tap
	// turns it on or off and opens the panel either way.
	Bind("Home/Owl", IfTutorialAllows, [bubble = At("Home/Owl/TalkBG")] {
		bubble->Show(!bubble->Shown());
		Open<OwlPanel>();
	});
	Bind("DarwinMap", Always, [] { Open<ScratchingMusicPanel>(); });
	Bind("IsLandFog", UnlessPaused, Hint(Words::Note, FogThatStays));
	Bind("BluePupil", Always, Hint(Words::Note, FollowTheSun));
	Bind("JigsawEntrance/Image", Always, [] { Open<IntoJigsawPanel>(); });
}

/*
 * Collects what the world map has to tell on entry as a list of windows and hands it to
 * PopupWindowManager, in the order campaign, expeditions, stories of the modes, volcano. What is
 * due is decided once, while the list is built; each window then brings a function that shows it
 * and one that tells when the next may come. Both are wrapped so that a map that was left shows
 * nothing and holds up nobody. The expeditions and the volcano first zoom in on their place and
 * back, then tell a plot, and only the plot's callback sets the flag that keeps them from coming
 * again.
 */
#include "game/world/worldmap/EntryPopups.h"

#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/fight/campaign/NewFightStartStoryPanel.h"
#include "game/fight/engine/records/NewFightTypeSystem.h"
#include "game/items/sheet/PlayerHandPanel.h"
#include "game/modes/expedition/OutMapUtil.h"
#include "game/modes/volcanic_island/VolcanicIsland.h"
#include "game/save/GameInfoData.h"
#include "game/tasks/plots/HintPlotType.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/PopupWindowManager.h"
#include "game/ui/Screen.h"
#include "game/world/MapIds.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/WorldRecords.h"
#include "game/world/guide/GuidePanel.h"
#include "game/world/places/prompts/SmallPaperPanel.h"
#include "game/world/scenes/story/ArrivalPlots.h"
#include "game/world/worldmap/FocusingAnimation.h"
#include "game/world/worldmap/WorldMapPanel.h"

#include <algorithm>
#include <map>

using namespace WorldRecords;

namespace {

enum Plot { VolcanoStory = 1112, ExpeditionStory = 21160 };

/// Of the modes, in the order of their scenes. Filled while the program starts, and never changed.
std::multimap<int, EntryPopups::Story> &Stories() {
	// A static inside the function exists from the first call on, so an `Of` in any other source
	// file can register while the program starts, whatever the order in which the files are
	// initialised. Stories with the same scene are all kept, in the order in which they were
	// added.
	static std::multimap<int, EntryPopups::Story> all;
	return all;
}

using MapRef = Ref<WorldMapPanel>;
using Action = std::function<void()>;

/// The player has gone, or looks at another map above it, such as the museum's.
bool IsLeft(const MapRef &map) {
	if (!map || !map->Active()) return true;
	// The search begins at the map itself, so only siblings that come after it in the list count
	// as lying above. Hidden and dying ones are passed over, as are those whose screen is no map.
	std::vector<NodeRef> panels = map->node->Parent()->Children();
	auto isAbove = std::find(panels.begin(), panels.end(), map->node);
	return std::any_of(isAbove, panels.end(), [&](const NodeRef &panel) {
		return panel != map->node && panel->Shown() && !panel->Dying() && Screen::For(panel->name).isMap;
	});
}

struct Popups {
	MapRef map;
	PopupWindowManager::Windows windows;

	void Add(Action popup, std::function<bool()> finished) {
		// The map is captured by value under its own name, because `Popups` is a local of Queue
		// and is gone when the windows run. A map that was left counts as finished, or the windows
		// behind this one would wait for a story that never began.
		windows.push_back({.popup =
		                       [=, map = map] {
			                       if (!IsLeft(map)) popup();
		                       },
		                   .finished = [=, map = map] { return IsLeft(map) || finished(); },
		                   .awaitSeconds = 0.1f});
	}
};

bool IsOpen(const char *panel) { return LoadPanel::PanelIsActive(panel); }

/// The buttons of the main screen work while the map is zoomed, so another screen may lie over it by now.
Task OnceInView(MapRef map, Action then) {
	co_await Until([map] { return !IsLeft(map) && PopupWindowManager::ScreenIsFree(); });
	then();
}

/// Zooms in on a place and out again, while the map cannot be tapped and the hero's head is out of the way.
void Reveal(const MapRef &map, Vec2 position, FocusingAnimationType type, Action then) {
	auto cover = [map](bool isCovered) {
		map->node->At("Make")->Show(isCovered);
		if (PlayerHandPanel::Me) PlayerHandPanel::Me->ShowIcon(!isCovered);
	};
	// The cover goes up before the first frame of the zoom and comes down only when the way back
	// is over, so no tap can fall in between.
	cover(true);
	Ref<FocusingAnimation> zoom = map->node->Get<FocusingAnimation>();
	if (!zoom) zoom = map->node->Add<FocusingAnimation>();
	// The way back may start from this callback because the animation clears `ing` before it
	// calls; while `ing` is set, Reduction would return without doing anything.
	zoom->StartAnimation({2, 2, 2}, position, type, [=] {
		zoom->Reduction(true, [=] {
			cover(false);
			map->Run(OnceInView(map, then));
		});
	});
}

void AddCampaign(Popups &popups) {
	constexpr int FirstDay = 86400, TimesOut = 3;
	bool isOpen = GameInfoData::Me->newFightTypeSystem->towerSystem.IsOpen;
	if (Whereabouts().OldMapID != MapIds::Home || GuidePanel::Me || isOpen || !IsPassed(MapIds::HummingSlope)) return;
	// Both limits must be met: at world second 86400 or on the second trip to the map nothing is
	// added, at second 86401 and on the third trip it is.
	if (PlayerData::GetWorldInfo()->TheWorldTimeLong <= FirstDay || Progress().GoToWorldMapTimes < TimesOut) return;
	popups.Add([] { Open<NewFightStartStoryPanel>(); },
	           [] { return !IsOpen("NewFightStartStoryPanel") && !IsOpen("FunctionpenHintPanel"); });
}

void AddExpeditions(Popups &popups) {
	constexpr Vec2 OnLastFog{-650, 200};
	if (!OutMapUtil::IsHaveMapUnLock()) return;
	// Once the story has been told, the fog is simply lifted on each entry and no window is
	// needed.
	if (Progress().newMapAnimation) return popups.map->LiftFog(WorldMapPanel::ExpeditionChapter);
	// Shared, since the two functions of the window are separate closures that outlive this call:
	// the plot's callback sets it, and `finished` reads it.
	auto isTold = std::make_shared<bool>(false);
	auto revealed = [map = popups.map, isTold] {
		map->LiftFog(WorldMapPanel::ExpeditionChapter);
		ArrivalPlots::Tell(ExpeditionStory, [isTold] { Progress().newMapAnimation = *isTold = true; });
	};
	popups.Add([=, map = popups.map] { Reveal(map, OnLastFog, FocusingAnimationType::NewMap, revealed); },
	           [isTold] { return *isTold; });
}

void AddStories(Popups &popups) {
	for (auto &[scene, story] : Stories())
		if (IsPassed(scene) && story.isDue()) popups.Add(story.tell, story.isOver);
}

void AddVolcano(Popups &popups) {
	constexpr int IslandHasRisen = 2799; // a text
	constexpr Vec2 OnVolcano{-80, -150};
	using Island = VolcanicIsland::VolcanicIsland;
	// These make small functions out of a flag's name. `isSet(&Island::isShowOpenDesc)` reads the
	// flag of the current Instance whenever it is called, not once here, so it can serve as
	// `finished`.
	auto isSet = [](bool Island::*flag) { return [flag] { return (*Island::Instance).*flag; }; };
	auto set = [](bool Island::*flag) { return [flag] { (*Island::Instance).*flag = true; }; };
	NodeRef entrance = popups.map->node->At("VolcanicIsland/VolcanicIsland");
	entrance->Show(IsPassed(MapIds::Storehouse));
	if (!entrance->Shown()) return;

	auto isRead = isSet(&Island::isShowOpenDesc), hasRisen = isSet(&Island::volcanicIslandAnimation);
	auto showNote = [=] {
		if (auto note = Open<SmallPaperPanel>()) note->Init(Word(IslandHasRisen), set(&Island::isShowOpenDesc), true);
	};
	if (!isRead()) popups.Add(showNote, isRead);
	if (hasRisen()) return;
	// Until the island has risen its entrance is shown but fully transparent, and the zoom fades
	// it in from 0 to 1. Otherwise it would be seen before its story.
	entrance->Find<Image>("")->color = {1, 1, 1, 0};
	auto tell = [=] { ArrivalPlots::Tell(VolcanoStory, set(&Island::volcanicIslandAnimation)); };
	popups.Add([=, map = popups.map] { Reveal(map, OnVolcano, FocusingAnimationType::VolcanicIsland, tell); },
	           hasRisen);
}

} // namespace

EntryPopups::Of::Of(const Story &story) { Stories().emplace(story.scene, story); }

void EntryPopups::Queue(WorldMapPanel &map) {
	Popups popups{&map};
	AddCampaign(popups);
	AddExpeditions(popups);
	AddStories(popups);
	AddVolcano(popups);
	PopupWindowManager::Instance->PopupWindow(std::move(popups.windows));
}

/*
 * Sets up the world map and keeps it up to date. Created adds the components for chains, places
 * and herds. The first frame puts everything in its place, lifts the fogs of open chapters, queues
 * the entry popups and starts the arrival plots, which wait until the screen is free. After that
 * each frame renews names, chains and figures from the player's record, so a change of progress
 * shows without anyone telling the map. LateFrame then shifts the whole map to suit the screen.
 */
#include "game/world/worldmap/WorldMapPanel.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/items/BackpackModule.h"
#include "game/items/Items.h"
#include "game/items/PropType.h"
#include "game/items/sheet/PlayerHandPanel.h"
#include "game/modes/volcanic_island/VolcanicIsland.h"
#include "game/save/FileSaveData.h"
#include "game/shop/adverts/AdvertisementInfo.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/ui/PopupWindowManager.h"
#include "game/ui/Screen.h"
#include "game/units/Hero.h"
#include "game/units/Monster.h"
#include "game/units/RaceInfo.h"
#include "game/world/GetSceneInfo.h"
#include "game/world/MapIds.h"
#include "game/world/OpenMap.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/WorldRecords.h"
#include "game/world/clock/TimeSchedule.h"
#include "game/world/guide/GuidePanel.h"
#include "game/world/places/Places.h"
#include "game/world/places/chapters/ChapterOpening.h"
#include "game/world/places/workdesk/WorkDesk.h"
#include "game/world/scenes/SceneOverloadPanel.h"
#include "game/world/scenes/controls/SceneEntrances.h"
#include "game/world/scenes/herds/HerdEvents.h"
#include "game/world/scenes/herds/HerdMarkers.h"
#include "game/world/scenes/herds/HerdTeam.h"
#include "game/world/scenes/story/ArrivalPlots.h"
#include "game/world/worldmap/EntryPopups.h"
#include "game/world/worldmap/places/FirstChainDisplay.h"
#include "game/world/worldmap/places/PlaceClicks.h"
#include "game/world/worldmap/places/SecondChainDisplay.h"
#include "tables/instance_def.h"
#include "tables/system_chapter2_def.h"

#include <algorithm>

using namespace WorldRecords;

COMPONENT_NAME(WorldMapPanel)
SCREEN(WorldMapPanel, .isMap = true, .isQuiet = true, .stays = true, .under = "PlayerHandPanel")

void WorldMapPanel::Created() {
	if (PlayerHandPanel::Me) PlayerHandPanel::Me->ShowIcon(true);
	firstChain = node->Add<FirstChainDisplay>();
	secondChain = node->Add<SecondChainDisplay>();
	node->Add<PlaceClicks>();
	herds = node->Add<HerdMarkers>();
	herds->Begin(node);
	herds->teamTapped.Add([this](HerdTeam team) {
		// Both kinds of tap are first put to OpenMap, and nothing happens if it does not let them
		// through.
		if (OpenMap::TakesTap()) OnClickUnit(team);
	});
	herds->signTapped.Add([](HerdTeam herd) {
		if (OpenMap::TakesTap()) HerdMarkers::ShowRaceInfo(herd);
	});
}

void WorldMapPanel::Hidden() {
	Dialog::Hidden();
	if (PlayerHandPanel::Me) PlayerHandPanel::Me->ShowIcon(false);
}

void WorldMapPanel::FirstFrame() {
	PlaceElements();
	Hero::InitLiftAttrrib();
	// Chapter 1 has no fog to lift here. With chapter 3 open, fogs 2 and 3 are lifted; the upper
	// limit keeps the loop from running past the last fog when the chapter's number is higher.
	for (int chapter = 2; chapter <= std::min(PlayerData::GetHero()->NowOpenChapterID, ExpeditionChapter); chapter++)
		LiftFog(chapter);
	// Queued before Arrive is started, which waits for a free screen before it tells its plots.
	EntryPopups::Queue(*this);
	if (!GuidePanel::Me) TimeSchedule::UpdateFunction();
	Run(Arrive());
	Run(HushOwl());
}

void WorldMapPanel::PlaceElements() {
	auto put = [&](const std::string &path, int place) { At(path)->SetLocalPos(GetSceneInfo::GetPosition(place)); };
	put("Home", MapIds::Home);
	// Bosses are named by positive numbers but looked up by negative ones: the child "3" gets the
	// position of place -3.
	for (const NodeRef &boss : At("Boss")->Children()) boss->SetLocalPos(GetSceneInfo::GetPosition(-ToInt(boss->name)));
	// Rows of the table for which the map has no building are passed over.
	for (auto &row : CSV::system_chapter2_def::ms_table)
		if (NodeRef building = At("StrengthenBuild")->Child(AsText(row.id())))
			building->SetLocalPos({row.position_x(), row.position_y()});
	put("ProcessBuild", Places::WorkDesk);
	firstChain->PlaceElements();
	secondChain->PlaceElements();
}

/// Under the landmarks of the map's picture, for the scenes that the player knows of.
void WorldMapPanel::NameScenes() {
	constexpr int ParcelForYou = 1096; // a text
	// Noted first of all: Frame calls this again whenever the language differs from the one noted
	// here.
	namedIn = FileSaveData::Me->GSystem.language;
	SetText("Home/Owl/TalkBG/Text", Word(ParcelForYou));
	SetText("Home/Name", GetSceneInfo::GetSceneName(MapIds::Home));
	SceneEntrances::InitJigsawEntrance(*At("JigsawEntrance"));
	// The names are made anew on each call, after a change of language or when a chapter opens, so
	// the old ones must go or they would lie double.
	Util::RemoveChildren(At("SceneNames"));
	for (auto &scene : CSV::instance_def::ms_table) {
		if (!GetSceneInfo::IsOnWorldMap(scene)) continue;
		NodeRef name = Util::CloneObj(At("SceneName"), At("SceneNames"));
		// Each copy bears its scene's number, by which it can be found under "SceneNames".
		name->name = AsText(scene.id());
		name->SetLocalPos(GetSceneInfo::GetPosition(scene.id()));
		name->Find<Text>("Text")->text = DescFormat::GetDesc(scene.instance_name());
	}
}

Task WorldMapPanel::Arrive() {
	co_await Until([] { return !SceneOverloadPanel::Me; });
	co_await Seconds(ArrivalPlots::Pause);
	// Asked after the pause, since something may have opened during it. The side tasks get their
	// turn only if the main task had nothing to tell.
	co_await Until([] { return PopupWindowManager::ScreenIsFree(); });
	if (!ArrivalPlots::TellMainTaskPlot()) ArrivalPlots::TellSideTaskPlots();
}

/// What it calls out would hide the paths beside the house for good.
Task WorldMapPanel::HushOwl() {
	co_await Seconds(6);
	At("Home/Owl/TalkBG")->Show(false);
}

void WorldMapPanel::Frame() {
	if (namedIn != FileSaveData::Me->GSystem.language) NameScenes();
	firstChain->InitMapElement();
	secondChain->UpdateCodeDoorTrans();
	ShowFigures();
	herds->CheckPresses();
}

/// A wide screen is also a low one, so that its buttons reach further into the island: the lower row over the beach,
/// the upper one over the woods. There the map lies higher, where there is only sea at the upper edge, and as far to
/// the right as its picture reaches. The hero's mark goes along.
void WorldMapPanel::LateFrame() {
	constexpr float Share = 0.4f; ///< of what the screen cuts off below
	Vec2 screen = Canvas::Size();
	float sea = (At("Map")->Size().x - screen.x) / 2, lift = (Canvas::Height - screen.y) / 2 * Share;
	// To the right it goes by half of the extra width, at most as far as the picture reaches
	// beyond the screen. If the picture is 300 wider than the screen on each side and the screen
	// 800 wider than the canvas, `clear.x` is 300 and not 400. Upwards it is 0.4 of half the
	// missing height: 20 for a screen 100 lower. The outer limits of 0 keep the map from ever
	// going left or down, even where the picture is narrower than the screen.
	Vec2 clear{std::max(0.0f, std::min((screen.x - Canvas::Width) / 2, sea)), std::max(0.0f, lift)};
	// The offset belongs to the node as a whole, so it does not disturb the positions that the
	// zoom gives to the children.
	node->offset = clear;
	if (PlayerHandPanel::Me) PlayerHandPanel::Me->node->offset = clear;
}

/// What hints at the next step.
void WorldMapPanel::ShowFigures() {
	constexpr ItemKind DirtyPicture{PropType::Riddle, 1};
	constexpr int JigsawTask = 77;
	const ExplorationSchedule &progress = Progress();
	const MainTaskInfo &task = *PlayerData::Me->mainTaskInfo;
	// What is shown once stays until it is over, even if the condition that brought it no longer
	// holds. The figure's own visibility serves as the memory, so nothing else has to be stored.
	auto showUntil = [&](const char *path, bool hasBegun, bool isOver) {
		At(path)->Show((At(path)->Shown() || hasBegun) && !isOver);
	};

	At("Home/Owl")->Show(PlayerData::Me->ThisAdvertisementInfo->IsShowOwl);
	At("DarwinMap")->Show(!progress.IsShowButterfly && BackpackModule::GetPropNum(DirtyPicture) > 0);
	// Known from the moment task 77 is handed in, and during all tasks with higher numbers.
	bool knowsOfJigsaw =
	    task.TaskID > JigsawTask || (task.TaskID == JigsawTask && task.TaskState >= MainTaskInfo::HandedIn);
	At("JigsawEntrance")->Show(knowsOfJigsaw && !progress.IsFinishJigsaw);
	// Gone only when all three flags are set; one or two leave it standing.
	showUntil("BluePupil", progress.SunshineIsOpen,
	          progress.Prop_1_IsLock && progress.Prop_2_IsLock && progress.Prop_3_IsLock);
	showUntil("HomoHabilis", ChapterOpening::HasSeaChart(), PlayerData::GetHero()->NowOpenChapterID > 1);
}

void WorldMapPanel::LiftFog(int chapter) {
	// For chapter 1 and below the reference stays empty, and a chapter without a fog of its own
	// finds none, so both calls do nothing.
	if (NodeRef fog = chapter > 1 ? At("Fog")->Child(AsText(chapter)) : NodeRef())
		fog->Find<Image>("")->color = {1, 1, 1, Lifted};
}

void WorldMapPanel::OpenChapter() {
	Hero::SetPlayerState(PlayerState::None);
	LiftFog(PlayerData::GetHero()->NowOpenChapterID);
	// The last fog also needs its story to have been told. Before that it stays, so that the zoom
	// of the entry popups has something to uncover.
	if (IsPassed(MapIds::LighthousePoint) && Progress().newMapAnimation) LiftFog(ExpeditionChapter);
	NameScenes();
}

bool WorldMapPanel::IsShowRedPoint() {
	constexpr int Butterflies = 10001;
	// In the interval 1 there is no red point until LizardManIsShow is set, however large the herd
	// is.
	if (PlayerData::GetWorldInfo()->TimeInterval == 1 && !Progress().LizardManIsShow) return false;
	auto *herd = PlayerData::Me->RaceDic.Find(AsText(Butterflies));
	// A herd without a record counts as not full. A full one is at its greatest number or above
	// it.
	return herd && (*herd)->Num >= Monster::MonsterMaxNum(Butterflies);
}

void WorldMapPanel::CloneEventItem(int EventID) { herds->Add(EventID); }

void WorldMapPanel::OnClickUnit(HerdTeam team) {
	if (!HerdEvents::MayAttack(team.EventID)) return;
	// If this returns true, the attack is put off and the callback repeats the tap later, with
	// MayAttack asked anew. The map may be gone by then, so the callback holds a reference that it
	// tests and not a bare `this`. If it returns false, the event begins at once.
	if (!VolcanicIsland::VolcanicIsland::Instance->HearsGuardFirst(team, [self = Ref<WorldMapPanel>(this), team] {
		    if (self) self->OnClickUnit(team);
	    }))
		HerdEvents::IntoUnitEvent(team);
}

Vec3 WorldMapPanel::GetGuidePosition(int GuideID) const {
	switch (GuideID) {
	case 7: return PositionOf(At("Fog/1"));
	case 22: return PositionOf(At("Home"));
	case 3100: return PositionOf(At("StrengthenBuild/7"));
	default: return PositionOf({});
	}
}

/*
 * Builds the screen of an exploration map and keeps it in order while it is open. Init goes from
 * the map's data to the picture, the grid, the hero and the things around him, and each step
 * relies on those before it. The hero's place is kept as text in OutMapSystem's playerData, and
 * boxes are turned into positions by AStarFindPath. Whatever moves on the map asks for a new
 * drawing order, which is worked out once at the end of the frame.
 */
#include "game/modes/exploration/NewSceneMapPanel.h"

#include "engine/base/Report.h"
#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/media/LoadSprite.h"
#include "game/fight/engine/NewFightTypeModule.h"
#include "game/home/buildings/SkinInfo.h"
#include "game/items/sheet/PlayerHandPanel.h"
#include "game/modes/expedition/OutMapUtil.h"
#include "game/modes/expedition/ScratchFog.h"
#include "game/modes/exploration/MapController.h"
#include "game/modes/exploration/OutMapSleepPanel.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/modes/exploration/RoleController.h"
#include "game/modes/exploration/camp/BlacksmithShopPanel.h"
#include "game/modes/exploration/camp/BuildPlacement.h"
#include "game/modes/exploration/camp/WidgetFunctions.h"
#include "game/modes/exploration/map/MapDays.h"
#include "game/modes/exploration/map/MapObjects.h"
#include "game/save/PlayerData.h"
#include "game/tasks/plots/PlotSequel.h"
#include "game/ui/Screen.h"
#include "game/ui/widgets/PanelUtil.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"
#include "game/world/MapIds.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/scenes/MapMoveByPosition.h"
#include "game/world/scenes/story/ArrivalPlots.h"
#include "tables/survive_instance_def.h"
#include "tables/survive_instance_event.h"

#include <algorithm>

namespace NewMap_2 {

COMPONENT_NAME(NewSceneMapPanel)
SCREEN(NewSceneMapPanel, .isMap = true, .stays = true, .hidesMainScreen = true, .under = "PlayerHandPanel")

void NewSceneMapPanel::Created() {
	Me = this;
	PetData::NewMapPetUp();
	NewFightTypeModule::UnitStateRecover(OutMapSystem::Instance->outBackpack.petList);
	node->Add<BuildPlacement>();
	Hero::InitPropChangeAttrib();
}

void NewSceneMapPanel::Init(int mapID, bool isEnterMap) {
	constexpr int Boss = 9; // a type of events
	MapID = mapID;
	lakeData.emplace(mapID);
	outMapData = OutMapUtil::GetOutMapData(mapID);
	survive_Instance_Def = CSV::survive_instance_def::Get(mapID);
	WorldBaseInfo &world = *PlayerData::GetWorldInfo();
	world.MonsterAttAddOn = world.MonsterDefendAddOn = world.MonsterHpAddOn = 1;
	// The ids are added to the list without clearing it, so Init expects a fresh panel.
	for (const auto &event : CSV::survive_instance_event::ms_table)
		if (event.survive_instance_id() == mapID && event.event_type() == Boss) BossEventIDList.push_back(event.id());
	// The stages follow their ids, whatever the order of the table: 9003 and 9001 become 9001 and
	// 9003.
	std::ranges::sort(BossEventIDList);

	auto picture = Find<Image>("Map");
	picture->sprite = LoadSprite::GetNewMapRes("Map_" + AsText(mapID));
	// The picture takes its own size here because the grid is measured from it just below; an
	// earlier measurement would give a wrong number of boxes.
	picture->NativeSize();
	if (NodeRef decoration = node->Child("Map/Decoration_" + AsText(mapID))) decoration->Show(true);
	Vec2 size = At("Map")->Size();
	AStarFindPath::InitMapInfo(int(size.x), int(size.y));
	OutMapSceneTerrainManager::Me->Init(mapID);
	auto objects = node->Add<MapObjects>();
	objects->LoadMapData();
	ShowFog();
	// This gives the hero his RoleController, and InitPlayer then puts him in his box.
	ShowPlayer();
	InitPlayer(false);
	objects->Run(objects->Create());
	node->Add<MapDays>()->Begin(isEnterMap);
	if (PlayerHandPanel::Me) PlayerHandPanel::Me->ShowIcon(false);
	TellStory();
	Hero::UpdateCacheHeroEquipAttribute();
	// What follows is only for a save that was left while he slept.
	if (!PlayerData::GetHero()->heroState.IsSleep) return;
	if (WidgetFunctions::HasCamp(mapID)) Open<BlacksmithShopPanel>(); // he sleeps on
	Open<OutMapSleepPanel>();
}

static const PlotSequel::Of autumnStory(HintPlotType::暮秋开场, [] {
	// Runs without a panel at hand, so the record is looked up by the hero's map. The flag set
	// here keeps TellStory from telling the story again.
	if (auto *map = OutMapSystem::Instance->OutMapDic.Find(AsText(PlayerData::GetHero()->MoveState.MapID)))
		(*map)->IsLoadPlot = true;
	LoadPanel::AddPanel("AutumnGuidePanel");
});

/// What is told on the first arrival: for the autumn map in each of its records, for the lava map once.
void NewSceneMapPanel::TellStory() {
	constexpr int AutumnStory = 22000, LavaStory = 23000;
	if (MapID == MapIds::AutumnMap && !outMapData->IsLoadPlot) ArrivalPlots::Tell(AutumnStory, HintPlotType::暮秋开场);
	if (MapID == MapIds::LavaMap) ArrivalPlots::TellOnce(LavaStory);
}

// The hero

void NewSceneMapPanel::ShowPlayer() {
	const HeroInfo &hero = *PlayerData::GetHero();
	NodeRef unit = At("Map/Objects/Player");
	unit->Find<Image>("Unit")->sprite = SkinInfo::FightingPicture();
	unit->At("Unit")->Add<SpineAnimationController>()->unit = "Hero" + SkinInfo::Figure();
	PlayerData::GetHero()->IsInSaftZone = true; // until he has taken a step
	bool hasSign = MapID != MapIds::AutumnMap;
	unit->At("Icon")->Show(hasSign);
	if (hasSign) {
		unit->Find<Image>("Icon")->sprite = LoadSprite::GetRoleHeadRound(hero.ID);
		int frame = PlayerData::Me->THisSkinInfo->HeroHeadFrameID;
		// A frame of 0 means none: the child is hidden and no picture is loaded.
		unit->At("Icon/Image")->Show(frame != 0);
		if (frame != 0) unit->Find<Image>("Icon/Image")->sprite = LoadSprite::GetHeadFrame(frame);
	}
	unit->Add<RoleController>();
	unit->Show(true);
}

void NewSceneMapPanel::InitPlayer(bool isRelive) {
	// A reference, so each change below goes straight into the saved position.
	std::string &saved = OutMapSystem::Instance->playerData.BoxPosition;
	std::string entrance =
	    Coordinate{survive_Instance_Def->birth_point_x(), survive_Instance_Def->birth_point_y()}.Text();
	if (isRelive) {
		saved = entrance;
		// The entrance stands unless there is a tent, whose neighbouring box then replaces it.
		if (auto tent = OutMapUtil::GetNearTent()) {
			Vec2 beside = tent->BuildNearBox();
			// The fractions are cut off: 12.6 becomes column 12.
			saved = Coordinate{int(beside.x), int(beside.y)}.Text();
		}
	}
	// Tested after the revival, so a box beside a tent is checked as well as a saved one. A place
	// off the map falls back to the entrance.
	if (!AStarFindPath::BoxIsInMap(Coordinate::Read(saved))) {
		ReportError("the hero stood beyond the map: " + saved);
		saved = entrance;
	}
	NodeRef unit = At("Map/Objects/Player"), map = At("Map");
	unit->SetLocalPos(AStarFindPath::GetBoxPosition(Coordinate::Read(saved)));
	SetTransSiblingIndex();
	auto drag = map->Get<MapController>();
	// The finger is locked out while the map slides to the hero, and the callback gives it back.
	// The map moves the opposite way to bring him to the middle: a hero at (300, -120) needs the
	// map at (-300, 120).
	drag->isCanMove = false;
	map->Find<MapMoveByPosition>("")->Init(-unit->LocalPos(), [drag] { drag->isCanMove = true; });
}

Coordinate NewSceneMapPanel::GetPlayerBox() const { return RoleController::Me->GetBox(); }

/// Over a map that the player has not won yet.
void NewSceneMapPanel::ShowFog() {
	// The fog goes only when the map is fully explored; at 0.99 all of it is still set up, along
	// with the hero's ScratchFog.
	bool isExplored = outMapData->Explorability >= 1;
	At("Map/Fog")->Show(!isExplored);
	if (isExplored) return;
	auto fog = Find<Image>("Map/Fog/Image");
	fog->sprite = LoadSprite::GetNewMapRes(OutMapUtil::GetFogWayImageName(MapID));
	fog->node->SetSize(At("Map")->Size());
	At("Map/Objects/Player")->Add<ScratchFog>();
}

// What stands on the map

NodeRef NewSceneMapPanel::AddObject(std::string_view itemTemplate, Coordinate box) {
	NodeRef item = PanelUtil::CloneObj(Objects()->At(itemTemplate), Objects());
	item->SetLocalPos(AStarFindPath::GetBoxPosition(box));
	return item;
}

void NewSceneMapPanel::LateFrame() {
	// The flag is set back as it is read, so many calls of SetTransSiblingIndex in one frame cost
	// one sorting.
	if (!std::exchange(isSorted, true)) Sort();
}

/// Most things stand as they stood, so only those that moved are looked at.
void NewSceneMapPanel::Sort() {
	// What has the greater y comes first and is covered by what follows; at the same y the one
	// further left comes first.
	auto isBehind = [](const NodeRef &a, const NodeRef &b) {
		Vec2 left = a->LocalPos(), right = b->LocalPos();
		return left.y != right.y ? left.y > right.y : left.x < right.x;
	};
	// An insertion sort on a copy of the children. Everything before i is already in order, and an
	// item that is not behind its neighbour stays without a call to the scene.
	std::vector<NodeRef> sorted = Objects()->Children();
	for (size_t i = 1; i < sorted.size(); i++) {
		if (!isBehind(sorted[i], sorted[i - 1])) continue;
		// The place is searched only in the sorted part, and comes after items of equal rank, so
		// these keep their order.
		auto one = sorted.begin() + long(i), place = std::upper_bound(sorted.begin(), one, sorted[i], isBehind);
		// The copy mirrors the order of the nodes, so its index serves as the node's order. The
		// node is moved before the rotation, which puts another one at i. With y of 50, 40 and 45
		// the third goes to place 1, and the copy then reads 50, 45, 40.
		sorted[i]->SetOrder(int(place - sorted.begin()));
		std::rotate(place, one, one + 1);
	}
}

std::optional<Vec3> NewSceneMapPanel::GetWightPostion(int ID) const {
	// Things are found by their number as the node's name; nothing is returned for one that has no
	// node.
	NodeRef item = Objects()->Child(AsText(ID));
	return item ? std::optional(item->WorldPos()) : std::nullopt;
}

void NewSceneMapPanel::CameraMoveToPosition(Vec2 position, float NeedTime) {
	Find<MapMoveByPosition>("Map")->Init(-position, {}, NeedTime);
}

// The grid

NodeRef NewSceneMapPanel::GridItem(Coordinate box) {
	// The lookup makes an empty entry for a new box, and the reference lets the clone be stored in
	// it. Later calls get the same node back.
	NodeRef &item = gridDic[box];
	if (!item) {
		item = PanelUtil::CloneObj(At("Map/GridItem"), At("Map/Grid"));
		item->name = box.Text();
		item->SetLocalPos(AStarFindPath::GetBoxPosition(box));
	}
	return item;
}

void NewSceneMapPanel::ShowGrid(const Coordinates &boxes, bool marksObstacles) {
	// Hides the marks of the call before, which would otherwise stay beside the new ones.
	ClearGrid();
	const Sprite *pictures[] = {LoadSprite::GetNewMapRes("Box_1"), LoadSprite::GetNewMapRes("Box_2")};
	auto isTaken = [this](Coordinate box) {
		return AStarFindPath::BoxIsObstacles(box) || UnitObstaclesNodeList.contains(box); // also the lair of a beast
	};
	for (Coordinate box : boxes) {
		NodeRef item = GridItem(box);
		// The condition serves as the index: false takes Box_1, true Box_2. Obstacles are looked
		// up only when they are to be marked.
		item->Find<Image>("")->sprite = pictures[marksObstacles && isTaken(box)];
		item->Show(true);
	}
}

void NewSceneMapPanel::ShowGrid() {
	Coordinates all;
	// Goes row by row: with three columns and two rows it gives six boxes, from (0, 0) to (2, 1).
	for (int row = 0; row < AStarFindPath::nRowCount; row++)
		for (int column = 0; column < AStarFindPath::nColumnCount; column++) all.push_back({column, row});
	ShowGrid(all, true);
}

void NewSceneMapPanel::ClearGrid() {
	// The nodes are only hidden, since GridItem hands them out again.
	for (auto &[box, item] : gridDic) item->Show(false);
}

} // namespace NewMap_2

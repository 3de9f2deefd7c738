/*
 * Keeps the unit of an event in step with its data, frame by frame. Until OnStart has found a
 * table row, OnUpdate does nothing. Each update deals first with a unit that is used up, then
 * shows or hides it by its conditions, and last lets a visible boss grow. lastFrameIsDisplay
 * remembers what was shown last, so that Appear acts only on a change.
 */
#include "game/modes/exploration/events/EventShow.h"

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/modes/exploration/LavaRelicManager.h"
#include "game/modes/exploration/NewSceneMapPanel.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/modes/exploration/events/BossGrowth.h"
#include "game/modes/exploration/events/EventType.h"
#include "game/modes/exploration/events/MapEventController.h"
#include "game/save/PlayerData.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/effects/ScreenShake.h"
#include "game/ui/widgets/PanelUtil.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/WorldRecords.h"
#include "game/world/scenes/EventDispCondition.h"
#include "tables/survive_instance_event.h"
#include "tables/survive_monster_def.h"

namespace NewMap_2 {

namespace {

constexpr int LavaBoss = 4000018;      ///< an event that waits until it is called
constexpr int WithBillboard = 3000006; ///< one that says when it is back
enum Refresh { Never, EachWorldDay, EachRealDay };

} // namespace

void EventShow::OnStart(std::shared_ptr<OutMapUnitData> info) {
	unitData = std::move(info);
	survive_Instance_Event = CSV::survive_instance_event::Get(unitData->ID);
}

void EventShow::OnUpdate() {
	if (!survive_Instance_Event) return;
	if (unitData->IsCDState || unitData->UseTimes >= unitData->MaxTimes) return UsedUp();
	bool isThere = ComponentIsShow();
	// This has to run before Appear overwrites the flag: a unit that comes back loses its board
	// and is put on its box again.
	if (isThere && !lastFrameIsDisplay) {
		ShowBillboard(false);
		node->SetLocalPos(AStarFindPath::GetBoxPosition(Coordinate::Read(unitData->BoxPosition)));
	}
	Appear(isThere);
	if (isThere && survive_Instance_Event->event_type() == EventType::Boss) Grow();
}

bool EventShow::ComponentIsShow() const {
	if (unitData->ID == LavaBoss && !LavaMap::LavaRelicManager::Instance->IsCalledBoss) return false;
	return EventDispCondition::EventIsDisp(*survive_Instance_Event);
}

void EventShow::Appear(bool isThere) {
	// The flag starts as true, so a unit that is there at its first update counts as unchanged,
	// and a boss then gets no camera move.
	if (std::exchange(lastFrameIsDisplay, isThere) == isThere) return;
	if (auto place = node->Get<MapEventController>())
		place->Appear(isThere);
	else
		node->scale = isThere ? Vec3{1, 1, 1} : Vec3();
	if (!isThere || survive_Instance_Event->event_type() != EventType::Boss) return;
	// As long as bossIsShow stays set in the map's data, later appearances leave the camera alone.
	if (!std::exchange(NewSceneMapPanel::Me->outMapData->bossIsShow, true)) Run(CameraMoveToBoss());
}

Task EventShow::CameraMoveToBoss() {
	constexpr float Time = 2;
	co_await NextFrame();
	while (LoadPanel::PanelIsActive("OutMapTorchesPanel")) co_await NextFrame();
	NewSceneMapPanel::Me->CameraMoveToPosition(node->LocalPos(), Time);
}

// Used up

void EventShow::UsedUp() {
	unitData->IsCDState = true;
	// UsedUp runs again in each update while the unit is in this state, so the ID must be added
	// only once.
	WorldRecords::AddOnce(OutMapSystem::Instance->PassEventID, unitData->ID);
	if (survive_Instance_Event->refresh_def() == Never) return node->Remove();
	// Returns before Appear, which can scale the whole node to nothing, and the board is a child
	// of that node.
	if (unitData->ID == WithBillboard) return ShowBillboard(true);
	Appear(false);
}

/// In the place of one of them stands a board that says when it is back.
void EventShow::ShowBillboard(bool on) {
	NodeRef board = node->Child("Billboard");
	if (!board && on) board = PanelUtil::CloneObj(NewSceneMapPanel::Me->Objects()->At("Billboard"), node);
	if (!board) return;
	board->Show(on);
	for (const char *part : {"Image", "Num"}) node->At(part)->Show(!on);
	if (!on) return;
	// Appear is not called on this path, so the flag is cleared by hand; otherwise OnUpdate would
	// miss the unit's return and leave the board up.
	lastFrameIsDisplay = false;
	auto *monster = CSV::survive_monster_def::Find(survive_Instance_Event->event_target());
	if (monster) board->Find<Text>("Name")->text = DescFormat::GetDesc(monster->monster_name());
	bool isReal = survive_Instance_Event->refresh_def() == EachRealDay;
	double now = isReal ? TimeFormat::GetNowSecondsTime() : double(PlayerData::GetWorldInfo()->TheWorldTimeLong);
	board->Find<Text>("Time")->text = TimeFormat::RestOfDay(now, ":");
}

// Growing

void EventShow::Grow() {
	const auto &stages = NewSceneMapPanel::Me->BossEventIDList;
	int stage = BossGrowth::Next(stages, unitData->ID, OutMapSystem::Instance->playerData.liveDay);
	if (stage < 0) return;
	BossGrowth::GrowUp(*unitData, stages, stage);
	NodeRef map = NewSceneMapPanel::Me->node;
	auto shake = map->Get<ScreenShake>() ? map->Get<ScreenShake>() : Ref(map->Add<ScreenShake>());
	// Later stages shake more strongly: stage 2 gives 0.8 as the first value and 6 as the last.
	shake->StartShake(float(stage) * 0.15f + 0.5f, 2, float(stage) * 0.5f + 5);
	// GrowUp has changed the unit's ID, so the row is read again before the picture is taken from
	// it.
	survive_Instance_Event = CSV::survive_instance_event::Get(unitData->ID);
	auto *monster =
	    survive_Instance_Event ? CSV::survive_monster_def::Find(survive_Instance_Event->event_target()) : nullptr;
	if (!monster) return;
	auto picture = node->Find<Image>("Image");
	picture->sprite = LoadSprite::GetUnitPicture(monster->res_id());
	picture->NativeSize();
	if (auto unit = node->Get<MapEventController>()) unit->ShowName();
}

} // namespace NewMap_2

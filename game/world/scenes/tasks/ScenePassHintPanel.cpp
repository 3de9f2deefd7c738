/*
 * Tells that a scene is passed, and adds a toast about the place reached or opened. TellWhenFree
 * waits for a free screen, opens the panel, hands it the scene and notes that scene as shown.
 */
#include "game/world/scenes/tasks/ScenePassHintPanel.h"

#include "engine/ui/Image.h"
#include "game/app/media/LoadSprite.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/PopupWindowManager.h"
#include "game/ui/Toast.h"
#include "game/units/HeroInfo.h"
#include "game/world/GetSceneInfo.h"
#include "game/world/MapIds.h"
#include "game/world/WorldRecords.h"
#include "tables/instance_def.h"

COMPONENT_NAME(ScenePassHintPanel)

Task ScenePassHintPanel::TellWhenFree(int scene) {
	co_await Until([] { return PopupWindowManager::ScreenIsFree(); });
	if (auto hint = Open<ScenePassHintPanel>()) hint->Init(scene);
	WorldRecords::AddOnce(WorldRecords::Progress().ShowPassUIIDs, scene);
}

void ScenePassHintPanel::Created() {
	OnClick("Button", [this] { LoadPanel::ClosePanel(node); });
	auto picture = Find<Image>("Image");
	picture->sprite = LoadSprite::GetCommen("PassHint_" + AsText(int(FileSaveData::Me->GSystem.language)));
	picture->NativeSize();
}

// The scene's name is set here and not in Created, because Init can be called only once the panel
// exists.
void ScenePassHintPanel::FirstFrame() {
	constexpr int NewPlace = 2592, Reached = 2815; // texts
	if (mapID == -1) mapID = PlayerData::GetHero()->MoveState.MapID;
	SetText("Name", GetSceneInfo::GetSceneName(mapID));
	// Within this range the toast names the scene itself, and no next one is looked for.
	if (mapID >= MapIds::Volcano && mapID <= MapIds::LastOfVolcano)
		return Toast(Word(Reached) + GetSceneInfo::GetSceneName(mapID));
	// Scenes are numbered in order: after 1005 comes 1006. Without such a row, or if it is not on
	// the world map, there is no toast.
	auto *next = CSV::instance_def::Find(mapID + 1);
	if (next && GetSceneInfo::IsOnWorldMap(*next))
		Toast(Format(Word(NewPlace), GetSceneInfo::GetSceneName(next->id())));
}

#include "game/world/scenes/controls/SceneSnares.h"

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/app/GameCDManager.h"
#include "game/app/LoadSprite.h"
#include "game/app/TimeFormat.h"
#include "game/pets/snares/SnaresReapedPanel.h"
#include "game/pets/snares/SnaresSystem.h"
#include "game/save/PlayerData.h"
#include "game/shop/FileShopInfo.h"
#include "game/shop/adverts/AdFunctionPanel.h"
#include "game/shop/adverts/AdvertisementInfo.h"
#include "game/shop/adverts/AdvertisementType.h"
#include "game/ui/LoadPanel.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"
#include "game/world/scenes/SceneMapPanel.h"
#include "game/world/scenes/SceneOverloadPanel.h"
#include "tables/instance_def.h"
#include "tables/pet_catch_def.h"

#include <algorithm>

static Snares *Placed(int trapID) {
	auto *snare = PlayerData::Me->snaresSystem->PlaceSnaresDic.Find(AsText(trapID));
	return snare ? snare->get() : nullptr;
}

static double SecondsLeft(const Snares &snare) {
	return GameCDManager::GetSnaresCD(snare.ID) * 60 - PetData::GetSnaresPassTime(snare);
}

static void ShowResult(int trapID) {
	if (auto panel = Open<SnaresReapedPanel>()) panel->Init(trapID);
}

bool SceneSnares::HasSlots(const CSV::instance_def &scene) {
	return !scene.trap_id().empty() && scene.trap_id()[0] != 0;
}

void SceneSnares::Created() {
	scene = CSV::instance_def::Find(PlayerData::GetHero()->MoveState.MapID);
	markers = At("Image/Snares");
	if (scene && HasSlots(*scene)) slots = std::min(scene->trap_id().size(), markers->Count());
	for (int slot = 0; slot < slots; slot++) {
		markers->Child(slot)->SetLocalPos(
		    {float(scene->trap_coordinate_x()[slot]), float(scene->trap_coordinate_y()[slot])});
		OnClick("Image/Snares/" + AsText(slot), &SceneSnares::OnClickSnares);
	}
}

Snares *SceneSnares::In(int slot) const { return Placed(scene->trap_id()[slot]); }

void SceneSnares::UpdateSnares() {
	for (int slot = 0; slot < slots; slot++) ShowMarker(slot);
	ShowSnaresUI();
}

void SceneSnares::ShowMarker(int slot) {
	NodeRef marker = markers->Child(slot);
	const Snares *snare = In(slot);
	auto *kind = snare ? CSV::pet_catch_def::Find(snare->ID) : nullptr;
	marker->Show(kind);
	if (!kind) return;
	double left = SecondsLeft(*snare);
	auto picture = marker->Find<Image>("");
	picture->sprite = LoadSprite::GetSnaresPic(left > 0 ? kind->instance_res_open() : kind->instance_res_close());
	picture->NativeSize();
	marker->Find<Text>("Text")->text = left > 0 ? TimeFormat::GetTimeFormat_2(Truncate(left), "时分秒", ":") : "";
}

/// One whose result was interrupted comes before one that is ready.
void SceneSnares::ShowSnaresUI() {
	if (slots == 0 || SceneOverloadPanel::Me || Placed(PlayerData::Me->snaresSystem->NowClickTrapID)) return;
	for (bool wasBegun : {true, false})
		for (int slot = 0; slot < slots; slot++) {
			const Snares *snare = In(slot);
			if (snare && markers->Child(slot)->Shown() && (wasBegun ? snare->StateID > 0 : SecondsLeft(*snare) <= 0))
				return ShowResult(scene->trap_id()[slot]);
		}
}

void SceneSnares::OnClickSnares(NodeRef marker) {
	int trapID = scene->trap_id()[ToInt(marker->name)];
	const Snares *snare = Placed(trapID);
	if (!snare || !SceneMapPanel::TakesTap()) return;
	if (SecondsLeft(*snare) <= 0) return ShowResult(trapID);
	PlayerData::Me->ThisAdvertisementInfo->SnaresID = PlayerData::Me->ThisFileShopInfo->SnaresID = trapID;
	if (auto offer = Open<AdFunctionPanel>()) offer->Init(AdvertisementType::陷阱加速);
}

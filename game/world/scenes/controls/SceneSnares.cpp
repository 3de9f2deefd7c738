/*
 * Ties the scene's trap IDs to the marker nodes by their position: slot 0 is the first ID, the
 * first coordinates and the first child. Created fixes how many slots there are, and UpdateSnares
 * then redraws each marker before it looks for a result to show. That order matters, because a
 * result is only shown for a marker that is visible.
 */
#include "game/world/scenes/controls/SceneSnares.h"

#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/Countdown.h"
#include "game/pets/snares/SnareSlots.h"
#include "game/pets/snares/SnaresReapedPanel.h"
#include "game/pets/snares/SnaresSystem.h"
#include "game/save/PlayerData.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/PopupWindowManager.h"
#include "game/units/HeroInfo.h"
#include "game/world/OpenMap.h"
#include "tables/instance_def.h"
#include "tables/pet_catch_def.h"

#include <algorithm>

static void ShowResult(int trapID) {
	if (auto panel = Open<SnaresReapedPanel>()) panel->Init(trapID);
}

bool SceneSnares::HasSlots(const CSV::instance_def &scene) {
	// A scene without snares has either an empty list or one that begins with 0.
	return !scene.trap_id().empty() && scene.trap_id()[0] != 0;
}

void SceneSnares::Created() {
	scene = CSV::instance_def::Find(PlayerData::GetHero()->MoveState.MapID);
	markers = At("Image/Snares");
	// The smaller number keeps both lists in bounds: three IDs and two markers give two slots.
	// Without a scene or snares it stays 0, so the loops never touch a null scene.
	if (scene && HasSlots(*scene)) slots = std::min(scene->trap_id().size(), markers->Count());
	for (int slot = 0; slot < slots; slot++) {
		markers->Child(slot)->SetLocalPos(
		    {float(scene->trap_coordinate_x()[slot]), float(scene->trap_coordinate_y()[slot])});
		OnClick("Image/Snares/" + AsText(slot), &SceneSnares::OnClickSnares);
	}
}

Snares *SceneSnares::In(int slot) const { return SnareSlots::Find(scene->trap_id()[slot]).get(); }

void SceneSnares::UpdateSnares() {
	for (int slot = 0; slot < slots; slot++) ShowMarker(slot);
	ShowSnaresUI();
}

void SceneSnares::ShowMarker(int slot) {
	NodeRef marker = markers->Child(slot);
	Snares *snare = In(slot);
	auto *kind = snare ? CSV::pet_catch_def::Find(snare->ID) : nullptr;
	// An empty slot, or a snare without a row in the table, hides its marker.
	marker->Show(kind);
	if (!kind) return;
	double left = SnareSlots::TimeLeft(*snare);
	auto picture = marker->Find<Image>("");
	picture->sprite = LoadSprite::GetSnaresPic(left > 0 ? kind->instance_res_open() : kind->instance_res_close());
	picture->NativeSize();
	marker->Find<Text>("Text")->text = left > 0 ? Countdown(left) : "";
}

/// One whose result was interrupted comes before one that is ready.
void SceneSnares::ShowSnaresUI() {
	if (slots == 0 || !PopupWindowManager::ScreenIsFree("BuddyCabinCapturePanel")) return; // there he is waiting for it
	// The first round looks for snares with a StateID above 0, the second for ready ones. The
	// first hit ends both, so one call opens at most one panel.
	for (bool wasBegun : {true, false})
		for (int slot = 0; slot < slots; slot++) {
			Snares *snare = In(slot);
			if (snare && markers->Child(slot)->Shown() && (wasBegun ? snare->StateID > 0 : SnareSlots::IsReady(*snare)))
				return ShowResult(scene->trap_id()[slot]);
		}
}

void SceneSnares::OnClickSnares(NodeRef marker) {
	// The marker's name is its slot number, as in the path that Created gives to OnClick.
	int trapID = scene->trap_id()[ToInt(marker->name)];
	auto snare = SnareSlots::Find(trapID);
	if (!snare || !OpenMap::TakesTap()) return;
	// A ready snare shows its result; one that still takes time leads to the offer to speed it up.
	if (SnareSlots::IsReady(*snare)) return ShowResult(trapID);
	SnareSlots::OfferSpeedUp(trapID);
}

/*
 * Puts one of two questions, depending on whether the scene is finished and can be begun anew, and
 * acts on the answer. Init stores the scene and has to come before a tap on "True", because that
 * handler works out from it once more whether the scene's state is to be cleared. The other two
 * buttons only close the panel.
 */
#include "game/world/scenes/controls/ExitPanel.h"

#include "game/app/Words.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/world/MapIds.h"
#include "game/world/MapJumpModule.h"
#include "game/world/scenes/MapInfoModule.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "game/world/scenes/ScenePassModule.h"
#include "tables/instance_def.h"
#include "tables/part_respond_event_def.h"

COMPONENT_NAME(ExitPanel)
SCREEN(ExitPanel, .taps = Screen::Guided)

/// The widget that stands for the scene, if that is one to play again and is done; else 0.
static int WidgetToComplete(int scene) {
	auto *row = CSV::instance_def::Find(scene);
	return row && row->success_part_respond_event_id() > 0 && ScenePassModule::TaskIsFinish(scene)
	           ? row->success_part_respond_event_id()
	           : 0;
}

void ExitPanel::Created() {
	OnClick("True", &ExitPanel::OnClickBtn);
	OnClick("False", &ExitPanel::OnClickRet);
	OnClick("Ret", &ExitPanel::OnClickRet);
}

void ExitPanel::Init(int SceneID) {
	constexpr int Leave = 337, WantToLeave = 338, AllIsDone = 2577; // texts
	scene = SceneID;
	SetText("Title", Word(Leave));
	SetText("Desc", Word(WidgetToComplete(scene) ? AllIsDone : WantToLeave));
}

void ExitPanel::OnClickBtn() {
	MapJumpModule::MapJump(MapIds::WorldMap, true);
	LoadPanel::ClosePanel(node);
	int widget = WidgetToComplete(scene);
	// The player leaves all the same, but a scene that isn't finished keeps its state.
	if (widget == 0) return;
	auto *row = CSV::part_respond_event_def::Get(widget);
	// A widget without a row or a state is skipped, and the scene is still cleared below.
	if (auto state = row ? MapInfoModule::StateOf(*row) : nullptr) {
		state->SetIsUse(true);
		ScenePassModule::WidgetUseTime(*state);
	}
	ScenePassModule::ClearSceneState(scene);
}

void ExitPanel::OnClickRet() { LoadPanel::ClosePanel(node); }

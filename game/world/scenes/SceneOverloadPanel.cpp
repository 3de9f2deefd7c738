/*
 * Darkens the screen, changes the map while it is black, waits a second and lightens again. Frame
 * drives this through isDarkening and BlackST: from 0.1 at 2 a second, black comes after 0.45
 * seconds, Jump runs once, and the panel closes itself when the opacity has sunk below 0.1.
 */
#include "game/world/scenes/SceneOverloadPanel.h"

#include "engine/scene/Clock.h"
#include "engine/ui/Image.h"
#include "game/modes/expedition/OutMapUtil.h"
#include "game/ui/LoadPanel.h"
#include "game/units/HeroInfo.h"
#include "game/world/MapJumpModule.h"

#include <algorithm>

COMPONENT_NAME(SceneOverloadPanel)

static constexpr float Faint = 0.1f; ///< the opacity at which it begins and ends
static constexpr float Speed = 2;    ///< opacity a second
static constexpr double BlackTime = 1;

void SceneOverloadPanel::Created() {
	BGImage = Find<Image>("");
	BGImage->color = {0, 0, 0, Faint};
}

void SceneOverloadPanel::Frame() {
	// The wait holds only after the turn to lightening; BlackST means nothing before that.
	if (!isDarkening && Clock::Game() - BlackST < BlackTime) return;
	float &alpha = BGImage->color.a;
	// The limit gives exactly 1, which the comparison below relies on.
	alpha = std::min(alpha + (isDarkening ? Speed : -Speed) * Clock::Step(), 1.0f);
	if (isDarkening && alpha == 1) {
		BlackST = Clock::Game();
		isDarkening = false;
		Jump();
	} else if (alpha < Faint) {
		LoadPanel::ClosePanel(node);
	}
}

void SceneOverloadPanel::Jump() const {
	// Survival maps have an entry of their own. With id 0 the screen just fades and no map
	// changes.
	if (HeroMoveState::IsSurvivalMap(OverloadMapID))
		OutMapUtil::IntoMap(OverloadMapID);
	else if (OverloadMapID != 0)
		MapJumpModule::MapJump(OverloadMapID, true);
}

/*
 * Starts a drag when the image is pressed and sends the cell under the finger through
 * ModelMoveEvent in each frame until release, whether or not it has changed.
 */
#include "game/home/invasion/placing/HomeBuildModeMove.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"
#include "game/home/invasion/HomePanel.h"
#include "game/home/invasion/rules/Lattice.h"
#include "game/ui/gestures/OnButtonPressed.h"
#include "game/world/guide/GuidePanel.h"

COMPONENT_NAME(HomeBuildModeMove)

Cell HomeBuildModeMove::CellUnderFinger() {
	// Taking off the image's position makes the point relative to the map.
	return Lattice::CellAt(Canvas::FromScreen(Input::Pointer()) - Vec2(HomePanel::Me->node->At("Image")->LocalPos()));
}

void HomeBuildModeMove::Created() {
	Find<OnButtonPressed>("Image")->ButtonDownEvent.Add([this] { IsStartMove = true; });
}

void HomeBuildModeMove::Frame() {
	if (!Input::Held()) IsStartMove = false;
	if (IsStartMove && !GuidePanel::Me) ModelMoveEvent(CellUnderFinger());
}

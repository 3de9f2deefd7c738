/*
 * Throws at a named thing on an exploration map by pressing the pad and following the thing frame
 * by frame. Throw takes the target from Nearest and turns the way to it into a pull on the pad,
 * until the line, whose length it reckons from the frames gone by, is long enough.
 */
#include "engine/plays/PlayHand.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"
#include "game/modes/exploration/NewSceneMapPanel.h"
#include "game/modes/exploration/RoleController.h"

/// Of those with that name the nearest to the hero.
static NodeRef Nearest(std::string_view name) {
	auto away = [](const NodeRef &thing) {
		return Distance(Vec2(thing->LocalPos()), NewMap_2::RoleController::Me->GetDownLocalPosition());
	};
	NodeRef nearest;
	for (NodeRef thing : NewMap_2::NewSceneMapPanel::Me->Objects()->Children())
		if (thing->name == name && (!nearest || away(thing) < away(nearest))) nearest = thing;
	return nearest;
}

/// `throw Monster_702350`: on an exploration map aims at what has that name, and lets go as soon as the line reaches
/// it.
static std::optional<std::string> Throw(PlayHand &hand, std::string_view name) {
	using NewMap_2::RoleController;
	constexpr int MostFrames = 360, Reach = 500, Speed = 100, Knob = 60;
	if (!NewMap_2::NewSceneMapPanel::Me) return "there is no exploration map";
	NodeRef unit = Nearest(Trim(name));
	NodeRef pad = Canvas::Node()->Child("OutMapMainPanel/RightDown/Throw/Pad");
	if (!unit) return "that is not on the map";
	if (!pad || !pad->Visible()) return "there is nothing to throw";
	Vec2 middle = Canvas::ToScreen(pad->WorldPos());
	Input::Press(middle);
	float reached = 0;
	// The line is taken to grow by 100 / 60 a frame, so a target 200 away needs about 120 frames.
	// 360 frames make 600, more than Reach. The target may vanish during a wait, hence the test of
	// unit.
	for (int frame = 0; frame < MostFrames && unit; frame++, reached += Speed / 60.f) {
		Vec2 way = Vec2(unit->LocalPos()) - RoleController::Me->GetBulletFirePosition() + Vec2{0, 24};
		if (way.Length() > Reach) break;
		Input::Move(middle + way / way.Length() * (Knob * Canvas::Scale()));
		hand.Do("wait 0.0166");
		if (reached < way.Length()) continue;
		Input::Release();
		return hand.Do("wait 0.5");
	}
	// Without this the pad would stay pressed after the command has failed.
	Input::Release();
	hand.Do("wait 0.1");
	return "it is too far away";
}

static const bool throwTaught = PlayHand::Teach("throw", Throw);

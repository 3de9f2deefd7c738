/*
 * Plays the fishing game with three components that meet only in the positions of their nodes.
 * FishMove drives the fish, UIGravity drives the box by the player's finger, and FishPanel
 * compares the two heights in each frame and fills or drains the bar. A full bar wins and an empty
 * one loses, after which FishPanel counts no more.
 */
#include "game/modes/minigames/small/fishing/FishPanel.h"

#include "engine/base/Random.h"
#include "engine/ui/Image.h"
#include "engine/ui/Input.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"

using namespace FishSystem;

COMPONENT_NAME(FishMove)
COMPONENT_NAME(UIGravity)
COMPONENT_NAME(FishPanel)

namespace FishSystem {

/// Moves it up or down by so much. False when that led beyond the end of the track, where it stops.
static bool MoveWithin(Node &node, float way, float end) {
	// From 175, a way of 10 with the end at 180 stops at 180 and returns false, on which the
	// callers turn round or sink.
	float y = node.LocalPos().y + way;
	bool isInside = std::abs(y) <= end;
	node.SetLocalPos({isInside ? node.LocalPos().x : 0, std::clamp(y, -end, end)});
	return isInside;
}

// The first call is due at once, as `last` is still 0. Each decision has a time of its own, so
// turning and sprinting do not delay each other.
bool FishMove::IsDue(double &last, int cooldown) {
	if (last != 0 && Clock::Game() - last <= cooldown) return false;
	last = Clock::Game();
	return true;
}

void FishMove::Frame() {
	constexpr int Always = 10000;
	constexpr float End = 180;
	// A probability of 2500 turns the fish in a quarter of the decisions.
	if (IsDue(turnCheckTime, TurnCooldown) && Random::Range(0, Always) < TurnProbability) direction = -direction;
	if (IsDue(sprintCheckTime, sprintCooldown)) isSprinting = Random::Range(0, Always) < sprintProbability;
	// The deviation is drawn anew in each frame and added after the sprint: with a sprintSpeedPara
	// of 1 and a deviation of 20 the factor lies between 1.8 and 2.2.
	float factor = float(isSprinting ? sprintSpeedPara + 1 : 1) + Random::Range(-speedDeviation, speedDeviation) / 100;
	if (!MoveWithin(*node, speed * factor * float(direction) * Clock::Step(), End)) direction = -direction;
}

void UIGravity::Frame() {
	constexpr float Sinking = -10, End = 160;
	// The lift is added in every frame while the finger is down; the clamp below limits the rise
	// as well as the fall.
	if (Input::Held()) verticalVelocity += jumpForce;
	// Letting go ends the rise at once instead of waiting for gravity to use it up.
	if (Input::Up() && !Input::Held()) verticalVelocity = Sinking;
	verticalVelocity = std::clamp(verticalVelocity - gravity * Clock::Step(), -maxFallSpeed, maxFallSpeed);
	if (!MoveWithin(*node, verticalVelocity * Clock::Step(), End)) verticalVelocity = Sinking;
}

} // namespace FishSystem

void FishPanel::Created() {
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
}

bool FishPanel::IsFishInBox() const {
	constexpr float Reach = 60;
	return std::abs(At("Content/Fish")->LocalPos().y - At("Content/Box")->LocalPos().y) < Reach;
}

void FishPanel::Frame() {
	if (isEnd) return;
	// From 0.3 and at the default rates, the bar is full after 3.5 seconds in the box, or empty
	// after 3 seconds outside.
	progress += (IsFishInBox() ? growthRate : -attenuationRate) * Clock::Step();
	Find<Image>("Content/Slider/Image")->fill.amount = std::clamp(progress, 0.0f, 1.0f);
	if (progress >= 1)
		End("You Win!");
	else if (progress <= 0)
		End("You Lose!");
}

void FishPanel::End(const char *result) {
	isEnd = true;
	Toast(result);
}

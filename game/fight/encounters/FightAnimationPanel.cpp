/*
 * Clears the attribute caches of fights and invasions, then moves two blades together and fades
 * them out before closing itself.
 */
#include "game/fight/encounters/FightAnimationPanel.h"

#include "engine/ui/Arrangement.h"
#include "game/fight/encounters/rules/FightRule.h"
#include "game/home/invasion/HomeInvasionModule.h"

COMPONENT_NAME(FightAnimationPanel)

void FightAnimationPanel::Created() {
	FightRule::ClearCache();
	HomeInvasionModule::ClearCache();
	At("Right")->scale.x = -1;
	// Sets the blades apart at once, since Play only starts with the first frame.
	ShowMoment(0);
}

Task FightAnimationPanel::Play() {
	for (float seconds = 0; seconds < Duration; seconds += Clock::Step()) {
		ShowMoment(seconds / Duration);
		co_await NextFrame();
	}
	LoadPanel::ClosePanel(node);
}

void FightAnimationPanel::ShowMoment(float time) {
	constexpr float Clash = 0.22f, Fades = 0.8f, FromAfar = 700;
	// At 0.11 the blades are still 350 away. The clash appears at 0.22 at size 1.8 and has shrunk
	// to 1 by 0.345.
	float away = Lerp(FromAfar, 0.0f, time / Clash), size = Lerp(1.8f, 1.0f, (time - Clash) * 8);
	At("Left")->offset.x = -away;
	At("Right")->offset.x = away;
	At("Clash")->Show(time >= Clash);
	At("Clash")->scale = {size, size, 1};
	node->Get<Group>()->alpha = Lerp(1.0f, 0.0f, (time - Fades) / (1 - Fades));
}

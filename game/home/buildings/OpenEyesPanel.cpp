/*
 * Plays the waking of the hero: it stops his movement and its sound, closes the main screen, and
 * moves two lids apart in stages until the panel closes itself and tells whoever waits for it.
 */
#include "game/home/buildings/OpenEyesPanel.h"

#include "engine/scene/Clock.h"
#include "engine/ui/Image.h"
#include "game/app/media/AudioPanel.h"
#include "game/save/PlayerData.h"
#include "game/ui/LoadPanel.h"
#include "game/units/HeroInfo.h"

COMPONENT_NAME(OpenEyesPanel)

Global<Ref<OpenEyesPanel>> OpenEyesPanel::Me;

void OpenEyesPanel::Created() {
	Me = this;
	PlayerData::GetHero()->MoveState.IsMoving = false;
	LoadPanel::ClosePanel("ScreenPanel");
	if (AudioPanel::Me) AudioPanel::Me->StopMoveAudio();
	Open(0);
	Run(WakeUp());
}

/// The lids lie above and below the opening, and leave the screen as it grows.
void OpenEyesPanel::Open(float height) {
	float half = height / 2;
	At("Upper")->SetLocalPos({0, half + At("Upper")->Size().y / 2});
	At("Lower")->SetLocalPos({0, -half - At("Lower")->Size().y / 2});
}

Task OpenEyesPanel::WakeUp() {
	constexpr float FadeSpeed = 1 / 3.0f;
	float height = 0;
	for (size_t stage = 0; stage < MaskYPointList.size(); stage++) {
		// The first stage goes from 0 to 180 in 0.8 seconds, so at 225 a second. The next goes
		// down to 20, which makes the speed negative and turns the comparison in the loop round.
		float target = MaskYPointList[stage], speed = (target - height) / OpenTimeList[stage];
		while (speed > 0 ? height <= target : height >= target) {
			co_await NextFrame();
			height += speed * Clock::Step();
			Open(height);
			if (stage + 1 == MaskYPointList.size()) Find<Image>("BG")->color.a -= FadeSpeed * Clock::Step();
		}
	}
	// Taken out of the panel before it closes, so the call afterwards does not depend on the
	// member.
	auto callback = std::move(EndCallBack);
	LoadPanel::ClosePanel("OpenEyesPanel");
	if (callback) callback();
}

/*
 * Stays without its picture at first, then shows it with a row of growing dots, and after OutTime
 * tells the player, closes itself and ends the waiting.
 */
#include "game/ui/overlays/LoadingPanel_2.h"

#include "engine/base/Texts.h"
#include "engine/scene/Clock.h"
#include "game/app/Words.h"
#include "game/ui/GameLink.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"

COMPONENT_NAME(LoadingPanel_2)

static constexpr double OutTime = 30, UpdateTime = 0.2;
static constexpr float QuietTime = 3;
static constexpr size_t MostDots = 5;

void LoadingPanel_2::Created() {
	loadTrans = At("Image");
	HintText = Find<Text>("Image/Text");
	HintDesc = Word(Words::OneMoment);
	HintText->text = HintDesc;
	StartTime = Clock::Real();
	loadTrans->Show(false);
}

void LoadingPanel_2::Frame() {
	if (IsFail) return;
	timer += Clock::Step();
	// The limit runs on real time but QuietTime on game time, so a slower game clock delays the
	// picture and not the giving up.
	if (Clock::Real() - StartTime > OutTime) {
		IsFail = true;
		Toast(400);
		LoadPanel::ClosePanel(node);
		GameLink::StopWaiting();
	} else if (timer > QuietTime) {
		loadTrans->Show(true);
		MoveDots();
	}
}

void LoadingPanel_2::MoveDots() {
	if (Clock::Real() - LastUpdateTime <= UpdateTime) return;
	LastUpdateTime = Clock::Real();
	// With a hint of 10 bytes the text grows one dot at a time to 15 and then falls back to 10.
	HintText->text = HintText->text.size() < HintDesc.size() + MostDots ? HintText->text + "." : HintDesc;
}

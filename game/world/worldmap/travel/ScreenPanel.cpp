/*
 * Names the destination once when the panel is made, then moves the bar along with Journey::Share
 * in each frame.
 */
#include "game/world/worldmap/travel/ScreenPanel.h"

#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/save/PlayerData.h"
#include "game/ui/Screen.h"
#include "game/units/HeroInfo.h"
#include "game/world/GetSceneInfo.h"
#include "game/world/worldmap/travel/Journey.h"

COMPONENT_NAME(ScreenPanel)
SCREEN(ScreenPanel, .under = "GameHintPanel")

void ScreenPanel::Created() {
	constexpr int OnTheWay = 4000, OnTheWayTo = 4001; // texts
	std::string scene = GetSceneInfo::GetSceneName(PlayerData::GetHero()->MoveState.DestinationID);
	// A destination without a name gets the general text.
	SetText("Way/Text", scene.empty() ? Word(OnTheWay) : Format(Word(OnTheWayTo), scene));
}

void ScreenPanel::Frame() {
	// Hides just this child, so the panel keeps getting frames and can show it again.
	At("Way")->Show(!Screen::WorldStands());
	Find<Image>("Way/Image")->fill.amount = Journey::Share();
}

bool ScreenPanel::Admits(Vec2) { return !Screen::WorldStands(); }

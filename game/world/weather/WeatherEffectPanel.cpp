/*
 * Runs the film of rain or snow over the screen, choosing it in each frame from the weather and
 * the map of the hero. A change of either therefore shows at once, while the pictures move on only
 * every CDTime. Before the game is entered, and while the world stands, the last picture is left
 * as it is.
 */
#include "game/world/weather/WeatherEffectPanel.h"

#include "engine/scene/Clock.h"
#include "engine/scene/Node.h"
#include "engine/ui/Image.h"
#include "game/app/MainApp.h"
#include "game/app/media/LoadSprite.h"
#include "game/save/PlayerData.h"
#include "game/ui/Screen.h"
#include "game/units/HeroInfo.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/weather/WeatherSprite.h"

#include <algorithm>
#include <iterator>

COMPONENT_NAME(WeatherEffectPanel)
SCREEN(WeatherEffectPanel, .stays = true)

bool WeatherEffectPanel::IsSheltered() {
	static constexpr int Sheltered[] = {1010, 1011, 1012, 1013, 10002, 10004, 20000}; // a roof, caves, a pool's floor
	int map = PlayerData::GetHero()->MoveState.MapID;
	return std::find(std::begin(Sheltered), std::end(Sheltered), map) != std::end(Sheltered);
}

/// What falls where the hero is; null for nothing.
static const Art *FallingNow() {
	constexpr int Rain = 56, Snow = 59, Rainstorm = 60;
	int weather = PlayerData::GetWorldInfo()->WeatherID;
	if (WeatherEffectPanel::IsSheltered()) return nullptr;
	if (weather == Rain || weather == Rainstorm) return &LoadSprite::GetRain;
	return weather == Snow ? &LoadSprite::GetSnow : nullptr;
}

void WeatherEffectPanel::Frame() {
	if (!MainApp::Me->isIntoGame || Screen::WorldStands()) return;
	auto image = node->Find<Image>("Image");
	const Art *film = FallingNow();
	// A hidden image gets its picture without waiting, or it would appear with the one left from
	// the last fall.
	if (film && (!image->node->Shown() || Clock::Game() - ST > WeatherSprite::CDTime)) {
		WeatherSprite::ShowNext(*image, *film);
		ST = Clock::Game();
	}
	image->node->Show(film);
}

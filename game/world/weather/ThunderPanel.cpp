/*
 * Plays the lightning film once, a picture at a time, and closes its own panel when the film would
 * begin anew. It halts while the world stands.
 */
#include "game/world/weather/ThunderPanel.h"

#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "game/app/media/LoadSprite.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/world/weather/WeatherSprite.h"

COMPONENT_NAME(ThunderPanel)
SCREEN(ThunderPanel, .isQuiet = true, .stays = true) // a flash interrupts nothing

/// It strikes behind the rain.
void ThunderPanel::FirstFrame() { node->SetOrder(Canvas::Node()->At("WeatherEffectPanel")->Order()); }

void ThunderPanel::Frame() {
	if (Screen::WorldStands() || Clock::Game() - ST <= WeatherSprite::CDTime) return;
	auto image = Find<Image>("Image");
	// ShowNext is false for the very first picture too; ST, still 0 then, tells that start from
	// the end.
	bool isOver = !WeatherSprite::ShowNext(*image, LoadSprite::GetThunder, WeatherSprite::MaxThunderNum) && ST > 0;
	ST = Clock::Game();
	image->node->Show(true);
	if (isOver) LoadPanel::ClosePanel(node);
}

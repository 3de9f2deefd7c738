/*
 * Watches a weather layer for 120 frames and compares which pictures it showed, and for how long.
 * Names are collected in a set, so a film that repeats counts each picture once, while the number
 * of frames tells how long something was visible. The rain and snow layer follows the weather and
 * the map in the save; the lightning is opened by the test and has to close by itself.
 */
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "game/ui/LoadPanel.h"
#include "tests/game/world/EnteredGame.h"

#include <set>

namespace {

class WeatherEffectTest : public EnteredGame {
protected:
	/// The pictures that a layer shows within two seconds, and in how many frames; none while nothing falls.
	static std::pair<std::set<std::string>, int> Watch(const char *layer) {
		std::set<std::string> shown;
		int frames = 0;
		for (int frame = 0; frame < 120; frame++) {
			Game::Pass(1 / 60.0);
			// The panel is looked up in each frame, because it can open or close while it is being
			// watched.
			NodeRef panel = Canvas::Node()->Child(layer);
			auto image = panel ? panel->Find<Image>("Image") : Ref<Image>();
			if (!image || !image->node->Visible()) continue;
			shown.insert(image->sprite->name);
			frames++;
		}
		return {shown, frames};
	}
};

TEST_F(WeatherEffectTest, WhatFallsIsSeen) {
	struct {
		int weather, map;
		// Weather 60 rains on map 1001 but shows nothing on 1012, so the map decides as well as
		// the weather.
		const char *film;
	} const cases[] = {{55, 1001, nullptr},          {56, 1001, "Animation/Rain"}, {60, 1001, "Animation/Rain"},
	                   {59, 1001, "Animation/Snow"}, {60, 1012, nullptr},          {58, 1001, nullptr}};
	for (auto [weather, map, film] : cases) {
		World().WeatherID = weather;
		TheHero().MoveState.MapID = map;
		auto [shown, frames] = Watch("WeatherEffectPanel");
		// A film has 12 pictures, and two seconds are enough to see them all.
		EXPECT_EQ(shown.size(), film ? 12u : 0u) << weather << " on " << map;
		for (auto &picture : shown) EXPECT_TRUE(picture.find(film) != picture.npos) << picture;
	}
}

TEST_F(WeatherEffectTest, LightningStrikesOnce) {
	LoadPanel::AddPanel("ThunderPanel");
	auto [shown, frames] = Watch("ThunderPanel");
	EXPECT_EQ(shown.size(), 15u);
	// 15 pictures in about 90 frames are some 6 frames each, or one and a half seconds. The film
	// thus ends within the two seconds watched.
	EXPECT_NEAR(frames, 90, 16);
	EXPECT_FALSE(LoadPanel::PanelIsActive("ThunderPanel"));
}

} // namespace

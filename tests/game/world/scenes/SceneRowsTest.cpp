#include "engine/scene/Scene.h"
#include "game/items/DropModule.h"
#include "game/save/PlayerData.h"
#include "game/units/Attributes.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/world/WorldBaseInfo.h"
#include "tests/Game.h"

#include <gtest/gtest.h>

// With the rows of the game.

TEST(SceneRows, RainDoublesTheMushrooms) {
	constexpr int Sunshine = 55, Rain = 56, Mushrooms = 51204;
	Game game;
	game.Begin("ashore");
	for (auto [weather, least, most] : {std::array{Sunshine, 1, 3}, std::array{Rain, 2, 6}}) {
		PlayerData::GetWorldInfo()->WeatherID = weather;
		int fewest = 100, highest = 0;
		for (int roll = 0; roll < 200; roll++) {
			int count = DropModule::AnalysisDrop_3(Mushrooms, 1).front()->Num;
			fewest = std::min(fewest, count), highest = std::max(highest, count);
		}
		EXPECT_EQ(fewest, least) << weather;
		EXPECT_EQ(highest, most) << weather;
	}
}

TEST(SceneRows, ThePoolHealsAndTheLighthouseHelpsTheAim) {
	constexpr int Pool = 1008, Lighthouse = 1005, Accuracy = 15;
	Game game;
	game.Begin("ashore");
	game.Pass(1);
	HeroInfo &hero = *PlayerData::GetHero();
	EXPECT_EQ(Hero::GetMapEffect(Accuracy), 0);
	hero.MoveState.MapID = Lighthouse;
	EXPECT_EQ(Hero::GetMapEffect(Accuracy), 5);
	hero.MoveState.MapID = Pool;
	hero.outer_injury = 10;
	class Runner : public Component {};
	Scene::Root()->AddChild("runner")->Add<Runner>()->Run(Hero::UpdateMapEffect());
	game.Pass(0.5f);
	EXPECT_EQ(hero.outer_injury, 9);
}

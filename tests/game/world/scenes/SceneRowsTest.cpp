/*
 * Checks three things that depend on the numbers in the tables: how many mushrooms drop in each
 * weather, what a map does to its visitor, and whether something on a map covers a herd or its
 * name. The first two begin a game, write the weather or the map straight into the save and ask
 * the game code for the result. The third just compares positions and picture sizes. An edit of
 * the tables alone can therefore make these tests fail.
 */
#include "engine/draw/Sprite.h"
#include "engine/scene/Scene.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/DropModule.h"
#include "game/save/PlayerData.h"
#include "game/units/Attributes.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/world/WorldBaseInfo.h"
#include "tables/monster_def.h"
#include "tables/monster_grow.h"
#include "tables/monster_nameplate.h"
#include "tables/part_respond_event_def.h"
#include "tests/Game.h"

#include <gtest/gtest.h>

// With the rows of the game.

TEST(SceneRows, RainDoublesTheMushrooms) {
	constexpr int Sunshine = 55, Rain = 56, Mushrooms = 51204;
	Game game;
	game.Begin("ashore");
	// The expected ends are exact: 1 to 3 in sunshine and twice that, 2 to 6, in rain. 200 rolls
	// make it almost certain that both ends come up.
	for (auto [weather, least, most] : {std::array{Sunshine, 1, 3}, std::array{Rain, 2, 6}}) {
		PlayerData::GetWorldInfo()->WeatherID = weather;
		int fewest = 100, highest = 0;
		for (int roll = 0; roll < 200; roll++) {
			// front() needs at least one drop, so the row must not come up empty.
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
	// The map is set without entering it, since the effect is looked up by MapID alone here.
	hero.MoveState.MapID = Lighthouse;
	EXPECT_EQ(Hero::GetMapEffect(Accuracy), 5);
	hero.MoveState.MapID = Pool;
	hero.outer_injury = 10;
	// A coroutine needs a component to run on, and this empty one serves for that.
	class Runner : public Component {};
	Scene::Root()->AddChild("runner")->Add<Runner>()->Run(Hero::UpdateMapEffect());
	// Half a second is enough for the first step of healing, which takes 1 off the injury, and too
	// short for a second.
	game.Pass(0.5f);
	EXPECT_EQ(hero.outer_injury, 9);
}

TEST(SceneRows, NothingStandsInFrontOfAHerdOrItsName) {
	constexpr float NameAbove = 20, NameHeight = 26, Touching = 8;
	Game game;
	for (const auto &growth : CSV::monster_grow::ms_table) {
		auto *plate = CSV::monster_nameplate::Find(growth.id());
		auto *monster = CSV::monster_def::Find(growth.id());
		// Without a nameplate or a monster row there is no picture or map to compare.
		if (!plate || !monster) continue;
		Vec2 size = LoadSprite::GetUnitPicture(monster->res_id())->Size() * monster->scale();
		for (int team = 0; team < growth.monster_team_num(); team++) {
			Vec2 herd(growth.monster_grow_unit_position_x()[team], growth.monster_grow_unit_position_y()[team]);
			// The upper edge of the name, with y growing upwards. For a herd at y 0 whose picture
			// is 100 high it is 50 + 20 + 13 = 83.
			float top = herd.y + size.y / 2 + NameAbove + NameHeight / 2;
			for (const auto &thing : CSV::part_respond_event_def::ms_table) {
				if (thing.instance_id() != plate->instance_id() || thing.instance_type() != 0) continue;
				Vec2 place(thing.instance_position_x(), thing.instance_position_y());
				if (place == herd) continue; // the herd comes out of it when it is gone
				Vec2 half = LoadSprite::GetPartRespond(thing.resource_id())->Size() * thing.scale() / 2;
				// Centres must be further apart than both half widths, less an overlap of 8 that
				// is allowed. With half widths of 50 and 60 that is more than 102.
				bool isBeside = std::abs(place.x - herd.x) > half.x + size.x / 2 - Touching;
				// Above means clear of the name too, below means clear of the herd's lower edge.
				// One of the three is enough, since two rectangles are apart when they are apart
				// along one axis.
				bool isAbove = place.y - half.y > top - Touching,
				     isBelow = place.y + half.y < herd.y - size.y / 2 + Touching;
				EXPECT_TRUE(isBeside || isAbove || isBelow) << growth.id() << " behind " << thing.id();
			}
		}
	}
}

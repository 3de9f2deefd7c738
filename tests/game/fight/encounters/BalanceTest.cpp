#include "engine/scene/Scene.h"
#include "game/fight/encounters/fight/EventFight.h"
#include "game/fight/encounters/rules/EventKind.h"
#include "game/fight/encounters/rules/MonsterKind.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/units/HeroInfo.h"
#include "game/units/Monster.h"
#include "game/units/MonsterInfo.h"
#include "game/world/WorldBaseInfo.h"
#include "tables/instance_event_def.h"
#include "tables/maintask_def.h"
#include "tables/monster_grow.h"
#include "tests/Game.h"
#include "tests/game/world/NewGame.h"

#include <gtest/gtest.h>

namespace {

/// The events that the story and the scenes 1001 to 1010 ask for.
std::vector<const CSV::instance_event_def *> EventsOfTasks() {
	constexpr int FirstEvent = 4, Events = 200;
	std::vector<const CSV::instance_event_def *> events;
	for (const auto &task : CSV::maintask_def::ms_table) {
		bool isNeeded = task.id() <= 30 || (task.goal_id() >= 1001 && task.goal_id() <= 1010 && task.is_use() == 1);
		if (isNeeded && (task.task_type() == FirstEvent || task.task_type() == Events))
			events.push_back(CSV::instance_event_def::Get(task.type_para1()));
	}
	return events;
}

/// One star of what the smithy makes by the time that a scene opens.
std::vector<int> GearBefore(int scene) {
	if (scene <= 1001) return {1011};
	if (scene <= 1003) return {1021};
	if (scene <= 1005) return {1031, 3021};
	return {scene <= 1007 ? 1051 : 1061, 2031, 3021, 4021};
}

} // namespace

TEST(Balance, EachFightOfATaskIsWonInAFewRoundsWithTheGearOfItsTime) {
	constexpr int Tries = 20;
	Game game;
	EnterNewGame();
	HeroInfo &hero = *PlayerData::GetHero();
	PlayerData::GetWorldInfo()->TimeInterval = 1;
	EventStage nowhere;
	auto runner = Scene::Root()->AddChild("Runner")->Add<Component>();
	for (int role : {1, 2}) {
		for (auto *event : EventsOfTasks()) {
			if (event->event_type() != EventKind::Fight) continue;
			double lost = 0, rounds = 0;
			int defeats = 0;
			for (int i = 0; i < Tries; i++) {
				hero.ID = role;
				HeroInfo::EquipArray() = {};
				for (int piece : GearBefore(event->instance_id()))
					PropModule::PutOn({.ID = piece, .Type = PropType::Equipment, .Num = 1, .Durable = 100});
				double full = hero.Hp = Hero::GetHeroAttrib(1);
				auto monster = Monster::CreateMonster(event->event_target(), 0, 1, false, false, 1);
				monster->SkillList = MonsterKind::Of(*monster)->skills;
				std::erase_if(monster->SkillList, [](int skill) { return !SkillModule::IsSkillSetUp(skill); });
				EventFight fight(nowhere);
				ASSERT_TRUE(fight.Prepare({.monster = monster}));
				runner->Run(fight.Run());
				defeats += fight.IsLost;
				lost += (full - hero.Hp) / full / Tries;
				rounds += double(fight.RoundNum) / Tries;
			}
			SCOPED_TRACE(Format("role {0}, event {1}", role, event->id()));
			EXPECT_LE(defeats, Tries / 10);
			EXPECT_LT(lost, 0.6);
			EXPECT_LE(rounds, 12.5);
		}
	}
}

TEST(Balance, NoHerdOfATaskStaysAwayForAQuarterOfAnHour) {
	constexpr double Day = 432; // real seconds
	Game game;
	ASSERT_GT(EventsOfTasks().size(), 20);
	for (auto *event : EventsOfTasks()) {
		float days = CSV::monster_grow::Get(event->event_target())->renew();
		EXPECT_TRUE(days > 0 && days * Day < 15 * 60) << event->id();
	}
}

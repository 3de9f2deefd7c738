/*
 * Plays the fights of the game's own tables many times over and checks that they are neither
 * deadly nor long for a hero with the gear of that time. Helpers collect the events of the tasks
 * and the monsters of the Lost Land. Balance::Fight then repeats one fight from a fresh start and
 * sums up defeats, lost health and rounds, which the tests hold against fixed limits. Chance is at
 * work in each try, so the limits apply to twenty tries together. The last test fights nothing and
 * only reads how soon herds return.
 */
#include "engine/scene/Scene.h"
#include "game/fight/encounters/fight/EventFight.h"
#include "game/fight/encounters/rules/EventKind.h"
#include "game/fight/encounters/rules/MonsterKind.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/pets/lineups/PetDuty.h"
#include "game/units/HeroInfo.h"
#include "game/units/Monster.h"
#include "game/units/MonsterInfo.h"
#include "game/units/Pet.h"
#include "game/units/PetData.h"
#include "game/world/WorldBaseInfo.h"
#include "tables/instance_event_def.h"
#include "tables/lostland_event_def.h"
#include "tables/lostland_grid_def.h"
#include "tables/lostland_monster_def.h"
#include "tables/maintask_def.h"
#include "tables/monster_grow.h"
#include "tables/pet_def.h"
#include "tests/Game.h"
#include "tests/game/world/NewGame.h"

#include <gtest/gtest.h>

namespace {

/// The events that the story and the scenes 1001 to 1010 ask for.
std::vector<const CSV::instance_event_def *> EventsOfTasks() {
	// These are values of task_type; for both, type_para1 holds the id of the event. An event that
	// two tasks ask for is listed twice.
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
	// The steps are upper bounds: scene 1006 passes the first three and gets 1051 with 2031, 3021
	// and 4021, while 1010 gets 1061 with the same three.
	if (scene <= 1001) return {1011};
	if (scene <= 1003) return {1021};
	if (scene <= 1005) return {1031, 3021};
	return {scene <= 1007 ? 1051 : 1061, 2031, 3021, 4021};
}

class Balance : public testing::Test {
protected:
	static constexpr int Tries = 20;

	/// What the tries of one fight came to.
	struct Outcome {
		// Counted in whole tries, so 2 means two of twenty.
		int defeats = 0;
		double lost = 0, worst = 0, rounds = 0; ///< parts of the full health; the mean but for the worst
	};

	// The members are built before this body runs, so the Game already exists when the new game is
	// entered.
	Balance() {
		EnterNewGame();
		PlayerData::GetWorldInfo()->TimeInterval = 1;
	}

	// Each try sets role, gear, health and monster anew, so wear and wounds do not carry over. A
	// pet that serves is not reset here, and its food is spent across the tries.
	Outcome Fight(int monsterID, int role, const std::vector<int> &gear) {
		HeroInfo &hero = *PlayerData::GetHero();
		Outcome outcome;
		for (int i = 0; i < Tries; i++) {
			hero.ID = role;
			HeroInfo::EquipArray() = {};
			for (int piece : gear)
				PropModule::PutOn({.ID = piece, .Type = PropType::Equipment, .Num = 1, .Durable = 100});
			// Taken after the gear is on, so that full is the health he has with it.
			double full = hero.Hp = Hero::GetHeroAttrib(1);
			auto monster = Monster::CreateMonster(monsterID, 0, 1, false, false, 1);
			monster->SkillList = MonsterKind::Of(*monster)->skills;
			// Skills of the monster's kind that are not set up are left out before the fight.
			std::erase_if(monster->SkillList, [](int skill) { return !SkillModule::IsSkillSetUp(skill); });
			EventFight fight(nowhere);
			// The comma records the failure and still returns an Outcome. The test fails but goes
			// on to the next monster.
			if (!fight.Prepare({.monster = monster})) return ADD_FAILURE() << "no fight with " << monsterID, outcome;
			runner->Run(fight.Run());
			double lost = (full - hero.Hp) / full;
			outcome.defeats += fight.IsLost;
			// Each try adds a twentieth of its loss, so the sum is already the mean. Losing 300 of
			// 1000 adds 0.3 / 20 = 0.015.
			outcome.lost += lost / Tries;
			outcome.worst = std::max(outcome.worst, lost);
			outcome.rounds += double(fight.RoundNum) / Tries;
		}
		return outcome;
	}

	Game game;

private:
	EventStage nowhere;
	// Members are built in the order they are declared, so game comes before this line asks for
	// the scene.
	Ref<Component> runner = Scene::Root()->AddChild("Runner")->Add<Component>();
};

/// Whom one fights in the Lost Land, by the way and at the camp.
std::vector<int> MonstersOfTheLostLand() {
	// Boss is a value of event_type, Guard one of unlock_term_ids. Terms and their parameters run
	// in parallel, so a guard found at index i has its monster at index i of unlock_term_paras1. A
	// monster met in several places is listed more than once.
	constexpr int Boss = 3, Guard = 1;
	std::vector<int> monsters;
	for (auto &event : CSV::lostland_event_def::ms_table)
		if (event.event_type() == Boss) monsters.push_back(Truncate(event.event_paras1()[0]));
	for (auto &boss : CSV::lostland_monster_def::ms_table) monsters.push_back(boss.monster_id());
	for (auto &box : CSV::lostland_grid_def::ms_table)
		for (int i = 0; i < box.unlock_term_ids().size(); i++)
			if (box.unlock_term_ids()[i] == Guard) monsters.push_back(Truncate(box.unlock_term_paras1()[i]));
	return monsters;
}

} // namespace

// Of twenty tries two may be lost. The limits for health and rounds apply to the mean, so a single
// bad try does not fail the test.
TEST_F(Balance, EachFightOfATaskIsWonInAFewRoundsWithTheGearOfItsTime) {
	for (int role : {1, 2}) {
		for (auto *event : EventsOfTasks()) {
			if (event->event_type() != EventKind::Fight) continue;
			SCOPED_TRACE(Format("role {0}, event {1}", role, event->id()));
			Outcome outcome = Fight(event->event_target(), role, GearBefore(event->instance_id()));
			EXPECT_LE(outcome.defeats, Tries / 10);
			EXPECT_LT(outcome.lost, 0.6);
			EXPECT_LE(outcome.rounds, 12.5);
		}
	}
}

// Stricter than for tasks: no try may be lost, and the worst single one counts instead of the
// mean.
TEST_F(Balance, NoFightOfTheLostLandTakesMoreThanHalfOfTheHealth) {
	constexpr int Dog = 10030, EndOfStory = 1010;
	auto dog = PlayerData::GetPetHouse().emplace_back(PetData::CreatPet(Dog));
	ASSERT_EQ(PetDuty::ToggleFighting(*dog), PetDuty::Outcome::Serves);
	// Without monsters the loops below would pass without checking anything.
	ASSERT_GT(MonstersOfTheLostLand().size(), 20);
	for (int role : {1, 2}) {
		for (int monster : MonstersOfTheLostLand()) {
			SCOPED_TRACE(Format("role {0}, monster {1}", role, monster));
			// Filled up once for each monster, so one load of food has to serve all twenty tries.
			dog->FoodValue = CSV::pet_def::Get(Dog)->food();
			Outcome outcome = Fight(monster, role, GearBefore(EndOfStory));
			EXPECT_EQ(outcome.defeats, 0);
			EXPECT_LE(outcome.worst, 0.5);
		}
	}
}

// A quarter of an hour is 900 seconds, or about 2.08 days of 432 seconds. A herd that returns
// after 2 days passes with 864 seconds, one that takes 3 fails with 1296. Each event's target
// needs a row in monster_grow, also if the event is no fight.
TEST_F(Balance, NoHerdOfATaskStaysAwayForAQuarterOfAnHour) {
	constexpr double Day = 432; // real seconds
	ASSERT_GT(EventsOfTasks().size(), 20);
	for (auto *event : EventsOfTasks()) {
		float days = CSV::monster_grow::Get(event->event_target())->renew();
		EXPECT_TRUE(days > 0 && days * Day < 15 * 60) << event->id();
	}
}

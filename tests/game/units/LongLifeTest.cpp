/*
 * Plays through many game days hour by hour and checks that the hero, his pets and the herds stay
 * within their limits. Live decides what the hero does, then Hour moves the world's time on and
 * runs the hourly updates; growth, the pets' food and the clean-up of their ids follow once a day.
 * The second test leaves Live out to measure how long an idle hero lasts.
 */
#include "engine/base/Texts.h"
#include "engine/scene/Scene.h"
#include "game/save/PlayerData.h"
#include "game/units/Attributes.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/units/Monster.h"
#include "game/units/PetData.h"
#include "game/units/RaceInfo.h"
#include "game/units/hero/BuffModule.h"
#include "game/world/weather/WeatherMoudle.h"
#include "game/world/WorldBaseInfo.h"
#include "tables/monster_grow.h"
#include "tables/pet_def.h"
#include "tables/role_attribute_def.h"
#include "tables/season.h"
#include "tests/Game.h"

#include <gmock/gmock.h>

namespace {

/// A hero, thirty pets and all herds of the island.
class LongLifeTest : public testing::Test {
protected:
	Game game;
	Ref<Component> clock;
	HeroInfo *hero = nullptr;
	WorldBaseInfo *world = nullptr;

	void SetUp() override {
		// Does nothing itself; it gives the tasks in Run a component to run on.
		class Clock : public Component {};
		clock = Scene::Root()->AddChild("clock")->Add<Clock>();
		EquipManager::Me().SetIsCheck(true);
		Hero::CreateHero(0, 1, "Ann");
		hero = PlayerData::GetHero();
		world = PlayerData::GetWorldInfo();
		hero->MoveState.MapID = 1001;
		WeatherMoudle::InitSeason();
		const auto &kinds = CSV::pet_def::ms_table;
		for (int i = 0; i < 30; i++) {
			// Starts again with the first kind when the table has fewer than thirty.
			auto pet = PetData::CreatPet(kinds.begin()[i % kinds.size()].id());
			PetData::SetPetUnitID(PlayerData::GetPetHouse(), *pet);
			PetData::TakeIn(pet);
		}
	}

	void Run(Task task) {
		// Plays a task to its end in frames of 0.02 seconds, so a task that does not end would
		// hang the test.
		for (TaskRef running = clock->Run(std::move(task)); running.Running(); Tasks::Frame()) ::Clock::Advance(0.02f);
	}

	/// What the world's clock does in an hour.
	void Hour() {
		// Time moves first, so the updates below work with the new hour.
		world->TheWorldTimeLong += 3600;
		Run(Hero::EnvironmentEffectForUpdate());
		Run(Hero::UpdateMapEffect());
		WeatherMoudle::UpdateSeason();
		WeatherMoudle::UpdateWeather();
		WeatherMoudle::GetTempIn();
		WeatherMoudle::GetTempOut();
		auto *season = CSV::season::Get(world->SeasonID);
		// Both ends are left out: the hour of day_time_begin itself does not count as day.
		world->TimeInterval = world->Hour() > season->day_time_begin() && world->Hour() < season->day_time_end();
		Run(BuffModule::BuffSetUp());
		Hero::UpdataPropChangeAttribByTime();
		Monster::MonsterReLive();
	}

	/// Eats when hungry, walks by day, sleeps at home by night.
	void Live() {
		int hour = world->Hour();
		if (hero->Food < 250) Hero::ChangeHeroFood(45);
		hero->heroState.IsSleep = hour >= 22 || hour < 6;
		// Home an hour before sleep begins at 22. He wakes at 6 and sets out at 7 and 14, so he
		// does not travel asleep.
		if (hour == 21) Hero::IntoMap(1000);
		if (hour == 7 || hour == 14) {
			int scene = Random::Range(1001, 1006);
			Hero::SetMoveDestination(scene);
			Hero::PlayerIsArrive();
			Hero::IntoMap(scene);
		}
	}
};

} // namespace

TEST_F(LongLifeTest, TwoHundredDays) {
	Records<Pet> &house = PlayerData::GetPetHouse();
	// A copy of the list, so the comparison with house below notices a pet that was lost, added or
	// moved.
	const Records<Pet> pets = house;
	pets[0]->ProjectionDataDic["1"] = "0_0";
	std::map<std::string, int> emptyDays;
	for (int day = 0; day < 200; day++) {
		SCOPED_TRACE(day);
		for (int hour = 0; hour < 24; hour++) {
			Live();
			Hour();
		}
		Monster::MonsterGrow();
		PetData::ReduceFoodForDay();
		PetData::ClearPetSameUnitID();
		PetData::ClearErrorSameData();

		ASSERT_GT(hero->Hp, 0);
		for (const auto &bounds : CSV::role_attribute_def::ms_table) {
			if (bounds.id() > Attributes::PetHouse) continue;
			auto within = testing::AllOf(testing::Ge(bounds.attribute_min()), testing::Le(bounds.attribute_max()));
			ASSERT_THAT(Hero::GetHeroAttrib(bounds.id()), within) << bounds.id();
			for (const auto &pet : pets)
				ASSERT_THAT(PetData::GetBaseAttrib(*pet, bounds.id(), true), within) << bounds.id();
		}
		ASSERT_LE(hero->Hp, Hero::GetHeroAttrib(Attributes::Hp));
		ASSERT_EQ(house, pets);
		for (const auto &[id, herd] : PlayerData::Me->RaceDic) {
			ASSERT_LE(herd->Num, Monster::MonsterMaxNum(herd->ID)) << id;
			// Adds 1 for an empty day and 0 otherwise. The entry is made in both cases, so the
			// size of the map is the number of herds seen.
			emptyDays[id] += herd->Num <= 0;
		}
	}
	EXPECT_GT(emptyDays.size(), 50u);
	for (auto &[id, days] : emptyDays) EXPECT_LT(days, 20) << id;
}

TEST_F(LongLifeTest, WhoDoesNothingStarvesAfterFourDays) {
	// These 8 hours are part of the 4.7 days expected below, so he lasts about 4.4 days without
	// food. The limit of 100 days ends the loop if he does not starve.
	world->TheWorldTimeLong = 8 * 3600;
	while (hero->Hp > 0 && world->Day() < 100) Hour();
	EXPECT_NEAR(double(world->TheWorldTimeLong) / 86400, 4.7, 0.6);
}

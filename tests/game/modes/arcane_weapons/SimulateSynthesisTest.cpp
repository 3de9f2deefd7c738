/*
 * Runs the trial synthesis, which keeps its counts in static members and touches no real weapon,
 * and checks that its books balance. A run is started by one call and then advances with the
 * engine's frames, so Make steps the engine until a piece of the target quality exists. Each start
 * has to clear the counts of the run before, as they are shared by all runs. The last test is
 * apart from this and covers the handlers of ability effects.
 */
#include "game/modes/arcane_weapons/SimulateSynthesis.h"

#include "engine/Engine.h"
#include "engine/base/Random.h"
#include "game/modes/arcane_weapons/ArcaneWeaponWarehouse.h"
#include "game/modes/arcane_weapons/EntryEffect.h"
#include "tests/Game.h"

#include <gmock/gmock.h>

using namespace Entry;

namespace {

using Simulation = SimulateSynthesis;

struct SimulateSynthesisTest : testing::Test {
	Game game;
	void SetUp() override {
		game.Begin("ashore");
		Random::Seed(3);
	}

	/// Runs to its end. Returns how many frames that took.
	static int Make(int quality) {
		int frames = 0;
		Simulation::Instance->ToSimulateSynthesis(quality);
		while (IsRunning()) Engine::Step(0.01f), frames++;
		return frames;
	}
	// This works only for targets that can be reached; for others the count stays at 0 and Make
	// would not return.
	static bool IsRunning() { return Simulation::SimulateHasQuality->at(Simulation::SimulateTargetQuality) == 0; }
};

TEST_F(SimulateSynthesisTest, WhatWasMadeIsUsedUpOrLeft) {
	for (int target = 2; target <= 5; target++) {
		int frames = Make(target), times = 0;
		for (auto [quality, made] : *Simulation::SimulateSynthesisTimes) {
			SCOPED_TRACE(testing::Message() << "for " << target << ": quality " << quality);
			times += made;
			EXPECT_GE(Simulation::SimulateHasQuality->at(quality), 0);
			// What is left of a quality is what was made less what later tries used. Quality 1 is
			// the exception: its cost is not taken from its stock.
			EXPECT_EQ(Simulation::SimulateHasQuality->at(quality),
			          made - (quality > 1 ? Simulation::SimulateSynthesisCost->at(quality) : 0));
		}
		EXPECT_EQ(Simulation::SimulateTimes, times);
		// The one more allows for a try made within the starting call, before a frame is counted.
		EXPECT_GE(frames + 1, times) << "never two in a frame";
		EXPECT_EQ(Simulation::SimulateSynthesisTimes->at(target), 1);
	}
	int failed = Simulation::MythSynthesisAddtionalNum;
	// The failed tries for quality 5 are counted, and the one that succeeded is added: after 2
	// failures the cost is 3 * 3 = 9.
	EXPECT_EQ(Simulation::SimulateSynthesisCost->at(4), 3 * (failed + 1)) << "each legendary try takes three";
	EXPECT_EQ(ArcaneWeaponWarehouse::Instance->MythSynthesisAddtionalNum, 0) << "the player's own chance";
	EXPECT_EQ(ArcaneWeaponWarehouse::Instance->Count(), 0);
}

TEST_F(SimulateSynthesisTest, TakesTwoAndAHalfTriesForTheSecondQuality) {
	constexpr int Runs = 400;
	int times = 0;
	for (int i = 0; i < Runs; i++) {
		Make(2);
		times += Simulation::SimulateTimes;
		ASSERT_EQ(Simulation::SimulateSynthesisCost->at(1), 2 * Simulation::SimulateTimes);
	}
	// A mean of 2.5 tries means a chance of 40 in 100 for each.
	EXPECT_NEAR(double(times) / Runs, 2.5, 0.4);
}

TEST_F(SimulateSynthesisTest, EndsAtOnceForWhatCannotBeCombined) {
	for (int quality : {1, 0, 6}) {
		// A long run is begun first, so that the next call has to replace it. Had it gone on, the
		// five frames would raise the count above 1.
		Simulation::Instance->ToSimulateSynthesis(5);
		Simulation::Instance->ToSimulateSynthesis(quality);
		for (int i = 0; i < 5; i++) Engine::Step(0.01f);
		EXPECT_EQ(Simulation::SimulateTimes, 1) << quality;
		EXPECT_EQ(*Simulation::SimulateSynthesisTimes, Simulation::None) << quality;
	}
}

TEST(EntryEffectTest, NamesWhatHasNoHandlerEachTime) {
	testing::internal::CaptureStderr();
	for (int effect : {1, 2, 2}) EntryEffect::TriggerEntryEffect(7, effect, 0.5f, {});
	// Effect 2 is triggered twice and has to be reported twice, so a message shown only the first
	// time fails here.
	EXPECT_THAT(testing::internal::GetCapturedStderr(),
	            testing::ContainsRegex("EntryEffect_2 not found(.|\n)*EntryEffect_2 not found"));
	EXPECT_TRUE(EntryEffect::InitEntryEffect(1));

	CombinationEffectManager combinations;
	EXPECT_FALSE(combinations.EffectExists(3));
	combinations.combinationEffectList = {2, 3};
	EXPECT_TRUE(combinations.EffectExists(3));
}

} // namespace

/*
 * Plays the page that combines weapons, from the loaded game "collector". Weapons are found
 * through the store's filter and then tapped in the list by their code, which ties what is seen on
 * the page to what the store holds.
 */
#include "game/modes/arcane_weapons/ArcaneWeaponPanel.h"
#include "game/modes/arcane_weapons/ArcaneWeaponWarehouse.h"
#include "tests/game/ui/Playing.h"

#include <gtest/gtest.h>

using namespace Entry;

namespace {

class SynthesisPageTest : public PlayingTest {};

TEST_F(SynthesisPageTest, WhatIsLockedOrWornIsUsedUpOnlyAfterAQuestion) {
	game.Begin("collector");
	ArcaneWeaponWarehouse &store = *ArcaneWeaponWarehouse::Instance;
	// Fetched before the lock is set, as the filter would leave a locked weapon out.
	auto matches = store.FilterWeapons(Fight, {1}, {}, false);
	ASSERT_EQ(matches.size(), 3u);
	store.Wear(*matches[0]);
	matches[1]->IsLock = true;
	Open<ArcaneWeaponPanel>();
	Do("tap ArcaneWeaponPanel/Top/4");
	for (int i : {0, 1}) {
		// A tap on the picture opens the info panel, and its Center button puts the weapon in.
		Do("tap [ArcaneWeaponPanel/Synthesis/Right/List/Scroll View/Viewport/Content/" + matches[i]->code + "/Image]");
		Do("tap ArcaneWeaponInfoPanel/Center");
	}
	int before = store.Count();
	Do("tap ArcaneWeaponPanel/Synthesis/Center/Synthesis");
	EXPECT_EQ(store.Count(), before);
	Do("tap SmallHintPanel/True");
	// Two weapons are used up and one is made, so the store has one less.
	EXPECT_EQ(store.Count(), before - 1);
}

TEST_F(SynthesisPageTest, ALockSetWhileReadingShowsInTheListThen) {
	game.Begin("collector");
	auto weapon = ArcaneWeaponWarehouse::Instance->FilterWeapons(Live, {1}, {}, false).at(0);
	Open<ArcaneWeaponPanel>();
	Do("tap ArcaneWeaponPanel/Top/4");
	std::string item = "ArcaneWeaponPanel/Synthesis/Right/List/Scroll View/Viewport/Content/" + weapon->code;
	Do("tap [" + item + "/Image]");
	Do("tap ArcaneWeaponInfoPanel/Top/Lock");
	Do("tap ArcaneWeaponInfoPanel/Ret");
	// The page is not opened again in between, so the item has to take up the new lock by itself.
	Do("see [" + item + "/Lock]");
}

TEST_F(SynthesisPageTest, OnlyALegendaryWeaponIsChosen) {
	game.Begin("collector");
	Open<ArcaneWeaponPanel>();
	Do("tap ArcaneWeaponPanel/Top/4");
	// The bracket opened here is closed by each line that uses the string.
	std::string targets = "[ArcaneWeaponPanel/Synthesis/Left/Scroll View/Viewport/Content/*";
	Do("tap " + targets + "]");
	Do("see " + targets + "/Click]");
	Do("tap ArcaneWeaponPanel/Synthesis/Left/3");
	Do("gone " + targets + "/Click]");
	Do("tap ArcaneWeaponPanel/Synthesis/Left/5");
	// The mark is back without another tap, so looking at grade 3 did not drop the choice.
	Do("see " + targets + "/Click]");
}

} // namespace

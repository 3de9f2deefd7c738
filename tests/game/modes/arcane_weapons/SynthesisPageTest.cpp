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
	auto matches = store.FilterWeapons(Fight, {1}, {}, false);
	ASSERT_EQ(matches.size(), 3u);
	store.Wear(*matches[0]);
	matches[1]->IsLock = true;
	Open<ArcaneWeaponPanel>();
	Do("tap ArcaneWeaponPanel/Top/4");
	for (int i : {0, 1}) {
		Do("tap [ArcaneWeaponPanel/Synthesis/Right/List/Scroll View/Viewport/Content/" + matches[i]->code + "/Image]");
		Do("tap ArcaneWeaponInfoPanel/Center");
	}
	int before = store.Count();
	Do("tap ArcaneWeaponPanel/Synthesis/Center/Synthesis");
	EXPECT_EQ(store.Count(), before);
	Do("tap SmallHintPanel/True");
	EXPECT_EQ(store.Count(), before - 1);
}

} // namespace

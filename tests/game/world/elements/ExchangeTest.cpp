/*
 * Checks exchanges with people on the map: a plain one, made as many times as the typed number
 * says, and a cultivation that is paid in steps and gives a pet at the end. Both go through
 * MysteriousOldManPanel and are judged by what the player owns afterwards.
 */
#include "game/units/Pet.h"
#include "game/world/elements/MapWidgetPanel_2.h"
#include "game/world/elements/exchange/MysteriousOldManPanel.h"
#include "tables/part_respond_exchange_special.h"
#include "tests/game/world/riddles/RiddleWorld.h"

namespace {

using Exchanges = RiddleWorld;

TEST_F(Exchanges, APlainOneIsMadeAsOftenAsIsAskedAndPaid) {
	constexpr int Mike = 100008, Ore = 10009, Coal = 10020, Bar = 10016;
	Have(Material, Ore, 10);
	Have(Material, Coal, 3);
	State(Mike);
	Open<MapWidgetPanel_2>()->Init(State(Mike));
	Do("tap MapWidgetPanel_2/Button");
	const struct {
		const char *typed;
		// One exchange takes 3 ore and gives 2 bars. 4 would need 12 of the 10 ore and is refused
		// as a whole, not cut down to 3; 3 leave 1 ore and give 6 bars.
		int ore, bars;
	} presses[] = {{"0", 10, 0}, {"4", 10, 0}, {"99999", 10, 0}, {"3", 1, 6}};
	for (auto [typed, ore, bars] : presses) {
		Do(std::string("type MysteriousOldManPanel/Count/InputField ") + typed);
		Do("tap MysteriousOldManPanel/Exchange");
		EXPECT_EQ(Owned(Material, Ore), ore) << typed;
		EXPECT_EQ(Owned(Material, Bar), bars) << typed;
	}
	EXPECT_TRUE(Toast().ends_with("*6")) << Toast();
	Do("see MysteriousOldManPanel/Materials/1/Num 1/3"); // the next tap exchanges one, not as many once more
}

TEST_F(Exchanges, ACultivationKeepsItsHeartsAndPaysWithTheLast) {
	constexpr int OldMan = 100007, GrilledFish = 6;
	Have(Food, GrilledFish, 13);
	auto give = [&] {
		Open<MysteriousOldManPanel>()->Init(State(OldMan));
		Do("tap MysteriousOldManPanel/Exchange");
	};
	give();
	SaveAndKill();
	give();
	// Two hearts are filled and the third is empty; the first one has survived the kill.
	EXPECT_EQ(Picture("MysteriousOldManPanel/Hearts/2"), "Hearts_2");
	EXPECT_EQ(Picture("MysteriousOldManPanel/Hearts/3"), "Hearts_1");
	Do("gone MysteriousOldManPanel/Hearts/4");
	EXPECT_TRUE(PlayerData::GetPetHouse().empty());
	give();
	ASSERT_EQ(PlayerData::GetPetHouse().size(), 1u);
	EXPECT_EQ(PlayerData::GetPetHouse()[0]->ID, 11016);
	// Three gifts of 4 fish leave 1 of 13. The last one brings the pet and sets the hearts back to
	// 0.
	EXPECT_EQ(State(OldMan).Lv, 0);
	EXPECT_EQ(Owned(Food, GrilledFish), 1);
}

} // namespace

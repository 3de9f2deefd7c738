/*
 * Checks what a snare catches, whether the catch escapes, when a boss is called, and what an empty
 * snare gives instead. Each test replaces the snare table with a row of its own, and the fixture
 * fixes which species live in which scene. A snare first tries the species it is aimed at and
 * then, unless its row forbids it, picks by stars among those who live there. Reaping, escaping
 * and calling a boss each leave their own StateID on the snare.
 */
#include "game/items/PropInfo.h"
#include "game/pets/snares/SnaresSystem.h"
#include "game/shop/TalkingDataMoudle.h"
#include "tables/instance_def.h"
#include "tables/pet_catch_def.h"
#include "tests/game/pets/PetWorld.h"

class PetSnaresTest : public PetWorld {
protected:
	/// What snares of this make catch in scene 205, in 200 tries: "0 7 8".
	static std::string Caught(std::string_view snare, int scene = 205) {
		OnlyRows rows(CSV::pet_catch_def::ms_table, snare);
		std::set<int> caught;
		// With 200 tries, an outcome that comes up half of the time is practically certain to
		// appear. The set drops repeats and sorts the ids, which fixes the order of the text.
		for (int i = 0; i < 200; i++) {
			// A new snare for each try, because reaping fills PetList and changes StateID.
			Snares snares{.ID = 1, .SceneID = scene};
			int id = PetData::SnaresReaped(snares);
			EXPECT_EQ(snares.StateID, 1);
			EXPECT_EQ(id, snares.PetList.empty() ? 0 : snares.PetList[0]->ID);
			caught.insert(id);
		}
		std::vector<std::string> all;
		for (int id : caught) all.push_back(AsText(id));
		return Join(all, " ");
	}
	// 7 has two stars, 8 and 9 have one.
	OnlyRows scenes{CSV::instance_def::ms_table,
	                R"([{"id": 205, "pet_list": [7, 8, 9, 99]}, {"id": 206, "pet_list": [8]},
		{"id": 207, "pet_list": [7]}, {"id": 208}])"};
};

TEST_F(PetSnaresTest, TakeTheirTargetFirst) {
	// The 7 has a chance of 0 and is passed over; the 8 is certain and comes before the equally
	// certain 9.
	EXPECT_EQ(Caught(R"([{"id": 1, "pet_aim_rand": [0, 10000, 10000], "pet_aim_id": [7, 8, 9],
		"pet_aim_map_id": [0, 0, 0]}])"),
	          "8");
	// Each target holds for one scene: 7 for 207 and 8 for 205. In 206 neither applies, and
	// surely_obtain 1 leaves the snare empty although an 8 lives there.
	const char *bound = R"([{"id": 1, "pet_aim_rand": [10000, 10000], "pet_aim_id": [7, 8],
		"pet_aim_map_id": [207, 205], "catch_star_rand": [0], "surely_obtain": 1}])";
	EXPECT_EQ(Caught(bound), "8");
	EXPECT_EQ(Caught(bound, 207), "7");
	EXPECT_EQ(Caught(bound, 206), "0");
	EXPECT_EQ(Caught(R"([{"id": 1, "pet_aim_rand": [5000, 10000], "pet_aim_id": [7, 8], "pet_aim_map_id": [0, 0]}])"),
	          "7 8")
	    << "one draw for both";
}

TEST_F(PetSnaresTest, ThenWhoLivesThereByStars) {
	// The position in the star list is the number of stars, so "-1, 10000" asks for two.
	auto snare = [](const char *stars, int surely = 0) {
		return Format(R"([{"id": 1, "pet_aim_map_id": [0], "catch_star_rand": [{0}], "surely_obtain": {1}}])", stars,
		              surely);
	};
	EXPECT_EQ(Caught(snare("10000")), "8 9");
	EXPECT_EQ(Caught(snare("-1, 10000")), "7");
	EXPECT_EQ(Caught(snare("-1, -1, 10000")), "7") << "the most stars that there are";
	// If nobody there has the stars drawn, another resident is taken. With surely_obtain 1, as in
	// the next line, the result is 0 instead.
	EXPECT_EQ(Caught(snare("10000"), 207), "7") << "nobody has one star there";
	EXPECT_EQ(Caught(snare("10000", 1), 207), "0");
	EXPECT_EQ(Caught(snare("10000"), 208), "0");
	// While 8 is locked he cannot be caught: scene 205 still offers the 9, but 206 has nobody
	// else.
	ChangedRows shut(CSV::pet_def::ms_table, R"([{"id": 8, "unlock_type": [0], "unlock_para1": [0]}])");
	EXPECT_EQ(Caught(snare("10000")), "9");
	EXPECT_EQ(Caught(snare("10000"), 206), "0");
}

TEST_F(PetSnaresTest, EscapesBossesAndWhatAnEmptyOneGives) {
	// The three drop lists are read side by side: item 3 has quantity 0 and is left out, so the
	// one drop is item 4, twice.
	OnlyRows rows(CSV::pet_catch_def::ms_table, R"([{"id": 1, "pet_aim_rand": [1], "pet_aim_id": [7],
		"pet_aim_map_id": [205], "fail_drop_type": [1, 1], "fail_drop_id": [3, 4], "fail_drop_quantity": [0, 2]}])");
	auto escapes = [](int pet, int scene) {
		Snares snares{.ID = 1, .SceneID = scene, .PetList = {std::make_shared<Pet>(Pet{.ID = pet})}};
		bool isRun = PetData::PetIsRun(snares);
		EXPECT_EQ(snares.StateID, 2);
		EXPECT_EQ(snares.petIsRun, isRun);
		return isRun;
	};
	EXPECT_FALSE(escapes(7, 205)) << "the snare was made for it";
	// In 206 the aim for scene 205 no longer protects the catch, and the two-star 7 gets away,
	// while the one-star 8 below stays.
	EXPECT_TRUE(escapes(7, 206));
	EXPECT_FALSE(escapes(8, 206));

	Snares snares{.ID = 1};
	EXPECT_FALSE(PetData::PetIsRun(snares));
	EXPECT_FALSE(PetData::PetIsCallBoss(snares));
	// The same empty snare called no boss a line earlier; the capture count is what makes the
	// difference.
	PlayerData::Me->explorationSchedule->SnaresCaptureTimes = 1;
	EXPECT_TRUE(PetData::PetIsCallBoss(snares));
	EXPECT_EQ(snares.StateID, 3);
	auto drop = PetData::SnaresFailDrop(snares);
	ASSERT_EQ(drop.size(), 1u);
	EXPECT_EQ(drop[0]->ID, 4);
	EXPECT_EQ(drop[0]->Num, 2);

	PlayerData::GetHero()->MoveState.StartPlaceID = 206;
	std::string told;
	TalkingDataMoudle::Events->Add(
	    [&](auto &event) { told = Format("{0} {1} {2}", event.name, event.Action(), event.Label()); });
	// The snare has no scene yet, so it takes the hero's StartPlaceID. Only the 8 lives in 206,
	// which makes the reported event predictable.
	PetData::SnaresReaped(snares);
	// The handler refers to the local string, so it must be gone before the test ends.
	TalkingDataMoudle::Events->Clear();
	EXPECT_EQ(snares.SceneID, 206);
	EXPECT_EQ(told, "陷阱 捕捉成功 8");
}

/*
 * Checks the rules for helpers: what they can do, wear and learn, where they can be sent and when
 * the hut calls the player. The fixture puts a small line of gear with round numbers into the
 * table, and single tests do the same for helpers and training, so the expected figures can be
 * worked out from the tests themselves. Helpers are changed either through the module's calls or
 * directly in their fields, which passes by the backpack and its checks. Restarts and
 * CheckHamdyMan show what becomes of the saved state.
 */
#include "game/app/Util.h"
#include "game/items/Backpack.h"
#include "game/tasks/EventHappenTimes.h"
#include "game/world/WorldRecords.h"
#include "tables/partner_def.h"
#include "tables/partner_equipment_def.h"
#include "tables/science_city_def.h"
#include "tests/game/modes/handymen/Helpers.h"

#include <map>

namespace {

using Rules = HandyManModule;

class HelpersRoster : public HelpersTest {
protected:
	/// One line of gear in three levels: the second takes 2 of the first and 5 timber, the third 2 of the second
	/// and 10.
	enum Piece { A1 = 90001, A2 = 90101, A3 = 90201 };
	// The base runs first, so that the table and the empty timber store set here are what the
	// tests find.
	void SetUp() override {
		HelpersTest::SetUp();
		// The material columns run in parallel: the first entries ask for 2 pieces of type 507,
		// the second for timber. IDs rise by 100 with each level, and the tests count on that when
		// they pick a piece as A1 + n * 100.
		Change(CSV::partner_equipment_def::ms_table, R"([
			{"id": 90001, "type": 1, "res_id": 90, "log": 25, "upgrade_id": 90101},
			{"id": 90101, "type": 1, "res_id": 90, "log": 60, "upgrade_id": 90201, "upgrade_material_types": [507, 1],
				"upgrade_material_ids": [90001, 10002], "upgrade_material_nums": [2, 5]},
			{"id": 90201, "type": 1, "res_id": 90, "log": 150, "upgrade_material_types": [507, 1],
				"upgrade_material_ids": [90101, 10002], "upgrade_material_nums": [2, 10]}])");
		BackpackModule::ResetPropNum(PropType::Material, Timber, 0);
	}
	// Lists what making one such piece would take, with the piece being worn counted as already
	// there.
	static std::vector<Cost> Materials(int piece, int worn) {
		return Rules::EquipCanSynthesizesMaterial(piece, 1, worn);
	}
};

} // namespace

TEST_F(HelpersRoster, AbilitiesGrowWithTrainingAndGear) {
	Change(CSV::partner_def::ms_table, R"([{"id": 90, "log": 300, "dig": 9990}])");
	Change(CSV::science_city_def::ms_table, R"([{"id": 1, "train_increase": 0.1, "scientist_train_times": 10}])");
	Handyman helper = Rules::CreatHandyMan(90);
	helper.StudyDic["1"] = 2;
	helper.StudyDic["99"] = 5;
	helper.StudyDic["3"] = 5; // he has none of it
	// Two trainings at 0.1 each turn 300 into 300 * 1.2 = 360. The entry for 99 adds nothing.
	EXPECT_EQ(Rules::GetHandyManAttrib(helper, 1), 360);
	helper.EquipList[0] = helper.EquipList[7] = A1;
	helper.EquipList[3] = 12345678; // no such piece
	// Two pieces add 25 each after training, 360 + 50 = 410; if training applied to gear as well,
	// it would be 420. The unknown piece adds nothing.
	EXPECT_EQ(Rules::GetHandyManAttrib(helper, 1), 410);
	EXPECT_EQ(Rules::GetHandyManAttrib(helper, 3), 0);
	EXPECT_EQ(Rules::GetHandyManTabAttrib(helper, 1), 300);
	helper.StudyDic["2"] = 1;
	// 9990 * 1.1 would be 10989, so the value is cut at 10000. The overall quality below adds the
	// values after this cut: 410 + 0 + 10000.
	EXPECT_EQ(Rules::GetHandyManAttrib(helper, 2), 10000);
	EXPECT_EQ(Rules::GetHandyManComprehensiveQuality(helper), 10410);
}

TEST_F(HelpersRoster, WhatIsMissingIsMadeOnTheWay) {
	Give(Gear, A1, 1);
	Give(PropType::Material, Timber, 20);
	// A3 takes two A2. One is worn and the other has to be made from 2 A1 and 5 timber; with the
	// 10 timber for A3 itself that makes 15.
	EXPECT_THAT(Materials(A3, A2),
	            testing::ElementsAre(Cost{Gear, A2, 0}, Cost{Gear, A1, 2}, Cost{PropType::Material, Timber, 15}));
	auto cook = TheCook();
	cook->EquipList[4] = A2;
	EXPECT_FALSE(Rules::LvUp(*cook, 4));
	// There is timber enough but one A1 too few. The refusal takes nothing, not even for the step
	// in between.
	EXPECT_EQ(Owned(PropType::Material, Timber), 20);
	Give(Gear, A1, 1);
	EXPECT_TRUE(Rules::LvUp(*cook, 4));
	EXPECT_EQ(cook->EquipList[4], A3);
	EXPECT_EQ(Owned(PropType::Material, Timber), 5);
	EXPECT_EQ(Owned(Gear, A1), 0);
	EXPECT_FALSE(Rules::LvUp(*cook, 4)) << "beyond the last level";
	// He wears A3 now, and a higher piece of the same line counts as having the lower one.
	EXPECT_TRUE(Rules::IsHaveEquip(*cook, A2));
}

TEST_F(HelpersRoster, PiecesAreNeitherLostNorDoubledWhateverIsDone) {
	Take(Hawser);
	// Eight pieces of each level, so that the steps below have something to work with from the
	// beginning.
	for (int i = 0; i < 24; i++) Give(Gear, A1 + i % 3 * 100, 1);
	Give(PropType::Material, Timber, 100);
	// What all pieces are made of, in pieces of the first level and in timber.
	auto worth = [] {
		// A2 stands for 2 A1 and 5 timber, A3 for two A2 and 10 more, so 4 A1 and 20 timber.
		// Upgrading moves value between these two sums without changing them. Empty slots are
		// counted under 0, which is not used.
		std::map<int, int> count;
		for (int piece : {A1, A2, A3}) count[piece] = Owned(Gear, piece);
		for (int helper : {Hob, Hawser})
			for (int piece : Rules::GetHandymanByID(helper)->EquipList) count[piece]++;
		return std::pair(count[A1] + 2 * count[A2] + 4 * count[A3],
		                 Owned(PropType::Material, Timber) + 5 * count[A2] + 20 * count[A3]);
	};
	auto given = worth();
	for (int step = 1; step <= 400; step++) {
		// Helpers are looked up in each step because a restart loads them anew. Both picks may be
		// the same one, which also tries moves between two slots of one helper.
		auto someone = [] { return Rules::GetHandymanByID(Random::Range(0, 2) ? Hob : Hawser); };
		auto who = someone(), other = someone();
		// The upper bound is left out: slots run from 0 to 7 and pieces from A1 to A3.
		int slot = Random::Range(0, 8), from = Random::Range(0, 8), piece = A1 + Random::Range(0, 3) * 100;
		switch (Random::Range(0, 6)) {
		case 0: Rules::PutOn(*who, slot, piece); break;
		case 1: Rules::PutOn(*who, slot, *other, from); break;
		case 2: Rules::TakeOff(*who, slot); break;
		case 3: Rules::LvUp(*who, slot); break;
		// A1 is not made from anything, so A2 is made in its place.
		case 4: Rules::Synthesize(piece == A1 ? A2 : piece); break;
		default: Rules::PutOnBest(*who); break;
		}
		// Steps that are refused count too: whatever the calls return, the sum must be the same.
		ASSERT_EQ(worth(), given) << step;
		if (step % 100) continue;
		if (step != 200) Game::Save(); // once the last steps are lost
		game.Restart();
		ASSERT_FALSE(hand.Do("resume"));
		ASSERT_EQ(worth(), given) << step;
	}
}

TEST_F(HelpersRoster, TheBestGearIsPutOnFirst) {
	auto cook = TheCook();
	EXPECT_FALSE(Rules::PutOnBest(*cook));
	Give(Gear, A1, 1);
	EXPECT_TRUE(Rules::PutOnBest(*cook));
	EXPECT_THAT(cook->EquipList, testing::ElementsAre(A1, 0, 0, 0, 0, 0, 0, 0));
	// Free slots are filled before anything worn is replaced, so A1 stays where it is beside the
	// two new pieces.
	Give(Gear, A3, 2);
	Give(Gear, 20001, 1); // for scientists
	EXPECT_TRUE(Rules::PutOnBest(*cook));
	EXPECT_THAT(cook->EquipList, testing::ElementsAre(A1, A3, A3, 0, 0, 0, 0, 0));
	// With no free slot the weakest pieces give way, from the left: A3 and A2 replace the A1 in
	// slots 2 and 3, while the A2 in slot 1 stays.
	cook->EquipList = {A3, A2, A1, A1, A1, A1, A1, A1};
	Give(Gear, A3, 1);
	Give(Gear, A2, 1);
	EXPECT_TRUE(Rules::PutOnBest(*cook));
	EXPECT_THAT(cook->EquipList, testing::ElementsAre(A3, A2, A3, A2, A1, A1, A1, A1));
}

TEST_F(HelpersRoster, FindsAskForWhatTheyNameAndNothingElse) {
	auto cook = TheCook();
	cook->EquipList[2] = A2;
	HandyManSystem &handymen = Handymen();
	handymen.Integral = 100;
	handymen.Layers = 2;
	handymen.TrialLv = 5;
	WorldRecords::Happened().OpenBoxTimes = 3;
	struct {
		int type;
		float para1, para2, para3;
		bool holds;
	} const cases[] = {
	    {0, 0, 0, 0, true},      {1, 3, 1400, 0, true}, {1, 3, 1401, 0, false},     {2, A1, 0, 0, true},
	    {2, A3, 0, 0, false},    {3, 99, 0, 0, true},   {3, 100, 0, 0, false},      {4, 10001, 0, 0, true},
	    {4, 10002, 0, 0, false}, {5, 4, 2, 1, true},    {5, 4, 3, 2, true},         {5, 4, 3, 3, false},
	    {5, 4, 3, 4, false},     {5, 8, 0, 2, false},   {6, 1005, 0, 0, true},      {6, 2005, 0, 0, false},
	    {7, 100, 3, 0, true},    {8, 1, 9, 0, true},    {8, 2, 5, 0, true},         {8, 2, 6, 0, false},
	    {9, 29, 0, 0, true},     {9, 30, 0, 0, false},  {10, 507, 90001, 1, false}, {12, 0, -1, 9, false},
	    {13, 0, 0, 0, false},
	};
	// Neighbouring cases show where a term turns. With Layers at 2 and TrialLv at 5, type 8 holds
	// for any level of layer 1, and on layer 2 for 5 but not for 6. For type 2 the worn A2 also
	// stands for A1, but not for A3.
	for (auto &[type, para1, para2, para3, holds] : cases)
		EXPECT_EQ(Rules::IsUnLock(*cook, type, para1, para2, para3), holds)
		    << type << " " << para1 << " " << para2 << " " << para3;
}

TEST_F(HelpersRoster, TheHutCallsWhenSomebodyCouldGoOrIsBack) {
	auto &passed = WorldRecords::Progress().PassSceneID;
	passed = {1001};
	auto cook = TheCook(), deckhand = Take(Hawser);
	EXPECT_TRUE(Rules::IsNeedRedPoint());
	ASSERT_TRUE(Rules::Delegate(*cook, 1001));
	EXPECT_FALSE(Rules::Delegate(*deckhand, 1001)) << "somebody is there";
	EXPECT_FALSE(Rules::IsNeedRedPoint()) << "nowhere left to go";
	EXPECT_TRUE(Rules::HandyManIsHaveFree());
	passed = {1001, 1002};
	EXPECT_TRUE(Rules::IsNeedRedPoint());
	deckhand->OtherUserType = OnLostLand;
	EXPECT_FALSE(Rules::IsNeedRedPoint() || Rules::HandyManIsHaveFree()) << "he is busy on the Lost Land";
	deckhand->OtherUserType = None;
	// The second place is closed again, so that the free deckhand has nowhere to go and the mark
	// can come only from the cook's return.
	passed = {1001};
	Later(8.01);
	EXPECT_TRUE(Rules::IsNeedRedPoint());
}

TEST_F(HelpersRoster, HerdsThriveWhereAHelperIs) {
	enum Bonus { Sooner = 2, Larger };
	Change(CSV::partner_def::ms_table, R"([{"id": 10001, "instance_addition_type": [3], "addition_para1": [500]},
		{"id": 10002, "instance_addition_type": [2, 3], "addition_para1": [700, 900]}])");
	auto cook = TheCook(), deckhand = Take(Hawser);
	// Scene 0 is asked for as well, because helpers who are not placed anywhere must not count as
	// being there.
	for (int scene : {0, 1001}) EXPECT_EQ(Rules::GetRaceUpdataPara(scene, Larger), 0) << "they are at home";
	cook->PlaceSceneID = deckhand->PlaceSceneID = 1001;
	// Both helpers here offer this bonus, 500 and 900. One of them counts: the result is neither
	// their sum nor the larger value.
	EXPECT_EQ(Rules::GetRaceUpdataPara(1001, Larger), 500);
	EXPECT_EQ(Rules::GetRaceUpdataPara(1001, Sooner), 700);
	EXPECT_EQ(Rules::GetRaceUpdataPara(1002, Sooner), 0);
}

TEST_F(HelpersRoster, TrainingTakesAManualAndEnds) {
	enum Text { NotEnough = 191, LearntAll = 2086 };
	Change(CSV::science_city_def::ms_table, R"([{"id": 1, "train_increase": 0.5, "scientist_train_times": 2}])");
	auto engineer = Take(Engineer);
	int before = Rules::GetHandyManAttrib(*engineer, 7);
	auto &[type, id, count] = HandymanRoster::Manual;
	BackpackModule::ResetPropNum(type, id, 0);
	EXPECT_EQ(Rules::Study(*engineer, 7), NotEnough);
	Give(type, id, 3);
	// Study returns 0 on success and otherwise the number of the text that says why not.
	EXPECT_EQ(Rules::Study(*engineer, 7), 0);
	EXPECT_EQ(Rules::GetHandyManAttrib(*engineer, 7), before * 3 / 2);
	EXPECT_EQ(Rules::Study(*engineer, 8), 0);
	EXPECT_EQ(Rules::Study(*engineer, 8), LearntAll);
	// Two of the three manuals are used up; the refused third training took none.
	EXPECT_EQ(Owned(type, id), 1);

	// The counter no longer agrees with the two trainings on record, one each for 7 and 8, and the
	// check sets it back to their sum.
	engineer->StudyTimes = 12;
	Rules::CheckHamdyMan();
	EXPECT_EQ(engineer->StudyTimes, 2);
	EXPECT_EQ(engineer->StudyDic["8"], 1);
	// Now the record adds up to 3 where the table allows 2, and the check drops all training
	// instead of choosing which to keep.
	engineer->StudyDic["9"] = 1;
	Rules::CheckHamdyMan();
	EXPECT_TRUE(engineer->StudyDic.empty());
	EXPECT_EQ(engineer->StudyTimes, 0);
}

TEST_F(HelpersRoster, WhoIsOnAPlaceThatIsGoneComesHome) {
	auto cook = TheCook(), deckhand = Take(Hawser);
	// The two helpers are away in different ways, one by PlaceSceneID and the other by
	// OtherUserType and OtherUserPara, and the check has to bring back both.
	cook->PlaceSceneID = 987654;
	deckhand->OtherUserType = OnLostLand;
	deckhand->OtherUserPara = 987654;
	Rules::CheckHamdyMan();
	EXPECT_TRUE(Rules::IsFree(*cook) && Rules::IsFree(*deckhand));
}

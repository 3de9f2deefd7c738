/*
 * Checks how pieces of gear are valued, worn, raised, taken apart and listed, against small tables
 * whose numbers can be worked out by hand. A test puts stacks into the player's bag with Have or
 * onto a place with Wear, calls the rules on them and compares the bag afterwards through Held.
 * Bag and worn places belong to the one save that the fixture begins, so the steps of a test build
 * on each other and their order counts. Some tests go through the open panels by taps instead.
 */
#include "engine/plays/PlayHand.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"
#include "engine/ui/Text.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/items/PropType.h"
#include "game/modes/forever_equipment/ForeverEquipment.h"
#include "game/modes/forever_equipment/pieces/PieceGrowth.h"
#include "game/modes/forever_equipment/pieces/growing/ForeverEquipAddStarPanel.h"
#include "game/modes/forever_equipment/pieces/growing/ForeverEquipLvUpPanel.h"
#include "game/modes/forever_equipment/pieces/screens/ForeverEquipListPanel.h"
#include "game/save/GameInfoData.h"
#include "game/tasks/MainTaskInfo.h"
#include "tables/forever_equipment_attribute_def.h"
#include "tables/forever_equipment_def.h"
#include "tables/forever_equipment_drop_def.h"
#include "tables/forever_equipment_fetters_def.h"
#include "tables/forever_equipment_strengthen_def.h"
#include "tests/Game.h"
#include "tests/game/config/ChangedRows.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using Gear = ForeverEquipment;

/// Three kinds of pieces with round numbers: a level is worth a tenth and costs its number in stones, a grade a fifth.
class PiecesTest : public testing::Test {
protected:
	Game game;
	// The game is declared first, so these rows are set once it exists and go before it does. Row
	// 3 names no receptor and works for whoever asks.
	OnlyRows attributes{CSV::forever_equipment_attribute_def::ms_table, R"([
		{"id": 1, "receptor": 1, "attribute_id": [1, 4], "attribute_transform_rate": [1, 0.1], "score_transform_rate": 2},
		{"id": 2, "receptor": 2, "receptor_para": 7, "attribute_id": [1], "attribute_transform_rate": [1]},
		{"id": 3, "attribute_id": [16], "attribute_transform_rate": [0.5]}])"};
	// Pieces 1 and 3 share element 1, so two different pieces can feed one bond. Piece 3 names
	// attribute row 1 twice, with 5 and 7, to settle how a repeated row is read.
	OnlyRows pieces{CSV::forever_equipment_def::ms_table, R"([
		{"id": 1, "element_ids": [1, 3], "equipment_attribute_ids": [1], "equip_attribute_initial_num": [100]},
		{"id": 2, "element_ids": [2], "equipment_attribute_ids": [2, 3], "equip_attribute_initial_num": [10, 20]},
		{"id": 3, "element_ids": [1], "equipment_attribute_ids": [1, 1], "equip_attribute_initial_num": [5, 7]}])"};
	// Level n costs n of 10133 through the second parameter, a grade a flat 5 of 10152 through the
	// third. The first grade of piece 1 also takes one copy of its kind and one piece of any kind,
	// a star takes two copies.
	OnlyRows growth{CSV::forever_equipment_strengthen_def::ms_table, R"([
		{"id": 1, "lv_material_types": [1], "lv_material_ids": [10133], "lv_material_paras1": [0], "lv_material_paras2": [1], "lv_material_paras3": [0],
			"effect_lv_paras1": [0], "effect_lv_paras2": [0.1], "effect_lv_paras3": [0],
			"grade_material_types": [1], "grade_material_ids": [10152], "grade_material_paras1": [0], "grade_material_paras2": [0], "grade_material_paras3": [5],
			"effect_grade_paras1": [0], "effect_grade_paras2": [0.2], "effect_grade_paras3": [0],
			"grade_material_equip": [1, 0, 0, 0, 0], "grade_material_equip_current": [1, 0, 0, 0, 0], "star_material_equip": [2, 2, 2, 2, 2]},
		{"id": 2, "effect_lv_paras1": [0, 0], "effect_lv_paras2": [0, 0], "effect_lv_paras3": [0, 0],
			"effect_grade_paras1": [0, 0], "effect_grade_paras2": [0, 0], "effect_grade_paras3": [0, 0]},
		{"id": 3, "effect_lv_paras1": [0, 0], "effect_lv_paras2": [0, 0], "effect_lv_paras3": [0, 0],
			"effect_grade_paras1": [0, 0], "effect_grade_paras2": [0, 0], "effect_grade_paras3": [0, 0]}])"};

	void SetUp() override { game.Begin("ashore"); }

	static Records<ForeverEquipInfo> &Bag() { return GameInfoData::Me->foreverEquipSystem->ForeverEquipBag; }
	// CreatForeverEquip wants grade, level and star, the reverse of the order used here.
	static PieceBag::Piece Have(int id, int star, int num = 1, int lv = 0, int grade = 0) {
		auto piece = Gear::CreatForeverEquip(id, grade, lv, star);
		piece->Num = num;
		return Gear::AddForeverEquip(piece);
	}
	// Goes through the bag, since wearing takes one piece out of a stack there. The result is read
	// from the place, because the stack that Have returns need not be the piece that ends up worn.
	static PieceBag::Piece Wear(int id, int star, int place, int lv = 0, int grade = 0) {
		Gear::Wear(*Have(id, star, 1, lv, grade), place);
		return Gear::Worn(place);
	}
	static void Give(int material, int count) { DropModule::AddDropProp(1, material, count, DropPropWay::其他); }
	/// "id ×count, star, level, grade" of all stacks.
	static std::vector<std::string> Held() {
		std::vector<std::string> stacks;
		for (auto &piece : Bag())
			stacks.push_back(
			    Format("{0}×{1} {2} {3} {4}", piece->ID, piece->Num, piece->AddStar, piece->Lv, piece->Advance));
		return stacks;
	}
};

TEST_F(PiecesTest, AreWorthMoreWithStarsLevelsAndGrades) {
	auto value = [](int star, int lv, int grade) {
		return Gear::GetEquipAttrib(*Gear::CreatForeverEquip(1, grade, lv, star), 1);
	};
	// The initial number is multiplied by a star factor and by one plus the shares of levels and
	// grades, then added once more: 100 × 1 × 1 + 100 = 200.
	EXPECT_FLOAT_EQ(value(0, 0, 0), 200);
	// Two stars give 1.5, and five levels with one grade give 1 + 0.5 + 0.2 = 1.7, so the value is
	// 255 + 100 = 355.
	EXPECT_FLOAT_EQ(value(2, 5, 1), 1.5f * 100 * 1.7f + 100);
	// Five stars make the factor 3, so stars do not rise in even quarters.
	EXPECT_FLOAT_EQ(value(5, 0, 0), 400);
	EXPECT_FLOAT_EQ(Gear::GetNextEquipAttrib(*Gear::CreatForeverEquip(1, 0, 4, 1), 1, 1, 1, 1), value(2, 5, 1));
	auto twice = Gear::CreatForeverEquip(3, 0, 0, 0);
	EXPECT_FLOAT_EQ(Gear::GetEquipAttrib(*twice, 1), 14) << "the last one named counts";
	EXPECT_FLOAT_EQ(Gear::GetEquipScoring(*twice), (10 + 14) * 2) << "and in the score each";
	EXPECT_FLOAT_EQ(Gear::GetEquipAttrib(*Gear::CreatForeverEquip(99, 0, 0, 0), 1), 0);
}

TEST_F(PiecesTest, GiveWhenWornToWhomTheyAreFor) {
	// Five stars would bring 400, so a bag that counted would show at once.
	Have(1, 5);
	EXPECT_EQ(Gear::GetEquipAttribChangeover(1, 0, 1), 0) << "in the bag";
	Wear(1, 0, 0);
	Wear(2, 0, 1);
	// The value of 200 becomes attribute 1 at rate 1 and attribute 4 at rate 0.1, hence the 20
	// below.
	EXPECT_FLOAT_EQ(Gear::GetEquipAttribChangeover(1, 0, 1), 200);
	EXPECT_FLOAT_EQ(Gear::GetEquipAttribChangeover(1, 0, 4), 20);
	EXPECT_FLOAT_EQ(Gear::GetEquipAttribChangeover(2, 7, 1), 20);
	EXPECT_FLOAT_EQ(Gear::GetEquipAttribChangeover(2, 8, 1), 0);
	// Row 3 starts from 20, is worth 40 without stars, and is halved by its rate.
	EXPECT_FLOAT_EQ(Gear::GetEquipAttribChangeover(1, 0, 16), 20);
	EXPECT_FLOAT_EQ(Gear::GetEquipAttribChangeover(2, 8, 16), 20);
	EXPECT_FLOAT_EQ(Gear::GetAllEquipScoring(),
	                Gear::GetEquipScoring(*Gear::Worn(0)) + Gear::GetEquipScoring(*Gear::Worn(1)));
}

TEST_F(PiecesTest, ShowScoresInShort) {
	// K starts at 1000 and W, the ten thousands, at 10000. Two digits follow the point up to 100W,
	// one from there and none at 1000W. The first case carries float noise that must not be shown.
	const std::pair<float, const char *> cases[] = {{72.60001f, "72.6"}, {999, "999"},        {1000, "1.00K"},
	                                                {1234, "1.23K"},     {10000, "1.00W"},    {56789, "5.68W"},
	                                                {1000000, "100.0W"}, {2345678, "234.6W"}, {10000000, "1000W"}};
	for (auto [score, text] : cases) EXPECT_EQ(Gear::GetScoringDesc(score), text);
}

TEST_F(PiecesTest, ActivateBondsWithTheStarsOfTheirElements) {
	// Bond 3 asks for no elements and is therefore active, yet its -4 takes nothing off: the
	// results below are 0 and 5, not -4 and 1.
	OnlyRows bonds{CSV::forever_equipment_fetters_def::ms_table, R"([
		{"id": 1, "fetters_equips_elements": [1], "fetters_elements_num": [3], "fetters_effect_type": 12, "fetters_effect_para3": 5},
		{"id": 2, "fetters_equips_elements": [1, 2], "fetters_elements_num": [1, 1], "fetters_effect_type": 12, "fetters_effect_para3": 20},
		{"id": 3, "fetters_effect_type": 12, "fetters_effect_para3": -4}])"};
	Wear(1, 2, 0);
	EXPECT_FALSE(Gear::BondIsActivate(1));
	EXPECT_EQ(Gear::ForeverEquipBondAdd(12, 1, 0, 0), 0);
	// Elements are counted in stars across the worn pieces: two from piece 1 and one from piece 3
	// reach the three of bond 1.
	Wear(3, 1, 4);
	EXPECT_EQ(Gear::GetAllEquipElementNum(1), 3);
	EXPECT_EQ(Gear::ForeverEquipBondAdd(12, 1, 0, 0), 5);
	EXPECT_EQ(Gear::ForeverEquipBondAdd(12, 1, 0, 1), 0);
	EXPECT_TRUE(Gear::BondIsActivate(3));
	EXPECT_EQ(Gear::GetEquipBondAdd(2, 12, 1, 0, 0), 20) << "although it is not active";
	EXPECT_EQ(Gear::GetEquipBondAdd(9, 12, 1, 0, 0), 0);
}

TEST_F(PiecesTest, OfAKindAreWornOnce) {
	Have(1, 0, 3);
	Gear::Wear(*Bag()[0], 2);
	EXPECT_THAT(Held(), ElementsAre("1×2 0 0 0"));
	// The new piece goes to place 0 and still pushes its kind off place 2. The old one rejoins its
	// stack, because star, level and grade are equal.
	Wear(1, 4, 0, 9);
	EXPECT_EQ(Gear::Worn(2), nullptr);
	EXPECT_EQ(Gear::GetSameIDEquipRaic(1), 0);
	EXPECT_THAT(Held(), ElementsAre("1×3 0 0 0"));
	// Star and level differ from the stack in the bag, so this piece gets one of its own.
	Gear::TakeOff(0);
	EXPECT_THAT(Held(), ElementsAre("1×3 0 0 0", "1×1 4 9 0"));
	Gear::DeleteForeverEquip(Bag()[0], 2);
	Gear::DeleteForeverEquip(Bag()[1], 1);
	EXPECT_THAT(Held(), ElementsAre("1×1 0 0 0"));
}

TEST_F(PiecesTest, OfADamagedSaveAreNoBetterThanOthers) {
	ForeverEquipInfo piece;
	// Growth is brought into range while it is read: 99 stars become 5, the largest int becomes
	// level 50 and -2 becomes grade 0. The count stays as it was.
	ReadSaved(piece, *Json::Parse(R"({"ID": 1, "Num": 3, "AddStar": 99, "Lv": 2147483647, "Advance": -2})"));
	EXPECT_EQ(std::tuple(piece.Num, piece.AddStar, piece.Lv, piece.Advance), std::tuple(3, 5, 50, 0));
}

TEST_F(PiecesTest, GrowOutOfTheirStackForWhatTheyTake) {
	auto stack = Have(1, 1, 3);
	Give(10133, 1);
	// One of the three leaves the stack to be raised, so Grow returns another piece than the one
	// it was given.
	auto raised = PieceGrowth::Grow(stack, {}, {});
	EXPECT_THAT(Held(), ElementsAre("1×2 1 0 0", "1×1 1 1 0"));
	EXPECT_EQ(PieceGrowth::Grow(raised, {}, {}), nullptr) << "it takes two stones now";
	EXPECT_THAT(Held(), ElementsAre("1×2 1 0 0", "1×1 1 1 0"));
}

TEST_F(PiecesTest, AreOfferedWithThoseThatAreMissedLeastFirst) {
	auto piece = Wear(1, 4, 0, 10);
	// Added out of order on purpose. Stars decide first and levels among equals, so the piece that
	// costs the player least to give up leads the list.
	Have(3, 4, 1, 2), Have(2, 1, 1, 8), Have(2, 1, 1, 5);
	std::vector<std::pair<int, int>> starsAndLevels;
	for (auto &[stack, count] : PieceGrowth::Offered(*piece, PieceGrowth::AnyID, {}))
		starsAndLevels.emplace_back(stack->AddStar, stack->Lv);
	EXPECT_THAT(starsAndLevels, ElementsAre(std::pair(1, 5), std::pair(1, 8), std::pair(4, 2)));
}

TEST_F(PiecesTest, TakeOthersForAGradeButNeverThemselves) {
	auto piece = Wear(1, 1, 0, 10);
	ASSERT_EQ(PieceGrowth::GetEventType(*piece), PieceGrowth::装备升阶);
	Give(10152, 9);
	Have(1, 0);
	// The chosen copy is passed on to the second choice, so that it cannot fill both demands. With
	// one copy in the bag the second demand stays open and Grow refuses.
	auto same = PieceGrowth::Choose(*piece, PieceGrowth::SameID, {});
	EXPECT_EQ(PieceGrowth::Grow(piece, same, PieceGrowth::Choose(*piece, PieceGrowth::AnyID, same)), nullptr);
	Have(3, 2);
	Have(2, 1, 1, 0, 1);
	EXPECT_THAT(PieceGrowth::Offered(*piece, PieceGrowth::AnyID, same), IsEmpty()) << "more stars, another grade";
	Have(2, 1);
	auto any = PieceGrowth::Choose(*piece, PieceGrowth::AnyID, same);
	// A new stack stands last, so this removes the very piece that `any` still points to. Grow has
	// to look into the bag again before it takes anything.
	Bag().pop_back();
	EXPECT_EQ(PieceGrowth::Grow(piece, same, any), nullptr) << "what was chosen is gone";
	any = {{Have(2, 1), 1}};
	// A worn piece is raised where it is, so the same pointer comes back, with its level kept. One
	// copy, one other piece and five of the nine materials are gone.
	EXPECT_EQ(PieceGrowth::Grow(piece, same, any), piece);
	EXPECT_THAT(std::tuple(piece->Advance, piece->Lv), std::tuple(1, 10));
	EXPECT_THAT(Held(), ElementsAre("3×1 2 0 0", "2×1 1 0 1"));
	EXPECT_EQ(BackpackModule::GetPropNum(1, 10152), 4);
	EXPECT_EQ(PieceGrowth::GetEventType(*piece), PieceGrowth::无) << "the next grade waits for a star";
}

TEST_F(PiecesTest, AreUsedUpOnlyAfterAQuestionWithWhatWasSpentOnThem) {
	auto piece = Wear(1, 1, 0, 10);
	Give(10152, 5);
	// Both are copies of piece 1: one serves as the same kind, the other as the piece of any kind.
	Have(1, 1, 1, 7), Have(1, 0);
	Open<ForeverEquipLvUpPanel>()->Init(piece);
	PlayHand hand;
	// Do gives false for a step that worked. The tap may bring up the question but must not raise
	// the grade yet.
	EXPECT_FALSE(hand.Do("tap ForeverEquipLvUpPanel/TrueBtn"));
	EXPECT_EQ(piece->Advance, 0);
	EXPECT_FALSE(hand.Do("see SmallHintPanel/Desc 0阶0级"));
	EXPECT_FALSE(hand.Do("see SmallHintPanel/Desc 0阶7级"));
	EXPECT_FALSE(hand.Do("tap SmallHintPanel/True"));
	EXPECT_EQ(piece->Advance, 1);
	EXPECT_THAT(Held(), IsEmpty());
	// The stones spent on the level 7 copy are lost here, unlike with Reduce.
	EXPECT_EQ(BackpackModule::GetPropNum(1, 10133), 0);
}

TEST_F(PiecesTest, GetAStarForCopiesWithAsMany) {
	auto stack = Have(1, 1, 3);
	EXPECT_TRUE(PieceGrowth::AddStar(stack));
	EXPECT_THAT(Held(), ElementsAre("1×1 2 0 0"));
	auto worn = Wear(1, 3, 0);
	Have(1, 3, 1, 4);
	EXPECT_EQ(PieceGrowth::AddStar(worn), nullptr);
	// Copies at levels 4, 7 and 7 now lie ready. The least grown go first, so the 4 and one 7 are
	// taken.
	Have(1, 3, 2, 7);
	EXPECT_EQ(PieceGrowth::AddStar(worn), worn);
	EXPECT_EQ(worn->AddStar, 4);
	EXPECT_THAT(Held(), ElementsAre("1×1 2 0 0", "1×1 3 7 0"));
}

TEST_F(PiecesTest, OfADoubleTapOnlyTheFirstAddsAStar) {
	auto worn = Wear(1, 1, 0);
	// Enough copies for two rises, from one star and from two, so a shortage cannot be what stops
	// the second tap.
	Have(1, 1, 2), Have(1, 2, 2);
	Open<ForeverEquipAddStarPanel>()->Init(worn);
	game.Pass(0.5);
	for (int i = 0; i < 2; i++) {
		Input::Press(Canvas::ToScreen(Canvas::Node()->At("ForeverEquipAddStarPanel/TrueBtn")->WorldPos()));
		game.Pass(0.05);
		Input::Release();
		game.Pass(0.1);
	}
	EXPECT_EQ(worn->AddStar, 2) << "what the next one takes has not been seen yet";
}

TEST_F(PiecesTest, AStarBringsWhatItsScreenPromises) {
	auto worn = Wear(1, 1, 0, 7);
	auto *panel = &*Open<ForeverEquipAddStarPanel>();
	panel->Init(worn);
	auto value = [&](const char *side) {
		return panel->node->At(Format("Attrib/{0}/List", side))->Children()[0]->Find<Text>("")->text;
	};
	// Read before the star is added. The rules then work out the raised piece anew, and both texts
	// have to agree.
	auto promised = value("Next");
	EXPECT_EQ(value("Now"), " + " + AsText(Gear::GetEquipAttrib(*worn, 1)));
	worn->AddStar++;
	EXPECT_EQ(promised, " + " + AsText(Gear::GetEquipAttrib(*worn, 1)));
}

TEST_F(PiecesTest, ThatHaveGrownGoForAStarOnlyAfterAQuestion) {
	auto worn = Wear(1, 1, 0);
	Have(1, 1, 3), Have(1, 1, 1, 7);
	Open<ForeverEquipAddStarPanel>()->Init(worn);
	PlayHand hand;
	EXPECT_FALSE(hand.Do("tap ForeverEquipAddStarPanel/TrueBtn"));
	EXPECT_EQ(worn->AddStar, 2) << "two plain copies were enough";
	// Set back by hand to buy the same star again. One plain copy is left, so the level 7 one has
	// to go too, and that brings up the question.
	worn->AddStar = 1;
	EXPECT_FALSE(hand.Do("tap ForeverEquipAddStarPanel/TrueBtn"));
	EXPECT_EQ(worn->AddStar, 1);
	EXPECT_FALSE(hand.Do("see SmallHintPanel/Desc 0阶7级"));
	EXPECT_FALSE(hand.Do("tap SmallHintPanel/True"));
	EXPECT_EQ(worn->AddStar, 2);
	EXPECT_THAT(Held(), IsEmpty());
}

TEST_F(PiecesTest, GiveTheirMaterialsBackAndKeepTheirStars) {
	Have(1, 2, 3, 3, 1);
	// These are descriptions, not the pieces in the bag: Reduce finds the stack by id, grade,
	// level and star, and drops an entry that matches none.
	Records<ForeverEquipInfo> chosen = {Gear::CreatForeverEquip(1, 1, 3, 2), Gear::CreatForeverEquip(1, 0, 5, 2)};
	chosen[0]->Num = 2;
	Gear::Reduce(chosen);
	EXPECT_EQ(chosen.size(), 1u) << "the other is not there";
	EXPECT_EQ(BackpackModule::GetPropNum(1, 10133), 2 * (1 + 2 + 3));
	EXPECT_EQ(BackpackModule::GetPropNum(1, 10152), 2 * 5);
	EXPECT_THAT(Held(), ElementsAre("1×1 2 3 1", "1×2 2 0 0"));
}

TEST_F(PiecesTest, BecomeOthersWithFewerStars) {
	// Row 13 is not in the lottery and row 14 starts at level 5. Were either drawn, piece 3 would
	// come too often or a fourth stack would appear.
	OnlyRows drops{CSV::forever_equipment_drop_def::ms_table, R"([
		{"id": 10, "name_id": 1, "is_lottery": 1}, {"id": 11, "name_id": 2, "initial_star": 1, "is_lottery": 1},
		{"id": 12, "name_id": 3, "initial_star": 1, "is_lottery": 1}, {"id": 13, "name_id": 3, "initial_star": 1},
		{"id": 14, "name_id": 3, "initial_star": 1, "initial_lv": 5, "is_lottery": 1}])"};
	Have(1, 2, 400);
	Have(1, 1, 9);
	Records<ForeverEquipInfo> chosen = {Gear::CreatForeverEquip(1, 0, 0, 2), Gear::CreatForeverEquip(1, 0, 0, 1)};
	chosen[0]->Num = 400, chosen[1]->Num = 9;
	Gear::Recast(chosen);
	int none = Gear::GetForevementEquip(1, 0, 0, 0)->Num, one = Gear::GetForevementEquip(2, 0, 0, 1)->Num,
	    other = Gear::GetForevementEquip(3, 0, 0, 1)->Num;
	EXPECT_EQ(none + one + other, 400) << "one of each with two stars, nothing of those with one";
	EXPECT_EQ(Bag().size(), 3u);
	// Four in seven come without stars, about 228 of 400, and the rest split evenly, about 86
	// each. The margin of 50 is some five standard deviations here and nearly four in the next
	// check.
	EXPECT_NEAR(none, 400 * 4 / 7, 50);
	EXPECT_NEAR(one, other, 50);
}

TEST_F(PiecesTest, AreListedByWhatThePlayerAsksFor) {
	Have(1, 1, 1, 5);
	Have(2, 1, 1, 8, 1);
	Have(1, 3);
	auto keys = [](ForeverEquipListPanel::Sorting sorting) {
		std::vector<std::string> groups;
		for (auto &group : ForeverEquipListPanel::Groups(sorting)) {
			std::string text = AsText(group.key) + ":";
			for (auto &piece : group.pieces) text += AsText(piece->ID);
			groups.push_back(text);
		}
		return groups;
	};
	EXPECT_THAT(keys(ForeverEquipListPanel::ByQuality), ElementsAre("3:1", "1:21"));
	EXPECT_THAT(keys(ForeverEquipListPanel::ByGrade), ElementsAre("1:2", "0:11"));
	// The first digit counts the elements, then each has a digit of its own: 1 in the ten
	// thousands, 2 in the thousands, 3 in the hundreds. Elements 1 and 3 give 2000000 + 10000 +
	// 300, from which GetTitleName reads the names back.
	EXPECT_THAT(keys(ForeverEquipListPanel::ByElements), ElementsAre("2010300:11", "1002000:2"));
	EXPECT_EQ(ForeverEquipListPanel::GetTitleName(ForeverEquipListPanel::ByElements, 2010300),
	          Gear::GetElementName(1) + "、" + Gear::GetElementName(3));
}

TEST_F(PiecesTest, WhoWearsHisOnlyPieceHasDoneItsTask) {
	constexpr int PutOnAPiece = 705002;
	auto task = std::make_shared<MainTaskInfo>();
	task->Init(PutOnAPiece);
	task->TaskState = MainTaskInfo::Runs;
	task->TipsState = MainTaskInfo::Open;
	GameInfoData::Me->SideTaskDic["705001"] = task;
	// The piece moves from the bag to its place, so the bag is empty when the task is looked at.
	Wear(1, 0, 0);
	EXPECT_EQ(task->TaskState, MainTaskInfo::Done);
}

} // namespace

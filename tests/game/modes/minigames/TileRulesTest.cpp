/*
 * Tests the rules of the tile game on its board alone, without a panel. Most tests lay a few cards
 * by hand and take them by their number; the others deal whole levels from changed or real tables.
 * A move always has the same order: the card goes into the slot, completed sets are removed, and
 * then it is worked out anew which cards lie free. At the end random play checks that no card gets
 * lost, and a plain player measures how hard the levels are.
 */
#include "game/modes/minigames/triple/TileDealing.h"
#include "game/save/GameInfoData.h"
#include "tables/remove_card_def.h"
#include "tables/remove_frame_def.h"
#include "tables/remove_stack_def.h"
#include "tests/Game.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/modes/minigames/TilePlayer.h"

#include <gmock/gmock.h>

using namespace ThreeConsumerGames;
using testing::ElementsAre;

namespace {

// The numbers run on from 9001 and must match the ids in the rows of the fixture below.
enum Faces { A = 9001, B, C, Setter, Filler, Hidden };

/// Cards of one's own choice instead of a dealt level.
class TileRules : public testing::Test {
protected:
	// Members are made in this order: the program first, then the changed faces, then the board
	// that uses them. They go in the reverse order, so the board never outlives its tables.
	Game program;
	ChangedRows faces{CSV::remove_card_def::ms_table, R"([
		{"id": 9001, "card_type": 2, "special_num": 3}, {"id": 9002, "card_type": 2, "special_num": 3},
		{"id": 9003, "card_type": 2, "special_num": 3},
		{"id": 9004, "card_type": 3, "special_num": 3, "effect": 1002, "effect_para1": 2},
		{"id": 9005, "card_type": 3, "special_num": 3, "effect": 1004}, {"id": 9006, "card_type": 4, "effect": 1}])"};
	ThreeConsumerBase game{101};

	/// Side by side, all free.
	void Lay(std::initializer_list<int> cards) {
		for (int face : cards) {
			auto card = std::make_shared<ThreeConsumerCard>();
			// Numbers count from 0 in the order laid, so a test can take a card by its index in
			// the list. A distance of 100 keeps the cards from covering each other.
			card->ID = int(game.PileOfCards.All().size());
			card->CardID = face;
			card->Position_X = float(card->ID) * 100;
			game.PileOfCards[1].push_back(card);
		}
	}
	void Take(int ID) {
		Card card = game.PileOfCards.GetCardByID(ID);
		game.PutInSlot(card);
		game.Expunged(card->CardID, [](int) {});
		game.CheckCardIsLook();
	}
	std::vector<int> Slot() const {
		std::vector<int> held;
		for (auto &card : game.CardSlots) held.push_back(card->CardID);
		return held;
	}
	std::vector<int> SlotIDs() const {
		std::vector<int> held;
		for (auto &card : game.CardSlots) held.push_back(card->ID);
		return held;
	}
};

TEST_F(TileRules, EqualCardsStandTogetherAndThreeVanish) {
	Lay({A, B, A, A, C});
	for (int i : {0, 1, 2}) Take(i);
	// An equal card is put in front of its fellows: card 2 goes before card 0, and the B moves
	// along.
	EXPECT_THAT(SlotIDs(), ElementsAre(2, 0, 1));
	Take(3);
	EXPECT_THAT(Slot(), ElementsAre(B));
	// Counts completed sets, not cards.
	EXPECT_EQ(game.GetExpungedNum(A), 1);
	EXPECT_FALSE(game.IsWin());
}

TEST_F(TileRules, CoversHoldUntilTheLastCardOverItIsGone) {
	auto at = [&](int layer, int ID, float x, float y) {
		auto card = std::make_shared<ThreeConsumerCard>();
		card->Layers = layer, card->ID = ID, card->Position_X = x, card->Position_Y = y, card->CardID = A;
		game.PileOfCards[layer].push_back(card);
		return card;
	};
	// Cards up to 58 apart in both directions overlap, and at 59 they no longer do. So the upper
	// card covers all three, the one at {58, 0} also covers the one at {0, 0}, and the one at {0,
	// 59} covers neither.
	Card over = at(4, 1, 30, 58), low = at(3, 5, 0, 0), beside = at(3, 9, 58, 0), apart = at(3, 10, 0, 59);
	game.PileOfCards.FindTopCard();
	EXPECT_FALSE(low->IsCanLook);
	EXPECT_TRUE(over->IsCanLook && !apart->IsCanLook) << "the higher layer lies over both";
	over->IsUse = true;
	game.CheckCardIsLook();
	EXPECT_TRUE(beside->IsCanLook && apart->IsCanLook);
	EXPECT_FALSE(low->IsCanLook) << "of one layer the later card lies over the earlier one, 58 apart";
	// A card moved out beside the slot has left the board just as a taken one has, so it covers
	// nothing any more.
	beside->IsOut = true;
	game.CheckCardIsLook();
	EXPECT_TRUE(low->IsCanLook);
}

TEST_F(TileRules, ToolsMoveCardsOutTakeThemBackAndCompleteThem) {
	Lay({A, B, C, A, B, C, A, B, C, A, A, A});
	EXPECT_FALSE(game.IsCanUsePropBtn(ThreeConsumerBase::MoveOut) || game.IsCanUsePropBtn(ThreeConsumerBase::TakeBack));
	for (int i : {0, 1, 2, 4}) Take(i);
	// The slot holds A, B, B, C at this point, and the first three go out into the row.
	game.MoveSlotCard(3);
	EXPECT_THAT(Slot(), ElementsAre(C));
	EXPECT_EQ(game.MoveOutCard.size(), 3u);
	Take(0); // from the row
	game.Withdraw();
	EXPECT_TRUE(game.MoveOutCard[0]->IsOut && !game.MoveOutCard[0]->IsUse) << "it goes back to the row";
	// Only the C is left to move, though three are asked for. The row is three wide, so this
	// fourth card is stacked on the first place.
	game.MoveSlotCard(3);
	game.CheckCardIsLook();
	EXPECT_FALSE(game.MoveOutCard[0]->IsCanLook) << "the fourth lies over the first";

	Take(3);
	game.UseFilling(0);
	EXPECT_THAT(Slot(), ElementsAre()) << "two more from anywhere";
	Take(5);
	game.Shuffle();
	game.Withdraw();
	EXPECT_EQ(Slot().size(), 1u) << "a shuffle ends what can be taken back";
}

TEST_F(TileRules, PropCardsActWhenTheyCan) {
	Lay({A, Filler, Filler, Filler, A, A, Setter, Setter, Setter, B, B, B});
	for (int i : {1, 2, 3}) Take(i);
	EXPECT_EQ(Slot().size(), 3u) << "there is nothing to complete";
	Take(0);
	EXPECT_THAT(Slot(), ElementsAre()) << "the first card that can be completed sets them off";
	// The B is alone in the slot when the third setter comes. The setters vanish and move it out,
	// although their effect could take two.
	Take(9);
	for (int i : {6, 7, 8}) Take(i);
	EXPECT_EQ(game.MoveOutCard.size(), 1u);
	EXPECT_FALSE(game.IsWin()) << "a card beside the slot is still to be taken";
	for (int i : {9, 10, 11}) Take(i);
	EXPECT_TRUE(game.IsWin());
}

TEST_F(TileRules, AFullSlotLosesUnlessItHasAnotherPlace) {
	ChangedRows more(CSV::remove_card_def::ms_table, R"([{"id": 9011, "card_type": 2, "special_num": 3}])");
	Lay({A, A, B, B, C, C, 9011, A});
	// Seven cards with no three alike fill the slot. The added place lets an eighth in, and as it
	// is the third A, 8 - 3 = 5 remain.
	for (int i = 0; i < 7; i++) Take(i);
	EXPECT_TRUE(game.IsFail());
	game.AddBox();
	EXPECT_FALSE(game.IsFail());
	Take(7);
	EXPECT_EQ(Slot().size(), 5u);
}

TEST_F(TileRules, ABoardIsSettledAtOnce) {
	Lay({A, A, A, B, B, C, A, A});
	// Turning the C into a B makes three of them. Of the five A, one set counts and two remain,
	// which does not stand in the way of winning.
	game.ExchangCard(C, B);
	for (int i : {6, 7}) Take(i);
	game.PassElimimate();
	EXPECT_EQ(game.GetExpungedNum(A), 1) << "the slot's two count, and two are left over";
	EXPECT_EQ(game.GetExpungedNum(B), 1);
	EXPECT_TRUE(game.IsWin());
}

TEST_F(TileRules, MoreCardsThanPlacesAreLeftOut) {
	ChangedRows frame(CSV::remove_frame_def::ms_table,
	                  R"([{"id": 9001, "layer": [1, 1, 2], "x": [0, 100, 0], "y": [0, 0, 0]}])");
	// Five cards are listed for a frame of three places, so there is room for one set of setters
	// and none for the fourth or for the hidden card.
	ChangedRows level(CSV::remove_stack_def::ms_table, R"([{"id": 9001, "remove_frame": 9001, "normal_suit": 1,
		"normal_card_type": 2, "card_type": [3, 3, 3, 3, 4], "card_id": [9004, 9004, 9004, 9004, 9006],
		"card_layer": [1, 1, 1, 2, 2], "x": [0, 100, 100, 0, 0], "y": [0, 0, 0, 0, 0], "is_set": [0, 0, 0, 0, 0]}])");
	ThreeConsumerBase crowded(9001);
	crowded.CreateLevel();
	EXPECT_THAT(crowded.AllCardIDs, ElementsAre(Setter));
}

TEST_F(TileRules, AFixedPlaceDrawsFromTheCardsOfItsKind) {
	ChangedRows frame(CSV::remove_frame_def::ms_table,
	                  R"([{"id": 9900, "layer": [1, 1, 1, 1], "x": [0, 100, 200, 300], "y": [0, 0, 0, 0]}])");
	// A card id of 0 on a set place means that one is drawn from the list of its kind. Each of the
	// four lists holds just one face, so the outcome is certain whatever is drawn.
	ChangedRows level(CSV::remove_stack_def::ms_table, R"([{"id": 9900, "remove_frame": 9900, "normal_suit": 1,
		"normal_card_type": 1, "card_type": [5, 6, 4, 3], "card_id": [0, 0, 0, 0],
		"card_layer": [1, 1, 1, 1], "x": [0, 100, 200, 300], "y": [0, 0, 0, 0], "is_set": [1, 1, 1, 1],
		"topo_card_id": [9001], "drop_card_id": [9001], "specail_card_id": [9001], "item_card_id": [9001]}])");
	for (auto &card : TileDealing(*CSV::remove_stack_def::Get(9900)).Deal().All()) EXPECT_EQ(card->CardID, A);
}

/// Whatever happens, each card is in one place, and what is left of a face can be completed.
TEST_F(TileRules, RandomTapsAndToolsNeverLoseACard) {
	for (int deal = 0; deal < 300; deal++) {
		Random::Seed(deal);
		// Thirty levels, 101 to 130, get ten deals each. The seed is the deal's number, so a
		// failure can be played again.
		ThreeConsumerBase board(101 + deal % 30);
		board.CreateLevel();
		for (int move = 0; move < 60 && !board.IsWin() && !board.IsFail(); move++) {
			Cards open;
			for (auto &card : board.PileOfCards.All())
				if (card->IsCanLook && !card->IsUse) open.push_back(card);
			ASSERT_FALSE(open.empty());
			// One move in five draws a tool. Filling needs a card in the slot; without one the
			// draw falls through to taking a card, by plan or at random.
			if (int tool = Random::Range(0, 20); tool == 1)
				board.Shuffle();
			else if (tool == 2)
				board.MoveSlotCard(3);
			else if (tool == 3)
				board.Withdraw();
			else if (tool == 4 && !board.CardSlots.empty())
				board.UseFilling(0);
			else {
				Card card = Random::Range(0, 2) ? ChooseCard(board) : open[Random::Range(0, int(open.size()))];
				board.PutInSlot(card);
				board.Expunged(card->CardID, [](int) {});
			}
			board.CheckCardIsLook();

			// A used card that is not in the slot is gone for good. All others must still make up
			// full sets, so each normal face is left in a multiple of three.
			OrderedMap<int, int> left;
			for (auto &card : board.PileOfCards.All()) {
				bool isInSlot = std::ranges::count(board.CardSlots, card) == 1;
				ASSERT_LE(std::ranges::count(board.MoveOutCard, card), 1);
				ASSERT_TRUE(!isInSlot || card->IsUse);
				if (isInSlot || !card->IsUse) left[card->CardID]++;
			}
			for (auto [face, count] : left)
				if (CSV::remove_card_def::Get(face)->card_type() == CardType::Normal)
					ASSERT_EQ(count % 3, 0) << "face " << face << ", deal " << deal << ", move " << move;
		}
	}
}

/// The first levels are for everybody; the last ones ask for thought, or for tools.
TEST_F(TileRules, APlainPlayerWinsTheLevelsAsOftenAsHeShould) {
	constexpr int Deals = 60;
	for (auto &level : CSV::remove_stack_def::ms_table) {
		int won = 0;
		for (int deal = 0; deal < Deals; deal++) won += PlayPlainly(level.id());
		// Of 60 deals, the levels up to 103 must be won at least 51 times and the later ones at
		// least 4 times.
		double part = double(won) / Deals, least = level.id() <= 103 ? 0.85 : 0.06;
		EXPECT_GE(part, least) << level.id();
		RecordProperty("level " + AsText(level.id()), Fixed(part, 2));
	}
}

} // namespace

/*
 * Checks the tables behind the riddles and the elements of the world without playing them. The
 * largest check lets a Walker go through the scenes, repeating events, recipes and elements until
 * nothing new can be had, and then compares when each element appeared with when it could first be
 * used. The other tests look at single tables: texts on buttons, chains that end and have their
 * stories, answers that are on offer and unambiguous, and pipe pictures that differ when turned.
 * UnitsOf lists the steps of a riddle chain for both the walk and the chain check.
 */
#include "engine/draw/Pictures.h"
#include "game/app/Util.h"
#include "game/app/text/DescFormat.h"
#include "game/items/PropModule.h"
#include "game/items/costs/Costs.h"
#include "game/modes/volcanic_island/VolcanicIsland.h"
#include "game/world/elements/MapElementModule.h"
#include "game/world/riddles/PuzzleAniamtionPlay.h"
#include "game/world/riddles/RiddleChain.h"
#include "game/world/scenes/widgets/WidgetIds.h"
#include "tables/click_part_def.h"
#include "tables/device_make.h"
#include "tables/drop_def.h"
#include "tables/hydropower_piece_def.h"
#include "tables/instance_event_def.h"
#include "tables/monster_grow.h"
#include "tables/part_respond_event_def.h"
#include "tables/part_respond_exchange_special.h"
#include "tables/password_input_mods.h"
#include "tables/pet_evolve.h"
#include "tables/plot_def.h"
#include "tables/puzzle_action.h"
#include "tables/puzzle_colour_in.h"
#include "tables/puzzle_proof_block.h"
#include "tables/puzzle_rune_drag.h"
#include "tables/puzzle_table_drag.h"
#include "tables/pyramid_def.h"
#include "tables/repair_the_pyramid.h"
#include "tables/riddle_module_def.h"
#include "tables/riddle_unit_def.h"
#include "tests/Game.h"

#include <gmock/gmock.h>
#include <map>
#include <set>

using namespace CSV;
using testing::IsEmpty;

namespace {

constexpr int FirstScene = 1001, LastScene = 1010, Gold = 201, Riddle = 106, Lock = 21, Computer = 22, Notice = 19;

// The cap of 50 stops a chain that runs in a circle. Its last unit then still names a next one,
// which is how EveryChainEndsAndHasItsStories notices it.
std::vector<const riddle_unit_def *> UnitsOf(int chain) {
	std::vector<const riddle_unit_def *> units;
	for (int id = riddle_module_def::Get(chain)->start_unit(); id != 0 && units.size() < 50;
	     id = units.back()->next_unit())
		units.push_back(riddle_unit_def::Get(id));
	return units;
}

/// A player who goes through the scenes in their order, and does in each of them whatever the rows allow.
class Walker {
public:
	std::set<int> done, won;            ///< elements, events
	// An element that appears while 1003 is the furthest scene but can first be used at 1005 has
	// 1003 here and 1005 there.
	std::map<int, int> shownAt, doneAt; ///< by element, the furthest scene that was open then

	void Walk() {
		// The extra round, with furthest at 1011, opens no new scene. It is there for conditions
		// that ask for scene 1010 to be passed, which need furthest to be greater than 1010.
		for (furthest = FirstScene; furthest <= LastScene + 1; furthest++) {
			scenes.insert(furthest <= LastScene ? furthest : FirstScene);
			// The largest size_t can't equal a real count, so each scene gets at least one round.
			// The sets only grow and the tables are finite, so the loop ends; because it repeats
			// until nothing changes, the order of the three kinds inside a round doesn't affect
			// the result.
			for (size_t before = ~size_t(0); before != Progress();) {
				before = Progress();
				for (const instance_event_def &event : instance_event_def::ms_table) Try(event);
				for (const device_make &recipe : device_make::ms_table) Try(recipe);
				for (const part_respond_event_def &element : part_respond_event_def::ms_table) Try(element);
			}
		}
	}

	/// What can be sold or eaten counts only when its source renews.
	bool Has(const Costs &items) const {
		// Amounts are not looked at, and nothing is ever used up: one find of an item serves every
		// later need of it. A type of zero or less means nothing is needed, gold is always at
		// hand, and an empty list is always met.
		return std::ranges::all_of(items, [&](const Cost &item) {
			// A find from a source that doesn't renew counts only if it is a riddle item with no
			// selling price, since the player could have parted with anything else.
			bool keeps = item.type == Riddle && PropModule::GetPropSellValue(item.type, item.id) == 0;
			return item.type <= 0 || item.type == Gold || renewing.contains({item.type, item.id}) ||
			       (keeps && once.contains({item.type, item.id}));
		});
	}

private:
	int furthest = 0;
	std::set<int> scenes, procedures;
	std::set<std::pair<int, int>> renewing, once;

	// Procedures are left out of the sum without harm: they are added only in a Use that succeeds,
	// and that also adds to done. A set filled in some other way would have to be counted here, or
	// the walk could stop too soon.
	size_t Progress() const { return done.size() + won.size() + scenes.size() + renewing.size() + once.size(); }

	void Gain(Ints types, Ints ids, bool renews) {
		for (int i = 0; i < types.size(); i++) (renews ? renewing : once).insert({types[i], ids[i]});
	}
	/// Of a single roll only what is certain counts.
	void Roll(int dropID, bool renews) {
		// An id without a row gives null, and the loop condition then skips the roll entirely.
		auto *drop = drop_def::Find(dropID);
		for (int i = 0; drop && i < drop->item_type().size(); i++) {
			// A range from 0 to 10000 is certain and one from 0 to 5000 is not, nor is an entry
			// that may give zero pieces. A renewing source skips this test, as it can be rolled
			// until the item comes.
			bool isCertain = drop->min_item_num()[i] > 0 && drop->max_rand_pos()[i] - drop->min_rand_pos()[i] >= 10000;
			if (renews || isCertain) (renews ? renewing : once).insert({drop->item_type()[i], drop->item_id()[i]});
		}
	}

	/// Conditions of time, weather and tasks come true by themselves.
	template<class Row> bool IsShown(const Row &row) const {
		enum : int { ScenePassed = 9, EventWon = 10, Never = 14, ElementUsed = 24, Procedure = 32 };
		for (int i = 0; i < row.disp_condition().size(); i++) {
			int kind = row.disp_condition()[i], id = row.disp_condition_para1()[i];
			bool isWanted = row.disp_condition_para2()[i] == 1;
			// Scene 1003 counts as passed once furthest is 1004. The wanted flag matters only for
			// scenes and events: a condition that one has not happened yet is taken as met. Used
			// elements and procedures are required whatever the flag says, and kinds not listed
			// here don't hold a row back.
			if (kind == Never || (kind == ScenePassed && isWanted && id >= furthest) ||
			    (kind == EventWon && isWanted && !won.contains(id)) || (kind == ElementUsed && !done.contains(id)) ||
			    (kind == Procedure && !procedures.contains(id)))
				return false;
		}
		return scenes.contains(row.instance_id());
	}

	void Try(const instance_event_def &event) {
		if (event.event_happen_type() != 2 || !IsShown(event)) return;
		won.insert(event.id());
		// A monster that can breed comes back, so everything it may drop counts as renewing; from
		// others only the certain drops do.
		Roll(event.drop_id(), monster_grow::Get(event.event_target())->breed_probability() > 0);
	}

	void Try(const device_make &recipe) {
		// Recipes are tied to no scene, and what they make always renews once their materials can
		// be had.
		if (Has(Costs::Of(recipe.request_material_type(), recipe.request_material_id(), recipe.request_material_num())))
			Gain(recipe.target_type(), recipe.target_id(), true);
	}

	void Try(const part_respond_event_def &element) {
		if (done.contains(element.id()) || !IsShown(element)) return;
		// emplace leaves an existing entry alone, so later rounds don't overwrite the first
		// sighting.
		shownAt.emplace(element.id(), furthest);
		// The tool is checked before Use, because Use already hands out gains. An element that
		// fails here is tried again in the next round.
		if (!Has({{element.open_auxiliary_type(), element.open_auxiliary_id(), 1}}) || !Use(element)) return;
		done.insert(element.id());
		doneAt[element.id()] = furthest;
	}

	// Applies what the element gives and returns false if something it asks for is still out of
	// reach. Types without a case need nothing further and count as used.
	bool Use(const part_respond_event_def &element) {
		int para = Truncate(element.type_para1());
		switch (element.type()) {
		case WidgetType::Reward:
		// A negative limit means the source renews without end; with any other limit it is treated
		// as a single roll.
		case WidgetType::Chest: Roll(para, element.renew_times_limit() < 0); break;
		case WidgetType::Passage: scenes.insert(para); break;
		case Notice: Roll(click_part_def::Get(para)->drop_id(), false); break;
		case Computer:
			// Conditions of the Procedure kind look for these numbers: computer 1 provides 3 and
			// 4, and lock 1 below provides 2.
			if (para == 1) procedures.insert({3, 4});
			break;
		case WidgetType::Exchange: {
			auto &offer = *part_respond_exchange_special::Get(para);
			if (!Has(Costs::Of(offer.need_auxiliary_type(), offer.need_auxiliary_id(), offer.need_auxiliary_num())))
				return false;
			renewing.insert({offer.reward_auxiliary_type(), offer.reward_auxiliary_id()});
			break;
		}
		case Lock: {
			auto &lock = *password_input_mods::Get(para);
			if (!Has(Costs::Of(lock.cost_type(), lock.cost_id(), lock.cost_num()))) return false;
			Gain(lock.drop_type(), lock.drop_id(), false);
			if (para == 1) procedures.insert(2);
			break;
		}
		case WidgetType::Puzzle:
			// The units are solved in order and the first that can't be solved ends the attempt,
			// so the chain's own drop is rolled only after the last one.
			if (!std::ranges::all_of(UnitsOf(para), [&](auto *unit) { return Solve(*unit); })) return false;
			Roll(Truncate(element.type_para2()), false);
		}
		return true;
	}

	// Collects what the unit asks for and leaves the verdict to Has. Kinds without a branch keep
	// an empty list and count as solvable.
	bool Solve(const riddle_unit_def &unit) {
		Costs needed;
		if (unit.puzzle_type() == PuzzleKind::Clean) {
			auto &dirt = *puzzle_action::Get(unit.puzzle_id());
			needed = {{dirt.need_item_type(), dirt.need_item_id(), 1}};
		} else if (unit.puzzle_type() == PuzzleKind::Drag) {
			auto &table = *puzzle_table_drag::Get(unit.puzzle_id());
			needed = Costs::Of(table.right_item_type(), table.right_item_id(), table.right_item_num());
		} else if (unit.puzzle_type() == PuzzleKind::BirdEvolution) {
			// All thirteen shards, 22 to 34, are needed together.
			for (int shard = 22; shard <= 34; shard++) needed.push_back({Riddle, shard, 1});
		} else if (unit.puzzle_type() == PuzzleKind::Pyramid) {
			for (int id : pyramid_def::Get(unit.puzzle_id())->repair_point_id()) {
				auto &point = *repair_the_pyramid::Get(id);
				// An unlock type of -1 means the point waits for no event; otherwise the event
				// named first must have been won.
				if (point.unlock_type()[0] != -1 && !won.contains(point.unlock_para1()[0])) return false;
				if (!Has(Costs::Of(point.repair_auxiliary_type(), point.repair_auxiliary_id(),
				                   point.repair_auxiliary_num())))
					return false;
				// Gained point by point, so a reward can pay for a later point. It is also kept
				// when a later point fails, and Progress then sees it and starts another round.
				Gain(point.reward_type(), point.reward_para1(), false);
			}
		}
		return Has(needed);
	}
};

TEST(RiddleTables, WhateverAnElementNeedsCanBeHadWhenItAppears) {
	// These say what they are waiting for: the slab in the hot ashes, shards from all over the island, and a seed.
	const std::set<int> Waiting = {400011, 100200, 714005};
	Game game;
	Walker walker;
	walker.Walk();
	for (const part_respond_event_def &element : part_respond_event_def::ms_table) {
		int id = element.id();
		// The volcanic island has a walker of its own.
		if (element.instance_type() != 0 || element.instance_id() < FirstScene ||
		    VolcanicIsland::VolcanicIsland::IsScene(element.instance_id()))
			continue;
		EXPECT_TRUE(walker.done.contains(id)) << id << " can never be used";
		// An element that was shown but never used has no entry in doneAt, which reads as 0 and so
		// fails here as well.
		if (!Waiting.contains(id)) EXPECT_EQ(walker.doneAt[id], walker.shownAt[id]) << id << " appears too early";
	}
	EXPECT_THAT(walker.won, testing::IsSupersetOf({20017, 20021, 20022}));
	for (const pet_evolve &row : pet_evolve::ms_table) {
		// Type 103 is neither gold nor a riddle item, so Has accepts it only from a source that
		// renews.
		EXPECT_TRUE(walker.Has({{103, row.belong_id(), 1}})) << row.id();
		EXPECT_TRUE(
		    walker.Has(Costs::Of(row.evolve_material_type(), row.evolve_material_id(), row.evolve_material_num())))
		    << row.id();
	}
}

TEST(RiddleTables, TheButtonBelowAGainSaysWhatItDoes) {
	constexpr int ClosesAtOnce = 100006;
	Game game;
	for (const part_respond_event_def &element : part_respond_event_def::ms_table)
		if ((element.type() == WidgetType::Reward || element.type() == WidgetType::Blessing) &&
		    element.id() != ClosesAtOnce)
			EXPECT_NE(DescFormat::GetDesc(element.button_end()), "") << element.id();
}

TEST(RiddleTables, EveryChainEndsAndHasItsStories) {
	Game game;
	std::set<int> kinds, plots;
	for (const plot_def &line : plot_def::ms_table) plots.insert(line.plot_id());
	// A step of kind 1 names a plot in its first parameter; for other kinds both parameters
	// together name the frames to play, and there must be at least one. The three lists run in
	// parallel.
	auto check = [&](Ints steps, Texts para1, Texts para2) {
		for (int i = 0; i < steps.size(); i++)
			EXPECT_TRUE(steps[i] == 1 ? plots.contains(ToInt(para1[i]))
			                          : !PuzzleFrames(Format("{0}/{1}", para1[i], para2[i])).empty())
			    << para1[i];
	};
	for (const riddle_module_def &chain : riddle_module_def::ms_table) {
		EXPECT_EQ(UnitsOf(chain.id()).back()->next_unit(), 0) << chain.id();
		for (auto *unit : UnitsOf(chain.id())) {
			kinds.insert(unit->puzzle_type());
			check(unit->start_type(), unit->start_para1(), unit->start_para2());
			check(unit->end_type(), unit->end_para1(), unit->end_para2());
		}
	}
	// Counted over all chains together, so both a new kind and one that has dropped out of use
	// show up here.
	EXPECT_EQ(kinds.size(), 7u);
}

template<class List> auto Sorted(List list) {
	// Works on a copy, so the table rows keep their order. The parentheses matter: braces would
	// make a vector of two iterators instead of the elements.
	std::vector sorted(list.begin(), list.end());
	std::ranges::sort(sorted);
	return sorted;
}

TEST(RiddleTables, EveryPuzzleOffersItsRightAnswers) {
	Game game;
	for (const puzzle_proof_block &row : puzzle_proof_block::ms_table) {
		// includes needs both lists sorted and respects repeats: an answer that uses the same
		// button text twice needs two such buttons.
		EXPECT_TRUE(std::ranges::includes(Sorted(row.button_desc()), Sorted(row.right_button_desc()))) << row.id();
		EXPECT_TRUE(row.button_desc().size() <= 6 && row.select_max() <= std::min(3, row.right_button_desc().size()))
		    << row.id();
	}
	for (const puzzle_table_drag &row : puzzle_table_drag::ms_table) {
		Costs right = Costs::Of(row.right_item_type(), row.right_item_id(), row.right_item_num());
		EXPECT_THAT(right, testing::IsSubsetOf(Costs::Of(row.item_type(), row.item_id(), row.item_num()))) << row.id();
		EXPECT_TRUE(row.item_id().size() <= 5 && row.select_max() <= std::ssize(right)) << row.id();
	}
	for (const puzzle_rune_drag &row : puzzle_rune_drag::ms_table) {
		EXPECT_EQ(row.pic_id().size(), 3) << row.id();
		EXPECT_EQ(Sorted(row.pic_id()), Sorted(row.answer_pic_id())) << row.id();
		std::set<std::pair<int, int>> examples;
		for (int i = 0; i < row.left_id().size(); i++) examples.insert({row.left_id()[i], row.right_id()[i]});
		auto order = Sorted(row.pic_id());
		// Starting from the sorted order, next_permutation visits each arrangement and reports
		// found as false after the last. The examples must allow the answer and no other
		// arrangement: with pairs 1-2 and 2-3 only 1, 2, 3 obeys, but a further pair 3-1 would
		// also allow 2, 3, 1 and 3, 1, 2.
		do {
			bool obeys = examples.contains({order[0], order[1]}) && examples.contains({order[1], order[2]});
			EXPECT_EQ(obeys, std::equal(order.begin(), order.end(), row.answer_pic_id().begin())) << row.id();
		} while (std::ranges::next_permutation(order).found);
	}
	for (const puzzle_colour_in &row : puzzle_colour_in::ms_table)
		for (int i = 0; i < row.colourblocks_pic_id().size(); i++) {
			// Colour 0 needs no item on offer, but its picture must exist like those of the other
			// colours.
			int colour = row.correct_colourblock_id()[i];
			EXPECT_TRUE(colour == 0 || Util::ArrayContain(row.item_id(), colour));
			EXPECT_TRUE(
			    Pictures::Find(Format("ImagePref/Puzzle/Paint/Pic/{0}_{1}", row.colourblocks_pic_id()[i], colour)));
		}
}

/// Only the upright position counts, so the player must be able to tell it from the three others.
TEST(RiddleTables, NoPieceOfPipeLooksTheSameWhenTurned) {
	Game game;
	// A row with a nonzero res has one debris picture fewer: a board of 3 by 3 then has 8 instead
	// of 9.
	for (const hydropower_piece_def &row : hydropower_piece_def::ms_table)
		for (int i = 0; i < row.row() * row.column() - (row.res() != 0); i++) {
			const Sprite *piece = Pictures::Find(Format("ImagePref/WaterPipe/{0}", row.res_debris_start() + i));
			// Has to be an assertion that stops the test, since the picture is dereferenced right
			// after it.
			ASSERT_TRUE(piece) << row.res_debris_start() + i;
			constexpr int Side = 24;
			Bitmap upright = piece->texture->Pixels().Scaled(Side, Side), turned = upright;
			for (int quarter = 1; quarter < 4; quarter++) {
				// The turn reads from a copy, as turning in place would read pixels that are
				// already overwritten. Each pass turns the last result once more, giving one, two
				// and three quarters.
				Bitmap before = turned;
				int different = 0;
				for (int y = 0; y < Side; y++)
					for (int x = 0; x < Side; x++) {
						// The corner (0, 0) takes its pixel from (0, 23), and (23, 0) takes the
						// one from (0, 0).
						turned.At(x, y) = before.At(y, Side - 1 - x);
						different += std::abs(turned.At(x, y).r - upright.At(x, y).r) > 40;
					}
				// 24 * 24 / 10 is 57, so at least 58 of the 576 pixels must differ clearly in red.
				// Small differences, such as those from scaling, stay below the threshold of 40
				// and don't count.
				EXPECT_GT(different, Side * Side / 10) << piece->name << " after " << quarter;
			}
		}
}

} // namespace

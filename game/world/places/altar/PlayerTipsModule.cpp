/*
 * Draws the altar's wanted amounts and its turtles by chance and keeps both in the exploration
 * progress. The amounts, held against what the player owns, tell which materials are lacking, and
 * the turtle draw gives one of these to a helpful turtle. So the amounts have to exist before the
 * turtles are drawn, an order that Mend keeps.
 */
#include "game/world/places/altar/PlayerTipsModule.h"

#include "engine/base/Random.h"
#include "game/app/Log.h"
#include "game/world/WorldRecords.h"
#include "game/world/places/Places.h"
#include "tables/altar_def.h"
#include "tables/monster_riddle_def.h"
#include "tables/toraton_def.h"

#include <algorithm>

using WorldRecords::Progress;

namespace {

constexpr int FirstScute = 10055, FirstHonestTurtle = 1001; ///< both go on by colour
constexpr int Turtles = PlayerTipsModule::Turtles, NoTurtle = -1;

std::array<int *, 5> Amounts() {
	ExplorationSchedule &p = Progress();
	return {&p.SummonMaterial_1_num, &p.SummonMaterial_2_num, &p.SummonMaterial_3_num, &p.SummonMaterial_4_num,
	        &p.SummonMaterial_5_num};
}

// The upper bound of Range is exclusive. When the draw hits the given turtle, 0 moves on to one of
// 1 to 3, 3 to one of 0 to 2, and 2 to 1, so the result differs and stays in range.
int AnotherThan(int turtle) {
	int drawn = Random::Range(0, Turtles);
	if (drawn != turtle) return drawn;
	if (turtle == 0) return Random::Range(1, Turtles);
	return turtle == Turtles - 1 ? Random::Range(0, Turtles - 1) : turtle - 1;
}

/// Whether it came to talk of its own colour.
bool Draw(TurtlesInfo &turtle, const CSV::toraton_def &row, bool mustMatch) {
	int colour = Random::Range(0, row.toraton_base_color().size());
	int talk = Random::Range(0, row.toraton_speak_color().size());
	// One index for both columns is a match only while they list the colours in the same order.
	if (mustMatch) colour = talk;
	bool matches = row.toraton_base_color()[colour] == row.toraton_speak_color()[talk];
	turtle = {(matches ? row.toraton_false_id() : row.toraton_true_id())[colour], colour, talk};
	return matches;
}

} // namespace

void PlayerTipsModule::InitSummonMaterialNum() {
	constexpr int MorePieces = 5, MostOfOne = 3;
	auto counts = Amounts();
	for (int *count : counts) *count = 1;
	// The first amount stays 1. Five more pieces go to the other four, which have room for two
	// each, so this list cannot run empty. Pieces for the slots 2, 2, 3, 5, 3 give 1, 3, 3, 1, 2.
	std::vector<int *> growing(counts.begin() + 1, counts.end());
	for (int piece = 0; piece < MorePieces; piece++) {
		int *count = growing[Random::Range(0, int(growing.size()))];
		if (++*count == MostOfOne) std::erase(growing, count);
	}
}

Costs PlayerTipsModule::Offering() {
	auto *row = CSV::altar_def::Get(1);
	if (!row) return {};
	auto counts = Amounts();
	Costs offering{{row->position_1_material_type(), row->position_1_material_id(), *counts[0]},
	               {row->position_2_material_type(), row->position_2_material_id(), *counts[1]},
	               {row->position_3_material_type(), row->position_3_material_id(), *counts[2]},
	               {row->position_4_material_type(), row->position_4_material_id(), *counts[3]},
	               {row->position_5_material_type(), row->position_5_material_id(), *counts[4]}};
	std::erase_if(offering, [](const Cost &slot) { return slot.type < 1; });
	return offering;
}

std::vector<int> PlayerTipsModule::GetMaterialID() {
	std::vector<int> lacking;
	for (const Cost &slot : Offering())
		if (!slot.IsMet()) lacking.push_back(slot.id);
	return lacking;
}

void PlayerTipsModule::UpdateTurtlesInfo() {
	std::vector<TurtlesInfo> &turtles = Progress().TurtlesList;
	if (turtles.empty()) return turtles.resize(Turtles);
	if (turtles.size() != Turtles) Log::Warning("{0} turtles are drawn anew", int(turtles.size()));
	turtles.resize(Turtles);
	auto *row = CSV::toraton_def::Get(1);
	if (!row) return;

	int forced = Random::Range(0, Turtles), helpful = NoTurtle;
	if (std::vector<int> lacking = GetMaterialID(); !lacking.empty()) {
		helpful = Random::Range(0, Turtles);
		// A lacking 10057 gives colour 2 and turtle 1003, so the ids of materials and turtles must
		// run in the same order as the colours.
		int colour = lacking[Random::Range(0, int(lacking.size()))] - FirstScute;
		turtles[helpful] = {FirstHonestTurtle + colour, colour, colour};
	}
	if (forced == helpful) forced = AnotherThan(helpful);
	// The forced turtle is made to match only if none before it did so by chance.
	bool oneMatches = false;
	for (int turtle = 0; turtle < Turtles; turtle++)
		if (turtle != helpful) oneMatches |= Draw(turtles[turtle], *row, turtle == forced && !oneMatches);
}

void PlayerTipsModule::Mend() {
	if (std::ranges::any_of(Amounts(), [](int *count) { return *count < 1; })) InitSummonMaterialNum();
	std::vector<TurtlesInfo> &turtles = Progress().TurtlesList;
	// UpdateTurtlesInfo only sizes an empty list and returns, so the list is sized here first to
	// let a draw follow in the same call.
	if (turtles.empty()) turtles.resize(Turtles);
	auto isUnknown = [](const TurtlesInfo &turtle) { return !CSV::monster_riddle_def::Find(turtle.Turtles_ID); };
	if (turtles.size() != Turtles || std::ranges::any_of(turtles, isUnknown)) UpdateTurtlesInfo();
}

/*
 * Builds up the yard's defence and then lets an invasion come. Each call of Play places one piece
 * of the plan and returns false; once Next finds nothing more to place, a call starts the
 * invasion, waits for its end and returns true. The bag and the map are therefore checked afresh
 * for every piece.
 */
#include "engine/base/Texts.h"
#include "game/home/invasion/DefendBuildModule.h"
#include "game/home/invasion/DefenseBuild.h"
#include "game/home/invasion/HomeInvasionModule.h"
#include "game/home/invasion/placing/Arranging.h"
#include "game/home/invasion/rules/InvasionRecords.h"
#include "tests/game/home/invasion/DefencePlans.h"
#include "tests/month/pastimes/Evenings.h"
#include "tests/player/Finger.h"
#include "tests/player/Judgement.h"
#include "tests/player/Player.h"
#include "tests/player/skills/Skills.h"

#include <algorithm>

using namespace Finger;
using InvasionRecords::Invasion;

namespace {

struct Piece {
	int building;
	Cell site;
};

/// What the plan for the chosen level has, he has in his bag, and the map has room for.
std::optional<Piece> Next() {
	// Plans are found by level. A level without one gives nothing to place, so the invasion starts
	// with the yard as it stands.
	auto plan = std::ranges::find(DefencePlans::Plans, Invasion().Lv, &DefencePlans::Defence::level);
	if (plan == std::end(DefencePlans::Plans)) return {};
	// Takes buildings and sites in the plan's order, so the plan decides what is placed first when
	// the bag runs short.
	for (auto &[building, sites] : plan->buildings)
		for (Cell site : sites)
			if (Judgement::Owned({BuildingType::ItemType(DefendBuildModule::TypeOf(building)), building}) > 0 &&
			    Arranging().IsCanplace({.BuildID = building, .cell = site}))
				return Piece{building, site};
	return {};
}

} // namespace

bool Invasions::IsOffered() { return HomeInvasionModule::IsReady() && !InvasionRecords::IsRunning(); }

bool Invasions::Play(Player &player) {
	if (!Defence::EnterYard(player)) return false;
	if (auto piece = Next()) return Defence::Place(player, piece->building, piece->site), false;
	Defence::LetThemCome(player);
	WaitFor([] { return !InvasionRecords::IsRunning(); }, 300);
	player.Note(Format("has held level {0} with {1} stars", Invasion().Lv, HomeInvasionModule::GetScoringStar()));
	return true;
}

/// The first level that the story does not ask for.
bool Invasions::IsGoalReached() { return Defence::IsWon(Defence::SecondLevel + 1); }

/*
 * Takes islands in two kinds of waters: Islands by an ordinary fight, TileIslands by a game of
 * tiles in the special channel. Both sail to their waters, let Land choose a target and open the
 * preparations, and then play their own contest. Sea() holds the state that they share: the
 * current channel, the islands listed and those he holds. When nothing can be gained,
 * EnoughForToday is thrown out of Play.
 */
#include "engine/base/Texts.h"
#include "game/modes/islands/IslandEliminateData.h"
#include "game/modes/islands/IslandsPlunder.h"
#include "game/world/guide/GuidePanel.h"
#include "tests/month/pastimes/Evenings.h"
#include "tests/player/Finger.h"
#include "tests/player/Player.h"
#include "tests/player/skills/Skills.h"

#include <algorithm>

using namespace Finger;
using IslandsPlunder::Island;

namespace {

constexpr int SpecialWaters = IslandsPlunder::IslandsPlunder::SpecialChannelID;

IslandsPlunder::IslandsPlunder &Sea() { return *IslandsPlunder::IslandsPlunder::Instance; }

/// Who holds an island in the special waters can take none elsewhere, and the other way round.
bool MayTakeOne(bool isSpecial) {
	// An island's id holds its channel in the thousands: 3007 lies in channel 3. Holding none at
	// all leaves both waters open.
	return See("MainPanel/RightDown/IslandsPlunder") &&
	       std::ranges::none_of(Sea().userIslandInfo.occupyed,
	                            [&](int island) { return (island / 1000 == SpecialWaters) != isSpecial; });
}

/// False when a tutorial begins there.
bool SailTo(bool isSpecial) {
	Tap("MainPanel/RightDown/IslandsPlunder");
	Do("until IslandsPlunderMapPanel 20");
	StayOn("IslandsPlunderMapPanel");
	// True when he is already in waters of the wanted kind, so the channel is changed only if
	// needed.
	if ((Sea().channelID == SpecialWaters) == isSpecial) return true;
	// Any channel of the right kind will do, so the first in the list is taken.
	auto there = std::ranges::find_if(Sea().channelList, [&](int each) { return (each == SpecialWaters) == isSpecial; });
	if (there == Sea().channelList.end()) throw EnoughForToday("those waters are closed");
	Tap("IslandsPlunderMapPanel/Menu/Channel");
	Tap(Format("IslandsPlunderChannelPanel/Scroll View/Viewport/Content/{0}/Go", *there));
	// Gives the change of channel time, so that a tutorial that starts with it is seen by the
	// check below.
	Pass(3);
	return !GuidePanel::Me;
}

/// A free island, or the weakest that can be attacked; opens its screen of preparations.
void Land(Player &player, const std::string &lineUp) {
	if (Sea().userIslandInfo.dayResidueTimes < 1) throw EnoughForToday("no try is left on the islands");
	if (Sea().userIslandInfo.PlacesTaken() >= Sea().userIslandInfo.occupyLimit)
		throw EnoughForToday("he holds as many islands as he may");
	std::shared_ptr<Island> best;
	// Pairs compare their first part first, and false comes before true: a free island with combat
	// 900 goes ahead of a held one with 100. Combat decides only between two of the same sort.
	auto rank = [](const Island &island) { return std::pair(island.IsHeld(), island.combat); };
	for (auto &island : Sea().islandList)
		if (island->channel == Sea().channelID && island->Row() && !island->IsOwn() && !island->IsProtected() &&
		    island->occupyingUserID == Island::Nobody && (!best || rank(*island) < rank(*best)))
			best = island;
	if (!best) throw EnoughForToday("no island can be attacked");
	player.Note("lands on " + best->Name());
	// The map names its islands by the last three digits of the id, without leading zeros: 3007 is
	// entry 7.
	Tap(Format("IslandsPlunderMapPanel/Image/IslandList/{0}", best->id % 1000));
	Do("until IslandsInfoPanel 20");
	Tap("IslandsInfoPanel/True");
	Do("until " + lineUp + " 20");
}

} // namespace

bool Islands::IsOffered() { return MayTakeOne(false); }

bool Islands::Play(Player &player) {
	// Recovers before sailing, as a fight follows; the game of tiles does without.
	if (player.Recover() || !SailTo(false)) return false;
	Land(player, "IslandsPlunderSquarePanel");
	Formation::Fight(player, "IslandsPlunderSquarePanel", "IslandsPlunderSettlePanel");
	return true;
}

bool Islands::IsGoalReached() { return Sea().occupyIslandTimes > 0; }

bool TileIslands::IsOffered() { return MayTakeOne(true); }

bool TileIslands::Play(Player &player) {
	if (!SailTo(true)) return false;
	Land(player, "ElimimateLineUpPanel");
	// Adds pets from the top of the list until the line-up is enough, five at most. One that is
	// already enough is left as it is.
	for (int pet = 1; !IslandsPlunder::IslandEliminateData::Instance->LineUpIsEnough() && pet <= 5; pet++)
		Tap(Format("ElimimateLineUpPanel/Content/Scroll View/Viewport/Content/{0}", pet));
	Tap("ElimimateLineUpPanel/Content/TrueBtn");
	Do("until ThreeConsumerGamePanel_Island 30 tapping ElimimateExplainPanel/NextButton");
	// More pages of explanation may come up after the board has appeared; they have to be gone
	// before the tiles are played.
	Pass(3);
	while (See("ElimimateExplainPanel")) Tap("ElimimateExplainPanel/NextButton");
	player.fights++;
	Do("tiles ThreeConsumerGamePanel_Island");
	Do("until ElimimateSettlePanel 20");
	player.Note("has played for an island with tiles");
	return true;
}

// Asks for an island held now, whereas the goal of Islands counts those taken so far.
bool TileIslands::IsGoalReached() {
	return std::ranges::any_of(Sea().userIslandInfo.occupyed, [](int island) { return island / 1000 == SpecialWaters; });
}

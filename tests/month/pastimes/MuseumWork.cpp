/*
 * Takes him through a visit to his museum: he collects what is waiting, makes and places up to
 * eight decorations, raises a flag and leaves. BestPiece and SiteFor ask the game's own rules what
 * he can afford and where it fits, and PutUp then does it on the screens. Collect finishes on
 * MuseumPanel because the steps after it start from the buttons there. Play does not return a
 * value: it ends with EnoughForToday, or earlier with another exception.
 */
#include "engine/base/Texts.h"
#include "game/modes/museum/Museum.h"
#include "tables/decoration_def.h"
#include "tests/month/pastimes/Evenings.h"
#include "tests/player/Finger.h"
#include "tests/player/Player.h"
#include "tests/player/skills/Skills.h"

using namespace Finger;
using Museum::PlaceType;

namespace {

using Rules = Museum::Museum;
// Stands between the path of a list and the id of a piece, and brings the slashes for both.
constexpr char List[] = "/Scroll View/Viewport/Content/";

/// A cell where it can stand, above the list from which it is chosen.
std::optional<Coordinate> SiteFor(int decoration) {
	// Goes row by row through y 17 to 23 and x 22 to 41, so the same ground gives the same cell
	// each time.
	for (int y = 17; y < 24; y++)
		for (int x = 22; x < 42; x++)
			if (Rules::AblePlace(PlaceType::Decoration, decoration, {x, y}, false)) return Coordinate{x, y};
	return {};
}

/// What adds most to the collection of all that he can pay for.
const CSV::decoration_def *BestPiece() {
	const CSV::decoration_def *best = nullptr;
	for (const auto &row : CSV::decoration_def::ms_table) {
		Costs costs = Costs::Of(row.item_type(), row.item_id(), row.item_num());
		// On equal scores the earlier row stays. SiteFor comes last because it may have to try 140
		// cells, and the other conditions spare most of that work.
		if (costs.empty() || costs[0].type < 1 || !costs.AreMet() || (best && best->score() >= row.score()) ||
		    !Rules::IsUnlock(PlaceType::Decoration, row.id()) || !SiteFor(row.id()))
			continue;
		best = &row;
	}
	return best;
}

void Choose(const std::string &list, const CSV::decoration_def &piece) {
	Tap(Format("{0}/Tabs/Viewport/Content/{1}", list, piece.type_id()));
	Tap(list + List + AsText(piece.id()));
}

void PutUp(const CSV::decoration_def &piece) {
	Tap("MuseumPanel/FunctionBtn/LeftUp/Build");
	Choose("MuseumSynthesisPanel/List", piece);
	Tap("MuseumBuildPanel/Build");
	Tap("MuseumBuildPanel/Ret");
	Tap("MuseumSynthesisPanel/Ret");
	// Has a value, since BestPiece takes only pieces with a site and nothing has been placed since
	// then.
	Coordinate site = *SiteFor(piece.id());
	Tap("MuseumPanel/PlacePanel/Image");
	// The same piece is chosen a second time: above in order to make it, here in order to place
	// it.
	Choose("MuseumPanel/PlacePanel/BuildList/List", piece);
	Do(Format("cell {0} {1}", site.x, site.y));
	Tap("MuseumPanel/Image/ModelTrue/True");
	Tap("MuseumPanel/PlacePanel/True");
}

/// What has come together since his last visit.
void Collect() {
	if (See("MuseumPanel/FunctionBtn/RightUp/MuseumSignIn") && Museum::MuseumSignIn::IsShowRedPoint()) {
		Tap("MuseumPanel/FunctionBtn/RightUp/MuseumSignIn");
		// The red point is asked for again before each day, so the taps cease as soon as nothing
		// is left to claim.
		for (NodeRef day : See("MuseumSignInPanel/Scroll View/Viewport/Content")->Children())
			if (Museum::MuseumSignIn::IsShowRedPoint()) Tap(day);
		StayOn("MuseumPanel");
	}
	Tap("MuseumPanel/FunctionBtn/Left/ResourceMachine");
	// Machines are numbered from 1, and the first number without an entry on the screen ends the
	// list.
	for (int machine = 1; See(Format("MuseumResourceMachinePanel/Content/List/{0}", machine)); machine++) {
		auto *state = Rules::Instance->museumResourceMachine.GetResourceMachine(machine);
		// A machine that holds nothing is passed over, and its button is left alone.
		if (!state || state->Goods().empty()) continue;
		Tap(Format("MuseumResourceMachinePanel/Content/List/{0}/ReceiveButton", machine));
		StayOn("MuseumResourceMachinePanel");
	}
	StayOn("MuseumPanel");
	Tap("MuseumPanel/FunctionBtn/RightUp/Reward");
	if (See("MuseumRewardPanel/OneKeyReceive")) Tap("MuseumRewardPanel/OneKeyReceive");
	StayOn("MuseumPanel");
}

/// As far as his coins go.
void RaiseFlag(Player &player) {
	using namespace Museum;
	auto canBeRaised = [](const MuseumFlag &flag) {
		return MuseumFlags::IsOpened(flag.flagType) && flag.NextRow() && Costs{MuseumFlags::UpgradeCost(flag)}.AreMet();
	};
	auto &flags = Rules::Instance->museumFlagList;
	// This points into the museum's own list, so the loop below sees the new level after each tap
	// and ends when the coins or the levels run out.
	auto flag = std::ranges::find_if(flags, canBeRaised);
	if (flag == flags.end() || !See("MuseumPanel/FunctionBtn/RightUp/Flag")) return;
	player.Note("raises a flag");
	Tap("MuseumPanel/FunctionBtn/RightUp/Flag");
	Tap(Format("MuseumFlagPanel/Tag/{0}", flag->flagType));
	Tap("MuseumFlagPanel/UpgradationButton");
	while (canBeRaised(*flag)) Tap("MuseumFlagPanel/UpgradationPanel/Button");
	// The panel may have closed by now, and then there is nothing to leave.
	if (See("MuseumFlagPanel/UpgradationPanel")) Tap("MuseumFlagPanel/UpgradationPanel/Ret");
	StayOn("MuseumPanel");
}

} // namespace

bool MuseumWork::IsOffered() { return bool(See("MainPanel/RightDown/Museum")); }

bool MuseumWork::Play(Player &player) {
	constexpr int PiecesInARow = 8;
	Tap("MainPanel/RightDown/Museum");
	Do("until MuseumPanel 20");
	StayOn("MuseumPanel");
	Collect();
	for (int pieces = 0; pieces < PiecesInARow; pieces++) {
		// Chosen anew each time, because the last piece has cost him something and taken up
		// ground.
		auto *piece = BestPiece();
		if (!piece) break;
		PutUp(*piece);
	}
	RaiseFlag(player);
	player.Note(Format("leaves a museum worth {0}", Rules::Instance->score));
	Tap("MuseumPanel/FunctionBtn/Export");
	throw EnoughForToday("the museum is in order");
}

bool MuseumWork::IsGoalReached() { return Rules::Instance->maxScore >= 10; }

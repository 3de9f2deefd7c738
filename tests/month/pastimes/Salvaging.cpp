/*
 * Casts into the salvage pools one by one until none is left that he can draw from.
 */
#include "engine/base/Texts.h"
#include "game/items/BackpackModule.h"
#include "tests/month/pastimes/Evenings.h"
#include "tests/player/Finger.h"
#include "tests/player/Player.h"

using namespace Finger;

static bool hasCast = false;

bool Salvaging::IsOffered() {
	return See("MainPanel/RightDown/Salvage") && !BackpackModule::GetSalvageCanUseDraw().empty();
}

bool Salvaging::Play(Player &player) {
	constexpr double LongestCast = 20;
	Tap("MainPanel/RightDown/Salvage");
	StayOn("SalvagePanel");
	// The pools are asked for again after each cast, since that may have used up the last draw of
	// one.
	for (auto pools = BackpackModule::GetSalvageCanUseDraw(); !pools.empty();
	     pools = BackpackModule::GetSalvageCanUseDraw()) {
		if (!See("SalvagePanel/Page")) Tap(Format("SalvagePanel/Pools/{0}", pools[0]));
		Tap("SalvagePanel/Page/Single");
		// Waits up to 20 seconds for the button that closes the result.
		Do(Format("until SalvagePanel/Result/Back {0}", LongestCast));
		while (See("SalvagePanel/Result")) Tap("SalvagePanel/Result/Back"); // it waits until all has been shown
		player.Note("pulls something out of the water");
		hasCast = true;
	}
	return true;
}

bool Salvaging::IsGoalReached() { return hasCast; }

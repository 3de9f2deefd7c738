/*
 * Fights one layer of the crack a round, and goes back to earlier unlocked layers after defeats.
 * `losses` carries the run of defeats from one `Play` to the next within the process; a win sets
 * it to 0, and then the layer that the panel proposes is taken.
 */
#include "engine/base/Texts.h"
#include "game/fight/campaign/crack/CrackChallenge.h"
#include "game/fight/campaign/crack/CrackModule.h"
#include "game/tasks/EventHappenTimes.h"
#include "game/world/WorldRecords.h"
#include "tests/month/pastimes/Evenings.h"
#include "tests/player/Finger.h"
#include "tests/player/Player.h"
#include "tests/player/Screens.h"
#include "tests/player/skills/Skills.h"

#include <algorithm>

using namespace Finger;

static size_t losses = 0; // in a row; so many layers he goes back from the last that he knows

bool Crack::IsOffered() { return Campaign::IsCrackWon(); }

bool Crack::Play(Player &player) {
	if (!WorldMap::Enter(player)) return false;
	Tap("WorldMapPanel/StrengthenBuild/6");
	Screens::Listen();
	Pass(1);
	if (CrackModule::Record().times < 1) throw EnoughForToday("the crack is closed for today");
	if (losses > 0) {
		const auto &layers = CrackModule::Record().unlockIDList;
		Tap("CrackChallengePanel/Content/Right/SwitchLevel");
		// With five layers, one loss gives index 4, the last, and two give index 3. From the fifth
		// loss on `min` holds the index at 0; without it the sixth would wrap the unsigned
		// difference round.
		Tap(Format("CrackChallengePanel/SwitchPanel/Scroll View/Viewport/Content/{0}",
		           layers[layers.size() - std::min(losses, layers.size())]));
		Tap("CrackChallengePanel/SwitchPanel/True");
	}
	Tap("CrackChallengePanel/Content/Right/Challenge");
	Formation::Fight(player, "CrackSquarePanel", "CrackSettlePanel");
	losses = See("CrackSettlePanel/Win") ? 0 : losses + 1;
	return true;
}

/// A win after the story's.
bool Crack::IsGoalReached() {
	return WorldRecords::Happened().CrackPassIds.size() > 1 || !WorldRecords::Happened().CrackRepeatPassTimes.empty();
}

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

using namespace Finger;

static bool hasLost = false; // so he is content with a layer that he knows

bool Crack::IsOffered() { return Campaign::IsCrackWon(); }

bool Crack::Play(Player &player) {
	if (!WorldMap::Enter(player)) return false;
	Tap("WorldMapPanel/StrengthenBuild/6");
	Screens::Listen();
	Pass(1);
	if (CrackModule::Record().times < 1) throw EnoughForToday("the crack is closed for today");
	if (hasLost) {
		Tap("CrackChallengePanel/Content/Right/SwitchLevel");
		Tap(Format("CrackChallengePanel/SwitchPanel/Scroll View/Viewport/Content/{0}",
		           CrackModule::Record().unlockIDList.back()));
		Tap("CrackChallengePanel/SwitchPanel/True");
	}
	Tap("CrackChallengePanel/Content/Right/Challenge");
	Formation::Fight(player, "CrackSquarePanel", "CrackSettlePanel");
	hasLost = !See("CrackSettlePanel/Win");
	return true;
}

/// A win after the story's.
bool Crack::IsGoalReached() {
	return WorldRecords::Happened().CrackPassIds.size() > 1 || !WorldRecords::Happened().CrackRepeatPassTimes.empty();
}

// The fights in formation: the campaign on the mountain, and the crack.
#include "game/fight/campaign/NewFightTowerModule.h"
#include "game/fight/campaign/crack/CrackChallenge.h"
#include "game/fight/campaign/crack/CrackModule.h"
#include "game/fight/engine/records/NewFightTypeSystem.h"
#include "game/world/MapIds.h"
#include "game/world/guide/GuidePanel.h"
#include "tests/player/Finger.h"
#include "tests/player/Player.h"
#include "tests/player/Screens.h"
#include "tests/player/skills/Skills.h"

using namespace Finger;

// Fights with a formation, on the campaign's ladder and in the crack alike. Climb and EnterCrack
// each tap their way to a line-up screen and pass its path, with that of the settlement screen, to
// Formation::Fight. That starts the fight, polls until the settlement shows and notes the result.
// What has been won so far is read from the game's records, not from the screens.
void Formation::Fight(Player &player, const std::string &lineUp, const std::string &settlement) {
	player.fights++;
	if (See(lineUp + "/SquareBtn")) Tap(lineUp + "/SquareBtn"); // else everybody has a place
	Tap(lineUp + "/FightBtn");
	// The button goes away once a fight starts, so its still being there means that the tap was
	// refused.
	if (See(lineUp + "/FightBtn")) throw EnoughForToday("nobody is fit to fight");
	for (double until = Clock::Real() + 300; !See(settlement); Pass(0.5)) {
		if (Clock::Real() > until) throw Interrupted("the fight does not end");
		Screens::Listen();
		// A guide that opens during the fight is followed at once, since the loop waits for
		// nothing but the settlement.
		if (GuidePanel::Me) Screens::FollowHand();
	}
	Pass(2);
	player.Note(See(settlement + "/Win") ? "wins" : "loses");
}

// Past chapter 1 the first one must be won; while he is still on it, the second test decides.
bool Campaign::IsFirstChapterWon() {
	return NewFightTowerModule::Ladder().NowChapter > 1 || NewFightTowerModule::IsChapterComplete();
}

void Campaign::Climb(Player &player) {
	// True means that he has only just set out; the climb itself waits for a later call.
	if (player.GoTo(MapIds::Home)) return;
	if (!See("HomeFunctionPanel/Image/NewFight")) return void(WorldMap::Enter(player)); // its story begins at the door
	player.Note(Format("climbs to layer {0}", NewFightTowerModule::GetNowLayerID()));
	Tap("HomeFunctionPanel/Image/NewFight");
	Screens::Listen();
	Tap("NewFightTowerPanel/Content/Right/Fight");
	if (GuidePanel::Me) return;
	if (See("NewFightSquarePanel")) Formation::Fight(player, "NewFightSquarePanel", "FightSettlePanel");
}

bool Campaign::IsCrackWon() { return !CrackModule::Record().unlockIDList.empty(); }

void Campaign::EnterCrack(Player &player) {
	if (!WorldMap::Enter(player)) return;
	player.Note("climbs into the crack");
	Tap("WorldMapPanel/StrengthenBuild/6");
	Screens::Listen();
	Tap("CrackChallengePanel/Content/Right/Challenge");
	Formation::Fight(player, "CrackSquarePanel", "CrackSettlePanel");
}

/*
 * Climbs the crypt by one fight a round until the deepest storey is reached, then collects what
 * gathers there. Both kinds of visit open the same panel, and `Play` settles which it is before
 * setting out.
 */
#include "engine/base/Texts.h"
#include "game/save/PlayerData.h"
#include "game/world/WorldRecords.h"
#include "game/world/places/Places.h"
#include "game/world/places/crypt/HangUpModule.h"
#include "game/world/worldmap/ResourceMapInfo.h"
#include "tests/month/pastimes/Evenings.h"
#include "tests/player/Finger.h"
#include "tests/player/Player.h"
#include "tests/player/Screens.h"
#include "tests/player/skills/Skills.h"

using namespace Finger;

static int Storeys() { return PlayerData::Me->monsterCryptInfo->Lv; }
static bool hasTaken = false;

bool Crypt::IsOffered() {
	constexpr int Evening = 20 * 3600; // it gathers by itself, and he looks once a day
	constexpr int SceneBefore = 1010;
	// Short of the deepest storey there is a fight to offer; after that he comes when nothing
	// gathers yet, or when more than 20 hours, 72000 seconds, have gone by.
	return WorldRecords::IsPassed(SceneBefore) &&
	       (Storeys() < HangUpModule::Deepest() || !HangUpModule::IsGathering() ||
	        HangUpModule::IdleSeconds() > Evening);
}

bool Crypt::Play(Player &player) {
	bool isFight = Storeys() < HangUpModule::Deepest();
	// Recovery is asked for before a fight and skipped when he comes to collect.
	if ((isFight && player.Recover()) || !WorldMap::Enter(player)) return false;
	Tap(Format("WorldMapPanel/StrengthenBuild/{0}", int(Places::Crypt)));
	Do("until MonsterCryptPanel 20 tapping ShowHintInfoPanel/Button");
	if (isFight) {
		player.Note(Format("fights on storey {0} of the crypt", Storeys() + 1));
		Tap("MonsterCryptPanel/Fight");
		player.fights++;
		Screens::AcceptChallenge();
		return true;
	}
	Tap("MonsterCryptPanel/HangUp");
	hasTaken |= bool(See("HangUpPanel"));
	player.Note("takes what has gathered in the crypt");
	return true;
}

bool Crypt::IsGoalReached() { return hasTaken || Storeys() > 0; }

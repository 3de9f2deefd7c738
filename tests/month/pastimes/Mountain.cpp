/*
 * Sends him up the tower as long as its chapter is incomplete or another one follows.
 */
#include "game/fight/campaign/NewFightTowerModule.h"
#include "game/fight/engine/records/NewFightTypeSystem.h"
#include "tests/month/pastimes/Evenings.h"
#include "tests/player/Player.h"
#include "tests/player/skills/Skills.h"

bool Mountain::IsOffered() {
	return !NewFightTowerModule::IsChapterComplete() || NewFightTowerModule::NextChapter();
 }

bool Mountain::Play(Player &player) {
	// The climb hands back no result, so the number of fights before and after it tells whether he
	// got anywhere.
	int fights = player.fights;
	Campaign::Climb(player);
	return player.fights > fights;
}

/// A layer of the second chapter.
bool Mountain::IsGoalReached() {
	return NewFightTowerModule::GetNowLayerID() > NewFightTowerModule::GetNowLayerID(2, 1);
}

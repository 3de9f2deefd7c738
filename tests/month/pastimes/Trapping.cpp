/*
 * Has the best snare set at a free place; Play reports true only once no place is left.
 */
#include "game/save/PlayerData.h"
#include "tests/month/pastimes/Evenings.h"
#include "tests/player/Player.h"
#include "tests/player/skills/Skills.h"

bool Trapping::IsOffered() { return bool(Companion::PlaceForSnare()); }

bool Trapping::Play(Player &player) {
	Companion::SetSnare(player, Companion::BestSnare());
	return !IsOffered();
}

bool Trapping::IsGoalReached() { return PlayerData::GetPetHouse().size() > 2; }

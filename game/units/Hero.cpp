#include "game/units/Hero.h"

#include "game/save/PlayerData.h"
#include "game/units/HeroInfo.h"

void Hero::SetMoveState() {
	HeroMoveState &way = PlayerData::GetHero()->MoveState;
	way.IsMoving = way.DestinationID != way.StartPlaceID;
}

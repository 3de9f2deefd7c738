#include "game/fight/replay/FightTutorials.h"

#include "game/save/PlayerData.h"
#include "game/world/ExplorationSchedule.h"

int FightTutorials::Step() { return PlayerData::Me->explorationSchedule->GuideID; }

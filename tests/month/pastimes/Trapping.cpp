#include "game/items/PropType.h"
#include "game/pets/snares/SnareSlots.h"
#include "game/pets/snares/SnaresSystem.h"
#include "game/save/PlayerData.h"
#include "game/world/MapIds.h"
#include "tests/month/pastimes/Evenings.h"
#include "tests/player/Player.h"
#include "tests/player/skills/Skills.h"

static std::shared_ptr<Snares> OnTheBeach() { return SnareSlots::Find(SnareSlots::Of(MapIds::FirstScene)[0].trapID); }

bool Trapping::IsOffered() {
	auto set = OnTheBeach();
	return !set || SnareSlots::IsReady(*set);
}

/// What is in the snare shows itself when he comes.
bool Trapping::Play(Player &player) {
	constexpr int GrassSnare = 1;
	if (OnTheBeach())
		Companion::AwaitCatch(player);
	else
		Companion::SetSnare(player, GrassSnare);
	auto set = OnTheBeach();
	return set && !SnareSlots::IsReady(*set);
}

bool Trapping::IsGoalReached() { return PlayerData::GetPetHouse().size() > 2; }

// The places of the world map that are no scenes.
#include "game/units/Attributes.h"
#include "game/units/HeroInfo.h"
#include "game/world/WorldRecords.h"
#include "game/world/places/Places.h"
#include "tests/player/Finger.h"
#include "tests/player/Judgement.h"
#include "tests/player/Player.h"
#include "tests/player/Screens.h"
#include "tests/player/skills/Skills.h"

using namespace Finger;

bool WorldMap::Enter(Player &player) {
	if (Screens::Place() == 0 && !WorldRecords::Whereabouts().IsMoving) return true;
	player.Note("walks on the world map");
	Screens::HeadFor(0);
	return false;
}

bool WorldMap::Visit(Player &player, int place, const std::string &marker, const std::string &setOut) {
	if (!Enter(player)) return false;
	bool isThere = Places::HeroIsAt(place);
	player.Note((isThere ? "is at " : "sets out for ") + marker);
	Tap("WorldMapPanel/" + marker);
	if (!isThere) Tap(setOut);
	return isThere;
}

void WorldMap::Fight(Player &player, int place, const std::string &marker, const std::string &button) {
	constexpr double FitToFight = 0.8; // of his health, after the way there
	bool isOnHisWay = Screens::Place() == 0 && Judgement::Share(Attributes::Hp) > FitToFight;
	if ((!isOnHisWay && player.Recover()) || !Visit(player, place, marker, button)) return;
	Tap(button);
	player.fights++;
	Screens::AcceptChallenge();
}

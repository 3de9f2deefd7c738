#include "tests/month/Pastimes.h"

#include "tests/month/pastimes/Evenings.h"

const std::vector<Pastime> &AllPastimes() {
	static const std::vector<Pastime> all = {
	    {"the mountain", Mountain::IsOffered, Mountain::Play, Mountain::IsGoalReached},
	    {"the arena", Arena::IsOffered, Arena::Play, Arena::IsGoalReached},
	    {"the world boss", WorldBoss::IsOffered, WorldBoss::Play, WorldBoss::IsGoalReached},
	    {"the card table", CardTable::IsOffered, CardTable::Play, CardTable::IsGoalReached},
	    {"Echo Valley", EchoValley::IsOffered, EchoValley::Play, EchoValley::IsGoalReached},
	    {"the Lost Land", LostLand::IsOffered, LostLand::Play, LostLand::IsGoalReached},
	    {"the helpers' hut", HelpersHut::IsOffered, HelpersHut::Play, HelpersHut::IsGoalReached},
	};
	return all;
}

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
	    {"the museum", MuseumWork::IsOffered, MuseumWork::Play, MuseumWork::IsGoalReached},
	    {"raids on museums", Raids::IsOffered, Raids::Play, Raids::IsGoalReached},
	    {"the islands", Islands::IsOffered, Islands::Play, Islands::IsGoalReached},
	    {"the special waters", TileIslands::IsOffered, TileIslands::Play, TileIslands::IsGoalReached},
	    {"the city in the fog", FogCity::IsOffered, FogCity::Play, FogCity::IsGoalReached},
	    {"the points stores", PointsStores::IsOffered, PointsStores::Play, PointsStores::IsGoalReached},
	    {"the Summit", Summit::IsOffered, Summit::Play, Summit::IsGoalReached, Summit::IsUrgent},
	};
	return all;
}

/*
 * Joins the name of each pastime to the functions that offer it, play it and tell whether its goal
 * is reached. Month asks this table for everything he does: Choose picks a row, Enjoy plays it
 * until a round is over, and Print names the accounts after the rows. An account is tied to its
 * pastime by index alone, so both lists need the same length and order.
 */
#include "tests/month/Pastimes.h"

#include "tests/month/pastimes/Evenings.h"

// Month::Choose compares minutes with a strict less-than, so among equals the upper row wins. On
// the first evening all stand at 0 and the mountain comes first; once it has taken 4 minutes, the
// daily tasks at 0 are next, if they are offered.
const std::vector<Pastime> &AllPastimes() {
	// Built at the first call and kept until the program ends, so references to a row stay valid.
	// A row of four entries keeps the default isUrgent, which says no. The names also serve
	// --only, where a name counts if it occurs anywhere in the given text: "finds in the Lost
	// Land" therefore lets in "the Lost Land" too.
	static const std::vector<Pastime> all = {
	    {"the mountain", Mountain::IsOffered, Mountain::Play, Mountain::IsGoalReached},
	    {"the daily tasks", DailyTasks::IsOffered, DailyTasks::Play, DailyTasks::IsGoalReached},
	    {"side tasks", SideJobs::IsOffered, SideJobs::Play, SideJobs::IsGoalReached},
	    {"achievements and letters", Claims::IsOffered, Claims::Play, Claims::IsGoalReached},
	    {"the training rooms", Training::IsOffered, Training::Play, Training::IsGoalReached},
	    {"the festival", Festivals::IsOffered, Festivals::Play, Festivals::IsGoalReached},
	    {"invasions", Invasions::IsOffered, Invasions::Play, Invasions::IsGoalReached},
	    {"gear that lasts", Gear::IsOffered, Gear::Play, Gear::IsGoalReached},
	    {"the totems", Totems::IsOffered, Totems::Play, Totems::IsGoalReached},
	    {"the pet house", PetHouse::IsOffered, PetHouse::Play, PetHouse::IsGoalReached},
	    {"the egg", Egg::IsOffered, Egg::Play, Egg::IsGoalReached},
	    {"the arena", Arena::IsOffered, Arena::Play, Arena::IsGoalReached},
	    {"the snares", Trapping::IsOffered, Trapping::Play, Trapping::IsGoalReached},
	    {"the hedge", HedgeMaze::IsOffered, HedgeMaze::Play, HedgeMaze::IsGoalReached},
	    {"outings", Outings::IsOffered, Outings::Play, Outings::IsGoalReached},
	    {"the world boss", WorldBoss::IsOffered, WorldBoss::Play, WorldBoss::IsGoalReached},
	    {"the card table", CardTable::IsOffered, CardTable::Play, CardTable::IsGoalReached},
	    {"salvage", Salvaging::IsOffered, Salvaging::Play, Salvaging::IsGoalReached},
	    {"the crypt", Crypt::IsOffered, Crypt::Play, Crypt::IsGoalReached},
	    {"the crack", Crack::IsOffered, Crack::Play, Crack::IsGoalReached},
	    {"the assassin", Assassin::IsOffered, Assassin::Play, Assassin::IsGoalReached},
	    {"Echo Valley", EchoValley::IsOffered, EchoValley::Play, EchoValley::IsGoalReached},
	    {"the Lost Land", LostLand::IsOffered, LostLand::Play, LostLand::IsGoalReached},
	    {"finds in the Lost Land", LostLandFinds::IsOffered, LostLandFinds::Play, LostLandFinds::IsGoalReached},
	    {"the altar on the shore", LandAltar::IsOffered, LandAltar::Play, LandAltar::IsGoalReached},
	    {"the helpers' hut", HelpersHut::IsOffered, HelpersHut::Play, HelpersHut::IsGoalReached},
	    {"the museum", MuseumWork::IsOffered, MuseumWork::Play, MuseumWork::IsGoalReached},
	    {"raids on museums", Raids::IsOffered, Raids::Play, Raids::IsGoalReached},
	    {"raids in company", TeamRaids::IsOffered, TeamRaids::Play, TeamRaids::IsGoalReached},
	    {"the islands", Islands::IsOffered, Islands::Play, Islands::IsGoalReached},
	    {"the special waters", TileIslands::IsOffered, TileIslands::Play, TileIslands::IsGoalReached},
	    {"the city in the fog", FogCity::IsOffered, FogCity::Play, FogCity::IsGoalReached},
	    {"the causeway", Causeway::IsOffered, Causeway::Play, Causeway::IsGoalReached, Causeway::IsUrgent},
	    {"the volcano", Volcano::IsOffered, Volcano::Play, Volcano::IsGoalReached},
	    {"the maps beyond the fog", BeyondTheFog::IsOffered, BeyondTheFog::Play, BeyondTheFog::IsGoalReached,
	     BeyondTheFog::IsUrgent},
	    {"the gate in the yard", OtherIsland::IsOffered, OtherIsland::Play, OtherIsland::IsGoalReached},
	    {"the points stores", PointsStores::IsOffered, PointsStores::Play, PointsStores::IsGoalReached},
	    {"the companions", Companions::IsOffered, Companions::Play, Companions::IsGoalReached, Companions::IsUrgent},
	    {"the Summit", Summit::IsOffered, Summit::Play, Summit::IsGoalReached, Summit::IsUrgent},
	};
	return all;
}

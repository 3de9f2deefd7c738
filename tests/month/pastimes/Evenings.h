#pragma once

#include <string>

class Player;

// What the player does on evenings after the story. Each namespace has a file of its name. `IsOffered` says whether
// there is something to do now that costs nothing, `Play` takes a step and gives true when a round of it is over, and `IsGoalReached` tells whether he
// has had what a first evening with it should bring.

/// Chooses a card of the day's luck, if it is offered.
void TakeLuck();
/// Closes whatever opens over that screen, until nothing more does. Throws Interrupted when the screen has gone.
void StayOn(const std::string &screen);

namespace Mountain {
bool IsOffered();
bool Play(Player &player);
bool IsGoalReached();
} // namespace Mountain

namespace Arena {
bool IsOffered();
bool Play(Player &player);
bool IsGoalReached();
} // namespace Arena

namespace WorldBoss {
bool IsOffered();
bool Play(Player &player);
bool IsGoalReached();
} // namespace WorldBoss

namespace EchoValley {
bool IsOffered();
bool Play(Player &player);
bool IsGoalReached();
} // namespace EchoValley

namespace CardTable {
bool IsOffered();
bool Play(Player &player);
bool IsGoalReached();
} // namespace CardTable

namespace LostLand {
bool IsOffered();
bool Play(Player &player);
bool IsGoalReached();
} // namespace LostLand

namespace HelpersHut {
bool IsOffered();
bool Play(Player &player);
bool IsGoalReached();
} // namespace HelpersHut

namespace MuseumWork {
bool IsOffered();
bool Play(Player &player);
bool IsGoalReached();
} // namespace MuseumWork

namespace Raids {
bool IsOffered();
bool Play(Player &player);
bool IsGoalReached();
} // namespace Raids

namespace Islands {
bool IsOffered();
bool Play(Player &player);
bool IsGoalReached();
} // namespace Islands

namespace TileIslands {
bool IsOffered();
bool Play(Player &player);
bool IsGoalReached();
} // namespace TileIslands

namespace FogCity {
bool IsOffered();
bool Play(Player &player);
bool IsGoalReached();
} // namespace FogCity

namespace PointsStores {
bool IsOffered();
bool Play(Player &player);
bool IsGoalReached();
} // namespace PointsStores

namespace Summit {
bool IsOffered();
bool IsUrgent();
bool Play(Player &player);
bool IsGoalReached();
} // namespace Summit

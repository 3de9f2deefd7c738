#pragma once

class Player;

// What the player does on evenings after the story. Each namespace has a file of its name. `IsOffered` says whether
// there is something to do now that costs nothing, `Play` takes a step and gives true when a round of it is over, and `IsGoalReached` tells whether he
// has had what a first evening with it should bring.

/// Chooses a card of the day's luck, if it is offered.
void TakeLuck();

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

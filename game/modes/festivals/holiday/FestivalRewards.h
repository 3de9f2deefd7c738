#pragma once

/// Drops that a festival gives by itself.
namespace FestivalRewards {

/// Rolls a row of drop_def, 0 for none, and gives what comes of it, with a toast for each item. Diamonds are announced
/// only: they come from the game service alone.
void Give(int dropID);

} // namespace FestivalRewards

#pragma once

/// The two tutorials of the campaign, each by its first step.
namespace FightTutorials {

inline constexpr int OfLineUp = 1001, OfFight = 1010;

int Step();
/// Notes the step to which the player returns afterwards, unless he left the game in one of these two.
void Begin(int firstStep);

} // namespace FightTutorials

#pragma once

/// The two tutorials of the campaign, each by its first step.
namespace FightTutorials {

inline constexpr int OfLineUp = 1001, OfFight = 1010;

int Step();

} // namespace FightTutorials

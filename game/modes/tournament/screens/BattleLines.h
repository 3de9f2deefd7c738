#pragma once

#include <string>

/// What the screens around a battle tell of it, each in a line.
namespace PeakPVP::BattleLines {

std::string Stage();
std::string Count(); ///< of the battles in this stage
std::string Round();

} // namespace PeakPVP::BattleLines

#pragma once

#include <string>

namespace PieceNames {

/// What a toast calls a piece of gear: a fine or masterly one in a colour that can be read on its dark ground.
std::string InToast(int EquipID);

} // namespace PieceNames

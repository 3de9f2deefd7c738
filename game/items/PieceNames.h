#pragma once

#include <string>

namespace PieceNames {

/// What a toast calls a piece of gear: a fine or masterly one in a colour that can be read on its dark ground.
std::string InToast(int EquipID);
/// "3★" for a list in which equal pictures would hide a fine or masterly piece; nothing for a plain one.
std::string Stars(int EquipID);
/// The same for any item: "3★" for gear, "Lv2" for what helpers wear.
std::string Grade(int type, int id);
/// "Axe 3★"
std::string WithStars(int EquipID);
/// The name of any item, that of gear with its grade.
std::string OfItem(int type, int id);

} // namespace PieceNames

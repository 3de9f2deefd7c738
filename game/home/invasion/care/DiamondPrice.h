#pragma once

#include <functional>
#include <string>

/// How the dialogs of the invasion ask for diamonds.
namespace DiamondPrice {

int Owned();
/// In red while the player has too few.
std::string Shown(int price);
/// Calls back once the game service has taken them, perhaps after the dialog has gone; at once for what is free.
void Pay(int price, std::string_view reason, std::function<void()> paid);
/// Says that there are too few, and shows where there are more.
void Refuse(int word);

} // namespace DiamondPrice

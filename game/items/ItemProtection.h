#pragma once

/// What the player must not lose, by the types of items.
namespace ItemProtection {

/// Whether a defeat may take it, or his end leave it behind.
bool CanBeLost(int type, int id);
/// Whether it can be sold. What would bring no gold is not for sale.
bool IsForSale(int type, int id);
/// Whether he is asked before it stays behind somewhere: equipment, companions, and what its type names.
bool IsPrecious(int type, int id);

} // namespace ItemProtection

#pragma once

/// Nobody dies of an hour's hunger, illness, wounds or weather where the player can't help him.
namespace Mercy {

/// Whether that harm is not to be counted: the hero would die of it asleep, or behind a screen that hides his health. A
/// sleeper wakes up instead.
bool Spares(double harm);

} // namespace Mercy

#pragma once

/// Nobody dies of an hour's hunger, illness, wounds or weather where the player can't help him, nor of a number that he
/// chose for a row of fights.
namespace Mercy {

/// Whether that harm is not to be counted: the hero would die of it asleep, behind a screen that hides how he is, or
/// while a story or a tutorial lets him do nothing else. A sleeper wakes up instead.
bool Spares(double harm);

/// Whether another fight or sting like the last could kill him, who had that much health before it; `heavier` says how
/// much harder the next one hits, as when what he wore has broken. Then a row of them ends, and says so with
/// `StopsInTime`.
bool IsTooMuch(double healthBefore, double heavier = 1);
constexpr int StopsInTime = 15640; // a text

} // namespace Mercy

#pragma once

/// Who takes part in an event on a map. What is felled or dug counts as the monster.
namespace EventUnit {
enum : int { Hero = 1, Pet = 2, Monster = 3 };
}

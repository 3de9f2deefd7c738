#pragma once

#include <string>

struct Pet;

/// Lines that the screens of the home's guards share. The pet must have a row.
namespace GuardTexts {

std::string Role(const Pet &pet);
std::string Gift(const Pet &pet);
std::string Patrol(const Pet &pet);
std::string AttackKind(const Pet &pet);
std::string Attack(Pet &pet);
std::string Defence(Pet &pet);
std::string Attribute(Pet &pet, int id);
/// Why no guard is listed: those of another kind are free, some guard another place, none is free, or no companion of
/// the player is one.
std::string WhyNone(bool isAnyFree);

} // namespace GuardTexts

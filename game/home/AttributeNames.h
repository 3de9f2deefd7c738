#pragma once

#include <string>

/// In the player's language; empty for an attribute without a row.
std::string AttributeName(int id);
/// "Attack: 12"
std::string AttributeLine(int id, const std::string &value);
/// How a building fights when the home is invaded, by its `home_attack_type`, and how far it reaches.
std::string HomeAttackLine(int attackType, float reach);

#pragma once

#include <string>

/// In the player's language; empty for an attribute without a row.
std::string AttributeName(int id);
/// "Attack: 12"
std::string AttributeLine(int id, const std::string &value);
/// Whom something hits when the home is invaded, by its `home_attack_type`.
std::string HomeAttackWay(int attackType);
/// The same with how far it reaches.
std::string HomeAttackLine(int attackType, float reach);

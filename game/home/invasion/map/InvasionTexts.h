#pragma once

#include "engine/scene/Node.h"

/// Pieces that several screens of the invasion show.
namespace InvasionTexts {

/// "Health: 300"
std::string AttributeLine(int attribute, const std::string &value);
/// With the whole part of the value.
std::string AttributeLine(int attribute, float value);
/// With the brackets of the language.
std::string InBrackets(const std::string &text);
/// "120/500 (24.00%)"
std::string Life(int Hp, int MaxHp);
/// "Attack: Single target", by `home_attack_type`.
std::string AttackType(int type);
std::string LevelName(int Lv);
/// Its description, and below it how it helps the monsters.
std::string LevelDesc(int Lv);
/// Hours, minutes and seconds until the next invasion, after their label.
std::string TimeLeft();
/// Fills the children "1", "2" … of a node.
void ShowLines(NodeRef parent, const std::vector<std::string> &lines);
/// Shows so many of the marks "1" to "5".
void ShowMarks(NodeRef marks, int count);

} // namespace InvasionTexts

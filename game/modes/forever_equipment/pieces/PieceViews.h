#pragma once

#include "engine/scene/Node.h"
#include "game/modes/forever_equipment/pieces/PieceBag.h"

#include <string>
#include <utility>
#include <vector>

struct Sprite;

/// What the screens of lasting gear show alike.
namespace PieceViews {

const Sprite *IconOf(int ID, int star);
/// "grade 1, level 12"
std::string LevelOf(int Advance, int Lv);
/// So many pieces, with their name, quality and level.
std::string LineOf(const ForeverEquipInfo &piece, int count);
/// "Might + 72.6"
std::string AttributeLine(int AttribID, float value);

/// A text: no star can be added. Levels and grades may still be missing.
constexpr int HasAllStars = 18440;

/// Why a piece cannot grow by a level or grade now; empty when it can.
std::string GrowthHint(const ForeverEquipInfo &piece);
/// The parts "Icon", "Icon/Name", "Icon/Lv" and "Icon/Hint" of a screen.
void ShowTop(Node &panel, const ForeverEquipInfo &piece);

/// Attributes of gear with their values, in the order in which they are met first.
using Totals = std::vector<std::pair<int, float>>;
void AddTo(Totals &totals, int id, float value);
void AddTo(Totals &totals, const ForeverEquipInfo &piece);
/// "Might+120"
std::vector<std::string> Lines(const Totals &totals);

/// Fills a list with lines of text, from the template "AttribItem"; without any it says so in "Null" beside it.
void ShowLines(NodeRef section, NodeRef line, const std::vector<std::string> &lines);

} // namespace PieceViews

#pragma once

#include "engine/scene/Node.h"
#include "game/items/PropInfo.h"
#include "game/save/Records.h"

/// Lists whose hidden template stands among their entries, and the cell of an item in a pack (<packitem>).
namespace ItemCells {

/// Removes the template's copies.
void Clear(NodeRef pattern);
NodeRef Add(NodeRef pattern, std::string name);

/// Picture, count and, for a pet, colour and kind. A tap tells all about it.
void Fill(NodeRef cell, int type, int id, int count);
/// A filled cell that is named "type|id|count".
NodeRef Add(NodeRef pattern, int type, int id, int count);
/// These in the place of all others.
void Show(NodeRef pattern, const Records<PropInfo> &items);

} // namespace ItemCells

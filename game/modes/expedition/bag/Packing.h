#pragma once

#include "game/items/PropInfo.h"

/// Moving things between an expedition's bag and a list beside it.
namespace Packing {

/// Equipment gets an entry for each piece; anything else joins what is equal.
void Add(Records<PropInfo> &list, int type, int id, int count);
/// A piece of equipment moves as it is, of other things so many.
void Move(const std::shared_ptr<PropInfo> &item, int count, Records<PropInfo> &from, Records<PropInfo> &to);
/// How many of it the bag still takes.
int FitsIn(const PropInfo &item);
/// For whoever has tapped a thing of which not even one fits in.
void TellNoRoom(const PropInfo &item);

} // namespace Packing

#pragma once

#include "engine/scene/Node.h"
#include "game/shop/offers/Recommend.h"

namespace CSV {
class recommend_config_def;
}

/// How a pack looks on the offer screens (<offercard>, <offercover>).
namespace OfferCard {

void ShowPrices(NodeRef card, const recommendPack &pack);
/// Its caption, and whether it can be pressed.
void ShowBuyButton(NodeRef button, const recommendPack &pack, bool isBought);
void ShowItems(NodeRef card, const recommendPack &pack);
/// What comes as other goods, such as a parcel in a pack, has their picture, and a tap tells what is in it.
void ShowGoods(NodeRef cell, const recommendPackUnit &part);
/// Name, picture, prices and contents, with empty cells where those are fewer than `leastCells`.
void ShowDetail(NodeRef card, const recommendPack &pack, int leastCells);

/// Null for a pack without one.
const CSV::recommend_config_def *CoverOf(const recommendPack &pack);
void ShowCover(NodeRef cover, const recommendPack &pack, const CSV::recommend_config_def &row);

bool IsAtLimit(const recommendPack &pack);

} // namespace OfferCard

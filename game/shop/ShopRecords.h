#pragma once

#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/shop/FileShopInfo.h"

/// The records that all shops work on: what the account owns, and what the present game has bought.
namespace ShopRecords {
inline GameProperty &Account() { return FileSaveData::Me->GProperty; }
inline FileShopInfo &GameShop() { return *PlayerData::Me->ThisFileShopInfo; }
} // namespace ShopRecords

/*
 * Finds exchange rows and their limits in currency_exchange_def, and the number of exchanges made
 * in the player's save, which keys them by the id written as text. A missing row or entry counts
 * as 0.
 */
#include "game/items/currency/CurrencyExchangeModule.h"

#include "engine/base/Texts.h"
#include "game/save/PlayerData.h"
#include "game/shop/FileShopInfo.h"
#include "tables/currency_exchange_def.h"

int CurrencyExchangeModule::GetTabID(int pType, int pID) {
	for (const CSV::currency_exchange_def &row : CSV::currency_exchange_def::ms_table)
		if (row.material_type() == pType && row.material_id() == pID) return row.id();
	return 0;
}

int CurrencyExchangeModule::GetExchangeMaxTimes(int ID) {
	auto *row = CSV::currency_exchange_def::Get(ID);
	return row ? row->limit_num() : 0;
}

int CurrencyExchangeModule::GetExchangeHadTimes(int ID) {
	auto *exchange = PlayerData::Me->ThisFileShopInfo->CurrencyExchangeDic.Find(AsText(ID));
	return exchange ? (*exchange)->BuyNum : 0;
}

/*
 * Reads the exchange record, counting a missing key as 0.
 */
#include "game/shop/salvage/Salvage.h"

int Salvage::GetFishhookExchangeRecord(const std::string &key) const {
	const int *exchanged = FishhookExchangeDic.Find(key);
	return exchanged ? *exchanged : 0;
}

#pragma once

#include <functional>
#include <string>

/// How a price is paid.
enum class CurrencyTypeEnum : int { free = -1, cash, diamond, gold, prop, ad };

/// Prices: what the player has of a currency, how it is shown, and paying. Tokens are items of type 505, whose id is
/// the currency's id; other currencies have none.
class CurrencyMananger {
public:
	static constexpr int CurrencyPropType = 505;

	static int GetCurrency(CurrencyTypeEnum currencyType, int currencyID);
	static bool CurrencyIsEnough(CurrencyTypeEnum currencyType, int currencyID, int num);
	static std::string GetCurrencyUnitDesc(CurrencyTypeEnum currencyType, int currencyID);

	/// For prices in items of any type.
	static int GetCurrencyNum(CurrencyTypeEnum currencyType, int propType, int propID);

	/// Pays and then calls back. The callback hears false when there is too little, and nothing at all when the game
	/// service refuses, an advert is not watched, or what diamonds are paid for has come by itself (`isMoot`).
	static void DeleteCurrency(CurrencyTypeEnum currencyType, int currencyID, int num,
	                           std::function<void(bool)> callback, std::function<bool()> isMoot = {});
};

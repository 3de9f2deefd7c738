#pragma once

/// The exchange of currencies, by rows of currency_exchange_def.
class CurrencyExchangeModule {
public:
	/// The first row that gives the item; 0 for none.
	static int GetTabID(int pType, int pID);
	static int GetExchangeMaxTimes(int ID); ///< 0 or less without a limit
	static int GetExchangeHadTimes(int ID); ///< how often it was made
};

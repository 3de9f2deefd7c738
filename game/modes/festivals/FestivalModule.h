#pragma once

/// The shops and tasks of the holidays.
class FestivalModule {
public:
	/// Takes over how often the account has bought what can be bought only once.
	static void UpdateBuyProductNum() {}
	/// Exchanges with a daily limit can be made again.
	static void ClearTodayShop() {}
};

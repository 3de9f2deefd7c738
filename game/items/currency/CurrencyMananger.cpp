/*
 * Reads balances, names units and takes payments, by the kind of currency. DeleteCurrency first
 * asks CurrencyIsEnough and either refuses, with a message where there is one, or takes the route
 * of that currency. Gold and tokens are taken here and the callback runs before the function
 * returns; diamonds and adverts are handed to Purchase and AdManager together with the callback.
 */
#include "game/items/currency/CurrencyMananger.h"

#include "game/app/Words.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/items/currency/DiamondCount.h"
#include "game/save/PlayerData.h"
#include "game/shop/adverts/AdManager.h"
#include "game/shop/delivery/Purchase.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/units/HeroInfo.h"

int CurrencyMananger::GetCurrency(CurrencyTypeEnum currencyType, int currencyID) {
	// Only tokens make use of the type and id; for gold and diamonds they have no effect.
	return GetCurrencyNum(currencyType, CurrencyPropType, currencyID);
}

int CurrencyMananger::GetCurrencyNum(CurrencyTypeEnum currencyType, int propType, int propID) {
	switch (currencyType) {
	case CurrencyTypeEnum::diamond: return BackpackModule::GetPropNum(PropType::Diamond);
	case CurrencyTypeEnum::gold: return BackpackModule::GetPropNum(PropType::Gold);
	case CurrencyTypeEnum::prop: return BackpackModule::GetPropNum(propType, propID);
	default: return 0;
	}
}

bool CurrencyMananger::CurrencyIsEnough(CurrencyTypeEnum currencyType, int currencyID, int num) {
	switch (currencyType) {
	case CurrencyTypeEnum::ad: return true;
	// Neither can be paid here, whatever the price. DeleteCurrency then answers false without a
	// message, for Refusal has no words for them.
	case CurrencyTypeEnum::free:
	case CurrencyTypeEnum::cash: return false;
	default: return GetCurrency(currencyType, currencyID) >= num;
	}
}

std::string CurrencyMananger::GetCurrencyUnitDesc(CurrencyTypeEnum currencyType, int currencyID) {
	switch (currencyType) {
	case CurrencyTypeEnum::cash: return Word(Words::YuanUnit);
	case CurrencyTypeEnum::diamond: return Word(Words::DiamondsUnit);
	case CurrencyTypeEnum::gold: return Word(448);
	case CurrencyTypeEnum::prop: return PropModule::GetPropName(CurrencyPropType, currencyID);
	default: return "";
	}
}

/// Why the player cannot pay.
static std::string Refusal(CurrencyTypeEnum currency, int id) {
	switch (currency) {
	case CurrencyTypeEnum::gold: return Word(Words::NotEnoughGold);
	case CurrencyTypeEnum::prop: return PropModule::GetPropName(CurrencyMananger::CurrencyPropType, id) + Word(3442);
	default: return "";
	}
}

void CurrencyMananger::DeleteCurrency(CurrencyTypeEnum currencyType, int currencyID, int num,
                                      std::function<void(bool)> callback, std::function<bool()> isMoot) {
	// Callers may leave the callback empty; this wrapper spares the branches below the test.
	auto answer = [callback = std::move(callback)](bool paid) {
		if (callback) callback(paid);
	};
	if (!CurrencyIsEnough(currencyType, currencyID, num)) {
		if (currencyType == CurrencyTypeEnum::diamond)
			DiamondCount::Refuse();
		else if (std::string reason = Refusal(currencyType, currencyID); !reason.empty())
			Toast(reason);
		return answer(false);
	}
	// Holds its own copy of the callback, so it stays valid if a payment ends after this function
	// has returned.
	auto paid = [answer] { answer(true); };
	switch (currencyType) {
	case CurrencyTypeEnum::diamond: return Purchase::PayDiamonds(num, "钻石购买", paid, std::move(isMoot));
	case CurrencyTypeEnum::ad: return AdManager::ShowAD(paid);
	// The gold goes first, so the callback finds it already lowered: 100 at a price of 30 leaves
	// 70.
	case CurrencyTypeEnum::gold: PlayerData::GetHero()->Gold -= num; return paid();
	// Of the named currencies only prop gets here, as free and cash were refused above.
	default: BackpackModule::DeleteProp(CurrencyPropType, currencyID, num); return paid();
	}
}

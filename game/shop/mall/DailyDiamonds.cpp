/*
 * Runs a piggy bank for diamonds, which pays daily interest, and the daily gift of the VIP card.
 * Paying in goes through Purchase, while taking out, interest and gift ask the service to credit
 * diamonds. The stored balance and the days of the last claims change only in the callbacks of
 * those calls, not when a button is pressed. `changed` is called last, when the new state is in
 * place.
 */
#include "game/shop/mall/DailyDiamonds.h"

#include "engine/base/Texts.h"
#include "game/app/RandomUtil.h"
#include "game/app/Words.h"
#include "game/app/text/NumFormat.h"
#include "game/app/text/Punctuation.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/DropModule.h"
#include "game/items/currency/DiamondCount.h"
#include "game/net/ServicesDataMethod.h"
#include "game/shop/ShopRecords.h"
#include "game/shop/delivery/Purchase.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/shop/mall/GoToShopPanel.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "tables/diamond_save_def.h"
#include "tables/system_vip_function_def.h"

#include <algorithm>

using namespace NetServices;
using namespace ShopRecords;

namespace {

enum {
	Deposited = 1064,
	TakenOut = 1065,
	TooFewToSave = 1066,
	IsFull = 1067,
	IsEmpty = 1068,
	TimesAsMuch = 1069,
	YouGet = 1070,
	HadInterest = 1071,
	HadToday = 1281,
	HasNoCard = 1359
};
constexpr int AllChances = 10000;

const CSV::diamond_save_def *Rules() { return CSV::diamond_save_def::Get(1); }

// The three columns are read side by side, and the first range that holds the roll wins. The upper
// bound is excluded: a range from 0 to 500 takes 499 but not 500. A roll outside the ranges leaves
// the interest as it is.
float DrawFactor(const CSV::diamond_save_def &rules) {
	int roll = RandomUtil::Range(0, AllChances);
	for (int i = 0; i < rules.diamond_get_crit_scale().size(); i++)
		if (roll >= rules.diamond_get_crit_min_rand()[i] && roll < rules.diamond_get_crit_max_rand()[i])
			return rules.diamond_get_crit_scale()[i];
	return 1;
}

} // namespace

void PiggyBank::Introduce() {
	// A number below 0 marks that the login brought no balance; only then is the one stored here
	// sent.
	if (System().IsLogin && Login().savedDiamonds < 0)
		NetServices::Asks{Requests::savedDiamonds}(System().SaveDiamondNum);
}

int PiggyBank::GetMaxSaveNum() {
	if (!Rules()) return 0;
	return Account().functionAccess.IsBuyPiggyBankLvUp ? Rules()->diamond_save_limit_pay()
	                                                   : Rules()->diamond_save_limit();
}

// A difference other than 0 is enough, as in ClaimInterest, whereas VIPGift::IsDue wants a
// positive one.
bool PiggyBank::IsInterestDue() { return TimeFormat::DaysSince(System().GetDiamondDay) && System().SaveDiamondNum > 0; }

// Fractions are cut off after the factor is applied: a rate of 0.05 on 130 diamonds gives 6, and
// 13 with a factor of 2.
int PiggyBank::Interest(float factor) {
	return Rules() ? Truncate(Rules()->diamond_get() * float(System().SaveDiamondNum) * factor) : 0;
}

void PiggyBank::Deposit(std::function<void()> changed) {
	if (!Rules()) return;
	// The smaller of one step and the room left: with a step of 10, a limit of 100 and 95 saved, 5
	// go in. No room gives less than 1 and ends below.
	int portion =
	    std::min(Rules()->diamond_save_everytime(), NumFormat::Sum(GetMaxSaveNum(), -int64_t(System().SaveDiamondNum)));
	if (portion < 1) return Toast(IsFull);
	if (Account().Diamond < portion) {
		if (DiamondCount::Refuse(TooFewToSave)) Open<GoToShopPanel>();
		return;
	}
	// Copies are captured, since the payment may be confirmed after this method has returned.
	Purchase::PayDiamonds(portion, "存入钻石", [=] {
		System().SaveDiamondNum += portion;
		Toast(Format(Word(Deposited), portion));
		changed();
	});
}

void PiggyBank::TakeOut(std::function<void()> changed) {
	// Without rules the portion is 0, which is answered like an empty bank.
	int portion = Rules() ? std::min(Rules()->diamond_save_everytime(), System().SaveDiamondNum) : 0;
	if (portion < 1) return Toast(IsEmpty);
	ServicesDataMethod::GetDiamons(Requests::takeOut, portion, "take out", [=](int credited) {
		// Takes off what was really credited, which need not be the portion asked for.
		System().SaveDiamondNum = NumFormat::Sum(System().SaveDiamondNum, -credited);
		Toast(Format(Word(TakenOut), credited));
		changed();
	});
}

void PiggyBank::ClaimInterest(std::function<void()> changed) {
	// Fixed before the request, so an answer after midnight still books the day that the request
	// names.
	int today = TimeFormat::GetNowDay();
	if (TimeFormat::DaysSince(System().GetDiamondDay) == 0) return Toast(HadInterest);
	// Interest is 0 without rules, so past this line Rules() can be dereferenced.
	if (Interest() < 1) return Toast(IsEmpty);
	float factor = DrawFactor(*Rules());
	int interest = Interest(factor);
	ServicesDataMethod::GetDiamons(Requests::withdraw, interest, Format("interest {0}", today), [=](int credited) {
		System().GetDiamondDay = today;
		// The factor is mentioned only if it raised the interest and all of it was credited; of 12
		// asked and 8 credited, just the 8 are told.
		Toast((factor > 1 && credited == interest ? AsText(factor) + Word(TimesAsMuch) + Punctuation::Comma() : "") +
		      Format(Word(YouGet), credited));
		changed();
	});
}

bool VIPGift::IsDue() { return TimeFormat::DaysSince(Account().Vip.GetVIPGiftDay) > 0; }

void VIPGift::Claim(std::function<void()> changed) {
	auto *card = CSV::system_vip_function_def::Get(Card);
	if (!card || !Account().Vip.IsBuyVIP) return;
	if (!IsDue()) return Toast(HadToday);
	int today = TimeFormat::GetNowDay();
	// Runs with the credited diamonds, so the day is marked and the items of the drop are handed
	// out only then.
	auto given = [=](int credited) {
		GameShop().GetGiftNum--;
		Account().Vip.GetVIPGiftDay = today;
		DropModule::AddDropProp(DropModule::AnalysisDrop(card->daily_drop_id(), 1, 0));
		Toast(Format(Word(YouGet), credited));
		changed();
	};
	ServicesDataMethod::GetDiamons(Requests::vipDiamonds, card->diamond_drop(), Format("VIP gift {0}", today), given,
	                               HasNoCard);
}

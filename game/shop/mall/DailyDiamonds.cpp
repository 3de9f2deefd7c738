#include "game/shop/mall/DailyDiamonds.h"

#include "engine/base/Texts.h"
#include "game/app/RandomUtil.h"
#include "game/app/Words.h"
#include "game/app/text/NumFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/DropModule.h"
#include "game/net/requests/HttpRequest.h"
#include "game/net/requests/Request.h"
#include "game/net/requests/Requests.h"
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

enum Texts {
	Deposited = 1064,
	TakenOut = 1065,
	TooFewToSave = 1066,
	IsFull = 1067,
	IsEmpty = 1068,
	TimesAsMuch = 1069,
	YouGet = 1070,
	HadInterest = 1071,
	HadToday = 1281,
	TooFew = 1282,
	Busy = 1283,
	HasNoCard = 1359
};
constexpr int AllChances = 10000;

const CSV::diamond_save_def *Rules() { return CSV::diamond_save_def::Get(1); }

/// Asks the service for diamonds. They are counted, `given` runs and the game is saved when it has agreed.
void AskFor(Request row, int diamonds, int refusal, std::function<void()> given) {
	row.cover = Request::Opens;
	row.expiry = Request::Repeated;
	HttpRequest{row,
	            {diamonds},
	            [=](const Json &answer) {
		            std::string code = CodeOf(answer);
		            if (code == Codes::Done) {
			            Account().Diamond = NumFormat::Sum(Account().Diamond, diamonds);
			            given();
			            PurchaseDropModule::SaveNow();
		            } else if (!code.empty()) {
			            Toast(code == "10601"       ? Word(HadToday)
			                  : code == "10602"     ? Word(refusal)
			                  : code == Codes::Soft ? Word(Busy)
			                                        : code);
		            }
	            }}
	    .Start();
}

float DrawFactor(const CSV::diamond_save_def &rules) {
	int roll = RandomUtil::Range(0, AllChances);
	for (int i = 0; i < rules.diamond_get_crit_scale().size(); i++)
		if (roll >= rules.diamond_get_crit_min_rand()[i] && roll < rules.diamond_get_crit_max_rand()[i])
			return rules.diamond_get_crit_scale()[i];
	return 1;
}

} // namespace

int PiggyBank::GetMaxSaveNum() {
	if (!Rules()) return 0;
	return Account().functionAccess.IsBuyPiggyBankLvUp ? Rules()->diamond_save_limit_pay()
	                                                   : Rules()->diamond_save_limit();
}

bool PiggyBank::IsInterestDue() {
	return Device().GetDiamondDay < TimeFormat::GetNowDay() && Device().SaveDiamondNum > 0;
}

int PiggyBank::Interest(float factor) {
	return Rules() ? Truncate(Rules()->diamond_get() * float(Device().SaveDiamondNum) * factor) : 0;
}

void PiggyBank::Deposit(std::function<void()> changed) {
	if (!Rules()) return;
	int portion =
	    std::min(Rules()->diamond_save_everytime(), NumFormat::Sum(GetMaxSaveNum(), -int64_t(Device().SaveDiamondNum)));
	if (portion < 1) return Toast(IsFull);
	if (Account().Diamond < portion) return Toast(TooFewToSave), void(Open<GoToShopPanel>());
	Purchase::PayDiamonds(portion, "存入钻石", [=] {
		Device().SaveDiamondNum += portion;
		Toast(Format(Word(Deposited), portion));
		changed();
	});
}

void PiggyBank::TakeOut(std::function<void()> changed) {
	int portion = Rules() ? std::min(Rules()->diamond_save_everytime(), Device().SaveDiamondNum) : 0;
	if (portion < 1) return Toast(IsEmpty);
	AskFor(Requests::withdraw, portion, TooFew, [=] {
		Device().SaveDiamondNum = NumFormat::Sum(Device().SaveDiamondNum, -portion);
		Toast(Format(Word(TakenOut), portion));
		changed();
	});
}

void PiggyBank::ClaimInterest(std::function<void()> changed) {
	int today = TimeFormat::GetNowDay();
	if (Device().GetDiamondDay >= today) return Toast(HadInterest);
	if (Interest() < 1) return Toast(IsEmpty);
	float factor = DrawFactor(*Rules());
	int interest = Interest(factor);
	AskFor(Requests::withdraw, interest, TooFew, [=] {
		Device().GetDiamondDay = today;
		Toast((factor > 1 ? AsText(factor) + Word(TimesAsMuch) + ", " : "") + Format(Word(YouGet), interest));
		changed();
	});
}

bool VIPGift::IsDue() { return Account().Vip.GetVIPGiftDay < TimeFormat::GetNowDay(); }

void VIPGift::Claim(std::function<void()> changed) {
	auto *card = CSV::system_vip_function_def::Get(Card);
	if (!card || !Account().Vip.IsBuyVIP) return;
	if (!IsDue()) return Toast(HadToday);
	AskFor(Requests::vipDiamonds, card->diamond_drop(), HasNoCard, [=] {
		GameShop().GetGiftNum--;
		Account().Vip.GetVIPGiftDay = TimeFormat::GetNowDay();
		DropModule::DropForDropID(card->daily_drop_id());
		Toast(Format(Word(YouGet), card->diamond_drop()));
		changed();
	});
}

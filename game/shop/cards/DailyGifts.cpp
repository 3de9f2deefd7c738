// What a card gives each day, and the card that gathers for one.

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/DropModule.h"
#include "game/net/ServicesDataMethod.h"
#include "game/shop/cards/MonthCardManager.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "tables/nobility_def.h"

namespace {

// The texts from NoCardText to WrongTypeText stand in the same order as the answers from NoCard to
// WrongType; Hear relies on it.
enum { ErrorCode = 6500, NoCardText, ExpiredText, TakenText, WrongTypeText, ServiceFailed };
enum Answers { Claimed = 10000, NoCard = 11901, Expired, Taken, WrongType };
constexpr int DayBegins = 8, MinutesOfGathering = 24 * 60;

int NowMinute() { return int(TimeFormat::GetNowSecondsTime() / 60); }

/// Notes what an answer says of a card, and gives its message. It may come when the next day has begun.
std::string Hear(int code, int askedOn, bool &isBought, bool &isReceived, int &rewardDay) {
	// Taken counts as received too, so that the gift is not asked for again that day, though its
	// message is still an error.
	if (code == Claimed || code == Taken) {
		isReceived = true;
		rewardDay = askedOn;
	}
	if (code == NoCard || code == Expired) isBought = false;
	if (code == Claimed) return "Success";
	// Answer 11903 lies 2 after NoCard and gives 6501 + 2 = 6503, TakenText. Codes outside the
	// four give ServiceFailed.
	int reason = code >= NoCard && code <= WrongType ? NoCardText + code - NoCard : ServiceFailed;
	return Format("{0}{1}:{2}", Word(ErrorCode), code, Word(reason));
}

void GetMonthCardDiamon(int type, std::function<void(int code)> answered) {
	ServicesDataMethod::GetMonthCardDiamonds(type, [answered](const Json &answer) {
		// An answer with a missing or negative code is dropped: the caller hears nothing and no
		// state changes.
		if (answer["code"].Int(-1) >= 0) answered(answer["code"].Int());
	});
}

// The three lists run in parallel and the first sets the length, so the others must be at least as
// long.
void Give(CSV::Ints types, CSV::Ints ids, CSV::Ints counts, std::vector<std::string> &given) {
	for (int i = 0; i < types.size(); i++) {
		DropModule::AddDropProp(types[i], ids[i], counts[i], DropPropWay::月卡);
		given.push_back(Format("{0}_{1}_{2}", types[i], ids[i], counts[i]));
	}
}

} // namespace

// A gift day begins at 8 o'clock: at 7:59 on day 20000 this still gives 19999, at 8:00 it gives
// 20000.
int MonthCardManager::CardDay() { return TimeFormat::GetNowDay() - (TimeFormat::GetNowHour() < DayBegins); }
bool MonthCardManager::IsCanGetGift() { return *GetMonthCardRewardDay < CardDay(); }
bool MonthCardManager::IsCanGetGift(int type) { return Card(type).GetRewardDay < CardDay(); }

bool MonthCardManager::TrySetGetGiftTime() {
	int today = TimeFormat::GetNowDay();
	if (today <= 0) return false;
	// Two days back lies before CardDay at any hour, so an unclaimed gift is due at once. A
	// claimed one is dated no earlier than the day the server told of it.
	GetMonthCardRewardDay = *IsReceiveDailyMonthCardReward ? std::max(*GetMonthCardRewardDay, *ToldOn) : today - 2;
	return true;
}

void MonthCardManager::GetGift(std::function<void(int, std::string)> CallBack) {
	if (!IsCanGetGift()) return;
	// The day is taken when asking, so an answer that comes after 8 o'clock is still booked on the
	// day before. When no gift is due, CallBack is not called.
	GetMonthCardDiamon(newMonthCardType, [CallBack, askedOn = CardDay()](int code) {
		CallBack(code, Hear(code, askedOn, *IsBuyMonthCard, *IsReceiveDailyMonthCardReward, *GetMonthCardRewardDay));
	});
}

void MonthCardManager::GetGift(int type, std::function<void(int, int, std::string)> CallBack) {
	if (!IsCanGetGift(type)) return;
	GetMonthCardDiamon(type, [type, CallBack, askedOn = CardDay()](int code) {
		OldCard &card = Card(type);
		CallBack(type, code, Hear(code, askedOn, card.IsBuy, card.IsReceive, card.GetRewardDay));
	});
}

std::vector<std::string> MonthCardManager::GetDailyGiftDrop() { return GiftDrop(nobility_defTabID); }

// Does not check whether a gift is due: each call hands out the daily items again. An unknown id
// gives an empty list and saves nothing.
std::vector<std::string> MonthCardManager::GiftDrop(int id) {
	std::vector<std::string> given;
	auto *row = CSV::nobility_def::Get(id);
	if (!row) return given;
	Give(row->prize_items_type(), row->prize_items_id(), row->prize_items_number(), given);
	int week = TimeFormat::GetNowTimeStampWeeks();
	// Silver and Gold add the weekly items once a week, on the first call in a new week.
	if ((id == Silver || id == Gold) && Card(id).GetRewardWeek < week) {
		Card(id).GetRewardWeek = week;
		Give(row->week_prize_items_type(), row->week_prize_items_id(), row->week_prize_items_number(), given);
	}
	PurchaseDropModule::SaveNow();
	return given;
}

// Buying again starts the 24 hours anew and does not add to what was left.
void MonthCardManager::BuyAcquisitionCard() { Present().AcquisitionExperienceCard = NowMinute(); }

bool MonthCardManager::AcquisitionCardIsHave() {
	int &bought = Present().AcquisitionExperienceCard;
	bought = std::min(bought, NowMinute()); // the clock was set back
	// A stored 0 means that no card was bought.
	return bought != 0 && NowMinute() != 0 && NowMinute() - bought <= MinutesOfGathering;
}

std::string MonthCardManager::AcquisitionCardTime() {
	// A minute that has begun no longer counts as left: 30 seconds after buying on the full
	// minute, 1440 - 0 - 1 = 1439 gives 23:59. Below zero the text is empty.
	bool isBegun = int64_t(TimeFormat::GetNowSecondsTime()) % 60 != 0;
	int left = Present().AcquisitionExperienceCard + MinutesOfGathering - NowMinute() - isBegun;
	return left < 0 ? "" : TimeFormat::SetDoubleDigit(left / 60) + ":" + TimeFormat::SetDoubleDigit(left % 60);
}

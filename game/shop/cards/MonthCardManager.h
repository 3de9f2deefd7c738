#pragma once

#include "engine/base/Global.h"
#include "game/save/Records.h"

#include <functional>

class Json;
struct Sprite;
namespace CSV {
class roulette_def;
}

/// The month card and what comes with it. The card belongs to the account: the game service tells it, and it lasts for
/// the run (the static members). Turntable, exchanges and skills belong to one game, as
/// `GameInfoData::Me->monthCardManager`.
class MonthCardManager {
public:
	static constexpr int newMonthCardType = 10, nobility_defTabID = 10, maxResetTurntableTimes = 3;
	static constexpr int Silver = 1, Gold = 2; ///< the cards of old, which nobody sells

	std::vector<std::vector<int>> RewardRecords; ///< for each draw of this issue, the prizes that it gave
	int UpdateMonth = 0, UpdateStageID = 0;      ///< of the turntable's last reset
	int UpdateLuckyDrawDay = 0;                  ///< and its day
	int GrandPrizesRecords = 0;                  ///< grand prizes won in this issue
	int CumulativeTimes = 0;                     ///< draws since the last of them
	int LastUpdateDay = 0;                       ///< to which the next two belong
	int RaffleTimes = 0, DiamondsRaffleTimes = 0;
	int OldStageID = 0;
	int StageTabID = 0; ///< the issue on the wheel
	bool IsClickAutomaticAcquisition = false;
	int AcquisitionExperienceCard = 0; ///< real minute at which the gathering card was bought
	int resetTurntableTimes = 0;
	int ShopUpdateDay = 0, ShopUpdataWeek = 0, ShopUpdataMonth = 0;
	Counts exchangeTimesDic;            ///< by row of nobility_respond_exchange_normal
	std::vector<int> MonthCardSkillIDs; ///< a skill or 0 for each slot
	std::vector<int> UnLockSkillIDs;

	/// How far the turntable of another month was: a look at it on a wrong date ends nothing.
	struct Wheel {
		int Month = 0, StageID = 0;
		std::vector<std::vector<int>> RewardRecords;
		int GrandPrizesRecords = 0, CumulativeTimes = 0, resetTurntableTimes = 0;

		SAVED(Month, StageID, RewardRecords, GrandPrizesRecords, CumulativeTimes, resetTurntableTimes)
	};
	int WheelMonth = 0; ///< to which the present one belongs, 1 for January 1970; 0 in older saves
	Records<Wheel> PutAside;
	int CardLastDay = 0; ///< of the newest card with which this game was played

	bool IsNeedReset = false;

	SAVED(RewardRecords, UpdateMonth, UpdateStageID, UpdateLuckyDrawDay, GrandPrizesRecords, CumulativeTimes,
	      LastUpdateDay, RaffleTimes, DiamondsRaffleTimes, OldStageID, StageTabID, IsClickAutomaticAcquisition,
	      AcquisitionExperienceCard, resetTurntableTimes, ShopUpdateDay, ShopUpdataWeek, ShopUpdataMonth,
	      exchangeTimesDic, MonthCardSkillIDs, UnLockSkillIDs, (WheelMonth, UnlessEmpty), (PutAside, UnlessEmpty),
	      (CardLastDay, UnlessEmpty))

	/// That of the present game.
	static MonthCardManager &Present();

	// The card

	static Global<bool> IsBuyMonthCard;                ///< one is running
	static Global<bool> IsReceiveDailyMonthCardReward; ///< its gift of today was taken
	static Global<int> GetMonthCardRewardDay;
	static Global<int64_t> BuyMonthCardTime;       ///< real second
	static Global<int64_t> MonthCardRemainingDays; ///< counted from the day of the purchase
	static Global<int> MonthCardBuyTimes;          ///< months bought so far
	static Global<int> StageID;                    ///< the turntable's issue; 0 until the service has named one
	static Global<bool> IsKnown;                   ///< the service has told all this in this run
	static Global<int> ToldOn;                     ///< and on which of the card's days

	struct OldCard {
		bool IsBuy = false, IsReceive = false;
		int GetRewardDay = 0, GetRewardWeek = 0;
		int64_t BuyTime = 0;
	};
	/// Any other number than Silver means Gold.
	static OldCard &Card(int id);

	/// Takes over what the game service knows; null when there is no card. A broken object changes nothing.
	static void Init_ServerData(const Json &monthCard);
	static void ResetData();
	/// Goods of the cards' shop: whether they give anything, and handing them out.
	static bool IsSold(int ShopID);
	static void Deliver(int ShopID);
	/// After an order's delivery the service's days count: the login may have brought them already.
	static void Confirmed(const Json &monthCard);

	/// Ends a card whose time is over.
	static void CheckCard();
	/// Whether one ran on that day, or runs now: what was begun or earned with a card is paid so, also to who comes
	/// back when it is over or without a connection.
	static bool RanOn(int day);
	/// The same for today: what needs no service works without a connection, too.
	static bool Runs();
	static bool CheckDayIsOut() { return GetTimeRemaining_Seconds() < 1; }
	/// It runs to the end of its last day.
	static int64_t GetTimeRemaining_Seconds();
	static std::string GetTimeRemainingString();
	/// The same for the cards of old, which count days.
	static void CheckCard(int id);
	static bool CheckDayIsOut(int64_t BuyTime);
	static int GetTimeRemaining(int id);

	// Its gifts (DailyGifts.cpp). A card's day begins at eight o'clock.

	static int CardDay();
	static bool IsCanGetGift();
	static bool IsCanGetGift(int type);
	/// Notes the day of the last daily gift. False while the time is unknown.
	static bool TrySetGetGiftTime();
	/// Asks the service, unless today's was taken. After the code 10000 the caller takes GetDailyGiftDrop.
	static void GetGift(std::function<void(int code, std::string message)> CallBack);
	static void GetGift(int type, std::function<void(int type, int code, std::string message)> CallBack);
	/// Gives the items, saves, and lists them as "type_id_count".
	static std::vector<std::string> GetDailyGiftDrop();
	static std::vector<std::string> GiftDrop(int id);

	/// The card that lets scenes gather by themselves for a day, in the present game.
	static void BuyAcquisitionCard();
	static bool AcquisitionCardIsHave();
	/// "HH:MM"; empty when it does not run.
	static std::string AcquisitionCardTime();

	// The turntable (Turntable.cpp). A prize is known by its place in the lists of the issue's row.

	using Drawn = std::function<void(const std::vector<int> &pointers, bool grand)>;

	/// Null when the issue on the wheel has none.
	const CSV::roulette_def *Issue() const;
	void Init();
	void CheckLuckyDrawIsUpdate();
	void UpdateDataForDay();
	void Reset();
	void ResetTurntable();

	/// The prizes that are still on the wheel, after it has moved on to the present issue.
	std::vector<int> GetTurntsbleLayout();
	int ExtractedRewardNum(int index) const;
	/// How many are left; -1 without end, 0 for a blank.
	int GetRewardNum(int index) const;
	int GetPrizeProbability(int index) const;
	std::string GetProbabilityDesc() const;
	std::vector<std::string> GetRewardRecordsString() const;

	int HaveRaffleNeedProp() const;
	int GetRaffleNeedProp() const;
	std::string GetRaffleNeedPropName() const;
	bool PropIsEnought() const;
	bool RaffleTimesIsEnough();
	int GetRaffleNeedDiamond();
	/// Everything is given before the callback runs.
	void PropsRaffle(Drawn CallBack);
	void DiamondRaffle(Drawn CallBack);
	void Raffle(const Drawn &CallBack);

	bool GrandPrizesIsEnd() const;
	/// Draws after which the next grand prize is certain; -1 when all are won.
	int InsuranceGuarantTimes() const;
	/// Whether all prizes are on the wheel, so that there is none to bring back.
	bool NothingIsGone() const;
	int GetResetTurntsbleDiamonds() const;
	void DiamondResetTurntsble(std::function<void()> callBack);

	// Exchanges and skills

	/// Forgets the exchanges of days, weeks and months that are over.
	void UpdateExchangeTimesDic();
	/// The skills for formation fights in the present game's three slots; 0 for an empty one.
	static std::vector<int> FittedSkills() { return Present().MonthCardSkillIDs; }

private:
	void CheckStageID();
	int Point(const std::vector<int> &wheel) const;
	bool WinsGrandPrize(bool threeAlike);

	static Global<double> stageNamedAt; ///< real second
};

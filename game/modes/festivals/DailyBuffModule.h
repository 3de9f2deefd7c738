#pragma once

#include "game/save/InSlot.h"

#include <map>
#include <string>
#include <vector>

struct NewFightData;
struct NewFightTypeUnitInfo;
namespace CSV {
class Daily_buff_def;
}

namespace DailyBuff {

/// How an offer comes about.
enum class BuffUpdataTypeEnum { Free, AD, Diamond };
/// Where the choice may open by itself.
enum class PushUIEnum : int {
	争霸赛 = 1,       ///< the arena
	登峰对决,         ///< the tournament
	群岛争夺,         ///< the islands
	博物馆,           ///< the museum
	争霸赛胜利,       ///< after a fight that was won in the arena
	争霸赛失败,       ///< after one that was lost there
	群岛抢夺胜利,     ///< after a fight that was won for an island
	群岛抢夺失败,     ///< after one that was lost
	博物馆掠夺开始前, ///< before a raid on a museum; unused
	博物馆掠夺胜利,   ///< after a raid that was won
	博物馆掠夺失败    ///< after one that was lost
};

/// The buffs that the player chose for the day or the week, rows of Daily_buff_def. A better one of a line takes the
/// place of the one held.
class DailyBuffModule : public InSlot<DailyBuffModule> {
public:
	static constexpr int buffMaxCount = 10, buffMaxShowCount = 4;
	enum Target { Heroes = 1, Pets, Everybody, Chosen };

	int updateDataDay = 0, updataDataWeek = 0; ///< of the last look at what is over
	std::vector<int> buffIdList;               ///< those that work now
	std::vector<int> ShowPushUIList;           ///< where the choice has opened for the first time
	std::vector<int> offered;                  ///< what he can choose from, until he takes one or wants none
	int paidOffers = 0, watchedOffers = 0;     ///< that this choice has brought for diamonds, and for adverts
	int dayBefore = 0, weekBefore = 0; ///< of the last look on another day, and what worked then: a look on a wrong
	std::vector<int> buffsBefore;      ///< date ends nothing

	SAVED(updateDataDay, updataDataWeek, (buffIdList, UnlessEmpty), (ShowPushUIList, UnlessEmpty),
	      (offered, UnlessEmpty), (paidOffers, UnlessEmpty), (watchedOffers, UnlessEmpty), (dayBefore, UnlessEmpty),
	      (weekBefore, UnlessEmpty), (buffsBefore, UnlessEmpty))

	bool BuffIsFull() const { return buffIdList.size() >= buffMaxCount; }
	/// Ends those whose time is over.
	void ClearBuffByTime();
	/// Whether it can be taken now, without giving up another.
	bool CanAdd(int buffId) const;
	bool AddBuff(int buffId);
	bool CanReplace(int index, int buffid) const;
	bool ReplaceBuff(int index, int buffid);

	/// Goes on with the choice that the player has not made yet, or begins a new one.
	void BeginChoice();
	void OfferAnew(BuffUpdataTypeEnum updataType);
	/// One was taken, or he wants none of them.
	void EndChoice();

	/// All buffs can be offered again, each three times.
	void ClearSelectData() { buffRepeatTimes.clear(); }
	/// Up to four to choose from; none that is held.
	std::vector<int> GetExhibitionBuff(BuffUpdataTypeEnum updataType);

	/// How rare a buff is, from 1 to 4, and in words.
	static int GetBuffGrade(int id);
	static std::string GetBuffGradeName(int buffID);

	/// What they add to an attribute of the hero (TargetType 1) or the pets (2): a number (isPercent 0) or percent (1).
	int GetBuffEffect(int AttribID, int TargetType, int isPercent) const;
	/// Notes in the player's units of a formation fight what the buffs give them, and what they are without.
	static void InitUnitDailyBuff(NewFightData &data);

	/// Whether the first place at which luck turns up is open: the arena.
	static bool IsOpen();
	/// Opens the choice, the first time at a place always, and then by chance; one that was not made comes back at the
	/// next place. Whether it has.
	static bool PushDailyBuff(PushUIEnum pushUIEnum);

private:
	using Units = std::vector<NewFightTypeUnitInfo *>;
	using Rows = std::vector<const CSV::Daily_buff_def *>;

	bool IsHeld(int id) const;
	bool HoldsLineOf(int id) const;
	int GetBuffTypeMaxGrade(int buffType) const;
	void MinimumGuarantee(std::vector<int> &offer, BuffUpdataTypeEnum updataType) const;
	int GetNextBuff(int id) const;
	int GetBuffByGrade(int grade, BuffUpdataTypeEnum updataType) const;
	static const CSV::Daily_buff_def *Take(Rows &rows, BuffUpdataTypeEnum updataType);
	void AddDailyBuffProvideSkills(NewFightData &data) const;
	static Units GetBuffTarget(NewFightData &data, int column, int order, int count);

	std::map<int, int> buffRepeatTimes; ///< how often each was offered in this choice
};

} // namespace DailyBuff

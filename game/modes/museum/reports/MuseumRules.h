#pragma once

#include "engine/base/Json.h"
#include "game/save/Records.h"

#include <cstdint>
#include <initializer_list>
#include <optional>
#include <string>
#include <vector>

struct PropInfo;
namespace CSV {
class museum_resource_machine;
}

namespace Museum {

/// Production that was taken from machines: minutes by machine and level, such as "2_1".
using Plunder = OrderedMap<std::string, int>;

/// The rules that the game service gives the museum.
class MuseumConfig {
public:
	/// In the service's order; the first of the thresholds that is reached counts.
	using Multiples = std::vector<std::pair<float, float>>;

	bool isInit = false;
	bool isMaintain = false; ///< closed for a while
	int bindFileCD = 0;      ///< hours for which the museum stays with one game
	int dayTimes = 6, dayRevengeTimes = 1, dayStealTimes = 0, dailyTeamTimes = 6; ///< of each kind of raid
	int addTimesDiamonds = 0;
	Multiples rewardMultiple, stealTimeMultiple;           ///< by how much stronger the other side is
	int intrusionMarkReduceScore = 0;                      ///< what each mark takes off the collection value
	OrderedMap<int, int> addIntrusionMark;                 ///< minutes of a mark, by the raid's stars
	OrderedMap<int, int> stealData;                        ///< minutes of a loan, by the raid's stars
	int minRecaptureStar = 0;                              ///< fewer do not bring an exhibit back
	int spoilsCount = 0;                                   ///< exhibits that can be borrowed at once
	int spoilsRewardInterval = 0, maxSpoilsRewardTime = 0; ///< minutes
	Records<PropInfo> spoilsReward;                        ///< for each interval
	int stolenReduceintegral = 0;
	int hasStolenResourceMachinePara = 0; ///< percent of the goods that remain while an exhibit is missing
	int teamRequestExpire = 0;            ///< hours, also of a team

	/// Fills it from "config"; false, and nothing changed, when that is incomplete.
	bool Init(const Json &config);
	/// How long the marks last that raiders leave, and what they cost.
	std::string GetIntrusionMarkDesc() const;
	/// 1 when no threshold is reached.
	static float MultipleFor(const Multiples &multiples, float ratio);
};

/// What the game service knows of a museum beside its layout.
class MuseumBaseInfo {
public:
	int protectedTime = 0;          ///< minutes for which nobody can raid it,
	int64_t protectedStartTime = 0; ///< from this millisecond of the service on
	int hitStar = 0;
	int dayTimes = 0, revengeTimes = 0, stealTimes = 0, teamTimes = 0; ///< raids that are left today
	int totalCombat = 0;                                               ///< of its defence
	int dataVersion = 0;                                               ///< of its layout
	Json defenseFormation;                                             ///< unpacked; null until a raid begins
	int weekIntegrate = 0, monthIntegrate = 0;                         ///< points
	int bindFileID = 0;                                                ///< the save slot to which it belongs
	int64_t bindTime = 0; ///< when it was bound, in the service's milliseconds

	bool Init(const Json &info);
	int64_t GetSurplusProtectedTime() const; ///< seconds
	std::string GetSurplusProtectedTimeString() const;
	bool IsProtectedState() const { return GetSurplusProtectedTime() > 0; }
	/// Seconds until it can be bound to another game, and as text; empty for none.
	int64_t GetSurplusBindTime() const;
	std::string GetSurplusBindTimeString() const;
};

/// The machines of a museum, which gather goods while the player is away. The game service keeps them.
class MuseumResourceMachine {
public:
	struct ResourceMachine {
		int ID = 0, lv = 0;
		int64_t updateTime = 0;                    ///< of its last output, in milliseconds of the game's clock
		int outputTime = 0;                        ///< minutes that wait to be collected
		int maxOutputTime = 0, outputInterval = 0; ///< minutes, by its row

		/// What it holds, in the order of its row; also what has not come to a whole piece yet.
		Records<PropInfo> Goods() const;
		bool IsFull() const { return outputTime >= maxOutputTime; }
		/// The minutes that it holds by now, also those of which the game service has not told yet.
		int MinutesHeld() const;
		bool IsWorthSpeedingUp() const;
		const CSV::museum_resource_machine *Row() const; ///< of its level
		int64_t GetSurplusTime() const;                  ///< milliseconds until it adds the next minutes
		std::string GetSurplusTimeString() const;
	};
	std::vector<ResourceMachine> resourceMachineList;
	int64_t time = 0; ///< second of the game's clock at which all were read

	/// Reads all machines, or one.
	void Init(const Json &machines);
	void InitResourceMachine(const Json &machine);
	const ResourceMachine *GetResourceMachine(int ID) const;
	bool NeedUpdate() const;
	/// The same for somebody else's.
	bool OthersNeedUpdate() const;

	/// What the minutes that raiders took from machines are worth in goods.
	static Records<PropInfo> GoodsOf(const Plunder &minutes);
	/// Every count by that factor, and at least 1.
	static void Scale(Records<PropInfo> &goods, double factor);
	/// A share in percent as such a factor.
	static double Share(int percent) { return float(percent) / 100; }
	/// Adds goods to others, those of the same kind together.
	static void Combine(Records<PropInfo> &goods, const Records<PropInfo> &more);
};

/// The second of the game's clock.
int64_t Now();
/// The service's millisecond for one of the game's clock.
int64_t ServiceTime(int64_t milliseconds);
/// Whole seconds for which something lasts that the service began at that millisecond, on the game's clock.
int64_t SecondsLeft(int64_t startMilliseconds, int64_t seconds);
/// Whether something was read more seconds ago than that, at this second of the game's clock.
bool IsOlder(int64_t time, int seconds);
/// Such a duration as "MM:SS", from an hour on, or with `hours`, as "HH:MM:SS"; empty when it is over.
std::string ClockText(int64_t seconds, bool hours = false);
/// A moment of the service on the game's calendar: "2024-12-31 23:59".
std::string DateText(int64_t milliseconds);
/// What a packed text holds (FileEncryption::Compress); nothing when that is no JSON.
std::optional<Json> Unpacked(const Json &text);
/// Whether an object has all of these as numbers or texts; the first that is missing is logged.
bool HasAll(const Json &object, std::initializer_list<const char *> keys);

}

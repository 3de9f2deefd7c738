/*
 * Turns the game service's JSON into the rules, base data and machines of a museum, and works out
 * from them how much time is left and what goods are due. Two time scales meet here: the service's
 * milliseconds, and the game's clock, which runs TimeSystem::ZoneAhead seconds ahead of them. A
 * machine's time is moved to the game's clock as it is read, while protection and binding keep the
 * service's value until SecondsLeft converts it. Goods follow from minutes and a table row alone,
 * so the same sum serves a machine on the list and minutes that raiders took.
 */
#include "game/modes/museum/reports/MuseumRules.h"

#include "engine/base/Texts.h"
#include "game/app/Log.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/NumFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/PropInfo.h"
#include "game/items/SameItem.h"
#include "game/modes/museum/Museum.h"
#include "game/save/TimeSystem.h"
#include "game/save/files/FileEncryption.h"
#include "tables/museum_resource_machine.h"

#include <algorithm>

namespace Museum {

int64_t Now() { return int64_t(TimeFormat::GetNowSecondsTime()); }

int64_t ServiceTime(int64_t milliseconds) { return milliseconds - TimeSystem::ZoneAhead * 1000; }

// A start of 0 or less means that nothing began. With a start of 1000000, ZoneAhead 3600 and 60
// seconds to last, the end is second 4660 of the game's clock, so 10 are left at 4650.
int64_t SecondsLeft(int64_t startMilliseconds, int64_t seconds) {
	if (startMilliseconds <= 0) return 0;
	int64_t left = startMilliseconds / 1000 + TimeSystem::ZoneAhead + seconds - Now();
	return std::clamp<int64_t>(left, 0, std::max<int64_t>(seconds, 0)); // a start in the future counts as now
}

// 125 seconds give "02:05", or "00:02:05" with `hours`; 3725 give "01:02:05" either way.
std::string ClockText(int64_t seconds, bool hours) {
	if (seconds < 1) return "";
	std::string text = hours || seconds >= 3600 ? TimeFormat::SetDoubleDigit(seconds / 3600) + ":" : "";
	return text + TimeFormat::SetDoubleDigit(seconds / 60 % 60) + ":" + TimeFormat::SetDoubleDigit(seconds % 60);
}

std::string DateText(int64_t milliseconds) {
	// The length of "2024-12-31 23:59"; the cut drops the seconds.
	constexpr size_t ToTheMinute = 16;
	return DateTime::From(double(milliseconds / 1000 + TimeSystem::ZoneAhead)).Text().substr(0, ToTheMinute);
}

std::optional<Json> Unpacked(const Json &text) {
	return Json::Parse(FileEncryption::Compress::DecompressString(text.AsText()));
}

// Only the kind of the value counts, so a 0 or an empty text passes as present.
bool HasAll(const Json &object, std::initializer_list<const char *> keys) {
	for (const char *key : keys)
		if (!object[key].IsNumber() && !object[key].IsText()) {
			Log::Error("the museum's answer lacks {0}", key);
			return false;
		}
	return true;
}

static void Read(const Json &pairs, OrderedMap<int, int> &to) {
	// Without an object the map keeps what it had; an empty object empties it.
	if (!pairs.IsObject()) return;
	to.Clear();
	for (auto &[key, value] : pairs.Members()) to[ToInt(key)] = value.Int();
}

/// A threshold that comes twice keeps its first place, and gets the later multiple.
static void Read(const Json &pairs, MuseumConfig::Multiples &to) {
	if (!pairs.IsArray()) return;
	to.clear();
	for (const Json &pair : pairs.Elements()) {
		float threshold = pair["key"].Float(), multiple = pair["value"].Float();
		auto same = std::ranges::find(to, threshold, &std::pair<float, float>::first);
		if (same == to.end())
			to.emplace_back(threshold, multiple);
		else
			same->second = multiple;
	}
}

bool MuseumConfig::Init(const Json &config) {
	static constexpr std::pair<const char *, int MuseumConfig::*> Numbers[] = {
	    {"dayTimes", &MuseumConfig::dayTimes},
	    {"dayRevengeTimes", &MuseumConfig::dayRevengeTimes},
	    {"intrusionMarkReduceScore", &MuseumConfig::intrusionMarkReduceScore},
	    {"addTimesDiamonds", &MuseumConfig::addTimesDiamonds},
	    {"bindFileCD", &MuseumConfig::bindFileCD},
	    {"dayStealTimes", &MuseumConfig::dayStealTimes},
	    {"spoilsCount", &MuseumConfig::spoilsCount},
	    {"maxSpoilsRewardTime", &MuseumConfig::maxSpoilsRewardTime},
	    {"spoilsRewardInterval", &MuseumConfig::spoilsRewardInterval},
	    {"stolenReduceintegral", &MuseumConfig::stolenReduceintegral},
	    {"hasStolenResourceMachinePara", &MuseumConfig::hasStolenResourceMachinePara},
	    {"minRecaptureStar", &MuseumConfig::minRecaptureStar},
	    {"teamRequestExpire", &MuseumConfig::teamRequestExpire},
	    {"dailyTeamTimes", &MuseumConfig::dailyTeamTimes}};
	// All keys are checked before the first member is written, so that an incomplete answer cannot
	// leave old and new rules mixed.
	for (auto [key, member] : Numbers)
		if (!HasAll(config, {key})) return false;
	for (auto [key, member] : Numbers) this->*member = config[key].Int();
	Read(config["rewardMultiple"], rewardMultiple);
	Read(config["stealTimeMultiple"], stealTimeMultiple);
	Read(config["addIntrusionMark"], addIntrusionMark);
	Read(config["stealData"], stealData);
	// The rewards are appended below, so a second call would double them without this. Like the
	// lists above, they are optional and keep their old content when the answer has no array.
	if (config["spoilsReward"].IsArray()) spoilsReward.clear();
	for (const Json &prop : config["spoilsReward"].Elements())
		spoilsReward.push_back(std::make_shared<PropInfo>(
		    PropInfo{.ID = prop["ID"].Int(), .Type = prop["type"].Int(), .Num = prop["count"].Int()}));
	return isInit = true;
}

std::string MuseumConfig::GetIntrusionMarkDesc() const {
	enum { Marks = 3451, Line = 3452, MoreStars = 3453 };
	std::string lines = "\n";
	for (auto &[stars, minutes] : addIntrusionMark)
		lines += "\t" + Format(DescFormat::GetWorldStockDesc(Line), stars, minutes) + "\n";
	return Format(DescFormat::GetWorldStockDesc(Marks), intrusionMarkReduceScore,
	              lines + "\t" + DescFormat::GetWorldStockDesc(MoreStars));
}

// Needs the higher thresholds first. With 2 giving 3 and 1 giving 1.5, a ratio of 1.7 passes over
// the 2 and yields 1.5; in the opposite order the 1 would also catch every ratio above 2.
float MuseumConfig::MultipleFor(const Multiples &multiples, float ratio) {
	for (auto [threshold, multiple] : multiples)
		if (threshold <= ratio) return multiple;
	return 1;
}

bool MuseumBaseInfo::Init(const Json &info) {
	if (!info.IsObject()) return false;
	static constexpr std::pair<const char *, int MuseumBaseInfo::*> Numbers[] = {
	    {"protectedTime", &MuseumBaseInfo::protectedTime}, {"hitStar", &MuseumBaseInfo::hitStar},
	    {"dayTimes", &MuseumBaseInfo::dayTimes},           {"revengeTimes", &MuseumBaseInfo::revengeTimes},
	    {"totalCombat", &MuseumBaseInfo::totalCombat},     {"weekScore", &MuseumBaseInfo::weekIntegrate},
	    {"monthScore", &MuseumBaseInfo::monthIntegrate},   {"dataVersion", &MuseumBaseInfo::dataVersion},
	    {"bindFileID", &MuseumBaseInfo::bindFileID},       {"stealTimes", &MuseumBaseInfo::stealTimes},
	    {"teamTimes", &MuseumBaseInfo::teamTimes}};
	// The present value is the fallback, so an answer may carry just some of the keys and the
	// other members stay as they are.
	for (auto [key, member] : Numbers) this->*member = info[key].Int(this->*member);
	protectedStartTime = info["protectedStartTime"].Int64(protectedStartTime);
	bindTime = info["bindTime"].Int64(bindTime);
	return true;
}

int64_t MuseumBaseInfo::GetSurplusProtectedTime() const {
	// The 64-bit factor keeps the product of minutes and 60 from overflowing an int.
	return SecondsLeft(protectedStartTime, protectedTime * int64_t(60));
}

std::string MuseumBaseInfo::GetSurplusProtectedTimeString() const {
	constexpr int Protected = 3410;
	int64_t left = GetSurplusProtectedTime();
	return left < 1 ? "" : DescFormat::GetWorldStockDesc(Protected) + "\n" + ClockText(left, true);
}

int64_t MuseumBaseInfo::GetSurplusBindTime() const {
	// The hours come from the shared rules, not from this object; while they are 0, as before the
	// rules are read, nothing is left.
	return SecondsLeft(bindTime, Museum::Instance->museumConfig.bindFileCD * int64_t(3600));
}

std::string MuseumBaseInfo::GetSurplusBindTimeString() const {
	int64_t left = GetSurplusBindTime();
	return left < 1
	           ? ""
	           : TimeFormat::GetTimeFormat_3(left, TimeUnit::Hour | TimeUnit::Minute | TimeUnit::Second, "", 2, false);
}

int MuseumResourceMachine::ResourceMachine::MinutesHeld() const {
	// Adds the time since the last known output: 10 minutes stored and 90 seconds gone make 11.5,
	// which counts as 11. Without an update time only the stored minutes count.
	double since = updateTime > 0 ? TimeFormat::GetNowSecondsTime() - double(updateTime) / 1000 : 0;
	return int(std::clamp(outputTime + since / 60, 0.0, double(maxOutputTime)));
}

bool MuseumResourceMachine::ResourceMachine::IsWorthSpeedingUp() const {
	constexpr int Room = 3; // minutes
	// With room for 480 minutes this holds up to 476; from 477 on the gain is too small.
	return MinutesHeld() < maxOutputTime - Room;
}

int64_t MuseumResourceMachine::ResourceMachine::GetSurplusTime() const {
	// A full machine adds nothing more, so there is no next output to wait for.
	if (updateTime <= 0 || IsFull()) return 0;
	double next = double(updateTime) + outputInterval * 60000.0;
	return std::max<int64_t>(0, int64_t(next - TimeFormat::GetNowSecondsTime() * 1000));
}

std::string MuseumResourceMachine::ResourceMachine::GetSurplusTimeString() const {
	int64_t left = GetSurplusTime() / 1000;
	return left < 1 ? "" : TimeFormat::SetDoubleDigit(left / 60 % 60) + ":" + TimeFormat::SetDoubleDigit(left % 60);
}

const CSV::museum_resource_machine *MuseumResourceMachine::ResourceMachine::Row() const {
	for (const CSV::museum_resource_machine &row : CSV::museum_resource_machine::ms_table)
		if (row.resource_machine_id() == ID && row.lv() == lv) return &row;
	return nullptr;
}

Records<PropInfo> MuseumResourceMachine::ResourceMachine::Goods() const {
	Records<PropInfo> goods;
	auto *row = Row();
	if (!row || row->output_interval() < 1) return goods;
	for (int i = 0; i < row->output_type().size(); i++) {
		// Multiplies before dividing, so that parts of an interval count: 45 minutes at 2 pieces
		// per 30 give 3, and 40 give 2. A count of 0 stays in the list.
		int count = NumFormat::Count(int64_t(outputTime) * row->output_num()[i] / row->output_interval());
		if (row->output_type()[i] > 0)
			goods.push_back(std::make_shared<PropInfo>(
			    PropInfo{.ID = row->output_id()[i], .Type = row->output_type()[i], .Num = count}));
	}
	return goods;
}

// Members with other names are passed over, and machines that the answer lacks stay on the list.
// Only this full reading renews `time`; one machine read alone does not make the others fresh.
void MuseumResourceMachine::Init(const Json &machines) {
	for (auto &[name, machine] : machines.Members())
		if (name.find("resource_") != std::string::npos) InitResourceMachine(machine);
	time = Now();
}

void MuseumResourceMachine::InitResourceMachine(const Json &machine) {
	if (!HasAll(machine, {"ID", "lv", "updateTime", "outputTime"})) return;
	ResourceMachine next{.ID = machine["ID"].Int(),
	                     .lv = machine["lv"].Int(),
	                     .updateTime = machine["updateTime"].Int64() + TimeSystem::ZoneAhead * 1000,
	                     .outputTime = machine["outputTime"].Int()};
	auto *row = next.Row();
	// Goods divides by the interval, and the limits below are copied from the row, so a machine
	// without usable values is refused and its earlier entry stays.
	if (!row || row->output_interval() < 1 || row->max_time() < 1)
		return Log::Error("the museum's machine {0} has no sound row for level {1}", next.ID, next.lv);
	next.maxOutputTime = row->max_time();
	next.outputInterval = row->output_interval();
	auto old = std::ranges::find(resourceMachineList, next.ID, &ResourceMachine::ID);
	if (old == resourceMachineList.end())
		resourceMachineList.push_back(next);
	else
		*old = next;
}

// The pointer leads into the vector, so it must not be kept across a reading that may add a
// machine.
const MuseumResourceMachine::ResourceMachine *MuseumResourceMachine::GetResourceMachine(int ID) const {
	auto found = std::ranges::find(resourceMachineList, ID, &ResourceMachine::ID);
	return found == resourceMachineList.end() ? nullptr : &*found;
}

bool IsOlder(int64_t time, int seconds) {
	int64_t age = Now() - time;
	// An age below 0 means that the clock was set back; without that test the data would pass as
	// fresh until the clock caught up. At a limit of 15, an age of 15 is still fresh and 16 is
	// not.
	return age > seconds || age < 0;
}

bool MuseumResourceMachine::NeedUpdate() const { return IsOlder(time, 15); }
bool MuseumResourceMachine::OthersNeedUpdate() const { return !resourceMachineList.empty() && IsOlder(time, 30); }

Records<PropInfo> MuseumResourceMachine::GoodsOf(const Plunder &minutes) {
	Records<PropInfo> goods;
	for (auto &[name, count] : minutes) {
		auto parts = Split(name, "_");
		if (parts.size() < 2) continue;
		// "2_1" becomes machine 2 at level 1. ID, level and minutes are all that Goods reads, so
		// the limits and the update time can stay 0. A level without a row yields nothing.
		auto taken = ResourceMachine{.ID = ToInt(parts[0]), .lv = ToInt(parts[1]), .outputTime = count}.Goods();
		// Scale lifts each count to at least 1, so a 0 left here could turn into a piece that was
		// never taken. Rounding is done for each machine: two with 20 minutes each, at 1 piece per
		// 30, give nothing together.
		std::erase_if(taken, [](auto &prop) { return prop->Num < 1; });
		Combine(goods, taken);
	}
	return goods;
}

void MuseumResourceMachine::Scale(Records<PropInfo> &goods, double factor) {
	// Changes the records themselves, so whoever shares them sees the new counts. At a factor of
	// 0.5, 5 become 2 and 1 stays 1.
	for (auto &prop : goods) prop->Num = std::max(1, Truncate(prop->Num * factor));
}

void MuseumResourceMachine::Combine(Records<PropInfo> &goods, const Records<PropInfo> &more) {
	for (auto &prop : more) {
		auto isSame = [&](auto &other) { return IsSameItem(*other, *prop); };
		auto same = std::ranges::find_if(goods, isSame);
		if (same == goods.end())
			goods.push_back(std::make_shared<PropInfo>(*prop));
		else
			(*same)->Num = NumFormat::Sum((*same)->Num, prop->Num);
	}
}

}

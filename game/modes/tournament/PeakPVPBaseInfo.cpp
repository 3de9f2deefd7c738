/*
 * Reads the service's account of the cup and of the player, and tells from the calendar when that
 * account must be out of date. PeakPVPBaseInfo::Init builds a complete copy before it replaces the
 * old state, then merges the player's past ranks into the save. StageClock keeps no state: its
 * functions compare a given state with the current time, and IsDue is the question that
 * PeakPVP::Frame asks before it requests news.
 */
#include "game/modes/tournament/PeakPVPBaseInfo.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/text/Countdown.h"
#include "game/app/text/TimeFormat.h"
#include "game/modes/tournament/PeakPVPData.h"
#include "game/net/requests/Payload.h"
#include "game/save/PlayerData.h"
#include "game/units/Pet.h"
#include "tables/pet_def.h"

#include <algorithm>
#include <set>
#include <stdexcept>

namespace PeakPVP {

using NetServices::Payload;

static const PeakPVPData::Key key("peakPVPData");

namespace {

// Throws on a missing or unreadable number instead of using a default, so that half an answer is
// never taken for a whole one.
int Whole(const Json &from, std::string_view member) {
	auto number = ReadInt(from[member].AsText());
	if (!number) throw std::runtime_error(Format("the tournament's info has no number \"{0}\"", member));
	return *number;
}

} // namespace

void PeakPVPBaseInfo::Init(const Json &json) {
	// All reading goes into this copy, so an exception halfway leaves the object untouched.
	// Starting from the present values also keeps the optional members that this answer leaves
	// out.
	PeakPVPBaseInfo next = *this;
	next.version = Whole(json, "version");
	next.state = Whole(json, "state");
	next.stage = Whole(json, "stage");
	next.matchStage = Whole(json, "ms");
	next.targetMatchStage = Whole(json, "tms");
	next.enrollUserCount = Whole(json, "enrollUserCount");
	next.minClientVersion = json["minClientVersion"].AsText();
	if (json.Has("sbc")) next.stageBattleCount = Whole(json, "sbc");
	if (json.Has("snbc")) next.stageNeedBattleCount = Whole(json, "snbc");
	if (json.Has("allowedUsedPets")) {
		next.allowedUsedPets.clear();
		// An id that is listed twice is kept once: 3, 3, 5 becomes 3, 5.
		for (const Json &pet : Payload::ListIn(json["allowedUsedPets"]))
			if (int id = ToInt(pet.AsText()); !std::ranges::count(next.allowedUsedPets, id))
				next.allowedUsedPets.push_back(id);
	}
	if (json.Has("previousStage")) {
		next.previousStage.clear();
		// The braces fill the members by position, and PreviousMatch and HistoryRankData have
		// stage and matchID in opposite order.
		for (const Json &cup : Payload::ListIn(json["previousStage"]))
			next.previousStage.push_back({Whole(cup, "stage"), Whole(cup, "matchID"), Whole(cup, "state")});
	}
	if (json.Has("rankInfo")) next.rankInfo = json["rankInfo"];
	if (json.Has("historyRank")) {
		next.historyRankList.clear();
		for (const Json &cup : Payload::ListIn(json["historyRank"]))
			next.historyRankList.push_back({Whole(cup, "matchID"), Whole(cup, "stage"), Whole(cup, "rank")});
	}
	if (json.Has("rewards")) {
		next.rewards = Json::Array();
		for (const Json &reward : Payload::ListIn(json["rewards"])) next.rewards.Add(reward);
	}

	*this = std::move(next);
	PeakPVPData &saved = *PeakPVPData::Instance;
	// Ranks of another data version do not mix with the new ones. The comparison has to come
	// before the saved version is overwritten.
	if (saved.version != version) saved.ResetData();
	saved.version = version;
	// Without new ranks the list still holds the earlier ones, which must not get back into a save
	// that was just reset.
	if (!json.Has("historyRank")) return;
	for (const HistoryRankData &cup : historyRankList) {
		saved.historyRank[AsText(cup.stage)] = cup.rank;
		// A smaller rank is better, and a negative one is stored for its cup but never counts as
		// the best. From -1, the ranks 12, 5, -1, 8 lead to 12, then 5, and stay there.
		if (cup.rank >= 0 && (saved.historyHighestRank == -1 || cup.rank < saved.historyHighestRank))
			saved.historyHighestRank = cup.rank;
	}
}

int PeakPVPBaseInfo::GetAllowedUsedPetCount() const {
	// A set, since two companions of the same species count once.
	std::set<int> species;
	for (auto &pet : PlayerData::GetPetHouse())
		if (CSV::pet_def::ms_table.Find(pet->ID) && std::ranges::count(allowedUsedPets, pet->ID))
			species.insert(pet->ID);
	return int(species.size());
}

std::string PeakPVPBaseInfo::GetStageName(int stage) {
	// The names lie in a row in the word table: round 0 is text 3304 and round 8 is text 3312.
	constexpr int First = 3304, Stages = 9;
	return stage >= 0 && stage < Stages ? Word(First + stage) : "";
}

std::string PeakPVPBaseInfo::GetStageString(int stage) {
	constexpr int Label = 3301;
	std::string name = GetStageName(stage);
	return name.empty() ? name : Word(Label) + Word(Words::Colon) + name;
}

// Every member is required. The new value is complete before it is assigned, so a throw leaves the
// old one in place.
void PeakPVPUser::Init(const Json &json) {
	*this = {.matchID = Whole(json, "matchID"),
	         .matchScore = Whole(json, "matchScore"),
	         .rank = Whole(json, "rank"),
	         .eliminate = Whole(json, "eliminate"),
	         .highestRank = Whole(json, "highestRank"),
	         .isParticipate = Whole(json, "isParticipate")};
}

// The calendar

namespace StageClock {

enum { Sunday, Monday, Tuesday, Wednesday, Saturday = 6 };
constexpr int EntryHour = 8, BattleHour = 20, PreparationMinute = 50;

// Wednesday to Saturday; Sunday is 0 and so falls outside.
static bool IsBattleDay() { return TimeFormat::GetNowWeeks() >= Wednesday; }

// Entry is open from Monday at eight until the end of Tuesday.
bool AbleEnroll() {
	int day = TimeFormat::GetNowWeeks();
	return day == Tuesday || (day == Monday && TimeFormat::GetNowHour() >= EntryHour);
}

// True if the service says so, or if the clock shows 19:50 to 19:59 on a battle day while the
// state still waits for the evening.
bool IsInPreparationStage(int state) {
	if (state == PeakPVPBaseInfo::Preparation) return true;
	if (state != PeakPVPBaseInfo::Closed && state != PeakPVPBaseInfo::Between) return false;
	DateTime now = TimeFormat::GetDateTime();
	return IsBattleDay() && now.hour == BattleHour - 1 && now.minute >= PreparationMinute;
}

bool IsInGoingStage(int state) {
	if (state == PeakPVPBaseInfo::Battles) return true;
	if (state != PeakPVPBaseInfo::Preparation && state != PeakPVPBaseInfo::Between) return false;
	return IsBattleDay() && TimeFormat::GetNowHour() >= BattleHour;
}

/// The stage is last week's, when the screen was left open.
static bool IsOfLastWeek(int state) {
	int day = TimeFormat::GetNowWeeks();
	// A finished cup still belongs to the present week on Saturday and Sunday, and is old from
	// Monday to Friday. The states from Closed to Between are old on Monday and Tuesday, when
	// entry for the next cup is near or open.
	if (state == PeakPVPBaseInfo::Over) return day >= Monday && day < Saturday;
	return state >= PeakPVPBaseInfo::Closed && state < PeakPVPBaseInfo::Over && (day == Monday || day == Tuesday);
}

bool IsDue(int state) {
	if (IsOfLastWeek(state)) return true;
	switch (state) {
	case PeakPVPBaseInfo::BeforeEntry: return AbleEnroll();
	case PeakPVPBaseInfo::Entry: return !AbleEnroll();
	case PeakPVPBaseInfo::Closed:
	case PeakPVPBaseInfo::Between: return IsInPreparationStage(state);
	case PeakPVPBaseInfo::Preparation: return IsInGoingStage(state);
	case PeakPVPBaseInfo::Battles: return TimeFormat::GetNowHour() < BattleHour; // of another day
	default: return false;
	}
}

// The result is negative for a time already past today unless days makes up for it. At 21:30:00,
// Until(20, 0, 0, 1) is 86400 - 3600 - 1800 = 81000 seconds, or 22.5 hours.
int Until(int hour, int minute, int second, int days) {
	DateTime now = TimeFormat::GetDateTime();
	constexpr int Minute = 60, Hour = 60 * Minute, Day = 24 * Hour;
	return days * Day + (hour - now.hour) * Hour + (minute - now.minute) * Minute + second - now.second;
}

// The comparison serves as the number of days: from 20:00 on it adds one, so that the result stays
// above zero.
int UntilBattles() { return Until(BattleHour, 0, 0, TimeFormat::GetNowHour() >= BattleHour); }

std::string Left(int seconds) {
	return TimeFormat::GetTimeFormat_3(WholeMinutes(seconds), TimeUnit::Hour | TimeUnit::Minute, "", 2, true);
}

} // namespace StageClock

} // namespace PeakPVP

/*
 * Keeps one shared copy of the tournament's state for display outside it. RequstServerData is
 * called with the seconds that have passed and asks the server once the copy is too old; Init
 * stores the answer, and the two getters turn it into names and a line of text. How long a copy
 * lasts depends on the stage and the hour, so changes show up soon without constant requests.
 */
#include "game/modes/tournament/ExternePeakPVPBaseInfo.h"

#include "engine/base/Global.h"
#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/text/TimeFormat.h"
#include "game/modes/tournament/PeakPVPBaseInfo.h"
#include "game/net/SensitiveWords.h"
#include "game/net/ServicesDataMethod.h"
#include "game/save/FileSaveData.h"

#include <algorithm>

namespace PeakPVP {

using NetServices::CodeOf;
namespace Codes = NetServices::Codes;
using Info = PeakPVPBaseInfo;

namespace {

struct Board {
	int state = 0, matchStage = 0;
	int language = 0; ///< in which it was asked for
	Json rankInfo;
	bool isInit = false, isObtaining = false;
	float updateTimer = 0;
	double askedAt = 0; ///< a device that sleeps shows no frames, but the cup goes on
};
Global<Board> board;

} // namespace

void ExternePeakPVPBaseInfo::RequstServerData(float seconds) {
	board->updateTimer += seconds;
	// The larger of the two counts. After a sleep of ten minutes the frames may have added only 5
	// seconds while the clock says 600, and the server is asked at once.
	double passed = std::max<double>(board->updateTimer, TimeFormat::Since(board->askedAt));
	int language = FileSaveData::Me->GSystem.language;
	// One request at a time. Before the first good answer each call may ask; afterwards age or a
	// changed language decides.
	if (board->isObtaining || (board->isInit && passed < GetUpdateTime() && board->language == language)) return;
	// Reset at the request, not at the answer, so once there is a copy a failed request waits a
	// full period before the next.
	board->updateTimer = 0;
	board->askedAt = TimeFormat::GetNowSecondsTime();
	board->isObtaining = true;
	board->language = language;
	ServicesDataMethod::GetPeakPVPInfo([](const Json &answer) {
		board->isObtaining = false;
		// A failed answer leaves the old copy in place.
		if (CodeOf(answer) == Codes::Done && answer.Has("data")) Init(answer["data"]);
	});
}

float ExternePeakPVPBaseInfo::GetUpdateTime() {
	constexpr float Often = 60, Seldom = 600;
	constexpr int Monday = 1, Wednesday = 3, EntryHour = 8, PreparationHour = 19, PreparationMinute = 50, Soon = 10;
	if (!board->isInit) return 0;
	DateTime now = TimeFormat::GetDateTime();
	int day = TimeFormat::GetNowWeeks();
	switch (board->state) {
	// On Monday at 8:05 an answer lasts 60 seconds, from 8:10 on 600 again. The other stages
	// likewise shorten it around the time when the next one is due.
	case Info::BeforeEntry: return day == Monday && now.hour == EntryHour && now.minute < Soon ? Often : Seldom;
	case Info::Entry: return day == Wednesday && now.hour == 0 && now.minute < Soon ? Often : Seldom;
	case Info::Closed:
	// From 19:50 to 19:59, on any day.
	case Info::Between: return now.hour == PreparationHour && now.minute >= PreparationMinute ? Often : Seldom;
	case Info::Preparation:
	case Info::Battles: return Often;
	default: return Seldom;
	}
}

void ExternePeakPVPBaseInfo::Init(const Json &respondData) {
	// Both numbers are read before either is stored, so an answer with one bad number changes
	// nothing.
	auto state = ReadInt(respondData["state"].AsText()), stage = ReadInt(respondData["ms"].AsText());
	if (!state || !stage) return;
	board->state = *state;
	board->matchStage = *stage;
	// An answer without ranks keeps the earlier ones.
	if (respondData.Has("rankInfo")) board->rankInfo = respondData["rankInfo"];
	board->isInit = true;
}

std::vector<std::string> ExternePeakPVPBaseInfo::GetRankInfo() {
	std::vector<std::string> names;
	// Players choose these names, so they pass the word filter before they are shown.
	for (const Json &one : board->rankInfo["rankList"].Elements())
		names.push_back(SensitiveWords::BlockSensitiveWords(one["nickName"].AsText()));
	return names;
}

std::string ExternePeakPVPBaseInfo::GetStateInfo() {
	constexpr int OpensIn = 3282, UnderWay = 3284, IsOver = 3286, NextIn = 3338, IsClosed = 3345, IsOpen = 3366,
	              StartsSoon = 3367, Next = 3368;
	constexpr int Monday = 1, Tuesday = 2, EntryHour = 8;
	if (!board->isInit) return "";
	int day = TimeFormat::GetNowWeeks(), left = 0;
	switch (board->state) {
	case Info::BeforeEntry:
		// The countdown is for Monday before 8:00. On other days, or once the hour has passed, the
		// text stays empty.
		left = day == Monday ? StageClock::Until(EntryHour, 0, 0) : 0;
		return left > 0 ? Format(Word(OpensIn), StageClock::Left(left)) : "";
	case Info::Entry:
		// Entry is shown on Monday from 8:00 and all of Tuesday; outside that the text is empty
		// even if the server's state says entry.
		if (day != Tuesday && (day != Monday || TimeFormat::GetNowHour() < EntryHour)) return "";
		// Entry ends on Tuesday night, so on Monday the last argument is true to reach into the
		// next day.
		left = StageClock::Until(23, 59, 59, day == Monday);
		return left > 0 ? Word(IsOpen) + Word(Words::Colon) + StageClock::Left(left) : "";
	case Info::Closed: return Word(IsClosed);
	case Info::Preparation: return Word(StartsSoon);
	case Info::Battles: return Word(UnderWay) + Word(Words::Colon) + Info::GetStageName(board->matchStage);
	case Info::Between:
		return Word(Next) + Word(Words::Colon) + Format(Word(NextIn), StageClock::Left(StageClock::UntilBattles()));
	case Info::Over: return Word(IsOver);
	default: return "";
	}
}

} // namespace PeakPVP

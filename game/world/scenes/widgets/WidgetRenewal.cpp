/*
 * Works out from a widget's saved state and its table row whether it may be used again and when.
 * The three questions change nothing. Renew alone writes, and it checks neither the limit nor the
 * wait, so both have to be asked before it.
 */
#include "game/world/scenes/widgets/WidgetRenewal.h"

#include "game/app/text/Countdown.h"
#include "game/app/text/IslandTime.h"
#include "game/app/text/NumFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/save/PlayerData.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "tables/part_respond_event_def.h"

static constexpr int WorldClock = 1, RealClock = 2;

static int FirstClock(const CSV::part_respond_event_def &row) {
	return row.renew_type().empty() ? 0 : row.renew_type()[0];
}

bool WidgetRenewal::ComesBack(const MapWidgetNature &state, const CSV::part_respond_event_def &row) {
	// A negative limit means no end. With a limit of 2, UseTimes of 0 and 1 still pass and 2 does
	// not.
	return row.renew_times_limit() < 0 || state.UseTimes < row.renew_times_limit();
}

bool WidgetRenewal::CanBeHurried(const MapWidgetNature &state, const CSV::part_respond_event_def &row) {
	return ComesBack(state, row) && FirstClock(row) == RealClock;
}

std::optional<std::string> WidgetRenewal::TimeLeft(MapWidgetNature &state, const CSV::part_respond_event_def &row) {
	if (FirstClock(row) < WorldClock) return {};
	std::string text;
	for (int i = 0; i < row.renew_type().size(); i++) {
		bool isWorld = row.renew_type()[i] == WorldClock;
		double passed = isWorld ? double(PlayerData::GetWorldInfo()->TheWorldTimeLong) -
		                              double(ReadInt64(state.UseTime).value_or(0))
		                        : TimeFormat::Since(state.RealUseTime);
		// The wait is given in hours: 2 hours with 7199.5 seconds passed leave 0.5, cut to 0, so
		// it is due. With several clocks the first to run out ends the wait.
		int left = Truncate(double(row.renew_para()[i] * 3600) - passed);
		if (left < 1) return {};
		text = isWorld ? IslandTime(left) : Countdown(left);
	}
	return text;
}

void WidgetRenewal::Renew(MapWidgetNature &state) {
	state.IsUnLock = false;
	state.SetIsUse(false);
	state.UseTimes = NumFormat::Sum(state.UseTimes, 1);
	state.puzzleProgress = {};
}

/*
 * Decides from the account's GSystem record whether the event is shown and whether it carries a
 * red point.
 */
#include "game/shop/offers/AccumulatedRechargePanel.h"

#include "game/app/TimeFormat.h"
#include "game/app/Util.h"
#include "game/save/FileSaveData.h"
#include "tables/accumulated_recharge_def.h"

static const GameSystem &System() { return FileSaveData::Me->GSystem; }

bool AccumulatedRechargePanel::IsShow() {
	constexpr int WithoutEnd = 2023; ///< the year of such an end, or an earlier one
	// A negative amount hides the event, whatever its end.
	if (System().accumulatedRecharge < 0) return false;
	int64_t end = System().accumulatedRechargeEndTime;
	// An end in 2023 or earlier never passes; a later one still counts in its last second.
	return DateTime::From(double(end)).year <= WithoutEnd || end >= TimeFormat::GetDateTime().Seconds();
}

bool AccumulatedRechargePanel::IsShowRedPoint() {
	if (!IsShow()) return false;
	for (auto &tier : CSV::accumulated_recharge_def::ms_table)
		if (tier.price() <= System().accumulatedRecharge &&
		    !Util::ArrayContain(System().receivedAccumulatedRechargeList_6, tier.id()))
			return true;
	return System().accumulatedRechargeDay < TimeFormat::GetNowDay();
}

/*
 * Lets an action rest after use by remembering one moment. OperateEnd stamps the world time, and
 * every question about the rest is worked out from that stamp and CDTime, so nothing has to count
 * down. Saving the type and the stamp is therefore enough to take up a rest again, while CDTime
 * itself is not saved.
 */
#include "game/modes/remademap/map/MapUnitFunction.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/modes/remademap/map/EnvironmentData.h"
#include "game/ui/Toast.h"

#include <algorithm>

namespace RemakeMap {

enum : int { UsableIn = 8303, Resting, ToolIsWorn };

// Negative once the rest is over: with CDTime 600 and a use that ended at 1000, it gives 400 at
// 1200 and -100 at 1700.
double MapUnitFunction::Left() const {
	return double(CDTime) - double(EnvironmentData::Instance->WorldTime - OperateTime);
}

bool MapUnitFunction::IsCD() const { return CDTime != 0 && OperateTime >= 1 && Left() > 0; }

// Whole days, hours and minutes; spare seconds are dropped. 93784 seconds become 1, 2 and 3.
std::string MapUnitFunction::GetCDString() const {
	auto left = int64_t(std::max(Left(), 0.0));
	return Format(Word(UsableIn), left / 86400, left % 86400 / 3600, left % 3600 / 60);
}

bool MapUnitFunction::IsCanOperate() const {
	if (OperateTime > 0 && Left() > 0) return Toast(Resting), false;
	if (useEquipDurability >= 1) return Toast(ToolIsWorn), false;
	return true;
}

void MapUnitFunction::OperateStart(const std::function<void()> &action) {
	if (!IsCanOperate()) return;
	if (action) action();
	if (OnOperateStart) OnOperateStart(type);
}

void MapUnitFunction::OperateEnd(const std::function<void()> &action) {
	if (action) action();
	OperateTime = EnvironmentData::Instance->WorldTime;
	if (OnOperateEnd) OnOperateEnd(type);
}

void MapUnitFunction::Save(Json &to) const { to.Set("type", type).Set("OperateTime", OperateTime); }

void MapUnitFunction::Load(const Json &from) {
	ReadInto(type, from, "type");
	ReadInto(OperateTime, from, "OperateTime");
}

} // namespace RemakeMap

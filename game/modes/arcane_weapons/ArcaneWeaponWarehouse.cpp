#include "game/modes/arcane_weapons/ArcaneWeaponWarehouse.h"

#include "engine/base/Texts.h"
#include "game/app/text/TimeFormat.h"
#include "game/save/GameInfoData.h"

static const Entry::ArcaneWeaponWarehouse::Key key("ArcaneWeaponWarehouse");

/// Below 0 when it never began.
static double SecondsLeftOf(const std::string &start, const std::string &hours) {
	Json &saved = GameInfoData::Me->ArcaneWeaponWarehouse.Raw();
	int64_t begin = saved[start].Int64();
	if (begin <= 0) return -1;
	double since = TimeFormat::Since(begin);
	if (since == 0) saved.Set(start, begin);
	return saved[hours].Int() * 3600.0 - since;
}

bool Entry::ArcaneWeaponWarehouse::IsRunning(const char *start, const char *hours) {
	return SecondsLeftOf(start, hours) > 0;
}

int64_t Entry::ArcaneWeaponWarehouse::SecondsLeft(int goods) {
	return std::max(Truncate(SecondsLeftOf(Format("Buy{0}Time", goods), Format("Buy{0}Num", goods))), 0);
}

void Entry::ArcaneWeaponWarehouse::AddHours(int goods, int hours) {
	Json &saved = GameInfoData::Me->ArcaneWeaponWarehouse.Raw();
	std::string length = Format("Buy{0}Num", goods);
	if (SecondsLeft(goods) == 0)
		saved.Set(Format("Buy{0}Time", goods), int64_t(TimeFormat::GetNowSecondsTime())).Set(length, 0);
	saved.Set(length, saved[length].Int() + hours);
}

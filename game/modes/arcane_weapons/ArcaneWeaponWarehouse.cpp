#include "game/modes/arcane_weapons/ArcaneWeaponWarehouse.h"

#include "engine/base/Texts.h"
#include "game/app/text/TimeFormat.h"
#include "game/save/GameInfoData.h"

static const Entry::ArcaneWeaponWarehouse::Key key("ArcaneWeaponWarehouse");

bool Entry::ArcaneWeaponWarehouse::IsRunning(const char *start, const char *hours) {
	const Json &saved = GameInfoData::Me->ArcaneWeaponWarehouse.Raw();
	double since = saved[start].Double();
	return since > 0 && TimeFormat::GetNowSecondsTime() - since < saved[hours].Int() * 3600.0;
}

int64_t Entry::ArcaneWeaponWarehouse::SecondsLeft(int goods) {
	const Json &saved = GameInfoData::Me->ArcaneWeaponWarehouse.Raw();
	double end = saved[Format("Buy{0}Time", goods)].Double() + saved[Format("Buy{0}Num", goods)].Int() * 3600.0;
	return std::max(Truncate(end - TimeFormat::GetNowSecondsTime()), 0);
}

void Entry::ArcaneWeaponWarehouse::AddHours(int goods, int hours) {
	Json &saved = GameInfoData::Me->ArcaneWeaponWarehouse.Raw();
	std::string length = Format("Buy{0}Num", goods);
	if (SecondsLeft(goods) == 0)
		saved.Set(Format("Buy{0}Time", goods), int64_t(TimeFormat::GetNowSecondsTime())).Set(length, 0);
	saved.Set(length, saved[length].Int() + hours);
}

#include "game/modes/arcane_weapons/ArcaneWeaponWarehouse.h"

#include "game/app/TimeFormat.h"
#include "game/save/GameInfoData.h"

bool Entry::ArcaneWeaponWarehouse::IsRunning(const char *start, const char *hours) {
	const Json &saved = GameInfoData::Me->ArcaneWeaponWarehouse;
	double since = saved[start].Double();
	return since > 0 && TimeFormat::GetNowSecondsTime() - since < saved[hours].Int() * 3600.0;
}

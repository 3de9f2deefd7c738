#include "game/world/mainscreen/state/SunshineHint.h"

#include "game/app/text/DescFormat.h"
#include "game/app/text/IslandTime.h"
#include "game/save/PlayerData.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/WorldBaseInfo.h"

/// While the bridge is being built, until the collector holds what the console asks for. Its last stretch needs no more
/// once the fog has lifted.
static bool NeedsSunlight(const ExplorationSchedule &progress) {
	if (progress.IsDisperse && progress.BridgeLv + 1 == progress.MaxBridgeLv) return false;
	return progress.IsActivateDigitalDesk_1 && progress.IsActivateDigitalDesk_2 && progress.IsActivateDigitalDesk_3 &&
	       progress.BridgeLv < progress.MaxBridgeLv && progress.CollectSunshine_Hour != progress.Sunshine_Hour;
}

void SunshineHint::SetUltravioletRayHintText() {
	constexpr int64_t Hour = 3600, Day = 24 * Hour;
	const ExplorationSchedule &progress = *PlayerData::Me->explorationSchedule;
	if (!NeedsSunlight(progress)) return SetText("UltravioletRayHint", "");

	int64_t now = PlayerData::GetWorldInfo()->TheWorldTimeLong % Day;
	bool isShining = now / Hour == progress.Sunshine_Hour;
	int64_t left = (progress.Sunshine_Hour * Hour - now + Day) % Day;
	SetText("UltravioletRayHint", isShining ? DescFormat::GetWorldStockDesc(674)
	                                        : DescFormat::GetWorldStockDesc(673) + "\n" + IslandTime(left));
	if (isShining)
		Flicker();
	else
		Find<Text>("UltravioletRayHint")->color.a = 1;
}

void SunshineHint::Flicker() {
	constexpr float FlickerSpeed = 1.5f; ///< change of the opacity in a second
	float &alpha = Find<Text>("UltravioletRayHint")->color.a;
	alpha += (IsFlicker ? -FlickerSpeed : FlickerSpeed) * Clock::Step();
	if (alpha <= 0) IsFlicker = false;
	if (alpha >= 1) IsFlicker = true;
}

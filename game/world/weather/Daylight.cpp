/*
 * Tints what its node draws by the hour of the world day. Draw sets the tint and DrawEnd takes it
 * off, so the two must stay paired. Without a season it stays day.
 */
#include "game/world/weather/Daylight.h"

#include "game/save/PlayerData.h"
#include "game/world/WorldBaseInfo.h"
#include "tables/season.h"

#include <algorithm>
#include <cmath>

COMPONENT_NAME(Daylight)

float Daylight::Brightness() {
	const WorldBaseInfo &world = *PlayerData::GetWorldInfo();
	auto *season = CSV::season::Find(world.SeasonID);
	if (!season) return 1;
	constexpr int64_t Hour = 3600, Day = 24 * Hour;
	float hour = float(world.TheWorldTimeLong % Day) / Hour;
	// It is day after the hour in which it begins.
	float dawn = hour - season->day_time_begin() - 0.5f, dusk = season->day_time_end() + 0.5f - hour;
	// With a day_time_begin of 6, half past six gives 0, seven 0.5 and half past seven 1.
	return std::clamp(std::min(dawn, dusk), 0.0f, 1.0f);
}

void Daylight::Draw(Painter &painter, const Matrix &) {
	constexpr Color Night{0.70f, 0.76f, 0.96f, 1};
	float day = Brightness();
	auto mix = [&](float night) { return std::lerp(std::pow(night, depth), 1.0f, day); };
	painter.Tint({mix(Night.r), mix(Night.g), mix(Night.b), 1});
}

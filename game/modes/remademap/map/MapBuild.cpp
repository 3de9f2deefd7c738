/*
 * Runs a building's fuel and working state. Fuel is counted in seconds: PutInFuel adds what
 * PutInFuelPreview works out, and UpdateFuelState compares the end of the burn with the real
 * clock, not the world's.
 */
#include "game/modes/remademap/map/MapBuild.h"

#include "game/app/media/LoadSprite.h"
#include "game/app/text/NumFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/modes/remademap/map/EnvironmentData.h"

#include <algorithm>

namespace RemakeMap {

const Sprite *MapBuild::GetSprite() const { return LoadSprite::GetRemakeMapBuild(res); }

// Fuels that the building does not know add nothing. The sum is cut to the room left: with 3600 as
// the most and 3000 already in, 20 pieces of 60 seconds give 600, not 1200.
int MapBuild::PutInFuelPreview(const std::vector<PropInfo> &fuel) const {
	int seconds = 0;
	for (const PropInfo &offered : fuel) {
		auto known = std::ranges::find_if(
		    fuelMaterials, [&](auto &each) { return each.Type == offered.Type && each.ID == offered.ID; });
		auto index = size_t(known - fuelMaterials.begin());
		if (known != fuelMaterials.end() && index < fuelBurnTime.size())
			seconds = NumFormat::Sum(seconds, int64_t(fuelBurnTime[index]) * offered.Num);
	}
	return std::min(BurnMaxTime - BurnTime, seconds);
}

/// It burns from now on, if it did not.
int MapBuild::PutInFuel(const std::vector<PropInfo> &fuel) {
	if (BurnTime < 1) BurnStartTime = TimeFormat::GetNowSecondsTime();
	int added = PutInFuelPreview(fuel);
	// BurnTime counts from BurnStartTime, so more fuel moves the end and not the start: begun at
	// 1000 with 600 seconds, it ends at 1600, and 300 more make that 1900.
	BurnTime += added;
	return added;
}

void MapBuild::UpdateFuelState() {
	if (!isNeedFuel) {
		fuelIsEnough = true;
	} else if (fuelIsEnough && TimeFormat::GetNowSecondsTime() > BurnStartTime + BurnTime) {
		fuelIsEnough = false;
		BurnTime = 0;
	}
}

void MapBuild::SwitchWorking(bool isWorking) {
	// IsWorking has its new value before the listener runs, and setting the same state again tells
	// nobody.
	if (std::exchange(IsWorking, isWorking) != isWorking && OnBuildStateChange) OnBuildStateChange(isWorking);
}

void MapBuild::Save(Json &to) const {
	Json place = Json::Object();
	place.Set("x", position.x).Set("y", position.y);
	to.Set("id", id).Set("fuelIsEnough", fuelIsEnough).Set("BurnTime", BurnTime).Set("position", std::move(place));
}

void MapBuild::Load(const Json &from) {
	ReadInto(id, from, "id");
	ReadInto(fuelIsEnough, from, "fuelIsEnough");
	ReadInto(BurnTime, from, "BurnTime");
	if (from.Has("position")) position = {from["position"]["x"].Float(), from["position"]["y"].Float(), 0};
}

} // namespace RemakeMap

/*
 * Keeps one planting and times its growth. Plant stores the moment of sowing as text, and
 * ripeness, the time left and the speeding up are all worked out from it. Harvest empties the bed
 * and draws the yield from the table row.
 */
#include "game/modes/volcanic_island/Viticulture.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/DropModule.h"
#include "tables/part_respond_event_def.h"

#include <cmath>

namespace VolcanicIsland {

/// With two decimals.
static std::string Moment(double second) { return AsText(std::nearbyint(second * 100) / 100); }

bool Viticulture::Plant() {
	if (IsSown()) return false;
	plantUnitList.push_back({.plantTime = Moment(TimeFormat::GetNowSecondsTime())});
	return true;
}

double Viticulture::Elapsed() { return IsSown() ? TimeFormat::Since(plantUnitList[0].plantTime) : 0; }

bool Viticulture::IsRipe() {
	// Elapsed gives 0 when nothing is sown, so with a MatureTime above 0 the list is not read
	// while empty.
	if (Elapsed() < MatureTime) return false;
	plantUnitList[0].mature = true;
	return true;
}

Records<PropInfo> Viticulture::Harvest(bool forceHarvest) {
	if (!IsSown() || (!forceHarvest && !IsRipe())) return {};
	// Cleared before the row is looked up, so the planting is gone even if there is no yield.
	plantUnitList.clear();
	auto *row = CSV::part_respond_event_def::Get(WidgetID);
	return row && !row->type_para5().empty() ? DropModule::AnalysisDrop_3(row->type_para5()[0], 1)
	                                         : Records<PropInfo>();
}

std::string Viticulture::GetResidueTime() {
	enum : int { Ripe = 2797 };
	int left = MatureTime - Truncate(Elapsed());
	if (left < 1) return Word(Ripe);
	// The full time reads as one hour. Below it, 125 seconds give 2 minutes and 5 seconds, and 120
	// give the minutes alone.
	std::string text = left >= MatureTime ? "1" + Word(Words::HoursUnit)
	                                      : (left >= 60 ? AsText(left / 60) + Word(Words::MinutesUnit) : "") +
	                                            (left % 60 ? AsText(left % 60) + Word(Words::SecondsUnit) : "");
	return std::string(Trim(text)); // the unit brings a blank for what follows it
}

void Viticulture::Accelerate() {
	// Moving the sowing into the past makes the plant older, so it ripens sooner by
	// AccelerateTIme.
	if (IsSown())
		plantUnitList[0].plantTime = Moment(ReadDouble(plantUnitList[0].plantTime).value_or(0) - AccelerateTIme);
}

} // namespace VolcanicIsland

/*
 * Writes the record of a unit as one line of labels and values, reads it back, and looks up maps
 * by their number.
 */
#include "game/modes/remademap/map/SurvivalMap.h"

#include "engine/base/Texts.h"

namespace SurvivalMap {

std::string SurvivalMapUnitData::DataToString() const {
	return Format("ID: {0} GrowthLevel: {1} GrowthExp: {2} DeadTime: {3}", UnitID, UnitGrowthLevel, UnitGrowthExp,
	              DeadTime);
}

// Split at spaces, the labels fall on even pieces and the values on 1, 3, 5 and 7, so the order in
// DataToString must stay the same.
bool SurvivalMapUnitData::StringToData(const std::string &data) {
	std::vector<std::string> pieces = Split(data, " ");
	// A short text gets empty pieces here instead of being read beyond its end.
	pieces.resize(std::max<size_t>(pieces.size(), 8));
	auto take = [](auto &value, const auto &read) {
		if (read) value = *read;
		return read.has_value();
	};
	return take(UnitID, ReadInt(pieces[1])) && take(UnitGrowthLevel, ReadInt(pieces[3])) &&
	       take(UnitGrowthExp, ReadFloat(pieces[5])) && take(DeadTime, ReadFloat(pieces[7]));
}

const SurvivalMapData *SurvivalMapModule::GetMapData(int mapID) const {
	auto found = survivalMapDatas.find(mapID);
	return found == survivalMapDatas.end() ? nullptr : &found->second;
}

} // namespace SurvivalMap

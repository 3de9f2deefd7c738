/*
 * Supplies the dictionaries for shortening JSON keys: one class hands fixed pairs to its base, the
 * other looks keys up in its own dictionary in both directions.
 */
#include "game/modes/tournament/PeakPVPFightDataCompression.h"

namespace PeakPVP {

static OrderedMap<std::string, std::string> LongKeys() {
	OrderedMap<std::string, std::string> keys;
	keys["aaaaaaaaa"] = "_a_";
	keys["qqqqqqqqqq"] = "_q_";
	return keys;
}

PeakPVPFightDataCompression::PeakPVPFightDataCompression(Json json)
    : SimpleKeyCompression(std::move(json), LongKeys()) {}

const std::string *SimplePeakPVPFightDataCompression::ContainsReplaceKey(const std::string &key) const {
	return keyReplaceDic.Find(key);
}

const std::string *SimplePeakPVPFightDataCompression::ContainsReplaceInverseKey(const std::string &replaceKey) const {
	// Walks the dictionary in order, so of two keys with the same short form the first wins.
	for (const auto &[key, shortKey] : keyReplaceDic)
		if (shortKey == replaceKey) return &key;
	return nullptr;
}

} // namespace PeakPVP

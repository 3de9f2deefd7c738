/*
 * Copies a JSON tree while exchanging its keys. Renamed does the walk in both directions, and the
 * subclass supplies the lookup for each key. SimpleKeyCompression prepares its tables once, in the
 * constructor, from the keys of the whole document.
 */
#include "game/save/files/JsonCompression.h"

#include <functional>

namespace JsonCompression {

using Rename = std::function<const std::string *(const std::string &key)>;

// Builds a new tree and leaves the source as it is. A null from `rename` keeps the key, but the
// values below it are still visited.
static Json Renamed(const Json &from, const Rename &rename) {
	if (from.IsObject()) {
		Json to = Json::Object();
		for (const auto &[key, value] : from.Members()) {
			const std::string *other = rename(key);
			to.Set(other ? *other : key, Renamed(value, rename));
		}
		return to;
	}
	if (from.IsArray()) {
		Json to = Json::Array();
		for (const Json &element : from.Elements()) to.Add(Renamed(element, rename));
		return to;
	}
	return from;
}

static void GatherKeys(const Json &from, std::unordered_set<std::string> &keys) {
	for (const auto &[key, value] : from.Members()) {
		keys.insert(key);
		GatherKeys(value, keys);
	}
	for (const Json &element : from.Elements()) GatherKeys(element, keys);
}

Json JsonCompression::CompressJson() const {
	if (!json.IsObject() && !json.IsArray()) return {};
	return Renamed(json, [this](const std::string &key) { return ContainsReplaceKey(key); });
}

Json JsonCompression::Decompression() const {
	if (!json.IsObject() && !json.IsArray()) return {};
	return Renamed(json, [this](const std::string &key) { return ContainsReplaceInverseKey(key); });
}

SimpleKeyCompression::SimpleKeyCompression(Json document, OrderedMap<std::string, std::string> dictionary)
    : JsonCompression(std::move(document)), keyReplaceDic(std::move(dictionary)) {
	std::unordered_set<std::string> keys;
	// This is the member of the base class; the parameter has already been moved from.
	GatherKeys(json, keys);
	for (const auto &[origin, replacement] : keyReplaceDic) {
		// With "level" shortened to "l", a document that has both keys would end up with "l" twice
		// in one object and lose a value, so both stay.
		if (keys.contains(replacement)) noReplaceKey.insert({origin, replacement});
		// A document that still has the key was not shortened by it.
		if (!keys.contains(origin)) reductionKeyDic[replacement] = origin;
	}
}

const std::string *SimpleKeyCompression::ContainsReplaceKey(const std::string &key) const {
	return noReplaceKey.contains(key) ? nullptr : keyReplaceDic.Find(key);
}

const std::string *SimpleKeyCompression::ContainsReplaceInverseKey(const std::string &replaceKey) const {
	return reductionKeyDic.Find(replaceKey);
}

}

#pragma once

#include "engine/base/Json.h"
#include "engine/base/OrderedMap.h"

#include <unordered_set>

namespace JsonCompression {

/// Shortens a JSON document by other names for its keys at every depth, and gives it back its own. Values stay as they
/// are. What is neither an object nor an array becomes null.
class JsonCompression {
public:
	explicit JsonCompression(Json json) : json(std::move(json)) {}
	virtual ~JsonCompression() = default;

	Json CompressJson() const;
	Json Decompression() const;

protected:
	/// The other name of a key; null when it keeps its own.
	virtual const std::string *ContainsReplaceKey(const std::string &key) const = 0;
	virtual const std::string *ContainsReplaceInverseKey(const std::string &replaceKey) const = 0;

	Json json;
};

/// Takes the names from a dictionary of keys and their short forms. A short form that the document itself uses as a key
/// is left alone there, together with the key that it stands for.
class SimpleKeyCompression : public JsonCompression {
public:
	SimpleKeyCompression(Json json, OrderedMap<std::string, std::string> keyReplaceDic);

protected:
	const std::string *ContainsReplaceKey(const std::string &key) const override;
	const std::string *ContainsReplaceInverseKey(const std::string &replaceKey) const override;

private:
	OrderedMap<std::string, std::string> keyReplaceDic;
	OrderedMap<std::string, std::string> reductionKeyDic; ///< from the short form back
	std::unordered_set<std::string> noReplaceKey;
};

}

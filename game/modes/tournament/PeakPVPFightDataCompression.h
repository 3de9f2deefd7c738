#pragma once

#include "game/save/files/JsonCompression.h"

namespace PeakPVP {

/// Shortens the two long keys of fight data.
class PeakPVPFightDataCompression : public JsonCompression::SimpleKeyCompression {
public:
	explicit PeakPVPFightDataCompression(Json json);
};

/// The same with a dictionary that is filled afterwards, and holds whatever keys the document has.
class SimplePeakPVPFightDataCompression : public JsonCompression::JsonCompression {
public:
	using JsonCompression::JsonCompression;
	OrderedMap<std::string, std::string> keyReplaceDic; ///< keys and their short forms

protected:
	const std::string *ContainsReplaceKey(const std::string &key) const override;
	const std::string *ContainsReplaceInverseKey(const std::string &replaceKey) const override;
};

} // namespace PeakPVP

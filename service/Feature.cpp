/*
 * Collects the features that Added objects register, and cuts command lines into words.
 */
#include "service/Feature.h"

#include "engine/base/Texts.h"

namespace Service {

// Made at the first call, so it is ready for Added objects in other files, whatever their order of
// construction.
static std::vector<const Feature *> &Features() {
	static std::vector<const Feature *> features;
	return features;
}

const std::vector<const Feature *> &Feature::All() { return Features(); }

// The list keeps the address of the member, so the Added object must stay where it is.
Added::Added(Feature added) : feature(std::move(added)) { Features().push_back(&feature); }

std::string Words::Next() {
	rest = Trim(rest);
	std::string_view word = rest.substr(0, rest.find(' '));
	rest.remove_prefix(word.size());
	return std::string(word);
}

std::string Words::Rest() const { return std::string(Trim(rest)); }

} // namespace Service

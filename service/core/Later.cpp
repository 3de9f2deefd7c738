/*
 * Answers any path under a few prefixes with Code::Soft, in the form listed for the rest of the
 * path.
 */
#include "service/core/Later.h"

#include "engine/base/Texts.h"

#include <algorithm>

namespace Service {

namespace {

constexpr std::string_view Families[] = {"/match/", "/pay/", "/recommend/", "/exchange/"};

/// The last parts of the paths whose answers are not plain.
constexpr struct {
	Form form;
	std::string_view names;
} Signed[] = {
    {SignedData, "getOpponent"},
    {Packed, "accumulateRechargeExtras accumulateRechargeExchange_1 getLimitShopV3Info prePaylimitShopV3"},
};

Form FormOf(std::string_view name) {
	// Names are compared whole, without their family: "/match/getOpponent" leaves "getOpponent",
	// which gets SignedData. A name that is not listed gets the default form.
	for (const auto &[form, names] : Signed)
		if (std::ranges::count(Split(names, " "), name)) return form;
	return {};
}

} // namespace

std::optional<Route> Later::Find(std::string_view path) {
	for (std::string_view family : Families)
		if (path.starts_with(family))
			return Route{path, [](Call &) { return Answer(Code::Soft); }, FormOf(path.substr(family.size()))};
	return {};
}

} // namespace Service

#include "game/items/currency/DiamondCount.h"

#include "engine/base/Texts.h"
#include "game/items/BackpackModule.h"
#include "game/items/Items.h"
#include "game/items/costs/Costs.h"
#include "game/net/requests/HttpRequest.h"
#include "game/ui/Toast.h"

using NetServices::HttpRequest;

/// Only the service gives any.
static bool IsKnown() { return BackpackModule::GetPropNum(Items::Diamond) > 0 || HttpRequest::WhyUnknown().empty(); }

std::string DiamondCount::Text() { return IsKnown() ? AsText(BackpackModule::GetPropNum(Items::Diamond)) : "–"; }

std::string DiamondCount::OutOf(int price) {
	return IsKnown() ? HaveAndNeed(BackpackModule::GetPropNum(Items::Diamond), price) : Text() + "/" + AsText(price);
}

bool DiamondCount::Refuse(int text) {
	IsKnown() ? Toast(text) : HttpRequest::TellOffline();
	return IsKnown();
}

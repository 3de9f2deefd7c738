/*
 * Puts the diamond balance, prices and refusals into words. The texts and Refuse depend on
 * IsKnown, so an unknown balance shows as a dash or as the reason, not as zero.
 */
#include "game/items/currency/DiamondCount.h"

#include "engine/base/Texts.h"
#include "game/items/BackpackModule.h"
#include "game/items/Items.h"
#include "game/items/costs/Costs.h"
#include "game/net/requests/HttpRequest.h"
#include "game/save/FileSaveData.h"
#include "game/ui/Toast.h"

#include <algorithm>

using NetServices::HttpRequest;

/// Only the service gives any.
bool DiamondCount::IsKnown() {
	return BackpackModule::GetPropNum(Items::Diamond) > 0 || HttpRequest::WhyUnknown().empty();
}

std::string DiamondCount::Text() { return IsKnown() ? AsText(BackpackModule::GetPropNum(Items::Diamond)) : "–"; }

std::string DiamondCount::OutOf(int price) {
	return IsKnown() ? HaveAndNeed(BackpackModule::GetPropNum(Items::Diamond), price) : Text() + "/" + AsText(price);
}

std::string DiamondCount::Price(int price) {
	std::string text = AsText(price) + Word(Words::DiamondsUnit);
	return IsKnown() && BackpackModule::GetPropNum(Items::Diamond) < price ? InRed(text) : text;
}

void DiamondCount::Refused(const Json &answer) {
	int &diamonds = FileSaveData::Me->GProperty.Diamond;
	// The answer can lower the count but not raise it, and the result is at least 0: with 50
	// stored, 30 gives 30, 80 leaves 50 and -5 gives 0.
	diamonds = std::max(std::min(diamonds, answer["diamonds"].Int(diamonds)), 0);
	Toast(Words::NotEnoughDiamonds);
}

bool DiamondCount::Refuse(int text) {
	IsKnown() ? Toast(text) : HttpRequest::TellOffline();
	return IsKnown();
}

/*
 * Hands out the gifts of a table one after the other, at most one a day. The museum keeps the row
 * taken last and the day of it; the next gift is the row with the following ID, and the series
 * ends where there is none.
 */
#include "game/app/Util.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/DropModule.h"
#include "game/modes/museum/Museum.h"
#include "game/save/PlayerData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/clock/DateRule.h"
#include "tables/museum_signin_reward.h"

namespace Museum {

bool MuseumSignIn::ShowSignInIcon() {
	constexpr int MuseumFunction = 11;
	return Util::ArrayContain(PlayerData::Me->explorationSchedule->OpenFunctionList, MuseumFunction) &&
	       CSV::museum_signin_reward::Find(Museum::Instance->currentSignInID + 1);
}

bool MuseumSignIn::IsSignInDue() { return TimeFormat::DaysSince(Museum::Instance->currentSignInDay) > 0; }
static const DateRule giftDay([] { MuseumSignIn::IsSignInDue(); });

bool MuseumSignIn::IsShowRedPoint() { return IsSignInDue() && ShowSignInIcon(); }

std::vector<PropInfo> MuseumSignIn::SignIn() {
	auto &museum = *Museum::Instance;
	auto *row = CSV::museum_signin_reward::Find(museum.currentSignInID + 1);
	if (!row || !IsSignInDue()) return {};
	// Day and ID move on together: the day makes a second call today return nothing, the ID picks
	// tomorrow's row.
	museum.currentSignInDay = TimeFormat::GetNowDay();
	museum.currentSignInID = row->id();
	DropModule::AddDropProp(row->item_type(), row->item_id(), row->item_num(), DropPropWay::其他);
	return {{.ID = row->item_id(), .Type = row->item_type(), .Num = row->item_num()}};
}

}

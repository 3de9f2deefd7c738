/*
 * Ties the event's parts together: it hands each one its table rows, renews the pass tasks and
 * both shops' stock by date, and pays bounties for contests played in other modes. GiveBounty
 * turns a contest and its result into a drop row, lets AddTotem and AddHorn add to the drop, and
 * books everything at once. The list it returns goes to ShowBounty, which can run later because it
 * only displays. One switch opens the event; the other doubles its own goods while it is open.
 */
#include "game/modes/festivals/IslandAssassin.h"

#include "game/app/Words.h"
#include "game/app/text/NumFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/DropModule.h"
#include "game/items/PropType.h"
#include "game/items/rewards/ShowRewardPanel.h"
#include "game/modes/arcane_weapons/ArcaneWeaponManager.h"
#include "game/modes/arcane_weapons/ArcaneWeaponWarehouse.h"
#include "game/tasks/TaskbarModule.h"
#include "game/ui/LoadPanel.h"
#include "game/world/clock/DateRule.h"

#include <algorithm>

namespace IslandAssassin {

static const IslandAssassin::Key key("IslandAssassin");

void IslandAssassin::Switch(const Json &switches) {
	ActivityIsEnable = switches["activityIsEnable"].Int() == 1;
	OpenHolidyAddition = switches["openHolidyAddition"].Int() == 1;
}

int IslandAssassin::Arriving(int type, int id, int count) {
	// Doubling needs both switches and one of the event's own goods: 30 tokens with ID 400150
	// arrive as 60, while other goods keep their count. The product is formed in 64 bits, so it
	// cannot overflow before NumFormat::Count takes it.
	bool isOwn = (type == PropType::Points && id == 601) || (type == PropType::Token && id >= 400101 && id <= 400220);
	return isOwn && ActivityIsEnable && OpenHolidyAddition ? NumFormat::Count(int64_t(count) * 2) : count;
}

constexpr int Wheel = 2, Tickets = 2005, GiftPacks = 2006; // rows of their tables

void IslandAssassin::Init() {
	holidyDraw.Init(Turntable, Wheel);
	holidyTaskBook.Init(LevelPass);
	CurrencyMall.Init(Turntable, Tickets);
	holidyMall.Init(Packs, GiftPacks);
}

void IslandAssassin::UpdataActivity() {
	holidyTaskBook.ResetTaskByTime();
	holidyMall.ResetShopInventory();
	CurrencyMall.ResetShopInventory();
}

static const DateRule begins([] {
	auto &assassin = *IslandAssassin::Instance;
	TimeFormat::DaysSince(assassin.holidyTaskBook.GetDayRewardDay);
	bool isKnown = assassin.holidyTaskBook.ActivityID != 0; // the player has looked at it
	// With no ActivityID, neither the renewal nor the final payout below touches the pass.
	if (!isKnown) return;
	if (assassin.ActivityIsEnable)
		assassin.UpdataActivity();
	else
		assassin.holidyTaskBook.ClaimAll(); // no button leads there any more
});

HolidyMall *IslandAssassin::MallOf(int shop) {
	if (shop != Tickets && shop != GiftPacks) return nullptr; // who buys elsewhere has not looked at it yet
	// Sets the shops up before one is handed out, so a caller can buy without the event's screen
	// having been opened first.
	Init();
	return shop == Tickets ? &CurrencyMall : &holidyMall;
}

bool IslandAssassin::IsShowRedHint() {
	return !IsLook || CurrencyMall.IsShowRedHint() || holidyMall.IsShowRedHint() || holidyTaskBook.IsShowRedHint();
}

int IslandAssassin::BountyID(BountyOrderDropType kind, int result) {
	/// The best result that still gets a row, and that row.
	auto byStars = [result](int first) {
		// With 400141 as `first`, a result of 5 gives 400142 and a result of 0 gives 400145.
		return first + (result >= 7 ? 0 : result >= 4 ? 1 : result >= 2 ? 2 : result == 1 ? 3 : 4);
	};
	switch (kind) {
	case BountyOrderDropType::争霸赛: return result == 1 ? 400101 : 400102;
	case BountyOrderDropType::巅峰对决:
		if (result < 1 || result > 100) return 0;
		// Place 2 gets 400122, place 8 gets 400124 and place 50 gets 400125.
		return result <= 3 ? 400120 + result : result <= 10 ? 400124 : 400125;
	case BountyOrderDropType::博物馆掠夺: return byStars(400141);
	case BountyOrderDropType::群岛: return result == 1 ? 400161 : 400162;
	case BountyOrderDropType::博物馆合作: return byStars(400181);
	case BountyOrderDropType::博物馆盗窃:
		return result == 9 ? 400201 : result >= 7 ? 400202 : result >= 4 ? 400203 : 400204;
	}
	// GiveBounty reads 0 as nothing to give.
	return 0;
}

/// One at the most, for a win, and for any place at the top duel.
static void AddTotem(Records<PropInfo> &found, IslandAssassin::BountyOrderDropType kind, int result) {
	using Kind = IslandAssassin::BountyOrderDropType;
	constexpr int Totems = 400011;
	// GiveBounty has already turned away places outside 1 to 100, so the top duel needs no test of
	// the result here.
	bool isDue = kind == Kind::巅峰对决 || (kind == Kind::博物馆掠夺 && result >= 1) ||
	             ((kind == Kind::争霸赛 || kind == Kind::群岛) && result == 1);
	if (!isDue || !Entry::ArcaneWeaponManager::IsEnable()) return;
	if (auto totems = DropModule::AnalysisDrop_4(Totems, 0, 1); !totems.empty()) found.push_back(totems[0]);
}

/// Fragments come to a team in a museum, as many as the day still allows.
static void AddHorn(Records<PropInfo> &found, IslandAssassin::BountyOrderDropType kind, int result) {
	constexpr int Horns = 400012;
	auto warehouse = Entry::ArcaneWeaponWarehouse::Instance;
	if (kind != IslandAssassin::BountyOrderDropType::博物馆合作 || result < 1 ||
	    !Entry::ArcaneWeaponManager::IsEnable() || warehouse->CheckDropIsLimit())
		return;
	auto horns = DropModule::AnalysisDrop_4(Horns, 0, 1);
	if (horns.empty()) return;
	// If the drop holds 5 and the day has room for 3, then 3 are kept, and that capped number is
	// what the warehouse counts.
	horns[0]->Num = std::min(horns[0]->Num, warehouse->CheckDropMaxNum());
	warehouse->AddDebrisDropNum(horns[0]->Num);
	found.push_back(horns[0]);
}

Records<PropInfo> IslandAssassin::GiveBounty(BountyOrderDropType kind, int result) {
	int bounty = ActivityIsEnable ? BountyID(kind, result) : 0;
	if (bounty == 0) return {};
	if (kind == BountyOrderDropType::博物馆掠夺) TaskbarModule::UpdateTaskbarState_Type249(result);
	Records<PropInfo> found = DropModule::AnalysisDrop_3(bounty, 1);
	AddTotem(found, kind, result);
	AddHorn(found, kind, result);
	// Totem and horn are booked here too. Num is overwritten with the booked amount, so the
	// returned list already holds doubled numbers and must not go through Arriving again.
	for (const auto &item : found) {
		item->Num = Arriving(item->Type, item->ID, item->Num);
		// The fight may still be shown: that it was doubled is told with it, by ShowBounty.
		DropModule::AddAsItIs(item->Type, item->ID, item->Num, DropPropWay::其他);
	}
	return found;
}

void IslandAssassin::ShowBounty(const Records<PropInfo> &found) {
	constexpr int ForTheContest = 15462; // a text
	// An empty list opens no panel, so the result of GiveBounty can be passed on unchecked.
	if (found.empty()) return;
	// Beside other rewards of the same contest, which are not.
	bool isDoubled = std::ranges::any_of(found, [](const auto &item) { return Arriving(item->Type, item->ID, 1) > 1; });
	std::string reason = Word(ForTheContest) + (isDoubled ? "\n" + Word(ItIsDoubled) : "");
	if (auto panel = Open<ShowRewardPanel>()) panel->Init(Word(Words::LookWhatYouGot), found, 0, reason, {});
}

} // namespace IslandAssassin

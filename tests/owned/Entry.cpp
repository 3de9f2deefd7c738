/*
 * Decides which differences between a save and the game entered from it are to be expected. Slips
 * takes the changes between the two and holds each against the rules in Allowed, then against
 * those in Known. A rule explains a change that is its cause, or one that is among its effects
 * while the cause has happened too. What no rule explains is returned in words, as a new slip or
 * as a known one.
 */
#include "tests/owned/Entry.h"

#include "engine/base/Texts.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/home/invasion/HomeInvasionModule.h"
#include "game/items/PropType.h"
#include "game/save/PlayerData.h"
#include "game/tasks/ActivitiesModule.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/ui/LoadPanel.h"
#include "tables/time_limited_items_def.h"

#include <algorithm>
#include <iterator>
#include <set>

namespace {

using Change = Owned::Change;

/// Some changes: of that kind, in members that begin so.
struct Some {
	// The kind has to match exactly, the member only in its beginning. An empty member therefore
	// fits all of a kind, and "codexMessage/Get" fits the lists of both free and extra rewards.
	std::string_view kind, member;
	bool (*fits)(const Change &) = [](const Change &) { return true; };

	bool Has(const Change &change) const {
		return change.part.kind == kind && change.part.member.starts_with(member) && fits(change);
	}
};

/// Where one of the first has changed, the others may have, too.
struct Rule {
	const char *what;
	Some cause;
	std::vector<Some> effects;
};

bool IsOfPastFestival(int item) {
	// Items without a row in the table belong to no festival, and so they are never past.
	auto *row = CSV::time_limited_items_def::Find(item);
	return row && row->holiday_id() != ActivitiesModule::GetHappenHolidy();
}
bool IsPastFestival(const Change &change) {
	return change.part.type == PropType::FestivalItem && IsOfPastFestival(change.part.id);
}
bool CountsPastFestival(const Change &change) {
	// The item's number is the last step of the path: "festival/TimePropTotalDic/123" gives 123.
	return IsOfPastFestival(ToInt(change.part.member.substr(change.part.member.rfind('/') + 1)));
}

/// Then an expedition is over, with all that was in its pack.
bool WasInWinter(const Change &change) {
	// For whereabouts the count is the number of the map itself, not an amount, so the value
	// before tells where he was.
	constexpr int Winter = 100000;
	return change.before == Winter;
}
bool IsLess(const Change &change) { return change.after < change.before; }
bool IsMore(const Change &change) { return change.after > change.before; }
// Reads the running game and not the two inventories, as the checks for the box and the beasts do.
// Slips has to be called while the game is still in the later state.
bool IsUnderAttack(const Change &change) { return IsLess(change) && PlayerData::Me->homeInvasion->InvasionIsHappen; }
bool IsInBox(const Change &change) { return IsMore(change) && LoadPanel::PanelIsActive("BoxDropPanel"); }
bool IsLeftByBeast(const Change &change) {
	return change.part.type == HomeInvasionModule::SpecialItem && IsMore(change) &&
	       PlayerData::Me->homeInvasion->InvasionIsHappen;
}

/// The snare and what lies in it stay.
bool IsNothingTaken(const Change &change) {
	// An empty member is the snare itself and PetList is its catch; neither may shrink. Other
	// members, such as its state, may change either way.
	bool isCounted = change.part.member.empty() || change.part.member.starts_with("PetList");
	return !isCounted || change.after >= change.before;
}

/// It was done, and not handed in yet; or there was activity, which opens boxes.
bool WasEarned(const Change &change) {
	// The number of the chore stands in the middle of the path, so only its end can be compared.
	return (change.part.member.ends_with("/TaskState") && change.before == int(MainTaskInfo::Done)) ||
	       (change.part.member.ends_with("/Activation") && IsLess(change));
}

/// All that the rules of the game may change in this moment.
const std::vector<Rule> Allowed = {
    {"a festival is over, and its goods become gold", {"goods", "", IsPastFestival}, {{"hero", "hero/Gold"}}},
    {"and what he had of them is no longer counted", {"festival", "festival/TimePropTotalDic", CountsPastFestival}, {}},
    {"the winter ends with its day",
     {"whereabouts", "", WasInWinter},
     {{"goods", "", IsLess}, {"companion", "ProjectionDataDic/201"}}},
    {"he sets out or comes home, where his companions rest",
     {"whereabouts", ""},
     {{"companion", "ProjectionHpDataDic/51", IsMore}}},
    {"who was on the causeway is ashore again, and his companions have the wounds from out there",
     {"along", "", IsLess},
     {{"companion", "ProjectionHpDataDic/51"}}},
    {"an invasion whose result was never closed is paid",
     {"invasion", ""},
     {{"goods", ""},
      {"building", "Hp"},
      {"hero", "hero/Gold"},
      {"lasting gear", ""},
      {"Lost Land", "ThisLostLandInfo/ExpendsDic"}}},
    {"an invasion goes on where it was", {"building", "Hp", IsUnderAttack}, {{"goods", "", IsMore}}},
    {"and its beasts leave something when they fall", {"goods", "", IsLeftByBeast}, {}},
    {"a sleep or a piece of work goes on and ends, and a box has been found", {"goods", "", IsInBox}, {}},
    {"each day and each week has its own chores", {"chore", ""}, {}},
    {"and those of the last one pay what they owe",
     {"chore", "", WasEarned},
     {{"goods", "", IsMore},
      {"hero", "hero/Gold", IsMore},
      {"game pass", "codexMessage/Lv", IsMore},
      {"game pass", "codexMessage/Exp"}}}, // which begins anew with a level
    {"each day the assassin has other tasks; whoever is at the top has gold for those that were done",
     {"level pass", ""},
     {{"hero", "hero/Gold", IsMore}}},
    {"another festival has its own tasks, and the last one pays what it owes",
     {"festival claim", ""},
     {{"goods", "", IsMore}, {"hero", "hero/Gold", IsMore}, {"festival", "festival/TimePropTotalDic", IsMore}}},
    {"so does the game pass, also when only the clock was wrong",
     {"game pass", "codexMessage/Get", IsMore},
     {{"goods", "", IsMore},
      {"hero", "hero/Gold", IsMore},
      {"companion", "", IsMore},
      {"game pass", "codexMessage/Lv", IsMore}, // by tasks that were done
      {"game pass", "codexMessage/Exp"}}},
    {"and takes in what was done, though it may be too little for a level",
     {"game pass", "codexMessage/Exp", IsMore},
     {}},
    {"a new season of the game pass begins, and the last one pays what it owes",
     {"game pass", "codexMessage/GamePassID"},
     {{"game pass", ""}, {"goods", "", IsMore}, {"hero", "hero/Gold", IsMore}, {"companion", "", IsMore}}},
    {"each week the line-ups of Echo Valley begin anew", {"companion", "ProjectionDataDic/54"}, {}},
    {"each week its fighters are rested", {"companion", "ProjectionHpDataDic/54"}, {}},
    {"companions grow hungry", {"companion", "FoodValue"}, {}},
    {"snares catch something", {"snare", "", IsNothingTaken}, {}},
    {"the home's crystal becomes as strong as the hero is by now", {"building", "AttribList"}, {}},
};

/// What the game still does wrong then. A row goes as soon as that is mended.
const std::vector<Rule> Known = {};

// The cause need not be explained itself; it only has to be found in the given list, which may
// hold more than the changes being judged.
bool Explains(const Rule &rule, const Change &change, const std::vector<Change> &all) {
	if (rule.cause.Has(change)) return true;
	return std::ranges::any_of(rule.effects, [&](auto &effect) { return effect.Has(change); }) &&
	       std::ranges::any_of(all, [&](auto &other) { return rule.cause.Has(other); });
}

} // namespace

std::vector<Entry::Slip> Entry::Slips(const Owned &saved, const Owned &now) {
	std::vector<Slip> slips;
	std::set<const Rule *> told;
	// Causes begin as a copy and may grow below, while only the real changes are judged.
	std::vector<Change> changes = saved.ChangesTo(now), causes = changes;
	// Chores that were done have been paid, too, when as many of the new ones are done by now.
	auto isChore = [](const Change &change) { return change.part.kind == "chore"; };
	// Compared with nothing, a save shows all that it holds as falling to 0. A chore that was done
	// yesterday and whose successor is done today has the same value in both inventories and is
	// missing from the changes, but it turns up here and can explain the payment.
	if (std::ranges::any_of(changes, isChore))
		std::ranges::copy_if(saved.ChangesTo({}), std::back_inserter(causes), [&](const Change &had) {
			// WasEarned alone would not do: against an empty inventory any activity looks as if it
			// had fallen, and would pass for a cause.
			return isChore(had) && had.part.member.ends_with("/TaskState") && WasEarned(had);
		});
	for (const Change &change : changes) {
		auto explains = [&](const Rule &rule) { return Explains(rule, change, causes); };
		// Allowed comes first, so a known slip is reported only for what the rules of the game
		// leave open.
		if (std::ranges::any_of(Allowed, explains)) continue;
		auto known = std::ranges::find_if(Known, explains);
		// A change that no row covers is reported each time, but a known row only with its first
		// change; told remembers the rows by address.
		if (known == Known.end())
			slips.push_back({change.Text(), false});
		else if (told.insert(&*known).second)
			slips.push_back({Format("{0} ({1})", known->what, change.Text()), true});
	}
	return slips;
}

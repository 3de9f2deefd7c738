/*
 * Handles the price of an event. AreMet tests it, Take removes the things from the carried bag,
 * and Lose charges things and the hero's own values instead. The columns of a row are parallel
 * lists, so the same index in each of them describes one entry. Take does not ask AreMet itself;
 * that is left to the caller.
 */
#include "game/modes/exploration/events/EventCosts.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/text/Punctuation.h"
#include "game/items/PropModule.h"
#include "game/tasks/UnLcokCondition.h"
#include "game/ui/Toast.h"
#include "game/units/Hero.h"
#include "game/world/elements/MapElementModule.h"
#include "tables/survive_instance_event.h"

#include <algorithm>

namespace NewMap_2 {

static constexpr int Lost = 2681;

bool EventCosts::AreMet(const CSV::survive_instance_event &event) {
	return UnLcokCondition::ConditionIsFinish(event.cost_type(), event.cost_para1(), event.cost_para2(),
	                                          event.cost_para3(), event.cost_type_is_all(), OperationPlace::NewMap);
}

void EventCosts::Take(const CSV::survive_instance_event &event) {
	constexpr int Item = 5; // a kind of conditions
	for (int i = 0; i < event.cost_type().size(); i++) {
		int type = Truncate(event.cost_para1()[i]), id = Truncate(event.cost_para2()[i]),
		    count = Truncate(event.cost_para3()[i]);
		// Conditions of another kind only have to be met and cost nothing here; an item type below
		// 1 is skipped as well.
		if (event.cost_type()[i] != Item || type < 1) continue;
		ElementBag::Carried().Take(type, id, count);
		Toast(Word(Lost) + Named({{count, PropModule::GetPropName(type, id)}}));
	}
}

std::string EventCosts::Named(const std::vector<std::pair<int, std::string>> &lost) {
	std::vector<std::string> parts;
	for (const auto &[count, name] : lost) parts.push_back(AsText(count) + DescFormat::GetDesc("## ") + name);
	return Join(parts, Punctuation::Also());
}

void EventCosts::Lose(const CSV::survive_instance_event &event) {
	enum Kinds { Things = 1, Values };
	constexpr struct {
		void (*change)(double);
		int name; // a text; 0 for those that nobody is told
	} Of[] = {{Hero::ChangeHeroHp, 27},
	          {Hero::ChangeHeroVigor, 28},
	          {Hero::ChangeHeroFood, 29},
	          {Hero::ChangeHeroInnerInjury, 0},
	          {Hero::ChangeHeroOuterInjury, 0}};
	constexpr int Known = int(std::size(Of));

	std::vector<std::pair<int, std::string>> lost;
	std::vector<std::pair<int, int>> values; // which, and how much, in the order in which they were hit
	auto lose = [&](int which, int amount) {
		// Values count from 1 to 5 while the table counts from 0; a number outside that range
		// changes nothing.
		if (which < 1 || which > Known) return;
		Of[which - 1].change(-amount);
		// Repeated losses of one value are added up, so the message names it once with its total.
		auto known = std::ranges::find(values, which, &std::pair<int, int>::first);
		if (known == values.end())
			values.emplace_back(which, amount);
		else
			known->second += amount;
	};
	for (int i = 0; i < event.lose_cost_type().size(); i++) {
		int first = Truncate(event.lose_condition_para1()[i]), second = Truncate(event.lose_condition_para2()[i]);
		if (event.lose_cost_type()[i] == Values) lose(first, second);
		if (event.lose_cost_type()[i] != Things) continue;
		constexpr int Health = 1, EachMissing = 3, AtLeast = 10;
		ElementBag bag = ElementBag::Carried();
		int need = Truncate(event.lose_condition_para3()[i]), have = bag.Count(first, second);
		// He gives what he has, up to the need, even when that is not enough.
		int taken = std::min(need, have);
		if (taken > 0) {
			bag.Take(first, second, taken);
			lost.emplace_back(taken, PropModule::GetPropName(first, second));
		}
		// Each missing thing costs 3 health, and at least 10 are counted: need 5 and have 2 costs
		// 30, need 20 and have 5 costs 45.
		if (need >= have) lose(Health, EachMissing * std::max(need - have, AtLeast));
	}
	for (auto [which, amount] : values)
		if (int name = Of[which - 1].name) lost.emplace_back(amount, ToLower(Word(name)));
	std::string desc = DescFormat::GetDesc(event.lose_cost_desc());
	// A text without both braces has no place for the list, so the general text is used with the
	// list behind it.
	bool hasPlace = desc.find('{') != std::string::npos && desc.find('}') != std::string::npos;
	Toast(hasPlace ? Format(desc, Named(lost)) : Word(Lost) + Named(lost));
}

} // namespace NewMap_2

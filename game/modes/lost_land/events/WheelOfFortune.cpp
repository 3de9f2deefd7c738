/*
 * Counts the spins of one wheel, draws the prizes and keeps a record of them. Both ways to spin
 * book the spin first and then share Spin, which draws a field, gives its prize and adds a line to
 * RewardDesc; Winnings turns those lines into text. All of it lives in the shared EventInfo.
 * Whether a spin is left, and its price, are for the caller to settle beforehand.
 */
#include "game/modes/lost_land/events/WheelOfFortune.h"

#include "engine/base/Random.h"
#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/items/PropModule.h"
#include "game/modes/lost_land/LostLandModule.h"
#include "tables/lostland_event_def.h"
#include "tables/raffle_def.h"

#include <algorithm>

const CSV::raffle_def *WheelOfFortune::Row() const {
	auto *row = CSV::lostland_event_def::Find(event->ID);
	return row ? CSV::raffle_def::Get(Truncate(row->event_paras2()[0])) : nullptr;
}

int WheelOfFortune::PaidSpins() const { return Row() ? std::max(Row()->retry_times() - event->DiamondsTimes, 0) : 0; }

int WheelOfFortune::SpinForFree() {
	event->UseTimes--;
	return Spin();
}

int WheelOfFortune::SpinForDiamonds() {
	event->DiamondsTimes++;
	return Spin();
}

/// They are kept as numbers. Earlier versions have kept the lines, in the language of that day.
std::string WheelOfFortune::Winnings() const {
	enum : int { SpinNumber = 1121 };
	std::string lines;
	int spin = 0;
	for (const std::string &won : Split(event->RewardDesc, "\n")) {
		if (won.empty()) continue;
		spin++;
		auto item = Split(won, "_");
		// A line such as 1_25_3 is type, id and count. One that does not have three parts, or
		// whose numbers cannot be read, is shown as it stands.
		auto type = ReadInt(item[0]), id = item.size() == 3 ? ReadInt(item[1]) : std::nullopt;
		lines += type && id ? Format("{0}{1}{2}*{3}\n", Format(Word(SpinNumber), spin), Word(Words::Colon),
		                             PropModule::GetPropName(*type, *id), item[2])
		                    : won + "\n";
	}
	return lines;
}

/// Each field is drawn for anew.
static int Draw(CSV::Ints chances) {
	// The chances are no shares of one roll: with 5000 and 5000 the first field wins about half
	// the time, the second about a quarter, and the rest falls to field 0 below.
	for (int i = 0; i < chances.size(); i++)
		if (Random::Range(1, 10000) < chances[i]) return i;
	return 0;
}

int WheelOfFortune::Spin() {
	// Needs an event that is a wheel, since Row is null for others.
	const CSV::raffle_def &wheel = *Row();
	int field = Draw(wheel.drop_rand_pos()), type = wheel.item_types()[field], id = wheel.item_ids()[field];
	int count = wheel.item_nums()[field];
	LostLandModule::LostLandPropDrop(type, id, count, false);
	event->RewardDesc += Format("{0}_{1}_{2}\n", type, id, count);
	return field;
}

/*
 * Stores strength as a number under the attack key in each unit's own dictionary, where no entry
 * means full strength. Nothing runs in the background: UpdateStateValue adds what the time since
 * its last call is worth and erases entries that are full. Code that sets or sells strength calls
 * it first, so that it starts from current values. Waiting time and price both follow from the
 * share that is still missing.
 */
#include "game/modes/museum/raids/lineups/MuseumRecovery.h"

#include "engine/base/Texts.h"
#include "game/app/Log.h"
#include "game/app/Words.h"
#include "game/app/text/TimeFormat.h"
#include "game/modes/museum/Museum.h"
#include "game/save/PlayerData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/delivery/Purchase.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"
#include "tables/museum_status_value_recovery.h"

#include <algorithm>
#include <cmath>
#include <tuple>

namespace Museum {

namespace {

using Member = MuseumRecovery::Member;

/// One value serves all line-ups.
std::string Key() { return KeyOf(PetProjectionType::博物馆进攻); }

OrderedMap<std::string, std::string> &ValuesOf(const Member &member) {
	return member ? *member->ProjectionHpDataDic : PlayerData::GetHero()->ProjectionHpDataDic;
}

/// Seconds from nothing to full strength; 0 where the table does not say. Levels that it leaves out take as long as the
/// one before.
int RecoveryTime(const Member &member) {
	// The hero is looked up as if he were level 180.
	constexpr int LevelOfHero = 180, Highest = 999;
	int level = member ? member->StarStrengthenLV : LevelOfHero, nearest = 0, time = 0;
	if (level >= 1 && level <= Highest)
		for (const CSV::museum_status_value_recovery &row : CSV::museum_status_value_recovery::ms_table)
			if (int covered = std::min(row.max_lv(), level); row.min_lv() <= covered && covered >= nearest)
				nearest = covered, time = row.time();
	if (time < 1) Log::Error("the museum does not know how long a unit of level {0} has to rest", level);
	return std::max(time, 0);
}

/// The hero and everybody who lives with him.
std::vector<Member> Everybody() {
	std::vector<Member> all{nullptr};
	std::ranges::copy(PlayerData::GetPetHouse(), std::back_inserter(all));
	return all;
}

} // namespace

int MuseumRecovery::StateValue(const Member &member) {
	const std::string *text = ValuesOf(member).Find(Key());
	// Kept between 0 and full, so the shares worked out from it stay between 0 and 1.
	return text ? std::clamp(ToInt(*text, maxStatusValue), 0, maxStatusValue) : maxStatusValue;
}

std::string MuseumRecovery::Mark(const Member &member) {
	// Updating may erase the entry, which is why the same question is asked again below.
	if (IsWorn(member)) UpdateStateValue();
	return IsWorn(member) ? Word(Words::IsHurt) : "";
}

std::vector<Member> MuseumRecovery::Worn() {
	std::vector<Member> worn = Everybody();
	std::erase_if(worn, [](const Member &member) { return !IsWorn(member); });
	// Descending, so the hero's leading 1 puts him ahead of all pets. Among pets the awakening
	// level decides first, and the later values only break ties.
	std::ranges::stable_sort(worn, std::greater<>(), [](const Member &pet) {
		return pet ? std::tuple(0, pet->awakenLv, pet->StarStrengthenLV, pet->StarLv, pet->ID, StateValue(pet))
		           : std::tuple(1, 0, 0, 0, 0, 0);
	});
	return worn;
}

int64_t MuseumRecovery::GetTime(const Member &member) {
	// Strength returns evenly: at 50000000 of 100000000 and 3600 seconds for the whole, 1800 are
	// left.
	return IsWorn(member) ? int64_t(double(maxStatusValue - StateValue(member)) / maxStatusValue * RecoveryTime(member))
	                      : 0;
}

std::string MuseumRecovery::GetTimeString(const Member &member) {
	constexpr int TimeLeft = 3382;
	int64_t left = GetTime(member);
	return left < 1 ? "" : Word(TimeLeft) + Word(Words::Colon) + ClockText(left, true);
}

int MuseumRecovery::Price(const std::vector<Member> &members) {
	constexpr float Full = 30;
	float price = 0;
	// Somebody with nothing left costs 30. The sum is rounded up once at the end: two at half
	// strength cost 15 + 15 = 30, and a lone unit that lacks 1 percent costs 1 instead of 0.3.
	for (const Member &member : members) price += float(maxStatusValue - StateValue(member)) / maxStatusValue * Full;
	return int(std::ceil(price));
}

void MuseumRecovery::Resume(std::vector<Member> members, std::string_view event, std::function<void()> then) {
	UpdateStateValue(); // he may have rested behind the question
	int price = Price(members);
	// Takes its own copy of the members, as the next lambda moves them away. As any missing
	// strength rounds up to at least 1, a price of 0 means that all of them are fit.
	auto haveRested = [members] {
		UpdateStateValue();
		return Price(members) < 1;
	};
	auto paid = [members = std::move(members), event, then = std::move(then)] {
		// Erasing the entry is what makes a unit fit again.
		for (const Member &member : members) ValuesOf(member).Erase(Key());
		TalkingDataMoudle::GameMonitorByKeyValuePair("博物馆", event, "*");
		if (then) then();
	};
	// Whoever has recovered in the meantime pays nothing, and `then` still runs.
	if (price < 1) return paid();
	if (Purchase::CheckDiamonds(price)) Purchase::PayDiamonds(price, "博物馆恢复状态值", paid, haveRested);
}

void MuseumRecovery::SetAllStatusValue(std::string_view formationIndexKey, int value) {
	// Time up to now has to be counted before the new value is set. Otherwise a unit set to 0
	// after an hour without an update would get that hour back at the next one.
	UpdateStateValue();
	std::string key(formationIndexKey), text = AsText(std::clamp(value, 0, maxStatusValue));
	for (const Member &member : Everybody())
		if (MuseumFormations::PlaceIn(member, key)) ValuesOf(member)[Key()] = text;
}

void MuseumRecovery::UpdateStateValue() {
	double &last = Museum::Instance->lastResumeStateValueTime;
	// The time moves on even if nothing is added. A first call has no earlier time to count from,
	// and a clock that stands still or goes back gives nothing.
	double before = std::exchange(last, TimeFormat::GetNowSecondsTime()), passed = last - before;
	if (before <= 0 || passed <= 0) return;
	std::vector<Member> all{nullptr};
	// Goes through PetData::Everyone() and not just the pet house that the other methods use.
	std::ranges::copy(PetData::Everyone(), std::back_inserter(all));
	for (const Member &member : all) {
		const std::string *text = ValuesOf(member).Find(Key());
		if (!text) continue;
		// Text that is no number, like a level without a recovery time, leads to full strength
		// instead of a unit that never recovers.
		int time = ReadInt(*text) ? RecoveryTime(member) : 0;
		// After 600 of 3600 seconds, 50000000 grows by 16666666.7 and is kept as 66666666.
		double value = time > 0 ? passed / time * maxStatusValue + ToInt(*text) : maxStatusValue;
		if (value < 0 || value >= maxStatusValue)
			ValuesOf(member).Erase(Key());
		else
			ValuesOf(member)[Key()] = AsText(int64_t(value));
	}
}

}

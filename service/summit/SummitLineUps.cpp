/*
 * Picks the pets a user brings to the Summit and works out how strong they make him. A line-up
 * that was sent is kept as JSON, one row for a user, and goes before the usual one, which is put
 * together anew on each call and not stored. StrengthOf reads through LineUpOf, so a new line-up
 * must be kept before its strength is asked for.
 */
#include "service/summit/SummitLineUps.h"

#include "engine/base/Texts.h"
#include "service/contests/LineUps.h"
#include "service/players/Rivals.h"
#include "tables/pet_def.h"

#include <algorithm>
#include <set>

namespace Service::Summit {

namespace {

/// What players have sent for their battles.
constexpr const char *LineUpTables =
    "CREATE TABLE IF NOT EXISTS summit_line_ups (user INTEGER PRIMARY KEY, line_up TEXT NOT NULL)";

const Added lineUps({.tables = LineUpTables});

} // namespace

bool MayFight(int species) {
	auto *row = CSV::pet_def::ms_table.Find(species);
	return row && (row->type() == 1 || row->type() == 3);
}

Json LineUpOf(State &state, int64_t user) {
	if (auto sent = Json::Parse(state.store.Value("SELECT line_up FROM summit_line_ups WHERE user = ?", {user}).Text()))
		return *sent;
	const Json usual = LineUps::Of(state, user);
	std::vector<Json> pets;
	for (const Json &pet : usual["petList"].Elements()) pets.push_back(pet);
	auto power = [](const Json &pet) { return ToInt(pet["combat"].AsText()); };
	// Strongest first, so that the insertion into the set below keeps the best of a species: of
	// two pets of one species with 900 and 800, the one with 800 is dropped. Equal ones stay in
	// their usual order.
	std::ranges::stable_sort(pets, std::greater(), power);
	std::set<int> species;
	Json list = Json::Array();
	for (const Json &pet : pets)
		if (int id = ToInt(pet["ID"].AsText()); MayFight(id) && species.insert(id).second) list.Add(pet);
	const Json &hero = usual["hero"];
	auto *rival = Rivals::Find(user);
	Json lineUp = Json::Object().Set("petList", list);
	lineUp.Set("combat", LineUps::StrengthOf(lineUp)).Set("monthCardSkillIDList", Json::Array());
	lineUp.Set("dailyBuffUpDays", state.Today());
	return lineUp.Set("head", Json::Object()
	                              .Set("heroID", rival ? AsText(rival->role) : hero["heroID"].AsText())
	                              .Set("headRing", hero["headRing"].AsText())
	                              .Set("skinID", hero["heroSkinID"].AsText()));
}

void KeepLineUp(State &state, int64_t user, const Json &lineUp) {
	state.store.Run("REPLACE INTO summit_line_ups VALUES (?, ?)", {user, lineUp.Write()});
}

int StrengthOf(State &state, int64_t user) {
	constexpr int Most = INT32_MAX / 2; // two of them are added up
	// Twice the upper bound is 2147483646, which still fits an int.
	return std::clamp(LineUps::StrengthOf(LineUpOf(state, user)), 1, Most);
}

} // namespace Service::Summit

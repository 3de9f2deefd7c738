/*
 * Picks the sentence that tells one moment of an event. GetActionDesc lets the lookup for the
 * acting unit find a row, takes the lines for that moment, sifts them by whether the hero is
 * involved and draws one. The lookups share FirstRowOf, so where several rows fit, the first in
 * the table wins.
 */
#include "game/fight/encounters/rules/EventActionDesc.h"

#include "engine/base/Texts.h"
#include "engine/base/Whim.h"
#include "game/app/text/DescFormat.h"
#include "game/fight/encounters/rules/EventKind.h"
#include "game/fight/encounters/rules/EventUnit.h"
#include "game/units/HeroInfo.h"
#include "game/units/PetData.h"
#include "tables/instance_event_def.h"
#include "tables/instance_event_desc.h"
#include "tables/monster_def.h"
#include "tables/monster_riddle_def.h"

#include <algorithm>

// An unknown event gives 0, which is below Fight, so GetHeroActionID turns it away.
static int KindOfEvent(int eventID) {
	if (eventID == 0) return EventKind::Fight;
	auto *event = CSV::instance_event_def::Find(eventID);
	return event ? event->event_type() : 0;
}

template<class Test> static int FirstRowOf(int unit, Test fits) {
	for (const CSV::instance_event_desc &row : CSV::instance_event_desc::ms_table)
		if (row.target_type() == unit && fits(row)) return row.id();
	return 0;
}

int EventActionDesc::GetHeroActionID(int EventID) {
	int kind = KindOfEvent(EventID);
	if (kind < EventKind::Fight || kind > EventKind::PickUp) return 0;
	// Felling is kind 2, so its tool is of type 5 and sits in slot 4; a fight looks at slot 0.
	// With that slot empty only rows with equipment 0 fit. With it filled the equipment is not
	// compared, and the first row of the kind is taken.
	bool anyRow = kind == EventKind::PickUp || HeroInfo::EquipArray()[EventKind::ToolSlot(kind)].ID != 0;
	return FirstRowOf(EventUnit::Hero,
	                  [&](auto &row) { return row.event_desc_id() == kind && (anyRow || row.equipment() == 0); });
}

int EventActionDesc::GetPetFightActionID() {
	int pet = PetData::GetFightPet()->ID;
	return FirstRowOf(EventUnit::Pet, [&](auto &row) { return row.action_target() == pet; });
}

/// 0 for one that has no row.
static int PictureOf(int monster) {
	if (auto *row = CSV::monster_def::Find(monster)) return row->res_id();
	auto *boss = CSV::monster_riddle_def::Find(monster);
	return boss ? boss->res_id() : 0;
}

/// Those that look alike also act alike, unless they have lines of their own.
int EventActionDesc::GetMonsterActionID(int EventID, int MonsterID) {
	int kind = KindOfEvent(EventID), picture = PictureOf(MonsterID);
	auto rowOf = [=](auto isMeant) {
		return FirstRowOf(EventUnit::Monster, [=](auto &row) {
			return row.event_desc_id() == kind && isMeant(row.action_target());
		});
	};
	int own = rowOf([=](int target) { return target == MonsterID; });
	// A row of its own comes first. Picture 0 must not be compared, or a monster without a picture
	// would match any target that has none either.
	return own || !picture ? own : rowOf([=](int target) { return PictureOf(target) == picture; });
}

/// As it is written, in both languages.
static bool SpeaksToPlayer(std::string_view line) {
	// Only the English is put in lower case, so "You" counts too, and so does "your".
	return line.find("你") != line.npos || ToLower(std::string(line)).find("you") != std::string::npos;
}

std::string EventActionDesc::GetActionDesc(int FightUnit, int MonsterID, int EventID, int DescType, bool isHeroInIt) {
	int id = FightUnit == EventUnit::Monster ? GetMonsterActionID(EventID, MonsterID)
	         : FightUnit == EventUnit::Pet   ? GetPetFightActionID()
	         : FightUnit == EventUnit::Hero  ? GetHeroActionID(EventID)
	                                         : 0;
	auto *row = CSV::instance_event_desc::Find(id);
	// The range check guards the index below: Attack, 1, reads the first entry and Failure, 5, the
	// last.
	if (!row || DescType < Attack || DescType > Failure) return {};
	const CSV::Texts moments[] = {row->attack_action(), row->being_attacked_action(), row->dodge_action(),
	                              row->success_result_desc(), row->fail_result_desc()};
	std::vector<std::string_view> lines;
	for (std::string_view line : moments[DescType - Attack]) lines.push_back(line);
	// Lines to the player go only if others remain. Of three lines with one such, two are left; if
	// all three are such, all three stay.
	if (!isHeroInIt && !std::ranges::all_of(lines, SpeaksToPlayer)) std::erase_if(lines, SpeaksToPlayer);
	return lines.empty() ? "" : DescFormat::GetDesc(lines[Whim::Range(0, int(lines.size()))]);
}

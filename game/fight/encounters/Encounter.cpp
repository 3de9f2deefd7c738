/*
 * Answers questions about the present event and opponent and books the results of a success or a
 * defeat. The event's row is looked up by NowEventID and the herd's team by the monster's id and
 * index whenever they are needed, so changes to either show at once. Most methods read Minfo
 * without a check, so the opponent must be set before they are called. Whoever runs the encounter
 * calls the booking methods one by one; they do not call each other.
 */
#include "game/fight/encounters/Encounter.h"

#include "game/app/Words.h"
#include "game/app/media/ColorUtil.h"
#include "game/app/text/NumFormat.h"
#include "game/fight/encounters/rules/EventActionDesc.h"
#include "game/fight/encounters/rules/EventKind.h"
#include "game/fight/encounters/rules/FightRule.h"
#include "game/save/PlayerData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/tasks/TaskbarModule.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/units/Monster.h"
#include "game/units/MonsterInfo.h"
#include "game/units/RaceInfo.h"
#include "game/units/hero/Mercy.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/scenes/ScenePassModule.h"
#include "game/world/scenes/herds/HerdTeam.h"
#include "tables/game_para.h"
#include "tables/instance_def.h"
#include "tables/instance_event_def.h"
#include "tables/monster_def.h"

const CSV::instance_event_def *Encounter::Event() const { return CSV::instance_event_def::Find(NowEventID); }

// Without an event it counts as a fight.
int Encounter::Kind() const { return Event() ? Event()->event_type() : EventKind::Fight; }

bool Encounter::IsOfHerd() const { return EventKind::IsOfHerd(Event()); }

RaceModelInfo *Encounter::TeamOf(const MonsterInfo &monster) {
	return HerdTeam{.MonsterID = monster.ID, .index = monster.ModleIndex}.Team();
}

int Encounter::LeftInTeam() const {
	const RaceModelInfo *team = Team();
	// Successes held back are not yet taken from the herd, so they are subtracted here: a team of
	// 5 with 2 held back has 3 left.
	return team ? team->Num - heldBack : 0;
}

std::string Encounter::LineOf(int unit, int moment, bool isHeroInIt) const {
	return EventActionDesc::GetActionDesc(unit, Minfo->ID, NowEventID, moment, isHeroInIt);
}

Encounter::Standing Encounter::HowHeStands() const { return {PlayerData::GetHero()->Hp, FightRule::UsualBlow(*Minfo)}; }

bool Encounter::IsTooMuchSince(const Standing &then) const {
	// The quotient tells how much harder he is hit than then: 10 before and 15 now give 1.5. It
	// needs a blow other than 0 in the earlier standing.
	return Mercy::IsTooMuch(then.health, HowHeStands().blow / then.blow);
}

bool Encounter::IsTooMuchForHim() const {
	// Measures against `before`, which must have been filled when the present opponent began. A
	// true answer also writes a line to the log, so ask once per decision.
	if (!IsTooMuchSince(before)) return false;
	stage.Tell(InRed(Word(Mercy::StopsInTime)));
	return true;
}

int Encounter::WoundOf(int damage) {
	// The id of the row in game_para; its value is the percentage.
	constexpr int HealthPerWound = 3; // in percent
	auto *percent = CSV::game_para::Get(HealthPerWound);
	int health = PlayerData::GetHero()->OldHpLimit;
	// Both are divisors below. Without a usable value there is no wound.
	if (!percent || percent->para() == 0 || health == 0) return 0;
	// The share of his health comes first: 30 of 120 is 0.25. That is divided by the percentage as
	// a fraction, and what is left of a wound is dropped.
	return Truncate(float(damage) / float(health) / (percent->para() / 100));
}

void Encounter::HurtHero(int damage) {
	// Damage is passed as a positive number and turned into a loss here.
	Hero::ChangeHeroHp(-double(damage));
	Hero::ChangeHeroOuterInjury(WoundOf(damage));
}

void Encounter::TakeFromHerd() const {
	if (!IsOfHerd()) return;
	Monster::KillMonster(Minfo->ID, Minfo->ModleIndex);
	ScenePassModule::EventPass(NowEventID);
}

void Encounter::CountSuccess() const {
	if (!Event()) return;
	// A kind that has not happened yet gets its entry here, beginning at 0. The reference writes
	// the new count back into the schedule.
	int &times = PlayerData::Me->explorationSchedule->EventHappenTimesDic[AsText(EventKind::Key(*Event()))];
	times = NumFormat::Sum(times, 1);
	if (!IsOfHerd()) TaskbarModule::UpdateTaskbarState_Type200_201(NowEventID); // a herd's is told as a passed event
}

void Encounter::RecordKiller() const {
	// The same record that RevivalScreen::Heal empties once he is back.
	DeadReason &death = PlayerData::GetHero()->DeadInfo;
	death.MonsterID = Minfo->ID;
	death.IsBoss = Minfo->IsBoss;
}

void Encounter::ReportEvent(std::string_view ending) const {
	auto *event = Event();
	auto *scene = event ? CSV::instance_def::Find(event->instance_id()) : nullptr;
	auto *target = event ? CSV::monster_def::Find(event->event_target()) : nullptr;
	// All three rows are needed for a report; if one is missing, nothing is sent.
	if (!scene || !target) return;
	// Takes what stands before the first "#", or the whole text if there is none.
	auto inChinese = [](std::string_view text) { return Split(text, "#")[0]; };
	TalkingDataMoudle::GameMonitorByKeyValuePair(inChinese(scene->instance_name()),
	                                             inChinese(target->monster_name()).append(ending), "*");
}

/*
 * Hunts or gathers an event's monsters without a screen, at the cost in durability that doing it
 * by hand would have. Both AutomaticAcquisition methods call TakeOne until they have enough or it
 * fails; it does the work or the fight, grants the drop and removes one monster.
 * AcquisitionEventRecords goes through all these calls and collects wear, finds and the reason for
 * a stop. The extra drop comes once at the end of a run. GetUseEquipDurabilityByTimes estimates
 * the wear beforehand and changes nothing.
 */
#include "game/fight/encounters/gathering/AutomaticAcquisitionEventData.h"

#include "game/app/text/NumFormat.h"
#include "game/fight/encounters/gathering/AcquisitionEventRecords.h"
#include "game/fight/encounters/gathering/BagGear.h"
#include "game/fight/encounters/gathering/EventWork.h"
#include "game/fight/encounters/rules/EventKind.h"
#include "game/fight/encounters/rules/FightRule.h"
#include "game/fight/encounters/rules/GearWear.h"
#include "game/fight/encounters/rules/MonsterKind.h"
#include "game/items/DropModule.h"
#include "game/items/PropModule.h"
#include "game/save/PlayerData.h"
#include "game/ui/Toast.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/units/Monster.h"
#include "game/units/MonsterInfo.h"
#include "game/units/RaceInfo.h"
#include "game/world/ExplorationSchedule.h"
#include "tables/instance_event_def.h"
#include "tables/monster_attribute.h"
#include "tables/monster_def.h"

using Failure = AcquisitionEventRecords::Failure;

static constexpr int ToolsRanOut = 4200, TeamReportTitle = 4203; // texts
/// The first slots.
static constexpr int Weapons = 2, FightGear = 4;

int AutomaticAcquisitionEventData::Kind() const {
	auto *event = CSV::instance_event_def::Find(EventID);
	return event ? event->event_type() : 0;
}

int AutomaticAcquisitionEventData::TargetID() const {
	auto *event = CSV::instance_event_def::Find(EventID);
	return event ? event->event_target() : 0;
}

int AutomaticAcquisitionEventData::RaceID() const { return Monster::GetStrengthenMonsterID(TargetID()); }
int AutomaticAcquisitionEventData::GetEventEquipType() const { return EventKind::ToolType(Kind()); }

int AutomaticAcquisitionEventData::GetRaceNum() const {
	// Asks whether the race has an entry first, and counts 0 without one.
	return PlayerData::Me->RaceDic.Contains(AsText(RaceID())) ? Monster::GetRaceNum(RaceID()) : 0;
}

int AutomaticAcquisitionEventData::SizeOfTeam(int team) const {
	RaceModelInfo *found = Encounter::TeamOf({.ID = RaceID(), .ModleIndex = team});
	// -1 means that there is no such team, 0 that it is there but empty. The search for the next
	// team depends on the difference: it skips empty ones and stops behind the last.
	return found ? std::max(found->Num, 0) : -1;
}

int AutomaticAcquisitionEventData::RoundsOfBestWin() const {
	constexpr int Most = 30; // against a damaged save
	const int *rounds = PlayerData::Me->explorationSchedule->PassEventIDForRound.Find(AsText(EventID));
	// Without a remembered quick win it counts as one round.
	return rounds ? std::clamp(*rounds, 1, Most) : 1;
}

int AutomaticAcquisitionEventData::HeroEventDamage(int propID) const {
	// The hero's base value plus what this one tool gives for the kind of work.
	int skill = EventKind::WorkAttribute(Kind());
	return Truncate(Hero::GetHeroBaseAttrib(skill) + PropModule::GetEquipAttrib(propID, skill));
}

int AutomaticAcquisitionEventData::WearOfFight() const {
	// A best win in 3 rounds costs each weapon 3 uses and each other piece 2, as Fight does it.
	// Slots count from 0 here and from 1 in BagGear.
	int rounds = RoundsOfBestWin(), wear = 0;
	for (int slot = 0; slot < FightGear; slot++)
		if (auto piece = BagGear::Against(TargetID(), slot + 1))
			wear += GearWear::CostOf(piece->ID) * (slot < Weapons ? rounds : rounds - 1);
	return wear;
}

int AutomaticAcquisitionEventData::GetUseEquipDurabilityByTimes(int count) const {
	// Multiplied in 64 bits, so the product can't overflow before it is brought back to an int.
	if (Kind() == EventKind::Fight) return NumFormat::Count(int64_t(WearOfFight()) * count);
	if (!EventKind::NeedsTool(Kind())) return 0;
	// If the bag has no such tool, the estimate is made with the plainest one from the tables.
	auto owned = BagGear::Plainest(GetEventEquipType());
	int tool = owned ? owned->ID : BagGear::PlainestRow(GetEventEquipType());
	auto *target = CSV::monster_def::Find(TargetID());
	auto *attributes = target ? CSV::monster_attribute::Find(target->monster_attribute()) : nullptr;
	if (!tool || !attributes || attributes->hp() < 1) return 0;
	int work = HeroEventDamage(tool);
	// A target with 10 health and 4 work per stroke takes 3 strokes; for 5 of them and a cost of 1
	// that makes 15. Work of 0 or less is counted as one stroke.
	double strokes = work > 0 ? std::ceil(double(attributes->hp()) / work) : 1;
	return Truncate(strokes * count * GearWear::CostOf(tool));
}

AcquisitionEventRecords AutomaticAcquisitionEventData::AutomaticAcquisition() const {
	AcquisitionEventRecords records{.EventID = EventID};
	if (!CSV::instance_event_def::Get(EventID)) return records;
	// The team is kept from one catch to the next and left only when it is empty. Behind the last
	// team the size is -1, the search ends, and TakeOne fails with NoneLeft.
	for (int team = 0; records.AcquisitionNum < Num;) {
		while (SizeOfTeam(team) == 0) team++;
		if (!TakeOne(records, team)) break;
	}
	EventExtraDrop();
	return records;
}

void AutomaticAcquisitionEventData::AutomaticAcquisition(int count, int Index) const {
	AcquisitionEventRecords records{.EventID = EventID};
	if (!CSV::instance_event_def::Get(EventID)) return;
	// The size is tested here before TakeOne can do so, so a team that has been used up ends the
	// run as finished and not as a failure.
	while (records.AcquisitionNum < count && SizeOfTeam(Index) > 0)
		if (!TakeOne(records, Index)) break;
	if (auto report = Open<SmallHintPanel>()) report->Init(Word(TeamReportTitle), records.TeamReport(), nullptr);
	EventExtraDrop();
}

bool AutomaticAcquisitionEventData::TakeOne(AcquisitionEventRecords &Records, int team) const {
	// Everything below takes one from this team, so it must have one.
	if (SizeOfTeam(team) < 1) return Records.Fail(Failure::NoneLeft);
	if (Kind() == EventKind::Fight)
		Fight(Records);
	else if (!Acquisition(Records, *Monster::CreateMonster(RaceID(), team, 1, false, false, 1)))
		return false;
	// Reached only when the work was finished: a monster on which it was broken off gives no drop,
	// stays in its team and is not counted.
	EventDrop(Records);
	Monster::KillMonster(RaceID(), team);
	Records.AcquisitionNum++;
	return true;
}

/// He has won it by hand before, so it costs what that did: all four pieces in each round, the weapons alone in the
/// last.
void AutomaticAcquisitionEventData::Fight(AcquisitionEventRecords &Records) const {
	// Kept over the rounds, so that a slot goes on using the same piece. An empty slot is looked
	// up again at its next turn, which replaces a piece that gave out in the round before.
	std::shared_ptr<PropInfo> pieces[FightGear];
	for (int left = RoundsOfBestWin(); left > 0; left--) {
		// With a best win in 3 rounds, left runs 3, 2, 1: four slots, four slots, then the two
		// weapons.
		for (int slot = 0; slot < (left == 1 ? Weapons : FightGear); slot++) {
			if (!pieces[slot]) pieces[slot] = BagGear::Against(TargetID(), slot + 1);
			if (pieces[slot] && !BagGear::Use(pieces[slot], Records)) pieces[slot] = nullptr;
		}
	}
}

/// Whether the work on it was finished; also by the stroke that broke the last tool.
bool AutomaticAcquisitionEventData::Acquisition(AcquisitionEventRecords &Records, MonsterInfo &Minfo) const {
	// The comparison relies on the order of the kinds: from PickUp on they are done at once,
	// without tool, wear or wounds.
	if (Kind() >= EventKind::PickUp) return true;
	auto nextTool = [&] {
		auto tool = BagGear::Plainest(GetEventEquipType());
		if (!tool) {
			Toast(ToolsRanOut);
			Records.Fail(Failure::NoTool);
		}
		return tool;
	};
	// The work is capped here and each stroke takes off at least LeastStroke, so great health or a
	// weak tool can't draw the loop out.
	int left = std::min(Minfo.Hp, EventWork::MostWork);
	for (auto tool = nextTool(); tool;) {
		int hit = Truncate(FightRule::MonsterVsHeroDamge(Minfo));
		left -= std::max(EventWork::LeastStroke, HeroEventDamage(tool->ID));
		// The hit goes only into the records; the hero's own health is not lowered by it.
		Records.HpDecreaseNum = NumFormat::Sum(Records.HpDecreaseNum, hit);
		Records.OuterInjuryAddNum = NumFormat::Sum(Records.OuterInjuryAddNum, Encounter::WoundOf(hit));
		// The stroke has already counted when the tool gives out, so wear is booked before the
		// result is looked at.
		bool isWhole = BagGear::Use(tool, Records);
		if (left <= 0) return true; // if that was the last one, nothing is lacking
		if (PlayerData::GetHero()->Hp <= 0) return Records.Fail(Failure::HeroDown);
		// If there is no further tool, nextTool has already noted the failure, and the loop ends
		// with false.
		if (!isWhole) tool = nextTool();
	}
	return false;
}

void AutomaticAcquisitionEventData::EventDrop(AcquisitionEventRecords &Records) const {
	auto *event = CSV::instance_event_def::Get(EventID);
	// Festival gifts and finds belong to gathering work; a hunted monster gives only the drop of
	// its event.
	bool isWork = Kind() != EventKind::Fight;
	Spoils spoils;
	if (isWork) spoils.AddFestivalGifts(EventID);
	if (event->drop_id())
		spoils.Add(DropModule::AnalysisDrop_3(event->drop_id(), float(KnownMonster::DropFactor(RaceID()))));
	if (isWork) spoils.AddFinds(event);

	// Over its own screen the report tells it all.
	spoils.Grant(LoadPanel::PanelIsActive("AutomaticAcquisitionPanel") ? spoils.items.size() : 0);
	// Merged into what the run has found so far, so the report shows totals and not single
	// catches.
	for (const PropInfo &item : spoils.items) DropModule::Merge(Records.proplist, item);
}

void AutomaticAcquisitionEventData::EventExtraDrop() const {
	auto box = EventKind::Box(CSV::instance_event_def::Find(EventID));
	// Called once for a run, however many were taken and even if it stopped early. Fights get
	// nothing here.
	if (box && Kind() != EventKind::Fight) BoxDropModule::EventHappen(*box);
}

/*
 * Settles the events that wait in the land's list. The methods that use one up look its row up
 * through Waiting, do nothing when there is none, and delete the list entry before they give
 * anything. The row belongs to the table and not to the list, so it can still be read after
 * DeleteEvent.
 */
#include "game/modes/lost_land/LostLandEvents.h"

#include "engine/base/Texts.h"
#include "game/items/DropModule.h"
#include "game/modes/lost_land/LostLandModule.h"
#include "game/modes/lost_land/RewardEventCondition.h"
#include "game/modes/lost_land/run/Land.h"
#include "tables/lostland_event_def.h"
#include "tables/lostland_grid_def.h"

using Event = CSV::lostland_event_def;

const Event *LostLandEvents::Of(int box) {
	auto *row = CSV::lostland_grid_def::Find(box);
	int level = LostLandModule::GetBoxLv(box);
	// The level is an index from 0; a level beyond the row's list gives null.
	return row && level < row->event_levels_ids().size() ? Event::Find(row->event_levels_ids()[level]) : nullptr;
}

const Event *LostLandEvents::Waiting(int index) {
	auto &events = Land().EventList;
	// The cast turns a negative index into a huge one, which fails the comparison too.
	return size_t(index) < events.size() ? Event::Find(events[index]->ID) : nullptr;
}

std::vector<int> LostLandEvents::BossDrops(const Event &event) {
	std::vector<int> drops{event.drop_id()};
	// The land's SecondDropPara is added to the row's own chance.
	if (Hits(event.event_paras2()[0] + float(Land().SecondDropPara)))
		drops.push_back(Truncate(event.event_paras3()[0]));
	return drops;
}

void LostLandEvents::LostLandBossReward(int index) {
	LostLandInfo &land = Land();
	auto *event = Waiting(index);
	if (!event || land.PurgingTimes < 1) return;
	// A purge is spent only once the event is known to exist, and counts as a challenge and as a
	// win.
	land.PurgingTimes--;
	land.ChallengeBossTimes++;
	land.ChallengeBossWinTimes++;
	LostLandModule::DeleteEvent(index);
	for (int drop : BossDrops(*event)) DropModule::AddDropProp(DropModule::AnalysisDrop(drop, 1, 0));
}

void LostLandEvents::Pass(int index) {
	auto *event = Waiting(index);
	if (!event) return;
	int rounds = 0;
	// The first entry that hits decides, so later ones are tried after misses: with two at even
	// odds, the second comes up a quarter of the time. If none hits, the event is gone for 0
	// rounds.
	for (int i = 0; i < event->event_paras1().size() && !rounds; i++)
		if (Hits(event->event_paras1()[i])) rounds = Truncate(event->event_paras2()[i]);
	LostLandModule::DeleteEvent(index);
	Land().PassRoundTimes += rounds;
	LostLandModule::UpdateRoundNoExpends(rounds);
}

bool LostLandEvents::TakeReward(int index) {
	auto *event = Waiting(index);
	// A first term of 0 means that there is no condition.
	if (!event || (event->term_ids()[0] != 0 && !RewardEventCondition::GetEventState(event->id()))) return false;
	LostLandModule::DeleteEvent(index);
	LostLandModule::LostLandDrop(event->drop_id(), true);
	return true;
}

Costs LostLandEvents::Wanted(const Event &event) {
	Costs costs;
	// The three columns belong together: entry i of each makes up one cost.
	for (int i = 0; i < event.event_paras1().size(); i++)
		costs.push_back(
		    {Truncate(event.event_paras1()[i]), Truncate(event.event_paras2()[i]), Truncate(event.event_paras3()[i])});
	return costs;
}

bool LostLandEvents::Deliver(int index) {
	auto *event = Waiting(index);
	// Pay comes before the deletion, so a delivery that can't be paid stays in the list.
	if (!event || !Wanted(*event).Pay()) return false;
	LostLandModule::DeleteEvent(index);
	LostLandModule::LostLandDrop(event->drop_id(), true);
	return true;
}

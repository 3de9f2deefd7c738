/*
 * Works out which stage a boss has reached by the days lived, and turns the unit into the event of
 * that stage. Next only calculates and GrowUp applies the result, so GrowUp must not be given the
 * -1.
 */
#include "game/modes/exploration/events/BossGrowth.h"

#include "game/app/Words.h"
#include "game/modes/expedition/OutMapUtil.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/ui/Toast.h"
#include "game/world/WorldRecords.h"
#include "tables/survive_instance_event.h"
#include "tables/survive_monster_def.h"

#include <algorithm>

namespace NewMap_2 {

int BossGrowth::Next(const std::vector<int> &stages, int event, int liveDay) {
	int size = int(stages.size()), stage = int(std::ranges::find(stages, event) - stages.begin());
	// With three stages, a boss at stage 0 moves to 1 on day 1, and from 1 to 2 only on day 3; one
	// still at 0 on day 2 goes straight to 2. An event that is not in the list never grows.
	bool isDue = stage < size - 1 && liveDay > stage && (stage != size - 2 || liveDay >= size);
	return isDue ? std::min(size - 1, liveDay) : -1;
}

void BossGrowth::GrowUp(OutMapUnitData &boss, const std::vector<int> &stages, int stage) {
	constexpr int HasGrown = 2690, AnyBoss = 1349;
	OutMapSystem &visit = *OutMapSystem::Instance;
	boss.ID = stages[size_t(stage)];
	OutMapUtil::GetOutMapData(visit.playerData.MapID)->bossLV = stage + 1;
	if (stage == int(stages.size()) - 1) WorldRecords::AddOnce(visit.PassEventID, boss.ID);

	auto *event = CSV::survive_instance_event::Find(boss.ID);
	auto *monster = event ? CSV::survive_monster_def::Find(event->event_target()) : nullptr;
	Toast(Format(Word(HasGrown), monster ? DescFormat::GetDesc(monster->monster_name()) : Word(AnyBoss)));
}

} // namespace NewMap_2

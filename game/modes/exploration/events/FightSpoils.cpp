/*
 * Reports the start of a formation fight, settles what its end costs and brings, and works out the
 * price of running away. The map's controller calls the first two around a fight, and the last
 * when he leaves the fight's panel instead of beginning. It keeps no state of its own: everything
 * is read from and written to the hero's health and the bag in OutMapSystem.
 */
#include "game/modes/exploration/events/FightSpoils.h"

#include "engine/base/Random.h"
#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/items/DropModule.h"
#include "game/items/Items.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/items/rewards/GainToast.h"
#include "game/modes/expedition/OutMapUtil.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/modes/exploration/events/EventCosts.h"
#include "game/modes/exploration/events/EventType.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/ui/Toast.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/world/MapIds.h"
#include "tables/survive_instance_event.h"

#include <algorithm>
#include <iterator>

namespace NewMap_2 {

void FightSpoils::ReportBegin(const CSV::survive_instance_event &event) {
	int map = OutMapSystem::Instance->playerData.MapID;
	if (event.event_type() == EventType::Boss)
		TalkingDataMoudle::GameMonitorByKeyValuePair("凛冬将至", "挑战副本boss_" + AsText(map),
		                                             "boss等级:" + AsText(OutMapUtil::GetOutMapData(map)->bossLV));
	else
		TalkingDataMoudle::GameMonitorByKeyValuePair(map == MapIds::LavaMap ? "熔岩" : "凛冬将至",
		                                             "进入战斗_" + AsText(map), AsText(event.id()));
}

// Gear wears after a lost fight as well, so the wear comes before the early return. Only a boss
// that was beaten goes on to the drops.
void FightSpoils::Take(const CSV::survive_instance_event &event, bool isWon) {
	OutMapUtil::DurabilityConsumption();
	if (!isWon || event.event_type() != EventType::Boss) return;
	auto roll = [](int dropID, auto take) {
		// An ID below 1 means no drop, and further down a text that yields no drop is passed over
		// without stopping the rest.
		if (dropID < 1) return;
		for (const std::string &text : DropModule::AnalysisDrop(dropID, 1, 0)) {
			auto drop = DropModule::ReadDrop(text);
			if (!drop) continue;
			take(drop->Type, drop->ID, drop->Num);
		}
	};
	roll(event.drop_id(), [](int type, int id, int count) {
		OutMapSystem::Instance->outBackpack.DropProp_OutMap(type, id, count);
		if (type != PropType::Gold) GainToast::Tell(PropModule::GetPropName(type, id), count);
	});
	for (int dropID : event.drop_id2()) roll(dropID, OutMapUtil::DropReward);
}

void FightSpoils::Flee() {
	constexpr int Health = 27, GotAway = 2556, LostSomething = 2675;
	constexpr int Things = 10, EachThing = 5; // so many, or as much health for each that he has not got
	constexpr ItemKind Wanted[] = {{1, 10002}, {1, 10000}, {1, 10009}};
	constexpr int Kinds = int(std::size(Wanted));

	int chance = Random::Range(0, Kinds + 2); // health alone, one of these, or nothing
	if (chance > Kinds) return Toast(GotAway);
	// A roll of 0 leaves the kind empty and costs health alone; 1 to 3 pick Wanted[0] to
	// Wanted[2], hence the minus one.
	ItemKind kind = chance > 0 ? Wanted[chance - 1] : ItemKind();
	// With 4 of the kind in the bag all 4 are taken, and the 6 that he lacks cost 6 * 5 = 30
	// health; a hero with 21 health loses 20 of it. With 10 or more of them no health is asked.
	int taken = chance > 0 ? std::min(OutMapSystem::Instance->outBackpack.GetPropCount(kind.type, kind.id), Things) : 0;
	// Whoever runs for his life keeps it.
	int health = std::min((Things - taken) * EachThing, std::max(Hero::GetHeroHp() - 1, 0));
	std::vector<std::pair<int, std::string>> lost;
	if (health > 0) {
		Hero::ChangeHeroHp(-health);
		lost.emplace_back(health, ToLower(Word(Health)));
	}
	if (taken > 0) {
		OutMapSystem::Instance->outBackpack.DeleteProp(kind.type, kind.id, taken);
		lost.emplace_back(taken, PropModule::GetPropName(kind.type, kind.id));
	}
	lost.empty() ? Toast(GotAway) : Toast(Format(Word(LostSomething), EventCosts::Named(lost)));
}

} // namespace NewMap_2

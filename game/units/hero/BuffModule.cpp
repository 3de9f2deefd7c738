#include "game/units/hero/BuffModule.h"

#include "engine/base/Texts.h"
#include "game/save/PlayerData.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/units/hero/Mercy.h"
#include "game/world/MapIds.h"
#include "game/world/WorldBaseInfo.h"
#include "tables/role_attribute_buff.h"
#include "tables/survive_role_attribute_buff.h"

static int64_t WorldTime() { return PlayerData::GetWorldInfo()->TheWorldTimeLong; }
static int64_t Seconds(const std::string &text) { return ReadInt64(text).value_or(0); }

void BuffModule::AddBuff(int BuffID) {
	PlayerData::GetHero()->BuffDic.Add(AsText(BuffID), {.ID = BuffID, .StartTime = AsText(WorldTime())});
}

void BuffModule::DeleteBuff(int BuffID) { PlayerData::GetHero()->BuffDic.Erase(AsText(BuffID)); }

void BuffModule::GoOnAfterStart() {
	for (auto &[id, buff] : PlayerData::GetHero()->BuffDic) buff.LastEffectTime = AsText(WorldTime());
}

namespace {

/// What the buffs of an hour cost together.
struct Toll {
	int hp = 0, food = 0, vigour = 0;
	bool any = false, healthOnly = false;

	template<class Buff> bool Add(const Buff *buff) {
		if (!buff) return false;
		hp += buff->reduce_hp();
		food += buff->reduce_food();
		vigour += buff->reduce_vigor();
		return any = true;
	}
};

} // namespace

/// Adds the cost of one buff. False when it has none where the hero is.
static bool Take(const HeroInfo &hero, int id, Toll &cost) {
	if (!hero.MoveState.OnSurvivalMap()) return cost.Add(CSV::role_attribute_buff::Find(id));
	if (hero.MoveState.MapID != MapIds::LavaMap) return cost.Add(CSV::survive_role_attribute_buff::Find(id));
	// Near the lava only heat, cold and injuries act, and on the hit points alone. Shelter softens the worst heat.
	if (id < 11) return false;
	if (id == 15 && hero.IsSafeFromLava()) id = 13;
	if (!cost.Add(CSV::survive_role_attribute_buff::Find(id))) return false;
	return cost.healthOnly = true;
}

static Toll HourlyCost() {
	HeroInfo &hero = *PlayerData::GetHero();
	int64_t now = WorldTime();
	std::vector<int> over;
	Toll cost;
	for (auto &[key, buff] : hero.BuffDic) {
		int64_t lasts = Seconds(buff.ContinueTime);
		if (lasts != 0 && now - Seconds(buff.StartTime) >= lasts)
			over.push_back(ToInt(key));
		else if (now - Seconds(buff.LastEffectTime) > 3600 && Take(hero, ToInt(key), cost))
			buff.LastEffectTime = AsText(now);
	}
	for (int id : over) BuffModule::DeleteBuff(id);
	return cost;
}

Task BuffModule::BuffSetUp() {
	Toll cost = HourlyCost();
	// Some heal, and nobody who has fallen gets up by waiting.
	if (!cost.any || PlayerData::GetHero()->Hp <= 0 || Mercy::Spares(cost.hp)) co_return;
	Hero::ChangeHeroHp(-cost.hp);
	co_await NextFrame();
	if (!cost.healthOnly) Hero::ChangeHeroFood(-cost.food);
	co_await NextFrame();
	if (!cost.healthOnly) Hero::ChangeHeroVigor(-cost.vigour);
	co_await NextFrame();
}

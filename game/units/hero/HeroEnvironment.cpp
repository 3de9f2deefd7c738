/*
 * Works out how the hero's surroundings act on him and applies it. Sum adds up the columns of a
 * table row that hold right now, for season, weather, daytime and sleep; queries for an attribute
 * read its bonus, and the hourly task passes its hourly part on to Change. Which table is read
 * depends on whether he is on a survival map. What a map itself does comes from the map's own row.
 * Timed meals stay in the hero's list, and PropChangeAttribDic holds sums made from it, which must
 * be rebuilt when a meal ends or he changes maps.
 */
#include "game/units/hero/HeroEnvironment.h"

#include "game/home/HomeFunctionPanel.h"
#include "game/home/buildings/Sleep.h"
#include "game/modes/exploration/NewSceneMapPanel.h"
#include "game/modes/remademap/MapStores.h"
#include "game/save/PlayerData.h"
#include "game/save/TimeSystem.h"
#include "game/units/Attributes.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/units/hero/Mercy.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/MapIds.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/guide/GuidePanel.h"
#include "tables/device_def.h"
#include "tables/food_def.h"
#include "tables/instance_def.h"
#include "tables/map_role_attribute_relation.h"
#include "tables/role_attribute_relation.h"
#include "tables/survive_instance_def.h"
#include "tables/survive_role_attribute_relation.h"

using OfTheWorld = CSV::role_attribute_relation;
using OfSurvivalMaps = CSV::survive_role_attribute_relation;
using OfOneMap = CSV::map_role_attribute_relation;

namespace {

/// Each column of a row holds two numbers.
enum Part { Bonus, Hourly };

/// The kinds of effects that rows name in attri_id.
enum Kind { OnHealth = 1, OnVigour, OnFood, OnInnerInjury, OnOuterInjury, OnMoveSpeed };

} // namespace

// An id other than 51 to 53 counts as winter.
template<class Row> static float Season(const Row &row, Part part) {
	switch (PlayerData::GetWorldInfo()->SeasonID) {
	case 51: return row.spring()[part];
	case 52: return row.summer()[part];
	case 53: return row.autumn()[part];
	default: return row.winter()[part];
	}
}

// Rain does nothing at home. Elsewhere the bonus is taken as it stands, while resistance lowers
// the hourly part down to 0 at most: a column of 5 against a resistance of 8 gives 0, not -3.
template<class Row> static float Rain(const Row &row, Part part) {
	if (HeroMoveState::IsHome(PlayerData::GetHero()->MoveState.MapID)) return 0;
	if (part == Bonus) return row.rain()[Bonus];
	return std::max(row.rain()[Hourly] - Hero::GetHeroAttrib(Attributes::RainResistance), 0.0f);
}

template<class Row> static float Weather(const Row &row, Part part) {
	switch (PlayerData::GetWorldInfo()->WeatherID) {
	case 55: return row.sunshine()[part];
	// The one weather that goes through Rain; the others read their column directly.
	case 56: return Rain(row, part);
	case 57: return row.cloud()[part];
	case 58: return row.fog()[part];
	case 59: return row.snow()[part];
	default: return row.rainstorm()[part];
	}
}

template<class Row> static float Daytime(const Row &row, Part part) {
	return PlayerData::GetWorldInfo()->TimeInterval == 1 ? row.day()[part] : row.night()[part];
}

/// How much more a night's sleep does than on the bare floor, also to his food.
template<class Row> static float BedFactor() {
	// With a bonus of 0.5 for the bed, an hourly 4 becomes 6. Without a bed, rows of the world's
	// table still get the sleeper's own bonus, and rows of the other two tables stay at 1.
	if (auto *bed = CSV::device_def::Find(PlayerData::GetHero()->heroState.bedID)) return 1 + Sleep::BonusIn(*bed);
	return std::is_same_v<Row, OfTheWorld> ? 1 + Sleep::SleepersBonus() : 1;
}

template<class Row> static float Rest(const Row &row, Part part) {
	if (!PlayerData::GetHero()->heroState.IsSleep) return row.wake()[part];
	// A bed enlarges the hourly part and leaves the bonus alone.
	return part == Bonus ? row.sleep()[Bonus] : row.sleep()[Hourly] * BedFactor<Row>();
}

// The tutorial takes its time, and the player should not pay for it.
float HeroEnvironment::HourlyShare() {
	// While the panel is there, a GuideID below 100 lets half of each change through, so 6 becomes
	// 3; from 100 on nothing comes through.
	if (!GuidePanel::Me) return 1;
	return PlayerData::Me->explorationSchedule->GuideID < 100 ? 0.5f : 0;
}

template<class Row> static float Sum(const Row &row, Part part) {
	float sum = 0;
	// The open home panel shuts out season and weather for rows of the world's table; rows of
	// survival maps and of single maps take the weather regardless.
	if (!std::is_same_v<Row, OfTheWorld> || !HomeFunctionPanel::Me) { // indoors nobody feels the weather
		// Decided at compile time, so the table of single maps needs no season columns.
		if constexpr (!std::is_same_v<Row, OfOneMap>) sum += Season(row, part);
		sum += Weather(row, part);
	}
	sum += Daytime(row, part);
	sum += Rest(row, part);
	// The tutorial's share applies to the hourly part; a bonus keeps its full size.
	return part == Hourly ? sum * HeroEnvironment::HourlyShare() : sum;
}

template<class Row> static HeroEnvironment::Effect EffectOf(int TabID) {
	const Row *row = Row::Get(TabID);
	// An unknown row gives an effect of 0 and 0.
	if (!row) return {};
	return {Sum(*row, Bonus), Sum(*row, Hourly)};
}

HeroEnvironment::Effect HeroEnvironment::EnvironmentEffectAttrib(int TabID) { return EffectOf<OfTheWorld>(TabID); }
HeroEnvironment::Effect HeroEnvironment::EnvironmentEffectAttrib_2(int TabID) {
	return EffectOf<OfSurvivalMaps>(TabID);
}

// Takes the first row that fits both role and kind, and 0 when there is none.
template<class Row> static float BonusOfRole(int kind) {
	int role = PlayerData::GetHero()->ID;
	for (const Row &row : Row::ms_table)
		if (row.attri_rela_id() == role && row.attri_id() == kind) return Sum(row, Bonus);
	return 0;
}

float HeroEnvironment::GetEnvironmentEffect(int AttribID) {
	// Ids up to Attributes::Food are used as kinds unchanged, so both numberings have to agree
	// there. Move speed has a number of its own in the tables and is translated first; what
	// remains gives 0.
	int kind = AttribID == Attributes::MoveSpeed ? OnMoveSpeed : AttribID <= Attributes::Food ? AttribID : 0;
	if (kind == 0) return 0;
	return PlayerData::GetHero()->MoveState.OnSurvivalMap() ? BonusOfRole<OfSurvivalMaps>(kind)
	                                                        : BonusOfRole<OfTheWorld>(kind);
}

/// Nobody who has fallen gets up by waiting.
static void ChangeHealth(double change) {
	// Spares can wake the hero and show a message, so it is asked last, and just for a loss that
	// would otherwise be applied. It expects the harm as a positive number: with 5 hit points and
	// a change of -8 it is asked about 8. If it spares him, the whole loss is dropped and he keeps
	// his 5.
	if (PlayerData::GetHero()->Hp > 0 && !(change < 0 && Mercy::Spares(-change))) Hero::ChangeHeroHp(change);
}

// Routes a row's change by its attri_id; a kind outside the enum changes nothing.
static void Change(int kind, float change) {
	switch (kind) {
	case OnHealth: return ChangeHealth(change);
	case OnVigour: return Hero::ChangeHeroVigor(change);
	case OnFood: return Hero::ChangeHeroFood(change);
	case OnInnerInjury: return Hero::ChangeHeroInnerInjury(change);
	case OnOuterInjury: return Hero::ChangeHeroOuterInjury(change);
	case OnMoveSpeed: return Hero::ChangeAttrib(Attributes::MoveSpeed, change);
	}
}

template<class Row> static bool IsForHero(const Row &row) { return row.attri_rela_id() == PlayerData::GetHero()->ID; }
// Rows of a map apply to whatever role he has.
static bool IsForMap(const OfOneMap &row) { return row.map_id() == PlayerData::GetHero()->MoveState.MapID; }

/// Applies the hourly change of each row that holds, one in a frame.
template<class Row> static Task ChangeByRows(bool (*holds)(const Row &)) {
	for (const Row &row : Row::ms_table) {
		if (!holds(row)) continue;
		co_await NextFrame();
		// Summed after the wait, from the state of this frame: if an earlier row has made him wake
		// up, the later ones already use their wake column.
		Change(row.attri_id(), Sum(row, Hourly));
	}
}

static bool InRemadeWorld() { return RemakeMap::MapManager::GetMapType() == RemakeMap::MapType::主线重做; }

/// The exploration map that is on the screen is the one with the lava.
static bool OnLavaMap() {
	return NewMap_2::NewSceneMapPanel::Me && PlayerData::GetHero()->MoveState.MapID == MapIds::LavaMap;
}

Task HeroEnvironment::EnvironmentEffectForUpdate() {
	const HeroInfo &hero = *PlayerData::GetHero();
	if (InRemadeWorld()) co_return;
	if (!hero.MoveState.OnSurvivalMap()) {
		co_await ChangeByRows<OfTheWorld>(IsForHero);
	} else if (!OnLavaMap() || !hero.IsInSaftZone || hero.heroState.IsSleep) { // on the path only sleep changes him
		// First the rows of his role, then those of the map. Each call is awaited, so that the two
		// tables don't both change him in one frame.
		co_await ChangeByRows<OfSurvivalMaps>(IsForHero);
		co_await ChangeByRows<OfOneMap>(IsForMap);
	}
}

/// The first entry of a map's row for an attribute; the last one where survival maps are concerned.
float HeroEnvironment::GetMapEffect(int AttribID) {
	const HeroMoveState &place = PlayerData::GetHero()->MoveState;
	float found = 0;
	if (place.OnSurvivalMap()) {
		// Ids and values are parallel lists. The loop runs to the end, so with values 5 and 8 for
		// the same id the result is 8, where the other branch would return 5.
		if (auto *map = CSV::survive_instance_def::Find(place.MapID))
			for (int i = 0; i < map->change_attribute_id().size(); i++)
				if (map->change_attribute_id()[i] == AttribID) found = float(map->change_attribute_value()[i]);
	} else if (auto *map = CSV::instance_def::Find(place.MapID); map && place.MapID != 100) {
		for (int i = 0; i < map->change_attribute_id().size(); i++)
			if (map->change_attribute_id()[i] == AttribID) return float(map->change_attribute_value()[i]);
	}
	return found;
}

/// The steps of UpdateMapEffect after the hit points.
template<class Map> static Task ChangeByMap(const Map *map) {
	// The row is used across several frames and has to stay loaded until the task ends.
	co_await NextFrame();
	Hero::ChangeHeroVigor(map->change_vigor());
	co_await NextFrame();
	Hero::ChangeHeroFood(map->change_food());
	co_await NextFrame();
	Hero::ChangeHeroInnerInjury(map->change_inner_injury());
	co_await NextFrame();
	Hero::ChangeHeroOuterInjury(map->change_outer_injury());
	co_await NextFrame();
}

Task HeroEnvironment::UpdateMapEffect() {
	const HeroInfo &hero = *PlayerData::GetHero();
	// Read once before the waits: the changes stay those of this map, even if he enters another
	// one while they are running.
	int id = hero.MoveState.MapID;
	if (InRemadeWorld() || id == 100) co_return;
	if (!hero.MoveState.OnSurvivalMap()) {
		auto *map = CSV::instance_def::Find(id);
		if (!map) co_return;
		// Goes through ChangeHealth, so that Mercy is asked here as well and a fallen hero stays
		// down.
		ChangeHealth(map->change_hp());
		co_await ChangeByMap(map);
		co_return;
	}
	auto *map = CSV::survive_instance_def::Find(id);
	if (!map) co_return;
	// Whoever wears the right coat keeps his health on the first of these maps.
	if (id != 100000 || !hero.Wears(3, 100004)) ChangeHealth(map->change_hp());
	if (OnLavaMap() && hero.IsSafeFromLava()) co_return;
	co_await ChangeByMap(map);
}

/// What timed meals add to attributes where the hero is.
static Global<OrderedMap<int, int>> PropChangeAttribDic;

/// Meals count where they were eaten: on that survival map, or anywhere else.
static bool CountsHere(const PropAmplificationData &data) {
	// Both ends of the range are included, and every map outside it counts as 0. A meal with MapID
	// 100003 works on that map alone; one with MapID 0 works on map 7 as on map 100, but on no map
	// in the range.
	int map = PlayerData::GetHero()->MoveState.MapID;
	return data.MapID == (map >= 100000 && map <= 110000 ? map : 0);
}

static const CSV::food_def *Meal(const PropAmplificationData &data) {
	// Props of another type have no food row, and so add nothing and have no time left.
	return data.PropType == 100 ? CSV::food_def::Find(data.PropID) : nullptr;
}

// Asks neither for time nor for place; that is up to the caller. Effects grow with the number
// eaten and add up between meals: a value of 3 with a PropNum of 2 adds 6 to what is already
// there. Ids of 0 or below are skipped.
static void AddMeal(const PropAmplificationData &data) {
	const CSV::food_def *food = Meal(data);
	if (!food) return;
	auto ids = food->change_attribute_id(), values = food->change_attribute_value();
	for (int i = 0; i < ids.size(); i++)
		if (ids[i] > 0) (*PropChangeAttribDic)[ids[i]] += values[i] * data.PropNum;
}

// Reads the sums without looking at the clock, so a meal that has ended counts until the next
// rebuild.
int HeroEnvironment::GetPropChangeAttrib(int id) {
	int *change = PropChangeAttribDic->Find(id);
	return change ? *change : 0;
}

double HeroEnvironment::MealLeft(PropAmplificationData &data) {
	const CSV::food_def *food = Meal(data);
	// The food's time is in minutes: 30 become 1800 seconds.
	double left = TimeSystem::Left(data.GetSecondTime, data.SecondBefore, food ? food->time() * 60.0 : 0);
	return CountsHere(data) ? left : 0;
}

double HeroEnvironment::MealLeft(int food) {
	// Takes the first entry of this food that still works here, passing over those that have ended
	// or belong to another map. Times of several entries are not added up.
	for (PropAmplificationData &data : PlayerData::GetHero()->PropAmplificationDatas)
		if (double left = data.PropID == food ? MealLeft(data) : 0; left > 0) return left;
	return 0;
}

void HeroEnvironment::AddChangeAttribProp(const PropAmplificationData &data) {
	// Into the list for later rebuilds, and into the sums at once, so that no rebuild is needed
	// now.
	PlayerData::GetHero()->PropAmplificationDatas.push_back(data);
	AddMeal(data);
}

void HeroEnvironment::UpdataPropChangeAttribByTime() { InitPropChangeAttrib(); }

void HeroEnvironment::InitPropChangeAttrib() {
	// Without this, meals that are already in the sums would be added a second time.
	PropChangeAttribDic->Clear();
	for (PropAmplificationData &data : PlayerData::GetHero()->PropAmplificationDatas) {
		// What has ended or belongs elsewhere is left out of the sums but stays in the list, so a
		// meal can count again when he returns in time.
		if (MealLeft(data) > 0) AddMeal(data);
	}
}

/*
 * Pays out what a run earns and takes what it costs. Settle is the way through: it moves the run
 * from Scored to Settled, collects what the home buildings produce, grants the level's drops and
 * then draws the losses from the backpack. KillMonsterDrop stands apart and grants special items
 * during play, with counts that are cached until ClearCache. The storage functions tell how much
 * of an item there is room for, and the same records that are granted or lost are returned for
 * display.
 */
#include "game/home/invasion/rules/InvasionSpoils.h"

#include "engine/base/Global.h"
#include "engine/base/Random.h"
#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/fight/engine/skills/Effects.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/home/invasion/HomeInvasionModule.h"
#include "game/home/invasion/rules/HomeBuildModule.h"
#include "game/home/invasion/rules/InvasionRecords.h"
#include "game/home/invasion/rules/InvasionScore.h"
#include "game/home/invasion/skills/HomeStorage.h"
#include "game/items/Backpack.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/items/DropPropWay.h"
#include "game/items/DropTables.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/items/costs/Costs.h"
#include "game/items/rewards/DropPreview.h"
#include "game/modes/forever_equipment/CommonEffectModule.h"
#include "game/save/GameEnd.h"
#include "game/save/PlayerData.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/tasks/TaskbarModule.h"
#include "game/ui/Toast.h"
#include "game/world/WorldRecords.h"
#include "tables/animal_attack_device.h"
#include "tables/animal_attack_map.h"
#include "tables/animal_attack_storage_strength.h"
#include "tables/item_type_def.h"

#include <algorithm>
#include <cmath>
#include <map>

using namespace InvasionRecords;
using WorldRecords::AddOnce;

namespace {

enum Effects { Production = 12, LessLoss = 13, StorageRoom = 15, SpecialFinds = 16 };
constexpr int HeroAttribute = 203;

/// Special items for each kill, by map and item.
Global<std::map<std::pair<int, int>, int>> specialDrops;
const GameEnd forgetSpecialDrops(InvasionSpoils::ClearCache);

void Grant(int type, int id, int count, const std::string &before = "") {
	DropModule::AddDropProp(type, id, count, DropPropWay::其他);
	// Hero attributes are added without a message.
	if (type != HeroAttribute) Toast(Format("{0}{1}*{2}", before, PropModule::GetPropName(type, id), count));
}

void Note(Records<PropInfo> &list, int type, int id, int count) {
	list.push_back(std::make_shared<PropInfo>(PropInfo{.ID = id, .Type = type, .Num = count}));
}

/// The first storage of a map that passes the test; 0 for none.
template<class Test> int StorageOn(const CSV::animal_attack_map *map, Test test) {
	// Storages without a row are passed over, and so is a missing map.
	if (map)
		for (int id : map->storage_id())
			if (auto *row = CSV::animal_attack_storage_strength::Find(id); row && test(*row)) return id;
	return 0;
}

int StorageOn(const CSV::animal_attack_map *map, int type, int id) {
	return StorageOn(map, [=](auto &row) { return row.items_type_id() == type && row.items_id() == id; });
}

} // namespace

bool InvasionSpoils::IsBought(Goods goods) { return PurchaseDropModule::GetBuyNum(2, goods) >= 1; }

// Returns nothing unless a run has been scored and none is under way. As the state then becomes
// Settled, a second call cannot pay out again.
std::optional<InvasionSpoils::Settlement> InvasionSpoils::Settle() {
	constexpr int InvasionSettled = 208;
	if (Invasion().InvasionState != Scored || IsRunning()) return {};
	Settlement result{.stars = InvasionScore::GetScoringStar(), .kills = InvasionScore::GetKillMonsterNum()};
	for (auto &[key, build] : Invasion().HomeBuildDic)
		result.buildings.push_back({build->ID, std::max(LifeShare(*build), 0.0f), GetHomeBuildDrop(*build)});
	result.drops = GetHomeInvasionDrop();
	// Comes after both grants, so the losses are drawn from the backpack as those have left it.
	result.losses = HomeBagLoss();
	TaskbarModule::SideTipsTrigger();
	// Must follow all that reads the damage: stars, products and losses would otherwise see whole
	// buildings. The larger value is taken, so life above the maximum is not cut.
	for (auto &[key, build] : Invasion().HomeBuildDic) build->Hp = std::max(build->Hp, build->MaxHp);
	Invasion().InvasionState = Settled;
	TaskbarModule::UpdateTaskbarState_Type202_232(InvasionSettled);
	TaskbarModule::UpdateTaskbarState_Type227();
	TalkingDataMoudle::GameMonitorByKeyValuePair("vave", "星级",
	                                             Format("第{0}关完成星级:{1}", Invasion().Lv, result.stars));
	SaveSoon();
	return result;
}

Records<PropInfo> InvasionSpoils::GetHomeBuildDrop(const HomeBuildInfo &build) {
	Records<PropInfo> products;
	auto *device = CSV::animal_attack_device::Get(build.ID);
	auto *level = CurrentLevel();
	// A building that has fallen produces nothing.
	if (!device || !level || build.Hp <= 0) return products;
	for (auto [type, id, count] :
	     Costs::Of(device->product_material_type(), device->product_material_id(), device->product_material_num())) {
		if (type <= 0) continue;
		int whole = Truncate(CommonEffectModule::Raised(float(count), Production, build.ID, 0));
		// The comparison serves as index: entry 1 of level_factor is for points, entry 0 for
		// everything else. A count of 100 at half life with factor 2 gives 100 as the least, and
		// the draw goes up to 150.
		float least = float(whole) * LifeShare(build) * level->level_factor()[type == PropType::Points];
		int made = Truncate(Random::Range(least, 1.5f * least));
		if (made <= 0) continue;
		// Noted before the storage limit is applied, so the list shows what was made, even where
		// less of it is granted.
		Note(products, type, id, made);
		// With room for 100, 90 in the backpack and 25 made, 10 are granted. A limit of 0 means no
		// storage for the item, and then nothing is capped. If the backpack is already over the
		// limit, the difference is negative and the check below stops the grant.
		if (int limit = GetStorageLimit(StorageOn(CurrentMap(), type, id)); limit > 0)
			made = std::min(made, limit - BackpackModule::GetPropNum(type, id));
		if (made > 0) Grant(type, id, made);
	}
	return products;
}

// Each pair of level and stars pays the first drop once: level 12 with four stars is kept as
// "12_4", and the next such result draws from the follow drop. Another number of stars on the same
// level is a first time again.
Records<PropInfo> InvasionSpoils::GetHomeInvasionDrop() {
	Records<PropInfo> drops;
	HomeInvasionInfo &invasion = Invasion();
	auto *level = CurrentLevel();
	if (!level) return drops;
	int stars = InvasionScore::GetScoringStar();
	std::string key = Format("{0}_{1}", invasion.Lv, stars);
	bool isFirst = !Util::ArrayContain(invasion.ScoringStarList, key);
	if (float factor = InvasionScore::GetDropPara(stars); factor != 0)
		for (const std::string &text :
		     DropModule::AnalysisDrop(isFirst ? level->first_drop_id() : level->follow_drop_id(), 1, 0)) {
			auto drop = DropModule::ReadDrop(text);
			// The count is cut to a whole number before it is doubled: 3 pieces at factor 1.25
			// give 3, and 6 with the purchase, not 7.
			int count = drop ? Truncate(factor * float(drop->Num)) * (IsBought(DoubleDrops) ? 2 : 1) : 0;
			if (count <= 0) continue;
			Grant(drop->Type, drop->ID, count);
			Note(drops, drop->Type, drop->ID, count);
		}
	// Also done when the factor is 0 and nothing dropped. It must come after the drops, which
	// depend on isFirst.
	if (isFirst) {
		invasion.ScoringStarList.push_back(key);
		TaskbarModule::UpdateTaskbarState_Type71(invasion.MapID, invasion.Lv, stars);
	}
	if (stars >= HomeInvasionModule::StarsToPass) AddOnce(invasion.PassLvList, invasion.Lv);
	return drops;
}

// Shows what a level can still give, counting the passing star results that are already reached
// and those to come. If none is reached, the first drops lead; once one is, the follow drops do.
Records<PropInfo> InvasionSpoils::Prospects(const CSV::animal_attack_level &level) {
	constexpr int MostStars = 5;
	int had = 0, toCome = 0, factor = IsBought(DoubleDrops) ? 2 : 1;
	for (int stars = HomeInvasionModule::StarsToPass; stars <= MostStars; stars++)
		++(Util::ArrayContain(Invasion().ScoringStarList, Format("{0}_{1}", level.id(), stars)) ? had : toCome);
	Records<PropInfo> next = DropPreview(level.first_drop_id(), factor),
	                  other = DropPreview(level.follow_drop_id(), factor);
	if (had > 0) std::swap(next, other);
	// While some result is still open, the items of the other list are merged in without a count.
	// When all are reached, only the follow drops remain.
	if (toCome > 0)
		for (auto &item : other) DropTables::Merge(next, {.ID = item->ID, .Type = item->Type});
	return next;
}

Records<PropInfo> InvasionSpoils::HomeBagLoss() {
	Records<PropInfo> losses;
	HomeBuildInfo *store = GetBagBuild();
	auto *level = CurrentLevel();
	// An undamaged store protects everything. Without such a building, or without a level, nothing
	// is lost either.
	if (!store || !level || store->Hp >= store->MaxHp) return losses;
	float share = level->animal_attack_lost_para() * GetHomeBuildLostPara(*store),
	      damage = 1 - std::max(LifeShare(*store), 0.0f);
	// DeleteProp works on the backpack itself, so the loop walks a copy of its list.
	for (const auto &item : Records<PropInfo>(PlayerData::GetbackpackInfo()->PropList)) {
		// The chance is in ten-thousandths: a value of 2500 hits about one entry in four.
		if (!PropIsCanLoss(item->Type, item->ID) || Random::Range(1, 10000) >= level->animal_attack_lost_rand())
			continue;
		// With a share of 0.5, 40 pieces and a store at a quarter of its life, the damage is 0.75
		// and the most is 15. The loss is then drawn between 7.5 and 15 and cut to a whole number.
		float most = share * float(item->Num) * damage;
		// The list gets the number that DeleteProp returns, not the number asked for.
		if (int lost = Truncate(Random::Range(most / 2, most)); lost > 0)
			Note(losses, item->Type, item->ID, BackpackModule::DeleteProp(item, lost));
		// The limit counts entries of the backpack, not pieces. Those that come first in the list
		// are tried first.
		if (int(losses.size()) >= level->animal_attack_lost_limit()) break;
	}
	return losses;
}

void InvasionSpoils::KillMonsterDrop() {
	auto *map = CurrentMap();
	if (!map) return;
	for (int id : map->special_items_id()) {
		// The count is worked out at the first kill for this map and item and then reused, a 0 as
		// well. Effects gained later have no influence until ClearCache has run.
		auto [kept, isNew] = specialDrops->try_emplace({map->id(), id});
		if (isNew) kept->second = SpecialDropNum(map->id(), id);
		if (kept->second > 0) Grant(SpecialItem, id, kept->second, Word(Words::YouGetThese));
	}
}

int InvasionSpoils::SpecialDropNum(int MapID, int PropID) {
	// Item and amount are parallel columns, joined by the index.
	if (auto *map = CSV::animal_attack_map::Find(MapID))
		for (int i = 0; i < map->special_items_id().size(); i++)
			if (map->special_items_id()[i] == PropID)
				return Truncate(CommonEffectModule::Raised(float(map->special_items_produce_per()[i]), SpecialFinds,
				                                           MapID, PropID));
	return 0;
}

void InvasionSpoils::ClearCache() { specialDrops->clear(); }

// The room bought by levels is added to the base first, and the effects then raise the sum. An
// unknown storage gives 0, which GetHomeBuildDrop takes as no limit.
int InvasionSpoils::GetStorageLimit(int ID) {
	auto *row = CSV::animal_attack_storage_strength::Find(ID);
	if (!row) return 0;
	float room = float(row->first_storage_max()) + HomeStorage::RoomAddedAt(*row, HomeStorage::LevelOf(ID));
	return Truncate(CommonEffectModule::Raised(room, StorageRoom, ID, 0));
}

// Searches every map, not just the chosen one, and stops at the first that has a storage for the
// item.
int InvasionSpoils::GetStorageLimit(int PType, int PID) {
	for (auto &map : CSV::animal_attack_map::ms_table)
		if (int storage = StorageOn(&map, PType, PID); storage >= 1) return GetStorageLimit(storage);
	return 0;
}

int InvasionSpoils::PointsStorage() {
	return StorageOn(CurrentMap(), [](auto &row) { return row.items_type_id() == PropType::Points; });
}

// While no level is chosen, the bag counts as at risk.
bool InvasionSpoils::BagIsAtRisk() { return !CurrentLevel() || CurrentLevel()->show_type() == 0; }

// The pointer belongs to HomeBuildDic and must not be kept once the entry may be gone.
HomeBuildInfo *InvasionSpoils::GetBagBuild() {
	for (auto &[key, build] : Invasion().HomeBuildDic)
		if (HomeBuildModule::KindOf(build->ID) == BagBuilding) return build.get();
	return nullptr;
}

float InvasionSpoils::GetHomeBuildLostPara(const HomeBuildInfo &BagBuild) {
	auto *device = CSV::animal_attack_device::Get(BagBuild.ID);
	if (!device) return 0;
	// The fixed reduction is subtracted before the relative one is applied: 0.8 less 0.1, times 1
	// - 0.2, is 0.56. The result is rounded to hundredths.
	float share = (device->device_lost_para() - CommonEffectModule::GetAllEffectAddNum(LessLoss, BagBuild.ID, 0)) *
	              (1 - CommonEffectModule::GetAllEffectAddPara(LessLoss, BagBuild.ID, 0));
	return std::nearbyint(share * 100) / 100;
}

// The first entry of is_intrude decides. For -1 nothing of the type can be lost, for 0 everything;
// otherwise the list names the exceptions, so with 5 and 8 in it those two stay and the rest can
// go. An unknown type or an empty list means no loss.
bool InvasionSpoils::PropIsCanLoss(int propType, int PropID) {
	constexpr int NoneOfThem = -1, AllOfThem = 0;
	auto *row = CSV::item_type_def::Find(propType);
	if (!row || row->is_intrude().empty() || row->is_intrude()[0] == NoneOfThem) return false;
	return row->is_intrude()[0] == AllOfThem || !Util::ArrayContain(row->is_intrude(), PropID);
}

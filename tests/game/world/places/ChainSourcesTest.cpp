/*
 * Works out from the game's tables whether the tasks of two side chains can be done with what a
 * player can get by then. Sources gathers items in two sets, those that come back and those had
 * once, while NeedsOf lists what a task asks for. The main test walks each chain in order, checks
 * a task's needs against the sources and only then adds what the task yields. A last test checks
 * by simulation that waiting for butterflies stays within two days.
 */
#include "game/items/PropType.h"
#include "game/save/PlayerData.h"
#include "game/units/Monster.h"
#include "game/units/RaceInfo.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/WorldRecords.h"
#include "game/world/places/Milestones.h"
#include "game/world/places/Places.h"
#include "game/world/places/altar/AltarRiddle.h"
#include "game/world/places/altar/PlayerTipsModule.h"
#include "game/world/places/bridge/ConsoleRiddle.h"
#include "game/world/places/butterflies/ButterflyRiddle.h"
#include "game/world/places/doors/DoorRiddles.h"
#include "game/world/places/doors/JigsawRiddle.h"
#include "game/world/places/spectrum/SpectrumRiddle.h"
#include "game/world/places/workdesk/WorkDesk.h"
#include "tables/cave_content_def.h"
#include "tables/device_make.h"
#include "tables/drop_def.h"
#include "tables/instance_event_def.h"
#include "tables/island_left_auxiliary_event_def.h"
#include "tables/item_type_def.h"
#include "tables/maintask_def.h"
#include "tables/monster_grow.h"
#include "tables/monster_riddle_def.h"
#include "tables/riddle_def.h"
#include "tables/riddle_pattern_def.h"
#include "tables/sidetask_list.h"
#include "tables/stone_table_def.h"
#include "tables/toraton_def.h"
#include "tables/work_desk_def.h"

#include "tests/game/world/places/AtPlaces.h"
#include <algorithm>

#include <set>

namespace {

using Item = std::pair<int, int>;
// In seconds, as the world's clock and the recipes' times are compared with it.
constexpr int TwoDays = 2 * 86400;

/// What a player can have at some point of the story.
class Sources {
public:
	/// Herds that come back, and what can be made of their drops.
	void PassScenesUpTo(int last) {
		// Takes events of scenes 1001 up to the last one whose target is a herd that grows again.
		// A target without a row in the growth table is passed over.
		for (const auto &event : CSV::instance_event_def::ms_table) {
			auto *herd = CSV::monster_grow::Find(event.event_target());
			if (event.instance_id() >= 1001 && event.instance_id() <= last && herd && herd->renew() > 0)
				AddDrop(event.drop_id(), Often, renewing);
		}
		// Crafts until a round adds nothing, since a product may be the material of another
		// recipe. With 5 items at first and 7 after one round, it compares 0 with 5, 5 with 7,
		// then 7 with 7 and stops. With no items at all it does not craft.
		for (size_t before = 0; std::exchange(before, renewing.size()) != renewing.size();) Craft();
	}
	// These drops join after the crafting in PassScenesUpTo, so they count as they are and nothing
	// is made from them.
	void MeetEveryDay(int monster) { AddDrop(CSV::monster_riddle_def::Get(monster)->drop_id(), Always, renewing); }
	void GetOnce(int drop) { AddDrop(drop, Always, once); }
	// Adds the task's rewards and, for three kinds of task, the drop that comes with doing it. All
	// of this is had only once. It must run after the task's own needs were checked, or a task
	// could supply itself.
	void Finish(const CSV::maintask_def &task) {
		constexpr int BossKilled = 6;
		for (int i = 0; i < task.reward_auxiliary_type().size(); i++)
			once.insert({task.reward_auxiliary_type()[i], task.reward_auxiliary_id()[i]});
		if (task.task_type() == BossKilled) GetOnce(CSV::monster_riddle_def::Get(task.type_para1())->drop_id());
		if (task.task_type() == Milestones::CryptLevel)
			GetOnce(CSV::cave_content_def::Get(task.type_para1())->drop_id());
		if (task.task_type() == Milestones::HiddenElements)
			GetOnce(CSV::stone_table_def::Get(1)->stone_table_drop_id());
	}

	/// What can be sold or lost must be there again.
	bool Has(Item item) const {
		auto *type = CSV::item_type_def::Find(item.first);
		// An item had once counts only if its type can neither be sold nor be taken in an
		// invasion, which -1 in the first place stands for. A type without a row is not relied on,
		// so such an item must come back.
		bool stays = type && !type->is_sell() && type->is_intrude()[0] == -1;
		return renewing.contains(item) || (stays && once.contains(item));
	}

private:
	// Least widths of a drop's range of positions. A range from 0 to 2500 is just wide enough for
	// Often, while Always asks for a width of 10000.
	static constexpr int Often = 2500, Always = 10000;

	static void AddDrop(int id, int leastChance, std::set<Item> &to) {
		auto *drop = CSV::drop_def::Find(id);
		// An unknown drop id adds nothing. An entry also needs a largest amount above zero, since
		// a likely drop of nothing is no source.
		for (int i = 0; drop && i < drop->item_id().size(); i++)
			if (drop->max_rand_pos()[i] - drop->min_rand_pos()[i] >= leastChance && drop->max_item_num()[i] > 0)
				to.insert({drop->item_type()[i], drop->item_id()[i]});
	}
	bool Renew(const Costs &costs) const {
		// Amounts are ignored: what comes back can be gathered until there is enough. A recipe
		// without materials passes.
		return std::ranges::all_of(costs, [this](const Cost &cost) { return renewing.contains({cost.type, cost.id}); });
	}
	void Craft() {
		constexpr int Workbench = 1005;
		// Products go into the set at once, so later recipes of the same round can use them and
		// earlier ones get their turn in the next. Only here is there a time limit; the workbench
		// recipes below have none.
		for (const auto &recipe : CSV::work_desk_def::ms_table)
			if (Renew(WorkDesk::Materials(recipe)) && recipe.need_time() <= TwoDays)
				renewing.insert({recipe.process_item_type(), recipe.process_item_id()});
		for (const auto &recipe : CSV::device_make::ms_table)
			if (recipe.make_device() == Workbench &&
			    Renew(Costs::Of(recipe.request_material_type(), recipe.request_material_id(),
			                    recipe.request_material_num())))
				renewing.insert({recipe.target_type()[0], recipe.target_id()[0]});
	}

	std::set<Item> renewing, once;
};

Costs operator+(Costs a, const Costs &b) {
	a.insert(a.end(), b.begin(), b.end());
	return a;
}

Costs Riddle(int id) { return {Cost{PropType::Riddle, id, 1}}; }

Costs AllBridgeStages() {
	Costs all;
	// The counter is the saved bridge level itself, because StageCosts takes no stage. It runs
	// through 0, 1 and 2 and is left at 3, so the record is changed by this call.
	for (int &stage = WorldRecords::Progress().BridgeLv = 0; stage < 3; stage++)
		all = all + ConsoleRiddle::StageCosts();
	return all;
}

Costs NeedsOf(const CSV::maintask_def &task) {
	using Places::One;
	constexpr int OwnItems = 5, Boat = 10067, Core = 10069, Beads = 10000;
	auto *picture = CSV::riddle_def::Get(1);
	auto desk = [](int number) { return ConsoleRiddle::GetDesk(number).piece; };
	// Most amounts do not matter here, as the caller asks only for type and id. A task type that
	// is not listed yields an empty list and thus passes the check.
	switch (task.task_type()) {
	case OwnItems: return {Cost{task.type_para2(), task.type_para3(), 1}};
	case Milestones::Picture: return Riddle(1) + Costs{{picture->riddle_key_type(), picture->riddle_key_id(), 1}};
	case Milestones::Tracker: return ButterflyRiddle::Sample();
	case Milestones::Locks: return ButterflyRiddle::LockMaterial();
	case Milestones::Console: return Riddle(3) + Costs{desk(1), desk(2), desk(3)};
	case Milestones::FogLifted: return Riddle(ConsoleRiddle::Collector);
	case Milestones::Bridge: return AllBridgeStages();
	case Milestones::Altar: return PlayerTipsModule::Offering();
	case Milestones::HiddenElements: return AltarRiddle::ElementMaterial() + Costs{{PropType::Equipment, Beads, 1}};
	case Milestones::Jigsaw: return {JigsawRiddle::Glue()};
	case Milestones::LockedDoor: return One(DoorRiddles::Crowbar);
	case Milestones::CodeDoor: return DoorRiddles::DigitPrice() + Costs{DoorRiddles::CodeDoorKey()};
	case Milestones::Purifier: return DoorRiddles::PurifierParts();
	case Milestones::Spectrum:
		return One(Boat) + One(SpectrumRiddle::Decoder) +
		       Costs{SpectrumRiddle::Wanted(1), SpectrumRiddle::Wanted(2), SpectrumRiddle::Wanted(3)};
	case Milestones::Detection: return One(Boat) + Riddle(9);
	case Milestones::EnergyStones: return One(Boat) + One(Core);
	default: return {};
	}
}

TEST_F(AtPlaces, EveryStepOfTheChainsHasItsSources) {
	std::set<int> pages;
	for (int list : {51, 52}) {
		auto &chain = *CSV::sidetask_list::Get(list);
		Sources sources; // neither chain leans on the other
		// The chain's unlocking scene is the last one whose herds are counted on, so nothing from
		// later scenes can help.
		sources.PassScenesUpTo(int(chain.unlock_para1()[0]));
		for (int id = chain.start_id(); id <= chain.end_id(); id++) {
			const auto &task = *CSV::maintask_def::Get(id);
			// The turtles come with the altar's task, so their drops are added before that task's
			// needs are checked and stay for the rest of the chain.
			if (task.task_type() == Milestones::Altar)
				for (int turtle : CSV::toraton_def::Get(1)->toraton_false_id()) sources.MeetEveryDay(turtle);
			for (const Cost &need : NeedsOf(task))
				EXPECT_TRUE(sources.Has({need.type, need.id}))
				    << "task " << id << " needs " << need.type << "/" << need.id;
			sources.Finish(task);
		}
		// Read at the chain's end, when all rewards are in. The pages of both chains are collected
		// together.
		for (int page = 1; page <= 12; page++)
			if (sources.Has({PropType::TornPage, page})) pages.insert(page);
	}
	// Page 1 is the one that neither chain brings. Events on the island must not bring any of the
	// others.
	EXPECT_EQ(pages, (std::set{2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12}));
	for (auto &find : CSV::island_left_auxiliary_event_def::ms_table)
		EXPECT_FALSE(pages.contains(find.drop_pic_id())) << find.id() << " has brought what a task promises";
}

TEST_F(AtPlaces, NoStepWaitsLongerThanTwoDays) {
	constexpr int Butterflies = 10001;
	EXPECT_LE(CSV::riddle_pattern_def::Get(1)->bio_track_time() * 3600, TwoDays);
	int most = Monster::MonsterMaxNum(Butterflies);
	// Tries each season with each possible catch, up to the whole herd. With a herd of n and c
	// caught, n - c are left, and two days of growth have to bring it back to n.
	for (int season = 51; season <= 54; season++)
		for (int caught = 1; caught <= most; caught++) {
			PlayerData::GetWorldInfo()->SeasonID = season;
			Monster::AddRace(Butterflies);
			for (int one = 0; one < caught; one++) Monster::KillMonster(Butterflies, one % 2);
			for (int day = 0; day < 2; day++) {
				// The clock moves on before each growth step, so the two calls see two different
				// days.
				WorldTime() += 86400;
				Monster::MonsterGrow();
			}
			EXPECT_EQ(Monster::GetRaceNum(Butterflies), most) << caught << " caught in season " << season;
		}
}

} // namespace

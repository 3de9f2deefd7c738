/*
 * Reads the tables of the Lost Land as they are and checks that they fit together: what a box, a
 * skill or a task asks for must be obtainable. The fixture first gathers what each map gives, and
 * most checks then look a demand up in that collection or in another table. Two tests go further,
 * one by counting the kinds of events on the first map and one by playing whole runs to compare
 * hourglasses spent with hourglasses found. A failure usually points to a row, whose id is in the
 * trace or the message.
 */
#include "engine/base/Random.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/items/PropType.h"
#include "game/modes/handymen/HandyManModule.h"
#include "game/modes/lost_land/LostLandEvents.h"
#include "game/modes/lost_land/LostLandModule.h"
#include "game/modes/lost_land/camp/LostLandSkillModule.h"
#include "game/modes/lost_land/events/BoxTerms.h"
#include "game/modes/lost_land/events/WheelOfFortune.h"
#include "game/modes/lost_land/run/SpeedUp.h"
#include "game/units/Hero.h"
#include "game/units/Monster.h"
#include "game/units/MonsterInfo.h"
#include "tables/drop_def.h"
#include "tables/lostland_altar_def.h"
#include "tables/lostland_event_def.h"
#include "tables/lostland_grid_def.h"
#include "tables/lostland_mall.h"
#include "tables/lostland_map_def.h"
#include "tables/lostland_monster_def.h"
#include "tables/lostland_searching.h"
#include "tables/lostland_skill_def.h"
#include "tables/partner_def.h"
#include "tables/raffle_def.h"
#include "tests/game/ui/Playing.h"

#include <gmock/gmock.h>
#include <set>

namespace {

using Event = CSV::lostland_event_def;
using Box = CSV::lostland_grid_def;
using Boss = CSV::lostland_monster_def;
using Skill = CSV::lostland_skill_def;
using SearchingTask = CSV::lostland_searching;

/// What the maps offer, by their rows alone.
class LostLandRows : public PlayingTest {
protected:
	using Item = std::pair<int, int>;
	// The key under which the drops of the whole drop table are gathered, for demands that are not
	// bound to one map.
	static constexpr int Anywhere = 0;

	void SetUp() override {
		PlayingTest::SetUp();
		game.Begin("settled");
		for (const Box &box : Box::ms_table)
			for (int level = 0; level < box.event_levels_ids().size(); level++)
				if (auto *event = Event::Find(box.event_levels_ids()[level])) {
					// A level whose event has no row is skipped altogether, so its points do not
					// count as obtainable either.
					gifts[box.map_id()].insert({box.exp_types()[level], box.exp_ids()[level]});
					AddDrop(box.map_id(), event->drop_id());
				}
		for (const CSV::drop_def &drop : CSV::drop_def::ms_table) AddDrop(Anywhere, drop.id());
		for (const Boss &boss : Boss::ms_table) AddDrop(boss.monster_map(), boss.drop_id());
		// The rewards of tasks count as gifts of the task's map, so a skill may ask for something
		// that only a task hands out.
		for (const SearchingTask &task : SearchingTask::ms_table)
			for (int i = 0; i < task.reward_id().size(); i++)
				gifts[task.map()].insert({task.reward_type()[i], task.reward_id()[i]});
	}

	void AddDrop(int map, int drop) {
		for (auto &item : DropModule::DropIDToPropList(drop)) gifts[map].insert({item->Type, item->ID});
	}
	// Only the kind of item is compared, not the amount. Asking about a map without gifts adds an
	// empty set for it, which is why the method is not const.
	bool IsGiven(int map, int type, int id) { return gifts[map].contains({type, id}); }
	static bool IsAnyHelperGoodAt(int ability, int value) {
		return std::ranges::any_of(CSV::partner_def::ms_table, [&](const CSV::partner_def &row) {
			return row.type() == 0 && HandyManModule::GetHandyManTabAttrib(row.id(), ability) >= value;
		});
	}
	// Takes the getter of a column, so one function can count the rows of different tables by
	// their map.
	template<class Table> static int CountOn(int map, int (Table::*column)() const) {
		return int(std::ranges::count_if(Table::ms_table, [&](const Table &row) { return (row.*column)() == map; }));
	}

	/// Learns whatever shortens the rounds or makes a box better.
	static void LearnToHurry() {
		// The stocks come before the learning, because the loop below does not look at whether a
		// skill was really learned.
		for (auto [type, id] : {Item{PropType::Points, 1}, Item{PropType::Points, 2}, Item{PropType::Token, 16001}})
			BackpackModule::ResetPropNum(type, id, 9999);
		for (const Skill &skill : Skill::ms_table) LostLandSkillModule::Learn(skill.id());
	}
	/// Takes all that waits on the way.
	static void TakeAlong() {
		LostLandInfo &land = *PlayerData::Me->ThisLostLandInfo;
		// Each pass has to remove the first event, or the loop would not end. The copied pointer
		// keeps the event alive while it is taken out of the list.
		while (!land.EventList.empty()) {
			auto event = land.EventList[0];
			land.PurgingTimes = 1;
			if (event->Type == LostLandEvents::Wheel)
				for (WheelOfFortune wheel(event); wheel.FreeSpins() > 0;) wheel.SpinForFree();
			// This is not an else of the wheel above: a wheel whose free spins are used up still
			// goes on to DeleteEvent.
			if (event->Type == LostLandEvents::Boss)
				LostLandEvents::LostLandBossReward(0);
			else if (event->Type == LostLandEvents::Path)
				LostLandEvents::Pass(0);
			else
				LostLandModule::DeleteEvent(0);
		}
	}

	std::map<int, std::set<Item>> gifts; ///< by map, and all that can be found at all
};

} // namespace

TEST_F(LostLandRows, EveryBoxCanBeOpened) {
	for (const Box &box : Box::ms_table) {
		SCOPED_TRACE(box.id());
		EXPECT_EQ(box.limit_time(), -1);
		// Only the first term decides: a box is marked as locked exactly when that term is not 0.
		EXPECT_EQ(box.is_locked(), box.unlock_term_ids()[0] != 0);
		for (int term = 0; term < box.unlock_term_ids().size(); term++) {
			int para1 = Truncate(box.unlock_term_paras1()[term]), para2 = Truncate(box.unlock_term_paras2()[term]);
			switch (box.unlock_term_ids()[term]) {
			case 0: break;
			case BoxTerms::Monster: EXPECT_TRUE(Monster::CreateMonster(para1, 0, 1, false, false, 1)->MaxHp > 0); break;
			// The hero of the settled game needs only half of the demand, so 100 is accepted once
			// he has 50.
			case BoxTerms::Attribute: EXPECT_GE(2 * Hero::GetHeroAttrib(para1, true), para2); break;
			case BoxTerms::Items: EXPECT_TRUE(IsGiven(Anywhere, para1, para2)); break;
			case BoxTerms::Skill: {
				auto *skill = Skill::Find(para1);
				// A missing row has to stop the test here, since the next lines read from it. The
				// skill must also belong to the box's own map and open this very box.
				ASSERT_TRUE(skill && skill->map_id() == box.map_id());
				EXPECT_EQ(skill->effect_types()[0], LostLandSkillModule::OpenedBox);
				EXPECT_EQ(skill->effect_paras1()[0], float(box.id()));
				break;
			}
			// A box cannot wait for more bosses than the named map has rows for.
			case BoxTerms::Bosses: EXPECT_LE(para2, CountOn(para1, &Boss::monster_map)); break;
			case BoxTerms::Handyman: // a skill that opened it would leave him there for good
				EXPECT_TRUE(IsAnyHelperGoodAt(para1, para2));
				EXPECT_TRUE(std::ranges::none_of(Skill::ms_table, [&](const Skill &skill) {
					return skill.effect_types()[0] == LostLandSkillModule::OpenedBox &&
					       skill.effect_paras1()[0] == float(box.id());
				}));
				break;
			default: ADD_FAILURE() << "waits for something else";
			}
		}
	}
}

TEST_F(LostLandRows, EverySkillCanBeLearned) {
	for (const Skill &skill : Skill::ms_table) {
		SCOPED_TRACE(skill.id());
		for (int i = 0; i < skill.unlock_tools_ids().size(); i++)
			EXPECT_TRUE(IsGiven(skill.map_id(), skill.unlock_tools_types()[i], skill.unlock_tools_ids()[i]));
		int steps = 0;
		// Climbs from parent to parent until one has none. A circle would never end, so the climb
		// stops after 10 steps and fails below; a skill with two ancestors ends at 2.
		for (auto *parent = &skill; parent->parent_id() && steps < 10; steps++) {
			parent = Skill::Find(parent->parent_id());
			ASSERT_TRUE(parent && parent->map_id() == skill.map_id());
		}
		EXPECT_LT(steps, 10) << "in a circle";
	}
}

TEST_F(LostLandRows, EverySearchingTaskCanBeDone) {
	// Names for the condition numbers in term_ids; those without a value count on, so Learned is
	// 14 and OpenMap is 16. Boss hides the alias for the table here, which is why the table's full
	// name is used below.
	enum { Stops = 4, Gains, Supplies = 10, Boss = 13, Learned, AltarLevel, OpenMap };
	for (const SearchingTask &task : SearchingTask::ms_table) {
		SCOPED_TRACE(task.id());
		int para1 = task.term_paras1(), map = task.map();
		switch (task.term_ids()) {
		case Stops:
		case OpenMap: EXPECT_EQ(para1, map); break;
		case Gains: EXPECT_TRUE(IsGiven(map, PropType::Points, task.term_paras2())); break;
		case Supplies: {
			// Percentages are added up, not multiplied: two skills of 20 give 1.4, and a limit of
			// 1000 then reaches 1400.
			double most = 1;
			for (const Skill &skill : Skill::ms_table)
				if (skill.map_id() == map && skill.effect_types()[0] == LostLandSkillModule::MoreCapacity)
					most += skill.effect_paras1()[0] / 100;
			EXPECT_GE(CSV::lostland_map_def::Get(map)->materials_limit() * most, task.term_paras3());
			break;
		}
		case Boss: EXPECT_EQ(CSV::lostland_monster_def::Get(para1)->monster_map(), map); break;
		case Learned: EXPECT_EQ(Skill::Get(para1)->map_id(), map); break;
		case AltarLevel:
			EXPECT_TRUE(
			    std::ranges::any_of(CSV::lostland_altar_def::ms_table, [&](const CSV::lostland_altar_def &altar) {
				    return altar.map_id() == map && altar.level_max() >= task.term_paras3();
			    }));
			break;
		default: ADD_FAILURE() << "waits for something else";
		}
	}
}

TEST_F(LostLandRows, TheTablesHaveTheShapeThatTheRulesRelyOn) {
	constexpr int Levels = 5, Fields = 8, Certain = 10000, EveryMap = -1;
	for (const Box &box : Box::ms_table) EXPECT_EQ(box.event_levels_ids().size(), Levels) << box.id();
	for (const Event &event : Event::ms_table)
		for (auto &paras : {event.event_paras1(), event.event_paras2(), event.event_paras3(), event.event_paras4()})
			EXPECT_GE(paras.size(), 1) << event.id();
	for (const Event &event : Event::ms_table)
		if (event.event_type() == LostLandEvents::Boss)
			EXPECT_TRUE(std::ranges::any_of(CSV::drop_def::Get(event.drop_id())->max_rand_pos(),
			                                [](int upper) { return upper < Certain; }))
			    << event.id() << ": the altar's might has nothing to add to";
	for (const CSV::raffle_def &wheel : CSV::raffle_def::ms_table) {
		// The size has to be right before the last field is read, so a wrong one ends the test.
		ASSERT_EQ(wheel.drop_rand_pos().size(), Fields);
		EXPECT_EQ(wheel.drop_rand_pos()[Fields - 1], Certain);
	}
	std::map<int, int> last;
	for (const Boss &boss : Boss::ms_table) {
		// A reference into the map, so that writing it keeps the last id for the next boss of the
		// same map. It starts at 0, which means no boss yet. Ids must then follow in table order
		// without a gap.
		int &before = last[boss.monster_map()];
		if (before) EXPECT_EQ(boss.id(), before + 1);
		before = boss.id();
	}
	// At least one good has to fit every roll, every map and any number of purchases.
	EXPECT_TRUE(std::ranges::any_of(CSV::lostland_mall::ms_table, [](const CSV::lostland_mall &good) {
		return good.disp_rand_min() == 0 && good.disp_rand_max() == Certain && good.limit_map() == EveryMap &&
		       good.limit_times() == -1;
	}));
}

TEST_F(LostLandRows, EachKindOfEventStandsOnSeveralBoxesOfTheFirstMap) {
	std::map<int, int> boxes;
	// Only boxes that are open from the start count, and only by the event of their lowest level.
	// A kind that is not met reads as 0 below and fails.
	for (const Box &box : Box::ms_table)
		if (box.map_id() == 10000 && box.unlock_term_ids()[0] == 0)
			boxes[Event::Get(box.event_levels_ids()[0])->event_type()]++;
	for (int kind : {LostLandEvents::Wheel, LostLandEvents::Boss, LostLandEvents::Delivery}) EXPECT_GE(boxes[kind], 2);
}

TEST_F(LostLandRows, HourglassesFindFewerThanTheyTake) {
	constexpr int Hourglass = 703001, Plenty = 9999, Runs = 20;
	// A fixed seed keeps the finds the same each time, so the comparison below does not hang on
	// luck.
	Random::Seed(1);
	LearnToHurry();
	LostLandInfo &land = *PlayerData::Me->ThisLostLandInfo;
	for (const CSV::lostland_map_def &map : CSV::lostland_map_def::ms_table) {
		// Adds up the worth of everything that speeds up this map, since finds of another kind
		// save time as well: two items worth 5 count as 10.
		auto minutes = [&map] {
			int sum = 0;
			for (int i = 0; i < map.speedup_items_ids().size(); i++)
				sum += map.speedup_items_values()[i] *
				       BackpackModule::GetPropNum(map.speedup_items_types()[i], map.speedup_items_ids()[i]);
			return sum;
		};
		// Filled up anew for each map, and counted only afterwards, so that what earlier maps left
		// over stands on both sides of the comparison.
		BackpackModule::ResetPropNum(PropType::Material, Hourglass, Plenty);
		int before = minutes();
		for (int run = 0; run < Runs; run++) {
			land.ResourceValue = map.materials_limit();
			LostLandModule::InitLostLandInfo(map.id());
			while (SpeedUp::Use(0, 1)) TakeAlong();
		}
		EXPECT_LT(minutes(), before) << map.id();
	}
}

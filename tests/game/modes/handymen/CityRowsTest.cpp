/*
 * Runs the tables of the science city and the tar pits through the game's modules and fails where
 * a player could get stuck or gain oil without end. The tests take projects, layers and events
 * from the tables, put scientists and a suit into the city through the fixture, and hold what the
 * modules compute against bounds. Levels follows a project through its rows, and WearBestSuit sets
 * up the strongest state for questions about what is possible at all. The last test plays side
 * tasks one after another instead and watches their state.
 */
#include "game/modes/handymen/research/ResearchingFinishPanel.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/tasks/TaskbarModule.h"
#include "game/units/MonsterInfo.h"
#include "game/world/elements/MapElementModule.h"
#include "game/world/scenes/MapInfoModule.h"
#include "tables/armour_parts_def.h"
#include "tables/partner_def.h"
#include "tables/science_city_def.h"
#include "tables/science_city_project.h"
#include "tables/science_city_task.h"
#include "tables/tar_pits_event.h"
#include "tables/tar_pits_layer.h"
#include "tests/game/modes/handymen/City.h"

#include <set>

namespace {

/// What the city offers, by the game's own rows.
class CityRows : public CityTest {
protected:
	// Projects are marked as finished before the limits are asked for, so a limit that depends on
	// them is read at its height. Places count from 1, the list of boxes from 0.
	void WearBestSuit() {
		WearSuit(Deepwell);
		// The last row of a chain has no successor and stays out of the finished list.
		for (const auto &project : CSV::science_city_project::ms_table)
			if (project.next_id() > 0) city().FinishProjectList.push_back(project.id());
		for (int place = 1; place <= ArmorModule::Places; place++)
			armour().EquipBoxLvList[place - 1] = ArmorModule::GetPartStrengthMaxLimit(place);
	}
};
using Project = CSV::science_city_project;
using Event = CSV::tar_pits_event;

const CSV::science_city_def &Settings() { return *CSV::science_city_def::Get(1); }

/// The rows of a project, from its first on.
std::vector<const Project *> Levels(int first) {
	// Follows next_id until it is not positive or names no row. The cap of 100 ends the walk if
	// rows point back at each other; an unknown first id gives an empty list.
	std::vector<const Project *> levels;
	for (auto *row = Project::Get(first); row && levels.size() < 100;
	     row = row->next_id() > 0 ? Project::Get(row->next_id()) : nullptr)
		levels.push_back(row);
	return levels;
}

} // namespace

TEST_F(CityRows, EveryProjectCanBeFinished) {
	enum Awards { Item = 1, HigherLimit };
	enum Terms { Scientists = 1, ProjectDone = 4 };
	EXPECT_EQ(Settings().start_project().size(), 7);
	std::set<int> rows;
	// The rows of all projects are gathered before any is checked, because a term may name a row
	// of a project that comes later in the list.
	for (int first : Settings().start_project())
		for (auto *row : Levels(first)) rows.insert(row->id());
	for (int first : Settings().start_project()) {
		auto levels = Levels(first);
		for (size_t i = 0; i < levels.size(); i++) {
			const Project &row = *levels[i];
			SCOPED_TRACE(row.id());
			// Ids run on without gaps: from a first row 704001 the third level would be 704003.
			// The task test below relies on it when it raises a project by adding one to its ID.
			EXPECT_EQ(row.id(), first + int(i));
			EXPECT_EQ(row.level(), int(i) + 1);
			EXPECT_EQ(std::vector<int>(row.include_task()), std::vector<int>(levels[0]->include_task()))
			    << "what a later level leaves out is lost";
			// Exactly the last row carries -1. A next_id that names a missing row fails here too,
			// since Levels stops early and leaves a last row with another value.
			EXPECT_EQ(row.next_id() == -1, i + 1 == levels.size());
			for (int award : row.advance_award_type())
				EXPECT_TRUE(award == Item || (award == HigherLimit && row.next_id() > 0));
			for (int term = 0; term < row.advance_type().size(); term++) {
				int para1 = row.advance_para1()[term], para2 = row.advance_para2()[term];
				// The project asked for must be a row found above and lie in another block of a
				// hundred, as 704102 lies in block 7041. A project that waits for itself could
				// never be finished.
				if (row.advance_type()[term] == ProjectDone)
					EXPECT_TRUE(rows.contains(para1) && para1 / 100 != row.id() / 100);
				if (row.advance_type()[term] != Scientists) continue;
				// The best of those whom the player has by then, trained as far as it goes from the third on
				float best = 0;
				std::vector<float> abilities;
				for (const auto &scientist : CSV::partner_def::ms_table)
					if (scientist.type() > 0) {
						// Each scientist works alone in project 0, so the value read is his and
						// nobody else's.
						Staff(0, {scientist.id()});
						abilities.push_back(HandyManModule::GetScienceHandymanAttrib(0, para1));
					}
				std::ranges::sort(abilities, std::greater());
				// Level 1 counts the best scientist, level 2 the best two, and from level 3 on the
				// best three are added up. The table needs at least that many rows with a positive
				// type.
				for (size_t place = 0; place < std::min<size_t>(row.level(), 3); place++) best += abilities[place];
				if (row.level() >= 3)
					best *= 1 + Settings().train_increase() * float(Settings().scientist_train_times());
				EXPECT_GE(best, float(para2));
			}
		}
	}
	EXPECT_FALSE(ScienceCityModule::GetAdvanceIsFinish(Settings().special_project())); // or its mark never goes out
}

TEST_F(CityRows, TheFirstSuitTakesAQuarterOfAnHour) {
	std::set<int> places, scientists;
	float minutes = 0;
	for (int i = 0; i < Settings().start_project().size(); i++) {
		Staff(i, {Engineer});
		const Project &row = *Project::Get(Settings().start_project()[i]);
		for (int award = 0; award < row.advance_award_type().size(); award++) {
			int type = row.advance_award_para1()[award], id = row.advance_award_para2()[award];
			// Scientists are noted before the next line skips whatever is not a part of the suit.
			if (type == PropType::Handyman) scientists.insert(id);
			if (type != PropType::ArmourPart) continue;
			Give(type, id, 1);
			EXPECT_TRUE(ArmorModule::Equip(id));
			// Only projects that award a part add their time, one round of each task plus the
			// advance, summed as if they ran one after another.
			for (int task : row.include_task()) minutes += ScienceCityModule::GetResearchTime(row.id(), task, 1);
			minutes += ScienceCityModule::GetAdvanceTime(row.id());
		}
	}
	EXPECT_TRUE(ArmorModule::IsComplete());
	EXPECT_NE(ArmorModule::GetArmorSuitID(ArmorModule::Suit), 0);
	EXPECT_LE(minutes, 15);
	EXPECT_THAT(scientists, testing::Not(testing::IsEmpty())) << "the second level takes two";
	for (auto attribute : {ArmorModule::Drill, ArmorModule::Tank, ArmorModule::Hull})
		EXPECT_GT(ArmorModule::GetArmorAttrib(ArmorModule::Suit, attribute), 0);
}

TEST_F(CityRows, ATankReachesTheNextEventForAThirdOfTheHull) {
	WearSuit();
	ArmorMiningModule::ResetAttrib();
	ASSERT_EQ(ArmorMiningModule::StartDrilling(), "");
	// A tick of drill_time seconds burns one unit of oil, so a tank of 300 at 2 seconds would last
	// 10 minutes.
	EXPECT_NEAR(mining().MaxOil * Settings().drill_time() / 60, 10, 1);
	// An hour is about six times what the tank lasts, so a single update sees the run through to
	// its end.
	Later(3600);
	ArmorMiningModule::UpdateMiningState();
	EXPECT_TRUE(ArmorMiningModule::IsHaveEvent());
	EXPECT_NEAR(double(mining().Hp) / mining().MaxHp, 2 / 3.0, 0.06);
}

TEST_F(CityRows, NoCanOfOilFindsTheNextOne) {
	WearBestSuit();
	float ticks = float(ArmorModule::GetArmorAttrib(ArmorModule::Suit, ArmorModule::Tank)),
	      drill = float(ArmorModule::GetArmorAttrib(ArmorModule::Suit, ArmorModule::Drill));
	for (const auto &layer : CSV::tar_pits_layer::ms_table) {
		// One search is due for each layer_hp of drilling: 300 ticks at 60 drill against 600 give
		// 30 searches. At a factor of 1, a probability of 100 in 10000 and one can a time, that
		// makes 0.3 cans. From 1 on, a tank would pay for the next one.
		float searches = ticks * drill / float(layer.layer_hp()), cans = 0;
		for (int i = 0; i < layer.common_drop_type().size(); i++)
			if (layer.common_drop_type()[i] == PropType::Material && layer.common_drop_id()[i] == Oil)
				cans += searches * layer.explore_drop_para() * float(layer.drop_probability()[i]) / 10000 *
				        float(layer.drop_num()[i]);
		EXPECT_LT(cans, 1) << layer.id();
	}
}

TEST_F(CityRows, EveryLayerCanBeOpened) {
	int bottom = 0;
	for (const auto &layer : CSV::tar_pits_layer::ms_table) {
		SCOPED_TRACE(layer.id());
		// Layers must follow each other in table order from 0, without gap or overlap.
		EXPECT_EQ(layer.depth_min(), bottom);
		bottom = layer.depth_max();
		// A suit in the mining tests stands at 20 before it digs, so the layer around that depth
		// must be open from the start. The upper bound belongs to the next layer.
		if (layer.depth_min() <= 20 && 20 < layer.depth_max()) EXPECT_EQ(layer.unlock_event(), 0);
		if (!layer.unlock_event()) continue;
		const Event &event = *Event::Get(layer.unlock_event());
		// An event shows up only once the suit is deeper than the event's own depth, so it has to
		// lie strictly above the layer it unlocks.
		EXPECT_LT(event.event_depth(), layer.depth_min());
		if (event.event_type() == MiningEvents::Gathering) EXPECT_GT(event.collect_stock(), 0);
	}
	WearBestSuit();
	for (const Event &event : Event::ms_table) {
		SCOPED_TRACE(event.id());
		EXPECT_LT(event.event_depth(), bottom);
		EXPECT_FALSE(event.event_drop_type().empty());
		if (event.event_type() == MiningEvents::BreaksThrough)
			EXPECT_EQ(MiningEvents::BreakThroughChance(event.id()), 100) << "for the best suit";
		if (event.event_type() == MiningEvents::Fight) EXPECT_GT(MiningEvents::Opponent(event.id())->MaxHp, 0);
	}
}

TEST_F(CityRows, ItsTasksAreDoneByWhatTheyAskFor) {
	WearSuit();
	ArmorMiningModule::ResetAttrib();
	Give(PropType::Material, Oil, 2);
	PlayerData::Me->explorationSchedule->PassSceneNumDic["1010"] = 1;
	TaskbarModule::SideTipsTrigger();
	ASSERT_TRUE(GameInfoData::Me->SideTaskDic.Contains("704501"));
	// The one task object is kept and given a new id for each step below.
	MainTaskInfo &task = *GameInfoData::Me->SideTaskDic["704501"];
	const std::pair<int, std::function<void()>> steps[] = {
	    {704501, [] { MapElementModule::Complete(*MapInfoModule::AddMapWidgetNature(400012)); }},
	    {704502,
	     [] {
		     for (int project = 0; project < 3; project++) {
			     Staff(project, {Engineer});
			     auto &first = *city().ProjectsList[project];
			     EXPECT_EQ(ScienceCityModule::StartTask(first, ScienceCityModule::GetTaskID(first)), "");
			     Later(600);
			     ScienceCityModule::Collect();
		     }
	     }},
	    {704503,
	     [] {
		     for (int i = 0; i < 7; i++) city().ProjectsList[i]->ID++;
		     if (auto panel = Open<ResearchingFinishPanel>()) panel->Init(704001, 1);
	     }},
	    {704504,
	     [] {
		     ArmorMiningModule::StartDrilling();
		     Later(500);
		     ArmorMiningModule::UpdateMiningState();
	     }},
	    {704505,
	     [] {
		     // Emptying the tank first makes room for a whole can each time; the two cans were
		     // given at the start.
		     for (int can = 0; can < 2; can++) {
			     mining().Oil = 0;
			     ArmorMiningModule::FillTank();
		     }
	     }},
	};
	// Each step starts its task afresh and lets the game run for a moment, which must not finish
	// it: what earlier steps left behind does not count. After the action the task must be done at
	// once, without another pass.
	for (auto &[id, take] : steps) {
		SCOPED_TRACE(id);
		task.TaskID = id;
		task.TaskState = MainTaskInfo::Runs;
		task.FinishNum = 0;
		game.Pass(0.2);
		EXPECT_EQ(task.TaskState, MainTaskInfo::Runs);
		take();
		EXPECT_EQ(task.TaskState, MainTaskInfo::Done);
	}
}

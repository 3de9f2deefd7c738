/*
 * Provides a stage that writes down what a fight shows, and a fixture that lets whole fights run
 * without a screen. SetUp lays its own rows over the tables, makes a new game and puts two herds
 * into it. A test then changes rows, gear, pets or skills and calls FightBeast or Fight, which
 * prepares an EventFight, runs it to its end and hands it back. What came of it is read from the
 * fight, from the stage in shown, and from the hero, bag and herds of the shared player data.
 * Changes have to be made before the fight that should feel them.
 */
#pragma once

#include "engine/scene/Scene.h"
#include "game/app/Words.h"
#include "game/fight/encounters/fight/EventFight.h"
#include "game/fight/encounters/rules/EventUnit.h"
#include "game/items/Backpack.h"
#include "game/items/BackpackModule.h"
#include "game/items/DropModule.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/save/FileSaveData.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/units/Monster.h"
#include "game/units/MonsterInfo.h"
#include "game/units/PetData.h"
#include "game/units/RaceInfo.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/clock/TimeSchedule.h"
#include "game/world/entry/EnterGameModule.h"
#include "tables/box_drop.h"
#include "tables/drop_def.h"
#include "tables/equipment_def.h"
#include "tables/game_para.h"
#include "tables/instance_event_def.h"
#include "tables/monster_attribute.h"
#include "tables/monster_def.h"
#include "tables/pet_def.h"
#include "tables/role_def.h"
#include "tables/skill_passivity_def.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/ui/Playing.h"

#include <gmock/gmock.h>
#include <list>

/// Writes down what an event would show.
struct Minutes : EventStage {
	// A floating text is kept behind the number of its unit, so one over the beast begins with
	// "3:".
	std::vector<std::string> lines, floats;
	std::string
	    actions; ///< "1>3 1<": unit 1 runs at 3, and back. "3!1" strikes from its place, "3~" dodges, "3»" chases
	std::vector<PropInfo> spoils;

	// Ends without waiting for a frame, which Finish relies on. A return, a dodge and a chase are
	// noted without their target, a blow from the spot and other moves with it. Each entry ends in
	// a blank, so a full comparison needs the blank at the end too.
	Task Act(int unit, FightState action, int target) override {
		using enum FightState;
		actions += AsText(unit) +
		           (action == GoToStartPostion ? "<"
		            : action == Miss           ? "~"
		            : action == ChaseAtt       ? "»"
		                                       : (action == Att ? "!" : ">") + AsText(target)) +
		           " ";
		co_return;
	}
	void Tell(const std::string &line) override { lines.push_back(line); }
	void Float(int unit, const std::string &text) override { floats.push_back(AsText(unit) + ":" + text); }
	// Adds to what was shown before, so spoils shown in several parts are all kept.
	void ShowSpoils(const Spoils &shown) override {
		spoils.insert(spoils.end(), shown.items.begin(), shown.items.end());
	}
};

/// A hero with an empty bag whose fights can be worked out by hand: he has 1000 health, never misses and never dodges,
/// and strikes for 50 and up to 2 by chance. The beast has 200 health, strikes for 30 and is slower; so is the pet,
/// which has 100 and strikes for 20. Beast and tree are herds of five, and each brings three timber. Nothing else is
/// found.
class Arena : public PlayingTest {
protected:
	// One number serves several tables: 9000 is the beast, its attributes, its event and the drop
	// of three timber that both events pay. 9001 is the tree, but as a drop it is the seven timber
	// of the beast's animal_attack_drop_id.
	static constexpr int Beast = 9000, Tree = 9001, Dog = 9002, Timber = 10002, Axe = 5011, AxeSlot = 4;

	// The tables are changed before the hero and the game are made, so that both start from these
	// rows. The bag is emptied only after the game is made and a frame has passed.
	void SetUp() override {
		PlayingTest::SetUp();
		// With each chance at 0, a blow varies only by its 0 to 2 extra. Speed 10 against the
		// beast's 5 lets him strike first: he needs four blows of 50 for its 200 health, and it
		// lands three in between, which cost him 90 to 96.
		Change(CSV::role_def::ms_table, R"([{"id": 1, "hp": 1000, "harm": 50, "harm_defend": 0, "fire_defend": 0,
			"attack_speed": 10, "accuracy": 100, "shield": 0, "crit_rand": 0, "double_hit_rand": 0, "strike_back_rand": 0,
			"block_rand": 0, "defeat_rand": 0, "toughness_rand": 0, "crit_power": 200, "double_hit_power": 50,
			"strike_back_power": 100, "log_level": 15}])");
		Change(CSV::monster_attribute::ms_table, R"([{"id": 9001, "hp": 70}, {"id": 9000, "hp": 200, "harm": 30,
			"attack_speed": 5, "accuracy": 100, "crit_power": 200, "double_hit_power": 50, "strike_back_power": 100}])");
		// With attack_player_rand at 10000 the beast goes for the hero even if a pet is there.
		Change(CSV::monster_def::ms_table,
		       R"([{"id": 9001, "monster_name": "tree", "monster_attribute": 9001, "res_id": 202,
			"scale": 1}, {"id": 9000, "monster_name": "beast", "monster_attribute": 9000, "res_id": 101, "size": 2,
			"event_hp_bar_y": 80, "attack_player_rand": 10000, "animal_attack_drop_id": 9001}])");
		Change(CSV::pet_def::ms_table, R"([{"id": 9002, "pet_name": "dog", "res_id": 10030, "hp": 100, "harm": 20,
			"attack_speed": 3, "accuracy": 100, "food_load": 200, "food_reduce_each": 1, "food_reduce_die": 20,
			"feed_item": 10080, "grow_value": 1, "star_level": 1, "size": 2, "event_hp_bar_y": 60}])");
		Change(CSV::instance_event_def::ms_table, R"([
			{"id": 9000, "event_happen_type": 2, "event_type": 1, "event_target": 9000, "drop_id": 9000},
			{"id": 9001, "event_happen_type": 2, "event_type": 2, "event_target": 9001, "drop_id": 9000}])");
		Change(CSV::drop_def::ms_table,
		       Format("[{0}, {1}, {2}]", Drop(9000, Timber, 3), Drop(9001, Timber, 7), Drop(400001, Timber, 1, 0)));
		Change(CSV::game_para::ms_table, R"([{"id": 114, "para": 0}])");
		// The table is left with no rows at all, while Change leaves the rows that it does not
		// name.
		rows.push_back(std::make_shared<OnlyRows>(CSV::box_drop::ms_table, "[]"));

		FileSaveData::Me->FileList[0] = "new";
		PlayerData::Clear();
		Hero::CreateHero(0, 1, "Ann");
		EnterGameModule::CreateGame();
		Explored().GuideID = 50;
		for (const char *panel : {"GuidePanel", "SceneMapPanel"}) LoadPanel::ClosePanel(panel);
		game.Pass(1 / 60.0);
		PlayerData::GetbackpackInfo()->PropList.clear();
		for (int herd : {Beast, Tree})
			PlayerData::Me->RaceDic[AsText(herd)] = std::make_shared<RaceInfo>(RaceInfo{herd, 5, "0", {{8, 5}}});
	}
	// The last change is taken off first, so rows that were changed twice are undone in the
	// reverse order.
	void TearDown() override {
		while (!rows.empty()) rows.pop_back();
	}

	// Columns that are not named keep their values, so a test can change the beast's health and
	// still count on its 30 harm. The change lasts until TearDown.
	void Change(CSV::CSVTable &table, const std::string &json) {
		rows.push_back(std::make_shared<ChangedRows>(table, json));
	}
	void ChangeHero(const std::string &columns) { Change(CSV::role_def::ms_table, "[{\"id\": 1, " + columns + "}]"); }
	void ChangeBeast(const std::string &columns) {
		Change(CSV::monster_attribute::ms_table, "[{\"id\": 9000, " + columns + "}]");
	}
	void LetBeastGoForPet() { Change(CSV::monster_def::ms_table, R"([{"id": 9000, "attack_player_rand": 0}])"); }
	// A fight that is still undecided after this many rounds is lost, though the hero lives.
	void LimitRounds(int rounds) {
		Change(CSV::game_para::ms_table, "[{\"id\": 16, \"para\": " + AsText(rounds) + "}]");
	}
	// Least and greatest count are the same, so the amount is certain. A chance of 10000 always
	// pays, and 0 never does.
	static std::string Drop(int id, int item, int count, int chance = 10000) {
		return "{" +
		       Format(R"("id": {0}, "item_type": [1], "item_id": [{1}], "min_item_num": [{2}], "max_item_num": [{2}],
			"min_rand_pos": [0], "max_rand_pos": [{3}])",
		              id, item, count, chance) +
		       "}";
	}
	/// A skill with that effect that always acts. Gives its id.
	int Skill(int effect, const std::string &numbers = "0", const std::string &more = "") {
		// The id comes from the number of changes so far. As each skill adds a change itself, no
		// two skills of a test share an id.
		int id = 9000 + int(rows.size());
		Change(
		    CSV::skill_passivity_def::ms_table,
		    "[{" +
		        Format(
		            R"("id": {0}, "name": "skill{1}", "effect_id": {1}, "effect_para": [{2}], "trigger_type_rand": 10000{3})",
		            id, effect, numbers, more.empty() ? "" : ", " + more) +
		        "}]");
		return id;
	}

	static HeroInfo &TheHero() { return *PlayerData::GetHero(); }
	static ExplorationSchedule &Explored() { return *PlayerData::Me->explorationSchedule; }
	static int Owned(int material = Timber) { return BackpackModule::GetPropNum(PropType::Material, material); }
	// Gives a reference, so a test can also set the size of the herd. Ask only for Beast or Tree,
	// the herds that SetUp enters.
	static int &Left(int herd) { return PlayerData::Me->RaceDic[AsText(herd)]->RaceModelList[0].Num; }
	// The third argument of CreateMonster is the level, here 1.
	static std::shared_ptr<MonsterInfo> One(int id = Beast, bool isBoss = false) {
		return Monster::CreateMonster(id, 0, 1, isBoss, false, 1);
	}
	// The pet comes with 200 food, the whole food_load of its row, so what a fight takes can be
	// read off directly.
	static std::shared_ptr<Pet> TakePet(int species = Dog) {
		auto pet = PetData::CreatPet(species);
		pet->FoodValue = 200;
		pet->ProjectionDataDic["1"] = "0_0";
		return PlayerData::GetPetHouse().emplace_back(pet);
	}
	static PropInfo Piece(int id, int durability) {
		return {.ID = id, .Type = PropType::Equipment, .Num = 1, .Durable = durability};
	}
	static void Wear(int id, int durability) { PropModule::PutOn(Piece(id, durability)); }
	static void Pack(int id, int durability) {
		PlayerData::GetbackpackInfo()->PropList.push_back(std::make_shared<PropInfo>(Piece(id, durability)));
	}

	/// Runs what needs no screen; it must be over at once.
	static void Finish(Task task) {
		// A task that still waits for something after Run fails the test here.
		EXPECT_TRUE(Scene::Root()->AddChild("Runner")->Add<Component>()->Run(std::move(task)).Done());
	}
	/// A whole fight without a screen.
	EventFight &Fight(const FightRequest &request) {
		// The notes are cleared for each fight, so shown tells only of the last one. A series of
		// several times is one fight in this sense.
		shown = {};
		EventFight &fight = fights.emplace_back(shown);
		// Throws instead of returning, since there is no fight to hand back. Tests of a refusal
		// call Prepare themselves.
		if (!fight.Prepare(request)) throw std::runtime_error("the fight was refused");
		Finish(fight.Run());
		return fight;
	}
	// The given skills replace those the beast was made with, so without an argument it has none.
	EventFight &FightBeast(std::vector<int> itsSkills = {}, int times = 1) {
		auto beast = One();
		beast->SkillList = itsSkills;
		return Fight({.eventID = Beast, .monster = beast, .times = times});
	}

	Minutes shown;

private:
	std::vector<std::shared_ptr<ChangedRows>> rows;
	// A list, because tests hold on to a fight while later ones are added, and its elements do not
	// move.
	std::list<EventFight> fights;
};

/// So much, and what chance adds to so many blows.
inline auto About(double value, int blows = 1) {
	// With a negative count chance takes away: About(916, -3) accepts 910 to 916, the health left
	// after three blows of 28 to 30.
	return testing::AllOf(testing::Ge(std::min(value, value + 2 * blows)),
	                      testing::Le(std::max(value, value + 2 * blows)));
}

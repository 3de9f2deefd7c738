#pragma once

#include "game/home/invasion/rules/HomeObstacles.h"
#include "game/home/invasion/units/monsters/MonsterAI.h"
#include "game/items/Backpack.h"
#include "game/items/BackpackModule.h"
#include "game/units/Monster.h"
#include "tables/animal_attack_device.h"
#include "tables/animal_attack_level_cheat.h"
#include "tables/animal_attack_monster_else.h"
#include "tables/animal_attack_monster_talent.h"
#include "tables/building_def.h"
#include "tables/game_para.h"
#include "tables/monster_attribute.h"
#include "tables/monster_def.h"
#include "tables/pet_def.h"
#include "tests/game/home/invasion/OnGuard.h"

/// The first map with rows of its own, so that the rules are tested with round numbers whatever the balance is. It has
/// no barriers. Everybody attacks once a second, never misses, and does his attack's worth and 0 to 2 more.
class ProvingGround : public OnGuard {
protected:
	/// 1000 life each. The beast walks two cells a second and hits for 50 from 1.5 cells; the dummy stands still.
	enum Monsters { Beast = 59001, Dummy };
	/// 1000 life each. The tower hits for 100 within 6 cells, spikes and keg within 1.5.
	enum Buildings { Gate = 9001, Wall, Tower, Spikes, Trap, Keg };
	/// 800 life; hits for 100 within 2 cells, and has a patrol range of 3.
	static constexpr int Dog = 10030;
	/// 1000 life each, at the cells below. Monsters come from cell 30, 15 and go for them in this order.
	enum Houses { Storehouse = 903, Garden, Library };
	static constexpr Cell StorehouseCell{10, 15}, GardenCell{10, 5}, BirthCell{30, 15};
	/// One of them is found for each kill.
	static constexpr int Tusk = 15501;

	void SetUp() override;
	void TearDown() override;

	/// Changes or adds rows until the test is over.
	template<class Table> void Rows(std::string_view json) {
		rows.push_back(std::make_unique<ChangedRows>(Table::ms_table, json));
	}
	/// The same for some columns of one row, written without the braces.
	template<class Table> void Set(int id, const std::string &columns) {
		Rows<Table>("[{\"id\": " + AsText(id) + ", " + columns + "}]");
	}
	void Level(const std::string &columns) { Set<CSV::animal_attack_level>(FirstLevel, columns); }
	/// Gives both kinds of monsters one talent with these columns.
	void Talent(const std::string &columns);
	/// Gives the level one assist, on buildings or on pets.
	void Assist(bool isOnBuildings, int type, int effect, int factor = 0);

	/// Starts a run that lasts, and into which no monster comes unless it is spawned.
	void Begin();
	static Invader Spawn(int id, Cell cell);
	static MonsterAI &UnitOf(const Invader &monster) { return static_cast<MonsterAI &>(*MonsterBody::Of(monster)); }
	static HomeBuildInfo &House(int id) { return *InvasionRecords::Invasion().HomeBuildDic[AsText(id)]; }
	/// Walls on all cells that are so far from the middle, along a row or a column.
	static void Ring(Cell middle, int radius);
	/// The figures that rise from a unit now.
	static std::vector<std::string> Hints(const void *record);

	/// The loss of so many blows of that strength.
	static auto Blows(int count, int strength) {
		return testing::AllOf(testing::Ge(count * strength), testing::Le(count * (strength + 2)));
	}
	template<class Record> static int Lost(const Record &unit) { return int(unit.MaxHp - unit.Hp); }
	template<class Record> static int Lost(const std::shared_ptr<Record> &unit) { return Lost(*unit); }
	template<class Record> static bool UntilHurt(const Record &unit, double seconds = 30) {
		return Until([&, before = Lost(unit)] { return Lost(unit) > before; }, seconds);
	}

private:
	void SetUpUnits();
	void SetUpMap();

	std::vector<std::unique_ptr<ChangedRows>> rows;
};

/*
 * Builds a small world of round numbers in which single rules of the invasion can be measured.
 * SetUp lays made-up rows over the tables for units, map and level and then enters the map; Talent
 * and Assist add one special rule on top, Begin starts a run, and Spawn and Ring put monsters and
 * walls where a test wants them. Hints reads back the damage numbers shown on a unit. The changed
 * rows are kept in `rows` until TearDown takes them out again.
 */
#include "tests/game/home/invasion/ProvingGround.h"

using namespace CSV;
using namespace InvasionRecords;

void ProvingGround::SetUp() {
	game.Begin("on-guard");
	// The rows must be changed before the trip home and back, which enters the map anew with them.
	// The trip is made by hand because Battlefield::Choose travels only when the map differs.
	SetUpUnits();
	SetUpMap();
	Travel(MapIds::Home);
	HomeInvasionModule::Choose(FirstMap, FirstLevel);
	Travel(MapIds::InvadedHome);
	Invasion().SkillDic.Clear(); // what every skill adds at level 0
}

// Takes the changes back last one first, because several may lie on the same row and each has to
// uncover the one before it.
void ProvingGround::TearDown() {
	while (!rows.empty()) rows.pop_back();
}

void ProvingGround::SetUpUnits() {
	Rows<game_para>(R"([{"id": 4, "para": 0.5}, {"id": 5, "para": 10}, {"id": 6, "para": 1}, {"id": 44, "para": 10},
		{"id": 45, "para": 5}])");
	// Ends in a comma, so further columns must follow it.
	const std::string fighter = R"("attack_speed": 20, "accuracy": 100, "crit_power": 150, "home_attack_para": 1, )";

	Set<monster_attribute>(Beast, fighter + R"("hp": 1000, "harm": 50, "move_speed": 80, "home_attack_vision": 1.5)");
	for (int id : {Beast, Dummy}) {
		Set<monster_def>(id, R"("res_id": 101, "monster_attribute": 59001, "home_attack_type": 2)");
		Set<animal_attack_monster_else>(
		    id, R"("monster_attack_seq": [4, 2, 3], "monster_move_speed_para": 1, "body_type": 2)");
	}
	// Laid over the row from the loop, so it has to come after it; in these tables the Dummy
	// differs from the Beast in this column alone.
	Set<animal_attack_monster_else>(Dummy, R"("monster_move_speed_para": 100000)");

	// The ids from Gate to Keg must be consecutive, as the type is counted from them: Gate gets 1,
	// the next id 2. The rows below then change single columns and rely on the rest being set
	// here.
	for (int id = Gate; id <= Keg; id++)
		Set<building_def>(id, fighter + R"("res_id": 21, "hp": 1000, "operation_scope_x": 1, "operation_scope_y": 1,
			"sell_value": 100, "repair_to_gold": 50, "destroy_to_gold": 101, "building_name": "Hurdle", "building_type": )" +
		                          AsText(id - Gate + 1));
	Rows<building_def>(R"([{"id": 9001, "operation_scope_x": 2},
		{"id": 9003, "harm": 100, "home_attack_type": 2, "home_attack_vision": 6, "fly_effect_id": 1},
		{"id": 9004, "harm": 100, "home_attack_type": 3, "home_attack_vision": 1.5},
		{"id": 9005, "home_attack_type": 2, "home_attack_vision": 1.5},
		{"id": 9006, "harm": 100, "home_attack_type": 3, "home_attack_vision": 1.5, "effect_ids": [4], "effect_paras1": [0.1]}])");

	Set<pet_def>(Dog, fighter + R"("hp": 800, "harm": 100, "harm_defend": 0, "fire_defend": 0, "thunder_defend": 0,
		"poison_defend": 0, "acid_defend": 0, "shield": 0, "crit_rand": 0, "move_speed": 80, "home_move_speed_para": 1,
		"home_attack_vision": 2, "home_attack_type": 2, "home_patrol_range": 3, "pet_ai_type": 0, "pet_type": 1,
		"sell_value": 100, "operation_scope_x": 1, "operation_scope_y": 1)");
}

void ProvingGround::SetUpMap() {
	Rows<animal_attack_device>(
	    R"([{"id": 901, "res_id": 1, "device_type": 1}, {"id": 902, "res_id": 1, "device_type": 1}])");
	for (auto [id, type] : {std::pair{Storehouse, 4}, {Garden, 2}, {Library, 3}})
		Set<animal_attack_device>(id, R"("name": "House", "res_id": 3, "hp": 1000, "device_lost_para": 1,
			"device_position_cover_x": 1, "device_position_cover_y": 1, "device_type": )" +
		                                  AsText(type));
	// Ids and positions are matched by index, so 901 stands at 30, 15 and 903 at 10, 15. The three
	// lists must stay equally long.
	Set<animal_attack_map>(FirstMap,
	                       R"("device_id": [901, 902, 903, 904, 905], "device_position_x": [30, 30, 10, 10, 10],
		"device_position_y": [15, 25, 15, 5, 25], "home_barrier_x": [], "home_barrier_y": [], "special_items_id": [15501],
		"special_items_produce_per": [1], "initial_pet_num": 5)");
	Level(R"("monster_seq": [59001], "monster_seq_num": [4], "monster_refresh_rate": 1, "monster_appear": [1],
		"monster_appear_type": 1, "level_move_speed_para": 1, "monster_attack_defeat_time": 12, "level_factor": [1, 1],
		"animal_attack_para": [1, 1, 1, 1], "attack_points_para": 100, "level_cheat": [])");
}

// The first Set is a default that `columns` may override. Call this before Spawn, which gives a
// monster its talents as it is created.
void ProvingGround::Talent(const std::string &columns) {
	Set<animal_attack_monster_talent>(901, R"("max_cd_times": -1)");
	Set<animal_attack_monster_talent>(901, columns);
	for (int id : {Beast, Dummy}) Set<animal_attack_monster_else>(id, R"("talent_id": [901])");
}

void ProvingGround::Assist(bool isOnBuildings, int type, int effect, int factor) {
	Set<animal_attack_level_cheat>(901,
	                               Format(R"("target": {0}, "target_para": {1}, "effect": {2}, "effect_para": {3})",
	                                      isOnBuildings ? 1 : 2, type, effect, factor));
	Level(R"("level_cheat": [901])");
	// The map is already open by now, so it has to take up the changed level.
	HomePanel::Me->ResetMapLv();
}

void ProvingGround::Begin() {
	Level(R"("monster_seq_num": [1], "monster_appear": [])");
	// On failure this leaves only Begin, and the calling test goes on.
	ASSERT_TRUE(StartRun());
}

// Talents and position are set before the panel makes the monster's item, which is given the
// record's index in the list, here the last one.
Invader ProvingGround::Spawn(int id, Cell cell) {
	Invader monster = Invaders().emplace_back(Monster::CreateMonster(id, 0, 1, false, false, 1));
	Monster::AddTalent(*monster);
	monster->x = cell.x;
	monster->y = cell.y;
	HomePanel::Me->InitMonsterItem(monster, int(Invaders().size()) - 1);
	return monster;
}

// Walls only the outline of a square, 8 cells for radius 1 and 16 for radius 2; radius 0 is the
// middle cell itself. One Redraw at the end shows them all.
void ProvingGround::Ring(Cell middle, int radius) {
	for (int x = -radius; x <= radius; x++)
		for (int y = -radius; y <= radius; y++)
			if (std::max(std::abs(x), std::abs(y)) == radius)
				DefendBuildModule::Add(DefendBuildModule::Create(Wall, middle.x + x, middle.y + y));
	HomePanel::Me->Redraw();
}

// `record` must belong to a unit that is already on the map, since its node is used without a
// check. Texts come in the order of the children.
std::vector<std::string> ProvingGround::Hints(const void *record) {
	std::vector<std::string> hints;
	for (const NodeRef &child : InvasionUnit::Of(record)->node->Children())
		if (child->name == "DamageHint") hints.push_back(child->Get<Text>()->text);
	return hints;
}

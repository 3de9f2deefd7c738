#pragma once

/// The attributes that hero, pets and monsters share, by number: 1 hit points, 2 vigour, 3 food, 4 to 8 attacks and
/// 9 to 13 the defences against them, 14 attack speed, 15 accuracy, … 36 places in the pet house, 37 a pet's reach in
/// formation fights. role_attribute_def names and bounds them all; its rows 100 and 101 stand for all attacks and all
/// defences together.
namespace Attributes {

inline constexpr int Hp = 1, Vigour = 2, Food = 3, FirstAttack = 4, LastAttack = 8, FirstDefence = 9, LastDefence = 13,
                     AttackSpeed = 14, MoveSpeed = 29, RainResistance = 30, TemperatureResistance = 31,
                     InnerInjury = 32, OuterInjury = 33, HomeAttack = 34, HomeVision = 35, PetHouse = 36,
                     GroupVision = 37, AllAttacks = 100, AllDefences = 101;

constexpr bool IsAttack(int id) { return id >= FirstAttack && id <= LastAttack; }
constexpr bool IsDefence(int id) { return id >= FirstDefence && id <= LastDefence; }

/// The value held within the attribute's bounds. An attribute without a row has none.
float Bounded(int id, float value);

/// The attribute 1 to 35 of a row of role_def, pet_def, monster_attribute or monster_riddle_def; 0 for others.
template<class Row> float Column(const Row &row, int id) {
	switch (id) {
	case 1:
		return float(row.hp());
	case 2:
		return float(row.vigor());
	case 3:
		return float(row.food());
	case 4:
		return float(row.harm());
	case 5:
		return float(row.fire());
	case 6:
		return float(row.thunder());
	case 7:
		return float(row.poison());
	case 8:
		return float(row.acid());
	case 9:
		return float(row.harm_defend());
	case 10:
		return float(row.fire_defend());
	case 11:
		return float(row.thunder_defend());
	case 12:
		return float(row.poison_defend());
	case 13:
		return float(row.acid_defend());
	case 14:
		return float(row.attack_speed());
	case 15:
		return float(row.accuracy());
	case 16:
		return float(row.shield());
	case 17:
		return float(row.double_hit_rand());
	case 18:
		return float(row.double_hit_power());
	case 19:
		return float(row.block_rand());
	case 20:
		return float(row.strike_back_rand());
	case 21:
		return float(row.strike_back_power());
	case 22:
		return float(row.defeat_rand());
	case 23:
		return float(row.crit_rand());
	case 24:
		return float(row.crit_power());
	case 25:
		return float(row.toughness_rand());
	case 26:
		return float(row.log_level());
	case 27:
		return float(row.dig_level());
	case 28:
		return float(row.collect_level());
	case 29:
		return float(row.move_speed());
	case 30:
		return float(row.rain_resis());
	case 31:
		return float(row.temp_resis());
	case 32:
		return float(row.inner_injury());
	case 33:
		return float(row.outer_injury());
	case 34:
		return float(row.home_attack_para());
	case 35:
		return float(row.home_attack_vision());
	default:
		return 0;
	}
}

} // namespace Attributes

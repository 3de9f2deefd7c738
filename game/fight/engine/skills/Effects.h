#pragma once

/// What skills do: the ids of group_skill_effect_def that rules know. docs/formation.md gives their parameters.
namespace Effects {
enum : int {
	Raise = 10100, ///< an attribute, or lays a shield
	Anger = 10101,
	DragonPride = 10102,
	AttributeSwitch = 10103,
	Heal = 10200,
	HealByHp = 10201,
	Revive = 10300,
	Guard = 10400,     ///< its carrier takes a share of what allies are dealt
	Sheltered = 10401, ///< allies take a share of what its owner is dealt
	Soften = 10500,
	Reduce = 10501,
	Resist = 10502,
	DamageCap = 10503,
	FarSight = 10600,
	LifeSteal = 10700,
	Pierce = 10800, ///< a part of the attack becomes true damage
	TrueDamage = 10801,
	DefenceToDamage = 10802,
	Reach = 10900,
	Mark = 10901,
	Pursuit = 10902,
	Hide = 11000,
	Reflect = 11100,
	Brink = 11200,
	Strikes = 11300,
	WildCard = 11301,
	Fission = 11302,
	ChanceBlow = 11310,

	Lower = 20100,
	Hurt = 20200,
	HurtByHp = 20201,
	Disarm = 20300,
	Silence = 20301,
	Stun = 20302,
	ConfuseAttack = 20400,
	ConfuseSkills = 20401,
	Expose = 20500,
	Taunt = 20501,
	Blind = 20600,
	Overreach = 20700,
	Unused = 20701, ///< never cast
	WeakenTaken = 20800,
	WeakenGiven = 20801,
	Freeze = 20900,
	Sink = 21000,
	Collapse = 21001,
	Assimilate = 21100,
	AssimilateIfWeaker = 21101,
	SevereWound = 21200,

	Cleanse = 30100, ///< harmful buffs of a side
	Dispel = 30200,  ///< beneficial ones
	RemoveListed = 30300,
	Halo = 40000,
	DetonatingHalo = 40001,
};

/// The `type` of an effect or a buff.
inline constexpr int Beneficial = 1, Harmful = 2;

constexpr bool IsHalo(int effect) { return effect == Halo || effect == DetonatingHalo; }
constexpr bool IsPurification(int effect) { return effect == Cleanse || effect == Dispel; }
constexpr bool IsHeal(int effect) { return effect == Heal || effect == HealByHp; }
constexpr bool IsHurt(int effect) { return effect == Hurt || effect == HurtByHp; }
/// These two last a round longer, to cost a turn also when their target has had its own already.
constexpr int GraceRounds(int effect) { return effect == Sink || effect == Collapse ? 1 : 0; }
/// Its parameters are ids of skills.
constexpr bool ListsSkills(int effect) { return IsHalo(effect) || effect == WildCard; }
} // namespace Effects

/// The attributes that fights read beyond those of game/units/Attributes.h, and what skills name in place of one.
namespace Attributes {
inline constexpr int Accuracy = 15, Dodge = 16, CritChance = 23, CritPower = 24, Toughness = 25;
inline constexpr int AsShield = 103, HpLeft = 104, EveryAttribute = 105;
} // namespace Attributes

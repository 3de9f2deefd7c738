/*
 * Plays an endless sparring match with three pictures. In each round the monster dashes at the
 * pet, the hero appears beside the monster and returns, and the pet dashes at the monster. The
 * blows of hero and pet lower the health in MInfo, and the next round may begin with the monster's
 * fall and return. Shown must set up nodes, pet and monster before it starts the loop, which uses
 * them all.
 */
#include "game/fight/encounters/views/HangUpFightAnimatoin.h"

#include "game/app/Words.h"
#include "game/fight/encounters/rules/FightRule.h"
#include "game/fight/encounters/views/UnitMoves.h"
#include "game/units/Monster.h"
#include "game/units/MonsterInfo.h"
#include "game/units/PetData.h"

COMPONENT_NAME(HangUpFightAnimatoin)

namespace {

constexpr int DamageFigure = 2; // a text
constexpr float HeroHome = -281, PetHome = -127, MonsterHome = 237, AtThePet = 12, AtTheMonster = 120;
constexpr float Pause = 1, LiesDead = 2, FadeSpeed = 10;

} // namespace

void HangUpFightAnimatoin::Shown() {
	HeroTrans = At("FightUnit/Hero");
	PetTrans = At("FightUnit/Pet");
	MonsterTrans = At("FightUnit/Monster");
	petID = PetData::GetFightPet()->ID;
	if (petID == 0) petID = Sparring;
	MInfo = Monster::CreateMonster(Sparring, 0, 1, false, false, 1);
	Run(Loop());
}

Task HangUpFightAnimatoin::Loop() {
	while (true) {
		// Health is looked at only here, so a round runs to its end whatever the blows have done.
		if (MInfo->Hp < 0)
			co_await FallAndReturn();
		else
			co_await Seconds(Pause);
		co_await Dash(MonsterTrans, AtThePet, MonsterHome);
		co_await Seconds(Pause);
		co_await Leap();
		co_await Seconds(Pause);
		co_await Dash(PetTrans, AtTheMonster, PetHome);
	}
}

// The way back leads to a fixed homeX, not to where the attacker set out, so no error adds up over
// the rounds. The height stays as it was.
Task HangUpFightAnimatoin::Dash(NodeRef attacker, float x, float homeX) {
	float y = attacker->LocalPos().y;
	co_await UnitMoves::Glide(attacker, {x, y}, UnitMoves::RunSpeed);
	co_await Strike(attacker);
	co_await UnitMoves::Glide(attacker, {homeX, y}, UnitMoves::RunSpeed);
}

/// The hero does not run: he is gone here and appears there.
Task HangUpFightAnimatoin::Leap() {
	// Two passes: at 120 he appears and strikes, at -281 he is home and does not.
	for (float x : {AtTheMonster, HeroHome}) {
		co_await UnitMoves::Fade(HeroTrans, 0, FadeSpeed);
		HeroTrans->SetLocalPos({x, HeroTrans->LocalPos().y});
		co_await UnitMoves::Fade(HeroTrans, 1, FadeSpeed);
		if (x == AtTheMonster) co_await Strike(HeroTrans);
	}
}

Task HangUpFightAnimatoin::Strike(NodeRef attacker) {
	bool isMonster = attacker == MonsterTrans;
	co_await UnitMoves::ThereAndBack(attacker, {isMonster ? 15.0f : -15.0f, 15}, UnitMoves::LungeSpeed);
	float damage = isMonster               ? FightRule::MonsterVsPetDamge(*MInfo, petID)
	               : attacker == HeroTrans ? FightRule::HeroVsMonsterDamge(*MInfo)
	                                       : FightRule::PetVsMonsterDamge(*MInfo, petID);
	// Health and text use the same truncated damage, so the figure shown is the one handed on. The
	// monster's blow only floats a figure over the pet.
	if (!isMonster) Monster::ChangeMonsterHp(*MInfo, -Truncate(damage));
	UnitMoves::FloatText(isMonster ? PetTrans : MonsterTrans, Format(Word(DamageFigure), Truncate(damage)), {0, 60});
}

Task HangUpFightAnimatoin::FallAndReturn() {
	co_await UnitMoves::Blink(MonsterTrans, 3, FadeSpeed);
	MonsterTrans->Show(false);
	co_await Seconds(LiesDead);
	// Health is refilled while the picture is hidden, before the next round looks at it.
	MInfo->Hp = MInfo->MaxHp;
	MonsterTrans->Show(true);
}

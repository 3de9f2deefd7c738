/*
 * Lets burning, silence and shields wear on a unit's life and shows the result. Embody has to run
 * first: it keeps pointers into the record, and all other methods read and change life and effects
 * through them. UpdateSBuffState burns first and ends what has run out afterwards.
 */
#include "game/home/invasion/units/Defender.h"

#include "engine/base/Random.h"
#include "engine/base/Texts.h"
#include "game/app/text/TimeFormat.h"
#include "game/home/invasion/units/AIModule.h"

#include <algorithm>

void Defender::Embody(const void *record, int &Hp, int &MaxHp, SustainedBuff &effects) {
	InvasionUnit::Embody(record);
	life = &Hp;
	fullLife = &MaxHp;
	buff = &effects;
	shieldFill = Find<Image>("Hp/Shield");
	shieldSign = At("Buff/Shield");
	fireSign = At("Buff/Burn");
	silenceSign = At("Buff/Silence");
	ShowLife();
}

void Defender::BurnEffect() {
	if (!buff->IsBurning || *life <= 0 || Now() - buff->BurnUpateTime <= 1) return;
	buff->BurnUpateTime = Now();
	// A base of 20, a roll of 4 and an attribute of 9 cost 15 life. An attribute of 30 would give
	// -6, so 1 is the least.
	int damage =
	    std::max(Truncate(float(buff->BurningBaseDamage + Random::Range(1, 6)) - Attribute(buff->BurningAttribID)), 1);
	*life = std::max(*life - damage, 0);
	DamageText(AIModule::Because(AsText(damage), AIModule::Burning));
}

void Defender::UpdateSBuffState() {
	BurnEffect();
	auto isOver = [](double &since, int seconds) { return TimeFormat::Since(since) > seconds; };
	if (buff->IsSilence && buff->SilencingTime > 0 && isOver(buff->SilenceST, buff->SilencingTime))
		buff->IsSilence = false;
	if (buff->IsBurning && buff->BurningTime > 0 && isOver(buff->BurnST, buff->BurningTime)) buff->IsBurning = false;
	if (buff->ShieldHp > 0 && isOver(buff->ShieldGetTime, buff->ShieldContinueTime)) buff->ShieldHp = 0;
	silenceSign->Show(buff->IsSilence && *life > 0);
	fireSign->Show(buff->IsBurning && *life > 0);
}

void Defender::ShowLife() {
	bool isShielded = buff->IsHaveShield && buff->ShieldHp > 0 && *life > 0;
	// With 50 of 100 life and a full shield of 25, the whole is 125: the life bar fills to 0.4,
	// the shield bar to 0.6.
	float whole = float(std::max(*fullLife + (isShielded ? buff->ShieldMaxHp : 0), 1));
	lifeFill->fill.amount = float(*life) / whole;
	shieldFill->fill.amount = isShielded ? float(*life + buff->ShieldHp) / whole : 0;
	shieldSign->Show(isShielded);
}

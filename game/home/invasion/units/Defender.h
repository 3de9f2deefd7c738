#pragma once

#include "engine/ui/Image.h"
#include "game/home/invasion/units/InvasionUnit.h"
#include "game/units/SustainedBuff.h"

/// What pets and defence buildings have alike in a run: they burn, are silenced, get shields, and show all that.
class Defender : public InvasionUnit {
protected:
	void Embody(const void *record, int &Hp, int &MaxHp, SustainedBuff &effects);
	virtual float Attribute(int id) const = 0;

	/// Burns, and lets fire, silence and shield run out. They last real seconds.
	void UpdateSBuffState();
	void ShowLife();

private:
	void BurnEffect();

	int *life = nullptr, *fullLife = nullptr;
	SustainedBuff *buff = nullptr;
	Ref<Image> shieldFill;
	NodeRef shieldSign, fireSign, silenceSign;
};

#include "game/pets/growth/PetGrowth.h"

#include "engine/base/Texts.h"
#include "game/app/text/DescFormat.h"
#include "game/ui/GameHintPanel.h"
#include "game/units/Pet.h"
#include "tables/pet_awake_def.h"
#include "tables/pet_def.h"
#include "tables/pet_strengthen2_def.h"

#include <algorithm>
#include <cmath>

/// Levels grow in three bands, each with a curve of its own: below 50, below 120, and above.
static const CSV::pet_strengthen2_def *Band(int number) { return CSV::pet_strengthen2_def::Get(number); }
static int BandOf(int lv) { return lv < 50 ? 1 : lv < 120 ? 2 : 3; }

static float Curve(int band, int lv) {
	auto *row = Band(band);
	auto x = float(lv);
	return row ? row->exp_para3() + row->exp_para2() * x + row->exp_para1() * x * x : 0;
}

/// Steps of a band that give so much experience.
static int Steps(int band, float exp) {
	auto *row = Band(band);
	return row && row->exp() > 0 ? Truncate(std::ceil(exp / float(row->exp()))) : 0;
}

int PetGrowth::StrengthenNeedExp(const Pet &pet) { return StrengthenNeedExp(pet.StarStrengthenLV); }
int PetGrowth::StrengthenNeedExp(int lv) { return Truncate(Curve(BandOf(lv), lv)); }

void PetGrowth::AddStrengthenExp(Pet &pet, int Exp, bool isTips) {
	if (Exp < 0) return;
	pet.StarStrengthenExp += Exp;
	// A level that costs nothing would never end.
	for (int need; (need = StrengthenNeedExp(pet)) > 0 && pet.StarStrengthenExp >= need;) {
		pet.StarStrengthenExp -= need;
		pet.StarStrengthenLV++;
		if (isTips) GameHintPanel::InitSuspension(DescFormat::GetWorldStockDesc(1433));
	}
}

int PetGrowth::GetPetLvUpperLimit(const Pet &pet, int awakenLv) {
	if (pet.BreakthroughTimes == 1) return MaxLv;
	auto *band = Band(pet.StarStrengthenLV < 50 ? 1 : 2);
	int limit = band ? band->strengthen_lv_max() : 0;
	for (int step = 0; step < std::min(awakenLv, 5); step++)
		if (auto *row = CSV::pet_awake_def::Find(step))
			for (int i = 0; i < row->awake_effect_type().size(); i++)
				if (row->awake_effect_type()[i] == 1) limit += row->awake_effect_para()[i];
	return limit;
}

int PetGrowth::GetZeroLvStrengthenToTargetLvNeedTimes(int lv) {
	if (lv < 1) return 0;
	int x = lv - 1;
	if (lv <= 50) return Steps(1, Curve(1, x));
	// The curves stand for all the experience up to a level here.
	float first = Curve(1, 49), second = Curve(2, x);
	return Steps(1, first) + Steps(2, second - first) + Steps(3, Curve(3, x) - second);
}

/// Steps for the levels of a band up to a level, one by one.
static int StepsOfBand(int band, int from, int to, int lv) {
	float exp = 0;
	for (int x = from; x < std::min(lv, to); x++) exp += Curve(band, x);
	return Steps(band, exp);
}
int PetGrowth::GetPet_50_StrengthenTimes(int lv) { return StepsOfBand(1, 1, 50, lv); }
int PetGrowth::GetPet_120_StrengthenTimes(int lv) { return StepsOfBand(2, 50, 120, lv); }
int PetGrowth::GetPet_180_StrengthenTimes(int lv) { return StepsOfBand(3, 120, MaxLv, lv); }

int PetGrowth::GetZeroStrengthenToTargetLvNeedExp(int lv) { return lv < 1 ? 0 : StrengthenNeedExp(lv - 1); }

void PetGrowth::AddGrowVaule(Pet &pet, int petID) {
	auto *source = CSV::pet_def::Get(petID), *kind = CSV::pet_def::Get(pet.ID);
	if (!source || !kind || source->grow_value() <= 0) return;
	float growth = source->grow_value() + ToFloat(pet.StarGrowVauleString);
	pet.StarGrowVauleString = AsText(std::min(growth, kind->grow_limit()));
}

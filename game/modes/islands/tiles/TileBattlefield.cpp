/*
 * Shows the fight and plays the attacks. InitFightFront sets up bar, companions and monsters from
 * data that must already be loaded; Att then lets the companions strike in turn, and NextCamp
 * brings on new monsters when a camp falls. Health, camp index and past rounds live in
 * ElimimateFightData, which the blows change and from which the bar is redrawn.
 */
#include "game/modes/islands/tiles/TileBattlefield.h"

#include "engine/ui/Image.h"
#include "game/app/media/LoadSprite.h"
#include "game/modes/islands/ElimimateFightData.h"
#include "game/modes/islands/IslandEliminateData.h"
#include "game/modes/islands/IslandsPlunder.h"
#include "game/modes/islands/tiles/ElimimateMonsterController.h"
#include "game/modes/islands/tiles/ElimimatePetController.h"
#include "game/ui/tweens/Glide.h"
#include "tables/island_triple_pet_def.h"

#include <algorithm>

namespace IslandsPlunder {

COMPONENT_NAME(TileBattlefield)

constexpr int Places = ElimimateFightData::Places;

void TileBattlefield::InitFightFront() {
	InitHp();
	InitPet();
	InitMonster();
}

// The bar

/// The place of a share on the bar.
static Vec2 OnBar(float share, float above) {
	// The bar is centred on 0: a share of 0 lies at -217, one half at 0 and 1 at 217.
	constexpr float Width = 434;
	return {(share - 0.5f) * Width, above};
}

void TileBattlefield::InitHp() {
	// At least 1, so that the division below holds when there is no health at all.
	float total = float(std::max(ElimimateFightData::Instance->MonsterMaxHp(), 1)), sum = 0;
	for (int camp = 0; camp < ElimimateFightData::Camps; camp++) {
		// The sum runs on, so a cut marks the end of its camp: 100 out of 400 lies at 0.25, and a
		// following camp of 300 ends at 1.
		sum += float(ElimimateFightData::Instance->MonsterCampMaxHp(camp));
		At("Hp/Cuts")->At(AsText(camp))->SetLocalPos(OnBar(sum / total, 0));
	}
	ShowHp(0, 0);
}

/// Beside the player's progress stands that of the holder after as many rounds.
void TileBattlefield::UpdateHp() {
	auto &holder = ElimimateFightData::Instance->elimimateIslanderData;
	// Rounds stored so far, which is the index of the one being played. The holder's entries are
	// shares of health left, so 0.4 draws his bar at 0.6; past his last entry it is full.
	size_t round = ElimimateFightData::Instance->elimimateRoundDatas.size();
	float others = round < holder.elimimateRoundDatas.size() ? 1 - holder.elimimateRoundDatas[round] : 1;
	ShowHp(1 - ElimimateFightData::Instance->MonsterResidueHpPara(), holder.IsHaveIslander ? others : 0);
}

void TileBattlefield::ShowHp(float own, float others) {
	constexpr float Marks = -26;
	Find<Image>("Hp/Fills/Own")->fill.amount = own;
	Find<Image>("Hp/Fills/Holder")->fill.amount = others;
	At("Hp/Fills/Own")->SetOrder(own > others ? 0 : 1); // the shorter one lies over the other
	At("Hp/Sword")->SetLocalPos(OnBar(own, Marks));
	At("Hp/Shield")->SetLocalPos(OnBar(others, Marks));
	At("Hp/Shield")->Show(ElimimateFightData::Instance->elimimateIslanderData.IsHaveIslander);
}

// Those who fight

void TileBattlefield::InitPet() {
	for (int place = 0; place < Places; place++) {
		auto *pet = IslandEliminateData::Instance->LineUpPet(place);
		NodeRef picture = At("Field/Pets")->At(AsText(place));
		picture->Show(pet != nullptr);
		Display(place)->Show(pet != nullptr);
		if (!pet) continue;
		float size = pet->pet_body_multiple();
		// A negative width mirrors the picture.
		picture->scale = {pet->flip_horizontal() == 1 ? -size : size, size, 1};
		picture->Find<Image>("")->sprite = LoadSprite::GetUnitPicture(pet->res_id());
		Display(place)->Find<Image>("Icon")->sprite = LoadSprite::GetUnitIcon(pet->res_id());
		Display(place)->Find<Image>("Attrib")->sprite = LoadSprite::GetDamageTypeIcon(pet->pet_attribute());
	}
	// 1 is the strength before any set is cleared.
	UpdatePetDamagePara([](int) { return 1.0f; });
}

void TileBattlefield::UpdatePetDamagePara(const Strength &strength) {
	for (int pet = 0; pet < Places; pet++) Display(pet)->Find<Text>("Num")->text = "×" + AsText(strength(pet));
}

// Also used by NextCamp, after AddCampIndexNum has moved on.
void TileBattlefield::InitMonster() {
	for (int place = 0; place < Places; place++)
		Find<ElimimateMonsterController>("Field/Monsters/" + AsText(place))
		    ->Init(ElimimateFightData::Instance->GetMonsterData(place));
}

// Fighting

Task TileBattlefield::Att(Strength strength) {
	constexpr Vec2 BeforeFirst{-30, 13}, BeforeSecond{-8, -87}, BeforeLast{-15, -50};
	for (int place = 0; place < Places; place++) {
		auto *pet = IslandEliminateData::Instance->LineUpPet(place);
		// Chosen anew at each turn, since earlier blows may have felled a monster or the whole
		// camp.
		int target = ElimimateFightData::Instance->GetAttTarget(place);
		auto *monster = ElimimateFightData::Instance->GetMonsterData(target);
		if (!pet || !monster) continue;
		float restraint = ElimimateFightData::RestraintRelationship(pet->pet_attribute(), monster->AttribType);
		// Fractions are dropped: restraint 1, strength 2.5 and damage 101 make 252.
		int damage = Truncate(restraint * (strength(place) * float(pet->pet_damage())));
		auto hit = [this, target, damage, restraint] {
			// Health goes down first, because the line below reads it to tell whether the monster
			// has died; less than 1 counts as dead.
			ElimimateFightData::Instance->DeleteMonsterHp(target, damage);
			Find<ElimimateMonsterController>("Field/Monsters/" + AsText(target))
			    ->BeInjured(damage, restraint, ElimimateFightData::Instance->MonsterHps[size_t(target)] < 1);
		};
		// Where the attacker stops: one spot for targets 0 and 1, one for 2 and 3, one for the
		// last.
		Vec2 before = target < 2 ? BeforeFirst : target < 4 ? BeforeSecond : BeforeLast;
		co_await Find<ElimimatePetController>("Field/Pets/" + AsText(place))->StartAtt(before, hit);
		if (!ElimimateFightData::Instance->CampIsDead()) continue;
		// False means that there was no further camp. The bar is brought up to date in either
		// case.
		bool isOver = !ElimimateFightData::Instance->AddCampIndexNum();
		UpdateHp();
		if (isOver) co_return;
		// Not waited for; the answer may arrive while the next camp is coming on.
		UpdateIslandInfo();
		co_await NextCamp();
	}
}

Task TileBattlefield::NextCamp() {
	constexpr Vec2 WayOn{-1284, 0}; // until the picture looks the same again
	// The fallen camp is hidden before the ground moves, and the new one is filled in when it
	// stands still.
	for (int place = 0; place < Places; place++) At("Field/Monsters")->At(AsText(place))->Show(false);
	co_await Glide(At("Field/Background"), {}, WayOn, 2);
	// Jumping back can't be seen, as the picture repeats after that distance, and the next glide
	// can start from the origin again.
	At("Field/Background")->SetLocalPos({});
	InitMonster();
}

/// Another player may have taken the island meanwhile.
void TileBattlefield::UpdateIslandInfo() {
	auto answered = [self = Ref(this), camp = ElimimateFightData::Instance->CampIndex](const Json &answer) {
		// An answer that arrives after yet another camp has fallen is dropped.
		if (!self || NetServices::CodeOf(answer) != NetServices::Codes::Done ||
		    ElimimateFightData::Instance->CampIndex != camp)
			return;
		IslandsPlunder::Instance->Take(*ElimimateFightData::Instance->island, answer);
		// The holder's rounds may have changed, so they are read again before the bar is drawn.
		ElimimateFightData::Instance->InitElimimateIslanderData(ElimimateFightData::Instance->island);
		self->UpdateHp();
	};
	IslandsPlunder::Instance->GetIslandInfo(ElimimateFightData::Instance->island->id, 0, 0, 1, answered, false);
}

} // namespace IslandsPlunder

/*
 * Runs a pet or its phantom. Frame first checks that the pet is still placed; then Act takes one
 * step of the state machine in Walker, glides the node, lets effects wear and works the timed
 * gifts, and UpdateHp shows life and notices a fall. LockOnTarget, Move, FindTarget and Att hand
 * over to each other through unitActive. Cell and life are kept in the shared record, and the node
 * only follows it. Only patrollers have routes searched; the others keep their place and look out
 * from there.
 */
#include "game/home/invasion/units/PetAI.h"

#include "engine/base/Random.h"
#include "engine/base/Texts.h"
#include "game/app/Util.h"
#include "game/app/text/TimeFormat.h"
#include "game/fight/encounters/rules/Exchange.h"
#include "game/fight/encounters/rules/FightRule.h"
#include "game/home/MapLatticeData.h"
#include "game/home/invasion/HomePanel.h"
#include "game/home/invasion/map/UnitItems.h"
#include "game/home/invasion/rules/HomeObstacles.h"
#include "game/home/invasion/rules/InvasionRecords.h"
#include "game/home/invasion/units/InvasionActionAnimation.h"
#include "game/home/invasion/units/monsters/DeBuffInfo.h"
#include "game/home/invasion/units/monsters/MonsterBody.h"
#include "game/units/Attributes.h"
#include "game/units/PetData.h"
#include "game/units/SustainedBuff.h"
#include "game/world/WorldRecords.h"
#include "tables/pet_def.h"

#include <cmath>

using namespace InvasionRecords;
using enum UnitActive;
using WorldRecords::Has;

static constexpr float GiftDelay = 3; ///< seconds until a blast or a phantom comes

void PetAI::Init(std::shared_ptr<Pet> pet, const CSV::pet_def &row) {
	ThisPet = std::move(pet);
	pet_Def = &row;
	gift = row.pet_ai_type();
	Embody(ThisPet.get(), ThisPet->Hp, ThisPet->MaxHp, ThisPet->sustainedBuff);
	AttSpeed = AIModule::AttackInterval(Attribute(Attributes::AttackSpeed));
	// Turns a speed into seconds for a cell: with cells of 100, a speed of 50 and a factor of 1 it
	// takes 2. Without a speed the default of 1 stays.
	if (float speed = Attribute(Attributes::MoveSpeed); speed > 0)
		MoveSpeed = MapLatticeData::LatticeUnit_X / speed * row.home_move_speed_para();
	LockOnTarget();
}

float PetAI::Attribute(int id) const { return FightRule::PetData_GetBaseAttrib(ThisPet, id); }

bool PetAI::IsIdle() const {
	const auto &idle = HomePanel::Me->Assists().pets.idle;
	// A 0 in the list idles pets of every type.
	return StandsStill() || !IsRunning() || HomePanel::Me->IsOpenRoundModule || Has(idle, 0) ||
	       Has(idle, pet_Def->pet_type());
}

void PetAI::Frame() {
	// Phantoms are kept in a list of their own, so this check would remove them at once.
	if (!ThisPet->IsPhantoms && !Util::ArrayContain(Invasion().PlacePetList, ThisPet)) return Leave();
	if (!IsPaused() && HomePanel::Me->IsOpenRoundModule) ThisPet->Phantoms = -1;
	if (!IsIdle()) Act();
	UpdateHp();
}

/// It was called back, or has left the player. For the monsters that were after it, that is as if it had fallen.
void PetAI::Leave() {
	ThisPet->Hp = 0;
	Fall();
	node->Remove();
}

void PetAI::Act() {
	// Silence stops choosing, walking and attacking, while gliding, burning and the gifts below go
	// on.
	if (ThisPet->Hp > 0 && !ThisPet->sustainedBuff.IsSilence) UpdateUnitActive(攻击目标查找, Now());
	Glide(Place(), MoveSpeed);
	UpdateSBuffState();
	if (gift == BlowsUp) SkillEffect();
	// Does not ask whether the pet lives: a phantom that was under way when its pet fell still
	// comes. The blast is different, because Fall disarms it.
	if (gift == MakesPhantoms) PhantomsEffect();
	if (gift == Shields && ThisPet->Hp > 0) ShilenchEffect();
}

Cells PetAI::Obstacles() const { return HomeObstacles::Me->GetFindWayObstacles(); }

void PetAI::UpdateHp() {
	ShowLife();
	// Goes on only when the pet has fallen or come back to life since the last frame, so Fall runs
	// once for each fall.
	if (IsDead == (ThisPet->Hp <= 0)) return;
	IsDead = !IsDead;
	if (ThisPet->IsPhantoms) return node->Remove();
	UnitItems::ShowPet(*node, *ThisPet);
	if (IsDead) Fall();
}

void PetAI::Fall() {
	ThisPet->SkillTriggerTime = 0;
	HomeObstacles::Me->ChangePetObstacles(*ThisPet);
	if (auto phantom = Phantom(); phantom && !phantomTarget) phantom->Hp = 0;
}

// Walking

void PetAI::LockOnTarget() {
	if (gift != Patrols) {
		// Without a route, FindTarget keeps leading back here, so this decides whether the pet
		// rests in between.
		unitActive = hasFought ? 攻击目标查找 : 无;
		return;
	}
	target = nullptr;
	Destination = PatrolGoal();
	unitActive = 寻路;
}

float PetAI::PatrolReach() const {
	int range = PetData::GetPetPatrolRange(*ThisPet);
	return range < 0 ? INFINITY : float(range);
}

Cell PetAI::PatrolGoal() const {
	// Prey is looked for around the pet, but Move measures each step from the post, so a pet gives
	// up a chase that leads too far from there.
	if (auto prey = AIModule::Nearest(Place(), AIModule::MonstersWithin(Place(), PatrolReach(), false)))
		return Lattice::CellOf(*prey);
	// Without prey it returns to its post before it wanders to another random cell.
	if (Place() != Post()) return Post();
	int range = PetData::GetPetPatrolRange(*ThisPet);
	if (range < 0) return {Random::Range(0, Lattice::Columns() - 1), Random::Range(0, Lattice::Rows() - 1)};
	return MapLatticeData::RectifiesPosition(Post() +
	                                         Cell{Random::Range(1 - range, range), Random::Range(1 - range, range)});
}

void PetAI::Move() {
	constexpr int MoveRange = 5; // steps before it thinks again
	if (MoveSpeed <= 0) return;
	// Cells 0 to 5 of a route are walked at most; then a new goal is chosen, since the prey may
	// have moved.
	if (route.IsWalked() || route.index > MoveRange) {
		unitActive = 锁定目标;
		return;
	}
	if (Now() - MoveST <= MoveSpeed) return;
	unitActive = 攻击目标查找;
	Cell next = route.Next();
	// Its goal can be a wall. It gets down from there again: a route begins where it stands.
	bool isFree = next == Destination || next == Place() || !HomeObstacles::Me->StopsPet(next);
	// FindTarget takes an emptied route for a walked one, and so has a new goal chosen.
	if (!isFree || Lattice::Distance(next, Post()) >= PatrolReach()) return route.Clear();
	// Has to come before the record changes, because Place() reads the old cell from it.
	HomeObstacles::Me->ChangePetObstacles(*ThisPet, Place(), next);
	ThisPet->x = next.x;
	ThisPet->y = next.y;
	route.index++;
	MoveST = Now();
}

// Fighting

void PetAI::FindTarget() {
	if (Now() - AttST <= AttSpeed) return;
	unitActive = route.IsWalked() ? 锁定目标 : 移动;
	// A pet with an unused gift attacks nobody until a monster comes into its patrol range. That
	// moment also arms the gift, and SkillEffect counts from it.
	if (gift != None && !ThisPet->IsSkillUse && ThisPet->SkillTriggerTime == 0) {
		if (!AIModule::PetFindMonsterInPatrolRange(*ThisPet)) {
			target = nullptr;
			return;
		}
		ThisPet->SkillTriggerTime = Now();
	}
	float reach = Attribute(Attributes::HomeVision);
	auto isInReach = [&] { return Lattice::Distance(Place(), Lattice::CellOf(*target)) <= reach; };
	// A patroller keeps a living target that is out of reach, and is sent to choose a new route
	// below. The others drop it for the nearest one in reach.
	if (!target || target->Hp < 1 || (gift != Patrols && !isInReach()))
		target = AIModule::Nearest(Place(), AIModule::MonstersWithin(Place(), reach, false));
	if (!target) return;
	hasFought = true;
	unitActive = isInReach() ? 攻击 : 锁定目标;
	route.Clear();
}

void PetAI::Att() {
	if (pet_Def->home_attack_type() == AIModule::OneTarget) AttDamge(target);
	if (pet_Def->home_attack_type() == AIModule::AllInRange)
		for (const auto &monster : AIModule::MonstersWithin(Place(), Attribute(Attributes::HomeVision), false))
			AttDamge(monster);
	AttST = Now();
	unitActive = 攻击目标查找;
}

void PetAI::AttDamge(const Invader &monster) {
	if (gift == MakesPhantoms) PhantomsTrigger(monster);
	// An attack on several monsters comes here for each of them, but a lunge under way just goes
	// on, so one is seen.
	Find<InvasionActionAnimation>("Image")->Lunge();
	Blow blow = AIModule::PetAtt(ThisPet, monster);
	if (gift == Poisons) Poison(monster);
	if (auto body = MonsterBody::Of(monster)) body->Suffer(blow);
}

// Gifts

void PetAI::Poison(const Invader &monster) const {
	constexpr int Chance = 2000;
	constexpr float Duration = 5, Strength = 0.3f;
	auto body = MonsterBody::Of(monster);
	if (Random::Range(1, 10000) >= Chance || !body) return;
	DeBuffInfo poison{.effectID = DeBuffInfo::Poisoned, .ContinueTime = Duration};
	// Each kind of attack gets its own share: 40 with a home attack of 0.5 gives 6.
	for (int id = Attributes::FirstAttack; id <= Attributes::LastAttack; id++)
		poison.effectBaseDamage[id] = Attribute(id) * Attribute(Attributes::HomeAttack) * Strength;
	body->AddDeBuff(poison);
}

std::shared_ptr<Pet> PetAI::Phantom() const {
	const auto &phantoms = Invasion().PhantomsPetList;
	return ThisPet->Phantoms >= 0 && ThisPet->Phantoms < int(phantoms.size()) ? phantoms[size_t(ThisPet->Phantoms)]
	                                                                          : nullptr;
}

void PetAI::PhantomsTrigger(const Invader &monster) {
	// One phantom at a time: none is ordered while another is on its way or alive, and phantoms
	// make none themselves.
	if (ThisPet->IsPhantoms || phantomTarget || (Phantom() && Phantom()->Hp > 0)) return;
	phantomTarget = monster;
	AITriggerTime = Now();
}

void PetAI::PhantomsEffect() {
	if (!phantomTarget || Now() - AITriggerTime <= GiftDelay) return;
	auto &phantoms = Invasion().PhantomsPetList;
	// Later phantoms of this pet reuse its place in the list, so the indices that other pets hold
	// stay valid.
	if (!Phantom()) {
		ThisPet->Phantoms = int(phantoms.size());
		phantoms.push_back(std::make_shared<Pet>());
	}
	auto phantom = Phantom();
	phantom->ID = ThisPet->ID;
	phantom->MapID = ThisPet->MapID;
	phantom->IsPhantoms = true;
	phantom->Hp = phantom->MaxHp = ThisPet->MaxHp / 2;
	// Read only now, so the phantom appears where the monster is after the delay, not where it was
	// attacked.
	phantom->x = phantomTarget->x;
	phantom->y = phantomTarget->y;
	phantomTarget = nullptr;
	// Needed for a reused record too, because UpdateHp removed the node of the fallen phantom.
	HomePanel::Me->InitPetItem(phantom, Format("{0}_PhantomsPet", ThisPet->Phantoms));
}

void PetAI::SkillEffect() {
	bool isArmed = ThisPet->SkillTriggerTime > 0 && !ThisPet->IsSkillUse;
	// Armed at 10, it has 1.8 seconds left at 11.2 and shows 2; at 13 it goes off.
	float left = ThisPet->SkillTriggerTime + GiftDelay - Now();
	SetText("SkillTime", isArmed && left > 0 ? AsText(int(std::ceil(left))) : "");
	if (!isArmed || left > 0) return;
	SelfDestruct();
	// Keeps FindTarget from arming it again.
	ThisPet->IsSkillUse = true;
}

void PetAI::SelfDestruct() {
	constexpr float Force = 10, OwnLoss = 0.9f;
	float attack = 0;
	for (int id = Attributes::FirstAttack; id <= Attributes::LastAttack; id++) attack += Attribute(id);
	for (const auto &monster : AIModule::MonstersWithin(Place(), PatrolReach(), true)) {
		auto body = MonsterBody::Of(monster);
		if (!body) continue;
		// The bigger the pet is beside the monster, the harder the blast: 300 against 100 weighs
		// 0.75. With attacks of 20 in all and a home attack of 0.5 that makes 75.
		float weight = float(ThisPet->MaxHp) / float(monster->MaxHp + ThisPet->MaxHp);
		int taken = body->MonsterDamage(Truncate(weight * attack * Force * Attribute(Attributes::HomeAttack)));
		body->DamageText(AIModule::Because(AsText(taken), AIModule::SelfDestruction), 爆炸伤害);
	}
	// Rounded down, so the blast alone does not kill the pet: of 15 life it loses 13.
	int loss = Truncate(float(ThisPet->Hp) * OwnLoss);
	ThisPet->Hp -= loss;
	DamageText(AsText(loss));
}

/// Each is shielded once in a run.
void PetAI::ShilenchEffect() const {
	constexpr float Further = 5;
	constexpr int Duration = 3;
	for (const Victim &ally : AIModule::Defenders()) {
		// There are effects for each of these, since Defenders lists no home buildings.
		SustainedBuff &effects = *ally.Effects();
		if (effects.IsHaveShield || (ally.pet ? LifeShare(*ally.pet) : LifeShare(*ally.defence)) >= 0.5f) continue;
		if ((ally.pet && ally.pet->IsPhantoms) ||
		    Lattice::Distance(Place(), ally.Place()) >= Attribute(Attributes::HomeVision) + Further)
			continue;
		// Stays set when the shield has run out, which is what keeps a second one away.
		effects.IsHaveShield = true;
		effects.ShieldHp = effects.ShieldMaxHp = ThisPet->MaxHp / 4;
		effects.ShieldGetTime = TimeFormat::GetNowSecondsTime();
		effects.ShieldContinueTime = Duration;
	}
}

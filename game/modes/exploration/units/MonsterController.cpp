/*
 * Runs a creature on the exploration map by countdowns that Frame lowers. Each step of the hero
 * arms a short delay, after which the creature looks around once and chooses to fight, hunt, flee,
 * go for a building or walk home. Reaching a box checks again for the hero, traps and buildings.
 * Hits and traps can end in a fall, during which the rest stands still, and a stored method then
 * decides what follows. Losses and death are kept in the shared unit data, while the held trap,
 * the attacked building and the countdowns live here and block one another through CanAct.
 */
#include "game/modes/exploration/units/MonsterController.h"

#include "engine/base/Random.h"
#include "engine/scene/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "game/app/text/DescFormat.h"
#include "game/config/GamePara.h"
#include "game/modes/expedition/AutumnSquarePanel.h"
#include "game/modes/expedition/OutMapEventSettlePanel.h"
#include "game/modes/exploration/MapItems.h"
#include "game/modes/exploration/NewSceneMapPanel.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/modes/exploration/RoleController.h"
#include "game/modes/exploration/events/EventShow.h"
#include "game/modes/exploration/events/EventUse.h"
#include "game/modes/exploration/events/FightSpoils.h"
#include "game/modes/exploration/units/HintManager.h"
#include "game/modes/exploration/units/Hits.h"
#include "game/save/PlayerData.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/units/Attributes.h"
#include "game/units/HeroInfo.h"
#include "game/world/MapIds.h"
#include "tables/map_data.h"
#include "tables/survive_arrow_def.h"
#include "tables/survive_instance_event.h"
#include "tables/survive_monster_def.h"

#include <algorithm>

namespace NewMap_2 {

static constexpr float BaseSize = AStarFindPath::GridBoxX; ///< distances are in boxes
static constexpr float Touch = 1.5f * BaseSize;

static RoleController &Hero() { return **RoleController::Me; }
static bool HeroIsDead() { return PlayerData::GetHero()->Hp <= 0; }
static bool Chance() { return Random::Range(1, 10000) <= 4999; }

void MonsterController::Init(std::shared_ptr<OutMapUnitData> data, Coordinate birth) {
	unitData = std::move(data);
	map_Data = CSV::map_data::Get(unitData->MapDataID);
	survive_Instance_Event = CSV::survive_instance_event::Get(unitData->ID);
	auto *row = CSV::survive_monster_def::Get(survive_Instance_Event->event_target());
	monster = row->id();
	BirthCoordinate = birth;
	node->SetLocalPos(AStarFindPath::GetBoxPosition(birth));

	node->At("Unit")->Add<NewMapUnitActive::SpineAnimationController>()->unit = AsText(row->res_id());
	node->Find<Button>("Meat")->click.Add([this] { OnClickMeat(); });
	SetRoleAnimationState(SpineAnimationState::daiji);
	monsterMove = node->Add<MonsterMove>();
	// Walking and resting pictures follow the mover's reports, so the code that sends it somewhere
	// sets no animation itself.
	monsterMove->walks = [this](bool isWalking) {
		SetRoleAnimationState(isWalking ? SpineAnimationState::zoulu : SpineAnimationState::daiji);
	};
	monsterMove->turns = [this](OrientationEnum way) { // creatures are drawn facing left
		node->At("Unit")->scale = {way == OrientationEnum::Left ? 1.0f : -1.0f, 1, 1};
	};
	outMapBuffManager.FollowBait = [this](NodeRef bait) { FollowBait(bait); };
	eventShow = node->Add<EventShow>();
	eventShow->OnStart(unitData);
	terrain.CheckTerrain(*this, birth);
	RoleController::Me->MoveListener.Add(*this, [this](Coordinate) { Target(); });
	looksIn = 1;
	// The loss was saved but the death was not yet booked, so a loss of 0 runs the same check
	// again and starts the fall. The test for a loss above 0 keeps a creature whose row gives it
	// no life from falling on arrival.
	if (!unitData->IsDead && unitData->UnitLossHp >= survive_Instance_Event->monster_map_life() &&
	    unitData->UnitLossHp > 0)
		LoseHp(0); // the game ended while it fell
	ShowState();
}

void MonsterController::Frame() {
	// While the map stands, the countdowns stand too, the fall included.
	if (!unitData || RoleController::MapStands()) return;
	// A fall shuts out everything below. The countdown is already below 0 when the stored method
	// runs, so that method may let the creature act again.
	if (lies >= 0) {
		if ((lies -= Clock::Step()) < 0) (this->*afterFall)();
		return;
	}
	outMapBuffManager.OnUpdate();
	if (trap) HoldOut();
	if (AttackBuildData) AttackBuild();
	// It looks once as the count passes 0; the negative value then keeps it from looking until
	// Target arms it anew.
	if (looksIn >= 0 && (looksIn -= Clock::Step()) < 0) FindTarget();
	// A silent one begins to roar about every second time. A roaring one stops only about once in
	// four: half the tries ask for daiji, and SetRoleAnimationState turns half of those back into
	// daming.
	if (roarsIn >= 0 && (roarsIn -= Clock::Step()) < 0 && CanAct())
		SetRoleAnimationState(!Chance()                                           ? roleAnimationState
		                      : roleAnimationState == SpineAnimationState::daming ? SpineAnimationState::daiji
		                                                                          : SpineAnimationState::daming);
	if (!trap) eventShow->OnUpdate();
	ShowState();
}

// What it does

bool MonsterController::CanAct() const {
	// A creature that is hidden, cooling down, used up, dead, held or falling starts nothing new.
	return node->scale != Vec3() && !unitData->IsCDState && unitData->UseTimes < unitData->MaxTimes &&
	       !unitData->IsDead && !trap && lies < 0;
}

// A count that already runs is left alone, so a hero who keeps walking cannot put off the look.
// The random delay spreads the looks of several creatures over half a second.
void MonsterController::Target() {
	constexpr float SlowestWits = 0.5f;
	if (!outMapBuffManager.followBait && CanAct() && !AttackBuildData && looksIn < 0)
		looksIn = Random::Range(0.0f, SlowestWits);
}

/// Whoever has just come in beside it can look around and eat: it falls upon him when he takes a step.
void MonsterController::FindTarget() {
	if (!CanAct() || HeroIsDead() || AttackBuildData || outMapBuffManager.followBait) return;
	Vec2 hero = Hero().GetDownLocalPosition(), here = node->LocalPos();
	int shyness = map_Data->monster_flee_radius();
	// The first look only records that it happened and never starts a fight; a shyness below 1
	// marks a creature that hunts instead of fleeing.
	bool isFirstLook = !std::exchange(hasLooked, true);
	if (Hero().StealthState() || (isFirstLook && shyness < 1)) {
		if (!FindBuild()) GoHome();
		return;
	}
	// A hunter must be within one box here, a shy one within one and a half.
	if (!isFirstLook && Distance(here, hero) < (shyness < 1 ? BaseSize : Touch)) return EventHappen();
	if (shyness < 1) {
		if (!Hunt(hero) && !FindBuild()) GoHome();
		return;
	}
	// While it roars, its alarm reaches five boxes, whatever its row says.
	constexpr int WhileRoaring = 5;
	float alarm =
	    BaseSize * float(Is(Roars) && roleAnimationState == SpineAnimationState::daming ? WhileRoaring : shyness);
	if (Distance(here, hero) < alarm) return Flee(hero);
	Vec2 birth = AStarFindPath::GetBoxPosition(BirthCoordinate);
	float away = Distance(hero, birth);
	// FindBuild also sets it walking, so it must be asked first. With shyness 3, a hero 6 boxes
	// from the birth box and the creature 4 from it, it goes home; with the hero 4 away and the
	// creature 5, it stays.
	if (!FindBuild() && away > BaseSize * float(shyness) && away > Distance(here, birth)) GoHome();
}

/// It keeps away from a burning torch.
bool MonsterController::Hunt(Vec2 hero) {
	// Both limits are measured from the birth box, not between the two, so a hero cannot lure it
	// across the map. False lets the caller try a building or the way home.
	Vec2 birth = AStarFindPath::GetBoxPosition(BirthCoordinate);
	if (Distance(birth, hero) >= BaseSize * float(map_Data->monster_detection_radius()) ||
	    Distance(birth, Vec2(node->LocalPos())) >= BaseSize * float(map_Data->monster_pursue_radius()) ||
	    std::ranges::any_of(HeroInfo::EquipArray(), [](const PropInfo &piece) { return piece.ID == MapItems::Torch; }))
		return false;
	GoTo(AStarFindPath::GetBoxCoordinate(hero));
	return true;
}

/// Straight away from him or, at the edge of the map, to one side.
void MonsterController::Flee(Vec2 hero) {
	Vec2 here = node->LocalPos(), way = here - hero;
	// If both stand on the same spot there is no direction to divide out, so it runs to the right.
	way = way.Length() > 1e-5f ? way / way.Length() : Vec2{1, 0};
	float far = BaseSize * float(map_Data->monster_flee_radius());
	// For a hero on its left the tries are (1, 0), (0, 1) and (0, -1). If all three goals lie off
	// the map, it stays where it is.
	for (Vec2 direction : {way, Vec2{-way.y, way.x}, Vec2{way.y, -way.x}})
		if (Vec2 goal = here + direction * far; AStarFindPath::BoxIsInMap(goal))
			return GoTo(AStarFindPath::GetBoxCoordinate(goal));
}

void MonsterController::GoHome() {
	if (AStarFindPath::GetBoxCoordinate(node->LocalPos()) != BirthCoordinate) GoTo(BirthCoordinate);
}

void MonsterController::GoTo(Coordinate box) {
	monsterMove->Init([this] { return GetMoveSpeed(); }, {box}, [this](Coordinate reached) { MoveCallBack(reached); });
}

// Without a bait it acts as if it had just reached the box it stands on.
void MonsterController::FollowBait(NodeRef bait) {
	if (bait)
		GoTo(AStarFindPath::GetBoxCoordinate(bait->LocalPos()));
	else
		MoveCallBack(AStarFindPath::GetBoxCoordinate(node->LocalPos()));
}

float MonsterController::GetMoveSpeed() const {
	// The flat bonus comes before the factor: 100 with 20 more and a factor of 0.5 gives 60, not
	// 70.
	return (map_Data->monster_pursue_speed() + outMapBuffManager.GetBuffAttributeEffect(Attributes::MoveSpeed)) *
	       outMapBuffManager.GetBuffAttributeEffectPercentage(Attributes::MoveSpeed);
}

void MonsterController::MoveCallBack(Coordinate box) {
	NewSceneMapPanel::Me->SetTransSiblingIndex();
	// The terrain is noted before any early return, so it stays right for a creature that follows
	// bait or cannot act.
	terrain.CheckTerrain(*this, box);
	if (outMapBuffManager.followBait || !CanAct() || HeroIsDead() || AttackBuildData) return;
	// Here hunters and shy ones alike fight within one and a half boxes, and the hero comes before
	// any building.
	if (!Hero().StealthState() && Distance(Vec2(node->LocalPos()), Hero().GetDownLocalPosition()) < Touch)
		return EventHappen();
	MeetBuild(box);
}

// Fights

void MonsterController::EventHappen() {
	if (!CanAct() || RoleController::MapStands()) return;
	OutMapSystem::Instance->NewEventMapDataID = unitData->MapDataID;
	Hero().StopMove();
	StandStill();
	FightSpoils::ReportBegin(*survive_Instance_Event);
	auto lineUp = Open<AutumnSquarePanel>();
	if (!lineUp) return;
	// The result arrives later, when the creature may be gone, so the callback tests its Ref
	// first.
	auto end = [self = Ref(this)](int result) {
		if (self) self->FightEnd(result);
	};
	if (OutMapSystem::Instance->playerData.MapID == MapIds::AutumnMap)
		lineUp->Init(unitData->MapDataID, end);
	else
		lineUp->Init(unitData->MapDataID, outMapBuffManager.BattleArrayWeaken(), end);
}

/// Whoever has lost gets his breath back: it comes again when he takes a step, not by itself.
void MonsterController::StandStill() {
	monsterMove->StopMove();
	looksIn = -1;
	SetRoleAnimationState(SpineAnimationState::daiji);
}

void MonsterController::FightEnd(int result) {
	constexpr int Won = 1;
	// A line-up closed without a fight changes nothing: no spoils are taken and the loss of life
	// stays.
	if (result == AutumnSquarePanel::NotFought) return;
	FightSpoils::Take(*survive_Instance_Event, result == Won);
	if (result == Won) EventEnd(true);
	Hero().SetRoleAnimationState(SpineAnimationState::daiji);
}

/// One of its kind is gone; the next one is whole.
void MonsterController::EventEnd(bool wasFight) {
	unitData->UnitLossHp = 0;
	unitData->IsDead = unitData->IsInjured = false;
	outMapBuffManager.ClearBuff();
	EventUse::Book(*unitData, wasFight);
}

// What the player has built

/// The last one in reach, not the nearest.
bool MonsterController::FindBuild() {
	constexpr float Reach = 5 * BaseSize;
	// A walking creature does not look for buildings; its callers take this as none found and may
	// send it home.
	if (roleAnimationState == SpineAnimationState::zoulu) return false;
	const OutMapBuildData *found = nullptr;
	for (const auto &build : OutMapSystem::Instance->outMapBuildDatas)
		if (!build->IsDestory && !build->IsRecycle && build->IsCanDestory() &&
		    Distance(Vec2(node->LocalPos()), AStarFindPath::GetBoxPosition({build->PlaceBoxX, build->PlaceBoxY})) <
		        Reach)
			found = build.get();
	// A true answer means that it is already on its way.
	if (found) GoTo({found->PlaceBoxX, found->PlaceBoxY});
	return found;
}

// Traps catch by the boxes they cover, other buildings are attacked from less than 160 away, and
// the first that fits ends the search.
bool MonsterController::MeetBuild(Coordinate box) {
	constexpr int Trap = 5; // a type of buildings
	constexpr float Reach = 160;
	for (const auto &build : OutMapSystem::Instance->outMapBuildDatas) {
		if (build->IsDestory || build->IsUse || !build->IsWork || build->IsRecycle) continue;
		if (build->GetBuildType() == Trap) {
			auto boxes = build->GetBuildTouchBox();
			if (Is(TrapProof) || std::ranges::find(boxes, box) == boxes.end()) continue;
			// This comes first, because from here on CanAct must refuse and Frame must call
			// HoldOut.
			if (Is(OnlyInTraps)) trap = build;
			InjuredByBuild(*build);
			return true;
		}
		Vec2 place = AStarFindPath::GetBoxPosition({build->PlaceBoxX, build->PlaceBoxY});
		if (!build->IsCanDestory() || Distance(Vec2(node->LocalPos()), place) >= Reach) continue;
		AttackBuildData = build;
		lunge = 0;
		monsterMove->StopMove();
		return true;
	}
	return false;
}

/// Nobody can use it any more, and nothing is left to pick up.
static void Spend(OutMapBuildData &trap) { trap.IsUse = trap.IsPickUp = trap.IsRecycle = true; }

// The trap stops working in each case, but the ends differ. OnlyInTraps is held alive, HatesTraps
// wrecks the trap and walks on angry, and the others count as caught at once.
void MonsterController::InjuredByBuild(OutMapBuildData &caught) {
	caught.IsWork = false;
	monsterMove->StopMove();
	if (Is(OnlyInTraps)) {
		held = 0;
		return SetRoleAnimationState(SpineAnimationState::daiji);
	}
	if (Is(HatesTraps)) {
		unitData->IsInjured = true;
		caught.IsDestory = true;
		Spend(caught);
		return Target();
	}
	caught.IsUse = true;
	caught.TriggerEventID = survive_Instance_Event->id();
	// The event is booked here already, so the fall leads to GetUp; Killed would settle it a
	// second time.
	EventEnd();
	Fall(&MonsterController::GetUp);
}

/// The trap holds it for a while, then both are free of each other.
void MonsterController::HoldOut() {
	held += Clock::Step();
	if (!unitData->IsDead && held < GamePara(102)) return;
	if (!trap->IsPickUp && !trap->IsRecycle) Spend(*trap);
	// The trap must be let go before Target, since CanAct refuses while it is set.
	trap = nullptr;
	Target();
}

/// It lunges again and again, until the building breaks down.
void MonsterController::AttackBuild() {
	constexpr float Out = 0.2f, AndBack = 0.4f, Far = 15;
	// The building is hurt in the one frame that crosses 0.2 seconds, so once per lunge at any
	// frame rate.
	bool hadHit = lunge >= Out;
	lunge += Clock::Step();
	if (!hadHit && lunge >= Out) AttackBuildData->Injured();
	// At 0.1 seconds the picture is half way out, 7.5 each way, and at 0.3 half way back. The
	// clamp brings it exactly home when a long frame oversteps 0.4.
	float way = std::clamp(lunge < Out ? lunge / Out : (AndBack - lunge) / Out, 0.0f, 1.0f);
	node->At("Unit")->offset = Vec2{Far, Far} * way;
	if (lunge < AndBack) return;
	lunge = 0;
	if (!AttackBuildData->IsBreakdown() && !AttackBuildData->IsRecycle && !AttackBuildData->IsDestory) return;
	// Cleared before Target, which arms no look while a building is under attack.
	AttackBuildData = nullptr;
	Target();
}

// Hits

bool MonsterController::CanBeHit() const {
	// Before Init there is no row, and nothing can hit it.
	return survive_Instance_Event && survive_Instance_Event->throw_javelin() == 1 && !unitData->IsDead && lies < 0;
}

void MonsterController::BeInjured_LongRange(OutMapUnitType attacker, int equipID, int bulletID) {
	if (attacker == UnitType() || !CanBeHit()) return;
	auto miss = [this] { HintManager::CreateHint_1("MISS", node->LocalPos()); };
	if (NewSceneMapPanel::Me->MapID == MapIds::AutumnMap && equipID != MapItems::Javelin) {
		Toast(DescFormat::GetDesc("打猎需要标枪#打獵需要標槍#Hunting takes a javelin"));
		return miss();
	}
	auto damage = DamageOf(equipID, bulletID, HitTarget::Monster, monster);
	if (!damage) return;
	// Buffs are given before the checks below, so an arrow that then counts as a miss still leaves
	// them.
	if (GivesBuffs(bulletID, HitTarget::Monster))
		for (int buff : CSV::survive_arrow_def::Get(bulletID)->buff_id())
			if (buff > 0) outMapBuffManager.AddBuff(buff);
	constexpr int Limps = 14861;
	constexpr Vec2 AboveDamage{0, 34};
	// This looks at the buffs it carries now, not only those of this arrow; the word stands 34
	// higher to keep clear of the damage number.
	if (!outMapBuffManager.BattleArrayWeaken().empty())
		HintManager::CreateHint_1(Word(Limps), Vec2(node->LocalPos()) + AboveDamage);
	enum : int { OnlyWhenHeld = 17801, OnlyWhenRoaring };
	// A creature of kind Roars can be hurt only while it roars, one of kind OnlyInTraps only while
	// a trap holds it.
	bool isAlert = Is(Roars) && roleAnimationState != SpineAnimationState::daming;
	if (isAlert || (Is(OnlyInTraps) && !trap)) {
		Toast(isAlert ? OnlyWhenRoaring : OnlyWhenHeld);
		return miss();
	}
	roarsIn = -1;
	monsterMove->StopMove();
	BeInjured_Direct(*damage);
}

void MonsterController::BeInjured_Normal(OutMapUnitType attacker, double damage) {
	if (attacker != UnitType() && CanBeHit()) BeInjured_Direct(damage);
}

// Neither attacker nor state is checked here; the two methods above do that first. Fractions are
// dropped, so 7.9 takes 7.
void MonsterController::BeInjured_Direct(double damage) {
	HintManager::CreateHint_1(AsText(Truncate(damage)), node->LocalPos());
	LoseHp(Truncate(damage));
}

void MonsterController::LoseHp(int damage) {
	// Loss counts upwards: with a life of 10, a loss of 8 and a hit of 3 make 11, and it falls.
	unitData->UnitLossHp += damage;
	if (unitData->UnitLossHp < survive_Instance_Event->monster_map_life()) return;
	Fall(Is(PlaysDead) ? &MonsterController::GetUp : &MonsterController::Killed);
}

// Its end

/// What it has lost is saved, so a game that ends now finds it falling again.
void MonsterController::Fall(void (MonsterController::*then)()) {
	constexpr float Seen = 0.7f;
	monsterMove->StopMove();
	AttackBuildData = nullptr;
	SetRoleAnimationState(SpineAnimationState::siwang);
	// From now on CanAct and CanBeHit refuse, until Frame has counted this down.
	lies = Seen;
	afterFall = then;
}

void MonsterController::Killed() {
	if (!Is(OnlyInTraps)) return Settle();
	// The loss stays as it is, but the mark keeps Init from starting the fall again; Settle clears
	// both through EventEnd.
	unitData->IsDead = true; // until somebody takes the meat
	GetUp();
}

void MonsterController::OnClickMeat() {
	if (unitData->IsDead && OpenMap::TakesTap() && !RoleController::MapStands()) Settle();
}

void MonsterController::Settle() {
	int event = survive_Instance_Event->id();
	// EventEnd clears the death mark first, so that GetUp shows the next creature and not the
	// meat.
	EventEnd();
	GetUp();
	if (auto spoils = Open<OutMapEventSettlePanel>()) spoils->Init(event, 1, {});
}

void MonsterController::GetUp() {
	// One that plays dead skips EventEnd after a deadly hit, so its loss is reset here; otherwise
	// the next hit would fell it at once.
	if (Is(PlaysDead)) unitData->UnitLossHp = 0;
	SetRoleAnimationState(SpineAnimationState::daiji);
	eventShow->OnUpdate();
	ShowState();
}

// How it looks

void MonsterController::SetRoleAnimationState(SpineAnimationState state) {
	constexpr float Breath = 5;
	using enum SpineAnimationState;
	if (Is(Roars) && (state == daiji || state == daming)) {
		// Only a change to rest draws lots. Repeating the same state just starts the five seconds
		// anew.
		if (state != roleAnimationState && state == daiji && Chance()) state = daming;
		roarsIn = Breath;
	}
	roleAnimationState = state;
	node->Find<NewMapUnitActive::SpineAnimationController>("Unit")->SetSpineAnimation(state, {}, true, 1);
}

void MonsterController::ShowState() {
	float life = float(survive_Instance_Event->monster_map_life()), lost = float(unitData->UnitLossHp);
	node->At("Hp")->Show(!unitData->IsDead && lost > 0 && lost < life);
	// With a life of 10 and a loss of 4 the bar is filled to 0.6; a life of 0 is kept out of the
	// division.
	if (lost > 0 && life > 0) node->Find<Image>("Hp/Image")->fill.amount = 1 - lost / life;
	node->At("Angry")->Show(unitData->IsInjured);
	node->At("Stop")->Show(trap != nullptr);
	node->At("Unit")->Show(!unitData->IsDead);
	node->At("Meat")->Show(unitData->IsDead);
}

} // namespace NewMap_2

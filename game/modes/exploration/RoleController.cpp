/*
 * Drives the player's figure on an exploration map: walking, weapon and arrows, hits, lake and
 * lava. Target hands the goal to UnitMove, which reports back through MoveCallBack, where food,
 * vigour, terrain and listeners are dealt with. Frame compares weapons and arrows with the bag
 * about twice a second, but not while he works. CheckArrow depends on the weapon in hand, so it
 * runs after CheckEquip. NewSceneMapPanel::Me and its lakeData must exist before the first frame.
 */
#include "game/modes/exploration/RoleController.h"

#include "engine/scene/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Input.h"
#include "game/app/text/NumFormat.h"
#include "game/items/PropType.h"
#include "game/modes/expedition/OutMapEventSettlePanel.h"
#include "game/modes/expedition/ScratchFog.h"
#include "game/modes/exploration/MapItems.h"
#include "game/modes/exploration/NewSceneMapPanel.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/modes/exploration/map/Destination.h"
#include "game/modes/exploration/map/UnitMove.h"
#include "game/modes/exploration/units/HintManager.h"
#include "game/modes/exploration/units/Hits.h"
#include "game/save/PlayerData.h"
#include "game/tasks/plots/HintPlotPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/gestures/Rocker.h"
#include "game/units/Attributes.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "game/world/MapIds.h"
#include "tables/equipment_def.h"
#include "tables/survive_arrow_def.h"
#include "tables/survive_instance_def.h"

#include <algorithm>

namespace NewMap_2 {

Global<Ref<RoleController>> RoleController::Me;

static OutBackpack &Bag() { return OutMapSystem::Instance->outBackpack; }

void RoleController::Created() {
	Me = this;
	unitMove = node->Add<UnitMove>();
}

void RoleController::FirstFrame() {
	CheckEquip();
	CheckArrow();
	terrain.CheckTerrain(*this, GetBox());
	node->Find<Button>("WaterEventBtn")->click.Add([this] { WaterIntake(); });
	CheckIsInLake(GetBox());
	Run(ShowLake());
}

void RoleController::Frame() {
	if (Screen::WorldStands() || HintPlotPanel::Me) return;
	// Stands before the return for work, so the lava goes on counting while he is busy with a
	// screen.
	CheckSafeZone();
	node->At("WaterEventBtn")->Show(IsInLake && Bag().GetPropCount(MapItems::Tool, MapItems::EmptyBottle) > 0);
	if (IsWork()) return;
	outMapBuffManager.OnUpdate();
	stealthTimer = std::max(0.0f, stealthTimer - Clock::Step());
	constexpr float Often = 0.5f;
	if ((equipTimer += Clock::Step()) <= Often) return;
	equipTimer = 0;
	CheckEquip();
	CheckArrow();
}

// Work

bool RoleController::IsWork() const {
	// A screen given to BeginWork stops counting as soon as it is no longer active. The plot hint
	// and an open fight count by themselves, so SecureWorkState cannot end those.
	return isWork || HintPlotPanel::Me || (workScreen && workScreen->Active()) || Screen::AnyOpen(&Screen::isFight);
}

bool RoleController::MapStands() { return Screen::WorldStands() || (Me && Me->IsWork()); }

void RoleController::BeginWork(const Ref<Component> &screen) { workScreen = screen; }

void RoleController::SecureWorkState() {
	isWork = false;
	workScreen = nullptr;
}

// Walking

void RoleController::UseRocker(Ref<Rocker> rocker) {
	unitMove->rocker = rocker;
	// Taking the rocker breaks off the work, just as Target does for a chosen goal.
	rocker->begins.Add([this] { SecureWorkState(); });
}

bool RoleController::IsMoving() const { return unitMove->IsMoving || unitMove->IsSteered(); }
bool RoleController::IsSteered() const { return unitMove->IsSteered(); }
void RoleController::StopMove() { unitMove->StopMove(); }

void RoleController::Target() {
	if (IsSteered()) return;
	Vec2 place = node->Parent()->ToWorld().Inverse().Apply(Canvas::ToWorld(Input::Pointer()));
	Coordinate box = AStarFindPath::GetBoxCoordinate(place);
	const LakeData &lake = *NewSceneMapPanel::Me->lakeData;
	auto has = [box](const Coordinates &boxes) { return std::ranges::find(boxes, box) != boxes.end(); };
	// Cleared before the checks, so a click that leads nowhere also drops the earlier target.
	Destination::TargetObj = nullptr;
	if (!AStarFindPath::BoxIsInMap(place) || AStarFindPath::BoxIsObstacles(box) || box == GetBox()) return;
	// The lake's interior and inner edge are refused as goals; the periphery, where water can be
	// drawn, is not refused here.
	if (has(lake.GetInteriorBoxs()) || has(lake.GetInteriorEdgeBoxs())) return;
	Target(Coordinates{box});
}

void RoleController::Target(const Coordinates &placeBox) {
	if (IsSteered()) return;
	SecureWorkState();
	// The speed is passed as a function, so UnitMove can ask for it anew when buffs change on the
	// way.
	unitMove->Init([this] { return GetMoveSpeed(); }, placeBox, [this](Coordinate box) { MoveCallBack(box); });
}

void RoleController::MoveCallBack(Coordinate box) {
	NewSceneMapPanel::Me->SetTransSiblingIndex();
	std::string &saved = OutMapSystem::Instance->playerData.BoxPosition;
	// The exchange returns the old box while saved already holds the new one. Going from 3_4 to
	// 3_5 costs food and vigour once; a second report of 3_5 costs nothing.
	if (std::exchange(saved, box.Text()) != saved) {
		auto &map = *NewSceneMapPanel::Me->survive_Instance_Def;
		Hero::ChangeHeroFood(-map.steps_food());
		Hero::ChangeHeroVigor(-map.steps_vigor());
	}
	CheckIsInLake(box);
	terrain.CheckTerrain(*this, box);
	MoveListener(box);
}

// Calls the listeners without a step having been made, so they must be able to take
// Coordinate::none.
void RoleController::InvokeMoveListener() { MoveListener(Coordinate::none); }

float RoleController::GetMoveSpeed() const {
	constexpr float defaultMoveSpeed = 2;
	// The flat bonus is added before the factor is applied: a bonus of 1 and a factor of 1.5 give
	// (2 + 1) * 1.5 = 4.5.
	return (defaultMoveSpeed + outMapBuffManager.GetBuffAttributeEffect(Attributes::MoveSpeed)) *
	       outMapBuffManager.GetBuffAttributeEffectPercentage(Attributes::MoveSpeed);
}

/// On the lava map nobody lives longer than this outside the safe path without the right suit.
void RoleController::CheckSafeZone() {
	// The two seconds must be unbroken, since one safe frame sets the time back to 0. The time
	// goes on growing after the limit, so the test of Hp keeps the deadly loss from being repeated
	// on a dead hero.
	constexpr float Seconds = 2;
	HeroInfo &hero = *PlayerData::GetHero();
	if (hero.MoveState.MapID != MapIds::LavaMap || hero.IsSafeFromLava())
		unsafeTime = 0;
	else if ((unsafeTime += Clock::Step()) >= Seconds && hero.Hp > 0)
		Hero::ChangeHeroHp(-hero.Hp);
}

// How he looks

void RoleController::SetRoleAnimationState(SpineAnimationState state) {
	if (std::exchange(roleAnimationState, state) == state) return;
	// Every state but zoulu halts the walk, so he does not glide along in another pose.
	if (state != SpineAnimationState::zoulu) StopMove();
	node->Find<SpineAnimationController>("Unit")->SetSpineAnimation(state, {}, true, 1);
}

void RoleController::PlayOnce(SpineAnimationState state, std::function<void()> ended) {
	StopMove();
	// Set directly, so the same animation can be played twice in a row. It also lets a following
	// SetRoleAnimationState see a change, as from caizai back to daiji after drawing water.
	roleAnimationState = state;
	node->Find<SpineAnimationController>("Unit")->SetSpineAnimation(state, std::move(ended), false, 1);
}

void RoleController::SetRloeOrientation(OrientationEnum way) {
	rloeOrientation = way;
	node->At("Unit")->scale = {way == OrientationEnum::Right ? 1.0f : -1.0f, 1, 1};
}

// Weapons and arrows

/// What he wears, as something that others can hold. It stays where it is as long as his game.
static std::shared_ptr<PropInfo> Worn(int place) {
	// The empty owner makes this a pointer that deletes nothing. It has the same address at each
	// call, so it can be found in EquipList and compared with CurrentEquip.
	return {std::shared_ptr<void>(), &HeroInfo::EquipArray()[size_t(place)]};
}

void RoleController::CheckEquip() {
	auto before = CurrentEquip;
	EquipList.clear();
	auto worn = Worn(0);
	// A worn-out weapon is taken off by setting its ID to 0; the cached attributes must follow, as
	// they still include it.
	if (worn->ID != 0 && worn->Durable < 1) {
		worn->ID = 0;
		Hero::UpdateCacheHeroEquipAttribute();
	}
	if (worn->ID != 0) EquipList.push_back(worn);
	// Goes over a copy of the list, because DeleteProp is called on the bag inside the loop.
	for (const auto &item : Records<PropInfo>(Bag().propList)) {
		if (item->Type != PropType::Equipment || item->ID <= 0) continue;
		if (item->Durable < 1)
			Bag().DeleteProp(item, 1);
		else if (auto *row = CSV::equipment_def::Find(item->ID); row && row->map_attack() == 1)
			EquipList.push_back(item);
	}
	if (std::ranges::find(EquipList, CurrentEquip) == EquipList.end()) CurrentEquip = nullptr;
	// A choice that is still in the list is kept. Otherwise the worn weapon comes first, then the
	// lowest ID: of 12 and 7 in the bag, 7 is taken.
	if (!CurrentEquip && !EquipList.empty())
		CurrentEquip = worn->ID != 0 ? worn : *std::ranges::min_element(EquipList, {}, &PropInfo::ID);
	bool isOther = std::exchange(checkedEquip, GetEquipID()) != GetEquipID(); // it may lie in the same place
	// While checkEquip is still false the change is reported even with empty hands, so that
	// listeners get a first state.
	if (CurrentEquip != before || isOther || !std::exchange(checkEquip, true)) CurrentEquipChanged();
}

void RoleController::CheckArrow() {
	auto before = CurrentArrow;
	ArrowList.clear();
	for (const auto &item : Bag().propList)
		if (item->Type == MapItems::Arrow && item->ID > 0 && item->Num > 0) ArrowList.push_back(item);
	// An arrow is held only together with the hand crossbow. Changing the weapon or using up the
	// kind drops it, and the lowest remaining ID is loaded if the crossbow is in hand.
	if (!IsHandCrossbow() || std::ranges::find(ArrowList, CurrentArrow) == ArrowList.end()) CurrentArrow = nullptr;
	if (!CurrentArrow && IsHandCrossbow() && !ArrowList.empty())
		CurrentArrow = *std::ranges::min_element(ArrowList, {}, &PropInfo::ID);
	if (CurrentArrow != before || !std::exchange(checkArrow, true)) CurrentArrowChanged();
}

bool RoleController::SetCurrentEquip(const std::shared_ptr<PropInfo> &equip) {
	// Items are compared by pointer with the list of the last CheckEquip, which is why
	// ThrowWhatIsWorn refreshes it first.
	if (std::ranges::find(EquipList, equip) == EquipList.end()) return false;
	CurrentEquip = equip;
	CurrentEquipChanged();
	CheckArrow();
	return true;
}

void RoleController::ThrowWhatIsWorn() {
	CheckEquip();
	auto worn = Worn(0);
	if (auto *row = CSV::equipment_def::Find(worn->ID); row && row->map_attack() == 1) SetCurrentEquip(worn);
}

void RoleController::SetCurrentArrow(const std::shared_ptr<PropInfo> &arrow) {
	CurrentArrow = arrow;
	CurrentArrowChanged();
}

void RoleController::EquipWear() {
	if (!CurrentEquip) return;
	if (auto *row = CSV::equipment_def::Find(CurrentEquip->ID)) CurrentEquip->Durable -= row->increase_abrasion();
	// One use wears the weapon and, if an arrow is loaded, costs one arrow. The two checks below
	// then replace what has run out.
	if (auto arrow = CurrentArrow) Bag().DeleteProp(arrow, 1);
	CheckEquip();
	CheckArrow();
}

int RoleController::EquipDurable() const {
	if (!CurrentEquip) return 0;
	// For the crossbow the loaded arrows count instead of its own durability: 12 arrows give 12,
	// none loaded gives 0.
	return IsHandCrossbow() ? CurrentArrow ? CurrentArrow->Num : 0 : CurrentEquip->Durable;
}

bool RoleController::IsEquipThrow() const {
	return GetEquipID() == MapItems::Harpoon || GetEquipID() == MapItems::Javelin || IsHandCrossbow();
}

// Hits

void RoleController::BeInjured_LongRange(OutMapUnitType attacker, int equipID, int bulletID) {
	if (attacker == UnitType()) return;
	auto damage = DamageOf(equipID, bulletID, HitTarget::Player);
	// No damage value means a miss, which also skips the buffs of the shot.
	if (!damage) return HintManager::CreateHint_1("MISS", GetDownLocalPosition());
	if (GivesBuffs(bulletID, HitTarget::Player))
		for (int buff : CSV::survive_arrow_def::Get(bulletID)->buff_id())
			if (buff > 0) outMapBuffManager.AddBuff(buff);
	BeInjured_Direct(*damage);
}

void RoleController::BeInjured_Normal(OutMapUnitType attacker, double damage) {
	if (attacker != UnitType()) BeInjured_Direct(damage);
}

void RoleController::BeInjured_Direct(double damage) {
	// Only the number shown is cut to a whole one: a hit of 7.9 shows 7 but takes the full 7.9 to
	// ChangeHeroHp.
	HintManager::CreateHint_1(AsText(Truncate(damage)), GetDownLocalPosition());
	Hero::ChangeHeroHp(-damage);
}

// The lake

void RoleController::CheckIsInLake(Coordinate box) {
	constexpr int FewNets = 2982, Enough = 3;
	const Coordinates &shore = NewSceneMapPanel::Me->lakeData->GetPeripheryBoxs();
	bool wasInLake = std::exchange(IsInLake, std::ranges::find(shore, box) != shore.end());
	// Only the step onto the shore can bring the message, not walking along it. The nets are not
	// added up: 2 small and 2 large are still too few.
	if (!IsInLake || wasInLake || GetEquipID() != MapItems::Harpoon) return;
	auto few = [](int net) { return Bag().GetPropCount(PropType::Material, net) < Enough; };
	if (few(MapItems::SmallNet) && few(MapItems::LargeNet)) Toast(FewNets);
}

/// The water is his at once; bending down is for the eye.
void RoleController::WaterIntake() {
	constexpr int Water = 220030; // a drop
	Bag().DeleteProp(MapItems::Tool, MapItems::EmptyBottle, 1);
	PlayOnce(SpineAnimationState::caizai, [this] { SetRoleAnimationState(SpineAnimationState::daiji); });
	if (auto settle = Open<OutMapEventSettlePanel>()) settle->Init(Water, {});
}

// Frame hides the button from now on, until CheckIsInLake next finds him on the shore.
void RoleController::CloseWaterIntakeBtn() { IsInLake = false; }

/// The player sees the lake through the fog from the beginning.
Task RoleController::ShowLake() {
	NewSceneMapPanel::Me->outMapData->IsLookLake = true;
	auto fog = node->Get<ScratchFog>();
	// A copy, since the loop below is spread over many frames.
	const Coordinates boxes = NewSceneMapPanel::Me->lakeData->GetInteriorBoxs();
	if (!fog || !fog->Enabled() || boxes.empty()) co_return;
	for (Coordinate box : boxes) {
		// One box is cleared per frame, so 40 boxes take 40 frames; the fog is saved once, after
		// the last.
		fog->InceptionScratchFog_NoSave(AStarFindPath::GetBoxPosition(box));
		co_await NextFrame();
	}
	fog->SaveSratch();
}

} // namespace NewMap_2

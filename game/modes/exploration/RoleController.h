#pragma once

#include "engine/base/Signal.h"
#include "game/items/PropInfo.h"
#include "game/modes/exploration/AStarFindPath.h"
#include "game/modes/exploration/MapItems.h"
#include "game/modes/exploration/OutMapBuffManager.h"
#include "game/modes/exploration/map/MoveBase.h"
#include "game/modes/exploration/map/Terrain.h"
#include "game/modes/exploration/units/IAttacked.h"
#include "game/ui/pictures/SpineAnimationController.h"

#include <memory>

class Rocker;

namespace NewMap_2 {

using NewMapUnitActive::SpineAnimationController;
using NewMapUnitActive::SpineAnimationState;
class UnitMove;

/// The hero on an exploration map: he goes where the player taps, carries a weapon, and each step costs food and
/// vigour.
class RoleController : public IAttacked {
public:
	static Global<Ref<RoleController>> Me;

	/// Each box that he reaches.
	Signal<Coordinate> MoveListener;
	/// After a fight, or when something was built: who listens looks around again, for `Coordinate::none`.
	void InvokeMoveListener();

	/// He is busy: he works, is told a story, or a screen has him. Then nobody on the map moves. He is free as soon as
	/// he is sent elsewhere, or when that screen is gone, however it closed.
	bool IsWork() const;
	/// Nobody on the map moves, and nothing there changes.
	static bool MapStands();
	void BeginWork() { isWork = true; }
	void BeginWork(const Ref<Component> &screen);
	void SecureWorkState();

	/// To the place on the map that the player has tapped, or to a thing that covers some boxes.
	void Target();
	void Target(const Coordinates &placeBox);
	void StopMove();
	bool IsMoving() const;
	void UseRocker(Ref<Rocker> rocker);
	bool IsSteered() const; ///< by the joystick; then things on the map take no taps
	/// He has reached a box. For whoever moves him.
	void MoveCallBack(Coordinate box);

	/// Where he stands on the map's picture.
	Vec2 GetDownLocalPosition() const { return node->LocalPos(); }
	/// From where he throws, on the map's picture.
	Vec2 GetBulletFirePosition() const { return GetDownLocalPosition() + Vec2{0, 50}; }
	Coordinate GetBox() const { return AStarFindPath::GetBoxCoordinate(GetDownLocalPosition()); }

	/// What he is seen doing, again and again; he stops walking for it. Or once, and then `ended` runs.
	void SetRoleAnimationState(SpineAnimationState state);
	void PlayOnce(SpineAnimationState state, std::function<void()> ended);
	SpineAnimationState RoleAnimationState() const { return roleAnimationState; }
	void SetRloeOrientation(OrientationEnum way);
	OrientationEnum RloeOrientation() const { return rloeOrientation; }
	void Vanish() { node->scale = {}; }
	void Show() { node->scale = {1, 1, 1}; }

	/// For some seconds nobody on the map takes notice of him.
	void Hide(float seconds) { stealthTimer = seconds; }
	bool StealthState() const { return stealthTimer > 0; }

	// Weapons and arrows that can be used on the map

	Records<PropInfo> EquipList, ArrowList;
	std::shared_ptr<PropInfo> CurrentEquip, CurrentArrow; ///< null without one
	Signal<> CurrentEquipChanged, CurrentArrowChanged;
	bool SetCurrentEquip(const std::shared_ptr<PropInfo> &equip); ///< false for one that is not in the list
	void ThrowWhatIsWorn();                                       ///< if it can be thrown
	void SetCurrentArrow(const std::shared_ptr<PropInfo> &arrow);
	/// After a throw or a shot.
	void EquipWear();
	int EquipDurable() const; ///< for a crossbow, how many arrows there are
	bool IsEquipThrow() const;
	bool IsHandCrossbow() const { return GetEquipID() == MapItems::HandCrossbow; }
	int GetEquipID() const { return CurrentEquip ? int(CurrentEquip->ID) : 0; }
	int GetArrowID() const { return CurrentArrow ? int(CurrentArrow->ID) : -1; }

	// The lake

	void CloseWaterIntakeBtn();

	OutMapUnitType UnitType() const override { return OutMapUnitType::Player; }
	void BeInjured_LongRange(OutMapUnitType attacker, int equipID, int bulletID) override;
	void BeInjured_Normal(OutMapUnitType attacker, double damage) override;
	void BeInjured_Direct(double damage) override;
	OutMapBuffManager *Buffs() override { return &outMapBuffManager; }
	OutMapBuffManager outMapBuffManager;

	float GetMoveSpeed() const;

	void Created() override;
	void FirstFrame() override;
	void Frame() override;

private:
	void CheckEquip();
	void CheckArrow();
	void CheckSafeZone();
	void CheckIsInLake(Coordinate box);
	void WaterIntake();
	Task ShowLake();

	bool isWork = false;
	Ref<Component> workScreen;
	Ref<UnitMove> unitMove;
	OutMapUnitLocatedTerrainManager terrain;
	SpineAnimationState roleAnimationState = SpineAnimationState::daiji;
	OrientationEnum rloeOrientation = OrientationEnum::Right;
	float stealthTimer = 0, equipTimer = 0, unsafeTime = 0;
	bool checkEquip = false, checkArrow = false;
	int checkedEquip = 0;
	bool IsInLake = false;
};

} // namespace NewMap_2

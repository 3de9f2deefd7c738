/*
 * Holds the rules for the iron door, the door with a code and the purifier, and keeps their state
 * in the world record. Each opening takes its payment first and changes the record only if that
 * succeeds, then reaches a milestone. For the code, GetCodeTimes counts the digits that are
 * settled from the left, whether they were bought or dialled.
 */
#include "game/world/places/doors/DoorRiddles.h"

#include "game/items/DropModule.h"
#include "game/items/DropPropWay.h"
#include "game/items/PropType.h"
#include "game/units/Hero.h"
#include "game/world/WorldRecords.h"
#include "game/world/places/Chapter2SystemModule.h"
#include "game/world/places/Milestones.h"
#include "game/world/places/Places.h"
#include "game/world/places/bosses/Bosses.h"
#include "tables/password_door.h"
#include "tables/purge_device.h"

#include <algorithm>

using WorldRecords::Progress;

bool DoorRiddles::OpenLockedDoor(Opener opener) {
	constexpr int Attack = 4, Logging = 26; // attributes
	constexpr int UnsentLetter = 5;
	if (!Places::One(opener).Pay()) return false;
	// The tool decides the gain: the key raises Logging by 1, the crowbar raises Attack by 2.
	// Everything after this is the same for both.
	opener == Key ? Hero::ChangeAttrib(Logging, 1) : Hero::ChangeAttrib(Attack, 2);
	Progress().IsOpenLockDoor = Progress().IsUnLockStrength_1 = true;
	DropModule::AddDropProp(PropType::Riddle, UnsentLetter, 1, DropPropWay::其他);
	Milestones::Reach(Milestones::LockedDoor, {"解锁科技改造室玩法_完成", "解锁生存改造室玩法_开启"});
	return true;
}

bool DoorRiddles::IsRevealed(int position) { return position < Progress().codeDoorInfo.GetCodeTimes; }

void DoorRiddles::TurnDial(int position, int by) {
	int &digit = Progress().codeDoorInfo.InputCode.at(position);
	// The added 10 keeps the remainder from going negative: 0 turned down is (0 - 1 + 10) % 10 =
	// 9, and 9 turned up is 20 - 10 - 10 = 0.
	digit = (digit + by + 10) % 10;
}

Costs DoorRiddles::DigitPrice() {
	auto *row = CSV::password_door::Get(1);
	return row ? Costs::Of(row->cost_item_type(), row->cost_item_id(), row->cost_item_quantity()) : Costs();
}

bool DoorRiddles::HasDigitToFind() {
	Chapter2SystemModule::InitCodeDoor();
	CodeDoorInfo &door = Progress().codeDoorInfo;
	// A reference, so the loop moves the count in the record itself. It stops at the first wrong
	// digit: with the first two right and the third wrong the count is 2, even if the fourth is
	// right.
	int &found = door.GetCodeTimes;
	while (found < Digits && door.InputCode[found] == door.FixCode[found]) found++;
	return found < Digits;
}

bool DoorRiddles::BuyDigit() {
	Chapter2SystemModule::InitCodeDoor();
	CodeDoorInfo &door = Progress().codeDoorInfo;
	// The count is tested before the payment, so nothing is charged once all digits are settled,
	// and the index below stays within the code.
	if (door.GetCodeTimes >= Digits || !DigitPrice().Pay()) return false;
	door.InputCode[door.GetCodeTimes] = door.FixCode[door.GetCodeTimes];
	door.GetCodeTimes++;
	return true;
}

bool DoorRiddles::InputCodeIsTrue() {
	return std::ranges::equal(Progress().codeDoorInfo.FixCode, Progress().codeDoorInfo.InputCode);
}

Cost DoorRiddles::CodeDoorKey() {
	auto *row = CSV::password_door::Get(1);
	return {PropType::Material, row ? row->use_item_id() : 0, 1};
}

bool DoorRiddles::OpenCodeDoor() {
	if (!Costs{CodeDoorKey()}.Pay()) return false;
	Progress().IsOpenCodeDoor = Progress().IsUnLockStrength_2 = true;
	Milestones::Reach(Milestones::CodeDoor, {"解锁生存改造室玩法_完成", "击败狂暴变异人_开启"});
	return true;
}

bool DoorRiddles::CodeDoorIsInReach() {
	const ExplorationSchedule &progress = Progress();
	// Before the purifier runs, the door is out of reach as soon as it has been opened. Afterwards
	// the tide crab alone decides, until it is killed. The iron door must have been opened in both
	// cases.
	bool isGuarded = progress.IsOpenPurifier ? !WorldRecords::IsKilled(Bosses::TideCrab) : progress.IsOpenCodeDoor;
	return progress.IsUnLockStrength_1 && !isGuarded;
}

Costs DoorRiddles::PurifierParts() {
	auto *row = CSV::purge_device::Get(1);
	return row ? Costs::Of(row->cost_item_type(), row->cost_item_id(), row->cost_item_quantity()) : Costs();
}

bool DoorRiddles::OpenPurifier() {
	if (!PurifierParts().Pay()) return false;
	Progress().IsOpenPurifier = true;
	Milestones::Reach(Milestones::Purifier);
	return true;
}

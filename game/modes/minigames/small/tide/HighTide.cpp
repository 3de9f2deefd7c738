/*
 * Plays the rules of a swim among sharks, without drawing anything. Each step moves the swimmer,
 * finds the driftwood in reach and tends the chests; then all sharks choose what they are after
 * before they move, and old baits end last. The order matters, since sharks react to where the
 * swimmer is now and to whether a chest is being opened in this very step. Once the swimmer is
 * dead, a step changes nothing.
 */
#include "game/modes/minigames/small/tide/HighTide.h"

#include "engine/base/Random.h"
#include "engine/scene/Clock.h"
#include "game/app/Log.h"

#include <algorithm>

namespace HighTide {

namespace {

constexpr float WarningDistance = 150; ///< within which a shark notices somebody, or bait
constexpr float PursuitSpeed = 200;

float Apart(Vec2 a, Vec2 b) { return (a - b).Length(); }

} // namespace

Vec2 HighTideData::FindPatrolPoint(Vec2 from) const {
	Points far;
	// Points more than 200 units off qualify, which leaves out the one a shark has just reached.
	// With none left the shark gets its own place as target.
	std::ranges::copy_if(sharkPatrolpoint, std::back_inserter(far),
	                     [&](Vec2 point) { return Apart(point, from) > PursuitSpeed; });
	return far.empty() ? from : far[Random::Range(0, int(far.size()))];
}

Points HighTideData::Draw(Points points, int num) {
	if (num > int(points.size())) Log::Error("high tide: {0} places for {1} things", points.size(), num);
	Points drawn;
	// The list is a copy, so taking points out of it keeps the draw free of repeats and leaves the
	// caller's data whole. Too few places are logged, and what there is gets used.
	while (int(drawn.size()) < num && !points.empty()) {
		int index = Random::Range(0, int(points.size()));
		drawn.push_back(points[index]);
		points.erase(points.begin() + index);
	}
	return drawn;
}

HighTideGame::HighTideGame(const HighTideData &given) : data(given) {
	for (Vec2 place : HighTideData::Draw(data.sharkPatrolpoint, data.sharkNum)) {
		sharkList.push_back({.place = place});
		Patrol(sharkList.back());
	}
	// player.reach and player.raft will point into driftwoodList, so it must not grow or be
	// reordered once play has begun.
	for (Vec2 place : HighTideData::Draw(data.driftwoodPoint, data.driftwoodNum)) driftwoodList.push_back({place});
	for (Vec2 place : HighTideData::Draw(data.treasureChestPoint, data.treasureChestNum))
		treasureList.push_back({place});
}

void HighTideGame::Step(Vec2 direction, float seconds) {
	constexpr float Reach = 40;
	if (player.isDead) return;
	MovePlayer(direction, seconds);
	// The first unbroken piece in the list that is within 40 units, not the nearest.
	auto near = std::ranges::find_if(driftwoodList, [&](const Driftwood &wood) {
		return !wood.IsBroken && Apart(wood.place, player.place) < Reach;
	});
	player.reach = near == driftwoodList.end() ? nullptr : &*near;
	bool isOpening = OpenChests();
	for (Shark &shark : sharkList) Guide(shark, isOpening);
	// Asked again for each shark, because a bite by one of them ends the game for the rest.
	for (Shark &shark : sharkList)
		if (!player.isDead) MoveShark(shark, seconds);
	EndBaits();
}

// The swimmer

void HighTideGame::MovePlayer(Vec2 direction, float seconds) {
	constexpr float MoveSpeed = 50, SprintSpeed = 150, Recovery = 10, SprintCost = 10;
	if (direction == Vec2()) return;
	// The first push of the joystick while on a raft only gets the swimmer off it; he moves from
	// the next step on.
	if (player.raft) {
		player.raft = nullptr;
		return;
	}
	// Checked before the move, so that no stretch is sprinted without power, and again after it,
	// so that the sprint ends in the step that uses up the last. A full 100 lasts ten seconds.
	// Standing still neither costs nor restores any.
	player.isInSprint &= player.power > 0;
	player.place += direction * ((player.isInSprint ? SprintSpeed : MoveSpeed) * seconds);
	player.power =
	    std::clamp(player.power + (player.isInSprint ? -SprintCost : Recovery) * seconds, 0.0f, Swimmer::MaxPower);
	player.isInSprint &= player.power > 0;
}

void HighTideGame::Sprint(bool isHeld) {
	// Called each frame, but it acts only when the button changes. A sprint that ran out of power
	// thus stays ended while the button is still held.
	if (std::exchange(holdsSprint, isHeld) != isHeld) player.isInSprint = isHeld && player.power > 0;
}

void HighTideGame::Climb() {
	if (!player.isDead && player.reach) player.raft = player.reach;
}

void HighTideGame::CreateBait(Vec2 place) { baitList.push_back({place, Clock::Real()}); }

// Chests

float TreasureChest::Progress() const {
	constexpr double OpenTime = 5;
	return openStartTime ? float((Clock::Real() - *openStartTime) / OpenTime) : 0;
}

/// Whether the player is opening one.
bool HighTideGame::OpenChests() {
	constexpr float OpenRange = 40;
	bool isOpening = false;
	for (TreasureChest &chest : treasureList) {
		if (chest.IsOpend) continue;
		if (Apart(chest.place, player.place) >= OpenRange) {
			// Leaving the range throws away the time spent so far: after four seconds beside a
			// chest and one step away, all five are due again.
			chest.openStartTime.reset();
			continue;
		}
		isOpening = true;
		if (!chest.openStartTime) chest.openStartTime = Clock::Real();
		chest.IsOpend = chest.Progress() > 1;
	}
	return isOpening;
}

// Sharks

void HighTideGame::Patrol(Shark &shark) {
	shark.isArrive = false;
	shark.moveTarget = data.FindPatrolPoint(shark.place);
}

void HighTideGame::Guide(Shark &shark, bool isOpening) {
	// A dizzy shark, or one that has taken a bait, chooses nothing new until MoveShark or EndBaits
	// sets it free.
	if (shark.dizzyUntil || shark.bait) return;
	auto isNear = [&](Vec2 place) { return Apart(place, shark.place) < WarningDistance; };
	auto bait = std::ranges::find_if(baitList, isNear, &Bait::place);
	if (bait != baitList.end()) {
		shark.isArrive = false;
		shark.bait = shark.moveTarget = bait->place;
		return;
	}
	// Reads the flag from the step before, so it has to come before the assignment. A shark that
	// was drawn by a chest goes back on patrol once nobody opens one.
	if (shark.isProtectTreasure && !isOpening) Patrol(shark);
	shark.isProtectTreasure = isOpening;
	// Pursuit is kept once begun; it ends in MoveShark when the swimmer is too far away.
	shark.isPursuit |= isNear(player.place);
	if (isOpening || shark.isPursuit) shark.isArrive = false;
}

void HighTideGame::MoveShark(Shark &shark, float seconds) {
	constexpr float MoveSpeed = 70, Bites = 5;
	if (shark.dizzyUntil) {
		if (Clock::Game() <= *shark.dizzyUntil) return;
		shark.dizzyUntil.reset();
		Patrol(shark);
	}
	if (shark.isArrive) return;
	// The target follows the swimmer each step. At 200 a second a hunting shark is faster than a
	// sprint of 150; one drawn by a chest alone swims at 70.
	if (shark.isPursuit || shark.isProtectTreasure) shark.moveTarget = player.place;
	float distance = Apart(shark.moveTarget, shark.place);
	if (shark.isPursuit && distance > WarningDistance) {
		shark.isPursuit = false;
		Patrol(shark);
	} else if (distance >= Bites) {
		shark.place =
		    MoveTowards(shark.place, shark.moveTarget, (shark.isPursuit ? PursuitSpeed : MoveSpeed) * seconds);
	} else if (shark.isPursuit) {
		Bite(shark);
	} else if (shark.bait) {
		// Waits at the bait until EndBaits lets it go.
		shark.isArrive = true;
	} else {
		shark.place = shark.moveTarget;
		Patrol(shark);
	}
}

/// Driftwood breaks, and the shark has to think about that; in the water it is the end.
void HighTideGame::Bite(Shark &shark) {
	constexpr double DizzinessTime = 10;
	// A raft takes the bite in the swimmer's place. It has to be marked as broken before the
	// pointers to it are cleared.
	player.isDead = !player.raft;
	if (player.isDead) return;
	shark.dizzyUntil = Clock::Game() + DizzinessTime;
	player.raft->IsBroken = true;
	player.raft = player.reach = nullptr;
}

void HighTideGame::EndBaits() {
	constexpr double ExistenceTime = 10;
	auto isOld = [](const Bait &bait) { return Clock::Real() - bait.createTime > ExistenceTime; };
	for (const Bait &bait : baitList)
		for (Shark &shark : sharkList)
			if (isOld(bait) && shark.bait == bait.place) {
				shark.bait.reset();
				Patrol(shark);
			}
	std::erase_if(baitList, isOld);
}

} // namespace HighTide

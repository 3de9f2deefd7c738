/*
 * Rules of the tracker and the two locks, with item types, ids and times from row 1 of
 * riddle_pattern_def and the player's steps kept in the progress record. Putting in a sample pays
 * for it and stamps the world time; the wait is worked out from that stamp, so no timer runs here.
 */
#include "game/world/places/butterflies/ButterflyRiddle.h"

#include "engine/base/Texts.h"
#include "game/world/WorldRecords.h"
#include "game/world/places/Milestones.h"
#include "game/world/places/Places.h"
#include "tables/riddle_pattern_def.h"

using WorldRecords::Progress;

static const CSV::riddle_pattern_def *Row() { return CSV::riddle_pattern_def::Get(1); }

Costs ButterflyRiddle::Sample() {
	auto *row = Row();
	return row ? Costs{{row->bio_track_item_type(), row->bio_track_item_id(), 1}} : Costs();
}

bool ButterflyRiddle::PutInSample() {
	// The row is tested before paying, because Sample() is an empty list without it.
	if (!Row() || !Sample().Pay()) return false;
	Progress().IsPutInTracker = true;
	Progress().PutInTrackerTime = AsText(Places::WorldTime());
	return true;
}

int64_t ButterflyRiddle::TrackingLeft() {
	auto *row = CSV::riddle_pattern_def::Find(1);
	int64_t hours = row ? row->bio_track_time() : 0;
	// Put in at 1000 with 2 hours to run, at 4000 it gives 1000 + 7200 - 4000 = 4200. Later it
	// sinks below zero.
	return Places::WorldTime(Progress().PutInTrackerTime) + hours * 3600 - Places::WorldTime();
}

void ButterflyRiddle::ReadResult() {
	Progress().IsViewTrackerResult = true;
	Milestones::Reach(Milestones::Tracker, {"生态追踪仪_完成", "召唤巨型蜥蜴_开启"});
}

Costs ButterflyRiddle::LockMaterial() {
	auto *row = Row();
	return row ? Costs{{row->lock_red_material_type(), row->lock_red_material_id(), 1}} : Costs();
}

bool &ButterflyRiddle::IsLocked(int lock) {
	// Any number but 1 means the second lock.
	return lock == 1 ? Progress().IsFinishLocking_1 : Progress().IsFinishLocking_2;
}

bool ButterflyRiddle::Lock(int lock) {
	if (!Row() || !LockMaterial().Pay()) return false;
	IsLocked(lock) = true;
	Milestones::Reach(Milestones::Locks);
	return true;
}

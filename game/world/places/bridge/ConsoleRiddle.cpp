/*
 * Holds the rules of the way to the bridge and keeps their state in the exploration progress; the
 * panels only call it and redraw. Lit desks open the use of sunlight, sunlight of the right hour
 * lifts the fog, and a repaired stage brings the fog back. Most steps check their conditions
 * before they change anything, so a refusal leaves pieces and sunlight where they were.
 */
#include "game/world/places/bridge/ConsoleRiddle.h"

#include "engine/base/Texts.h"
#include "game/items/BackpackModule.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/tasks/TaskbarModule.h"
#include "game/ui/Toast.h"
#include "game/world/WorldRecords.h"
#include "game/world/places/Milestones.h"
#include "game/world/places/Places.h"
#include "tables/bridge_def.h"
#include "tables/digital_operator_def.h"
#include "tables/riddle_def.h"

using WorldRecords::Progress;

namespace {
enum : int {
	DeskIsFull = 275,
	IsOn = 281,
	RightNumber = 282,
	WrongNumber = 283,
	TooFarAway = 289,
	BridgeLacksCollector = 301,
	BridgeCollectorIsEmpty = 302,
	WrongHour = 303,
	FogLifts = 304
};
}

// Desks

static Cost PieceOf(int desk) {
	auto *row = CSV::digital_operator_def::Get(1);
	if (!row) return {0, 0, 1};
	if (desk == 1) return {row->position_1_material_type(), row->position_1_material_id(), 1};
	if (desk == 2) return {row->position_2_material_type(), row->position_2_material_id(), 1};
	return {row->position_3_material_type(), row->position_3_material_id(), 1};
}

// The returned desk refers straight into the progress, so writing to isActive or pieces changes
// the record itself. Numbers other than 1 and 2 mean the third desk.
ConsoleRiddle::Desk ConsoleRiddle::GetDesk(int number) {
	ExplorationSchedule &p = Progress();
	if (number == 1) return {PieceOf(1), p.IsActivateDigitalDesk_1, p.DigitalDesk_1_num, p.PocketWatch_Hour};
	if (number == 2) return {PieceOf(2), p.IsActivateDigitalDesk_2, p.DigitalDesk_2_num, p.PocketWatch_Minutes};
	return {PieceOf(3), p.IsActivateDigitalDesk_3, p.DigitalDesk_3_num, p.PocketWatch_Seconds};
}

bool ConsoleRiddle::AllActive() { return TaskbarModule::GetExplorationScheduleState(Milestones::Console); }

int ConsoleRiddle::PiecesWanted(int clue) {
	// A clue of 59 gives 5 + 9 = 14, which is more than a desk holds, so 4 are wanted; 28 gives
	// exactly 10 and stays. A clue of 0 wants none.
	int sum = clue / 10 + clue % 10;
	return sum <= MostPieces ? sum : sum - MostPieces;
}

void ConsoleRiddle::PutIn(int number) {
	Desk desk = GetDesk(number);
	if (!Places::HeroIsAt(Places::Console)) return Toast(TooFarAway);
	if (!desk.piece.IsMet()) return Toast(Costs::NotEnough);
	if (desk.isActive) return;
	if (desk.pieces >= MostPieces) return Toast(DeskIsFull);
	// The piece is taken only after all refusals are past, so none is lost to a full or lit desk.
	Costs{desk.piece}.Take();
	desk.pieces++;
}

void ConsoleRiddle::TakeBack(int number) {
	Desk desk = GetDesk(number);
	if (!Places::HeroIsAt(Places::Console)) return Toast(TooFarAway);
	if (desk.isActive || desk.pieces < 1) return;
	auto pieces = PropModule::CreatProp(desk.piece.type, desk.piece.id, desk.pieces);
	// The count is cleared only once the item exists; otherwise the pieces would vanish from the
	// desk with nothing to give back.
	if (!pieces) return;
	desk.pieces = 0;
	BackpackModule::PutInBackpack(pieces);
}

void ConsoleRiddle::Activate(int number) {
	Desk desk = GetDesk(number);
	if (desk.isActive) return Toast(IsOn);
	bool isRight = desk.pieces == PiecesWanted(desk.clue);
	Toast(isRight ? RightNumber : WrongNumber);
	if (isRight) {
		desk.isActive = true;
		// The right pieces are used up. With the desk lit, PutIn and TakeBack no longer change it.
		desk.pieces = 0;
	} else {
		TakeBack(number); // from afar nothing comes back, and the desk keeps its pieces
	}
	// This is called after a wrong number too, so the call alone does not mean that the desks are
	// done; AllActive asks the task bar for that.
	Milestones::Reach(Milestones::Console);
}

// Sunlight

bool ConsoleRiddle::HasCollector() { return Cost{PropType::Riddle, Collector, 1}.IsMet(); }

void ConsoleRiddle::Collect(int hour) {
	// A new hour replaces the one held, as the collector has room for a single hour.
	Progress().CollectSunshine_Hour = hour;
	Milestones::Reach(Milestones::Sunlight);
}

int ConsoleRiddle::WhyNoFogLifts() {
	const ExplorationSchedule &progress = Progress();
	// The order decides which reason the player reads: place, fog, collector, its content and last
	// the hour.
	if (!Places::HeroIsAt(Places::Console)) return TooFarAway;
	if (progress.IsDisperse) return FogHasLifted; // the sunlight is kept for the next stretch of the bridge
	if (!HasCollector()) return BridgeLacksCollector;
	if (progress.CollectSunshine_Hour == NoSunlight) return BridgeCollectorIsEmpty;
	return progress.CollectSunshine_Hour == progress.Sunshine_Hour ? 0 : WrongHour;
}

void ConsoleRiddle::UseSunlight() {
	if (int refusal = WhyNoFogLifts()) return Toast(refusal);
	ExplorationSchedule &progress = Progress();
	auto *collector = CSV::riddle_def::Get(Collector);
	// Leaving here keeps the sunlight, as nothing has been changed yet.
	if (!collector) return;
	progress.DisperseStartTime = AsText(Places::WorldTime());
	progress.DisperseContinueTime = collector->dispel_mist_time();
	progress.IsDisperse = true;
	progress.CollectSunshine_Hour = NoSunlight;
	Toast(FogLifts);
	Milestones::Reach(Milestones::FogLifted);
}

int64_t ConsoleRiddle::DispersalLeft() {
	// The duration is in hours. A start at 1000 with 2 hours ends at 8200, so at 4600 there are
	// 3600 seconds left. Past the end the result is negative, and the fog flag is not touched
	// here.
	return Places::WorldTime(Progress().DisperseStartTime) + int64_t(Progress().DisperseContinueTime) * 3600 -
	       Places::WorldTime();
}

// Bridge

bool ConsoleRiddle::IsBridgeFinished() { return Progress().BridgeLv >= Progress().MaxBridgeLv; }

Costs ConsoleRiddle::StageCosts() {
	auto *row = CSV::bridge_def::Get(1);
	if (!row) return {};
	// The level counts finished stages, so 0 asks for the first stage's costs. Levels from 2 on
	// give those of the third, which is why RepairStage tests for a finished bridge first.
	switch (Progress().BridgeLv) {
	case 0: return Costs::Of(row->stage_1_material_type(), row->stage_1_material_id(), row->stage_1_material_num());
	case 1: return Costs::Of(row->stage_2_material_type(), row->stage_2_material_id(), row->stage_2_material_num());
	default: return Costs::Of(row->stage_3_material_type(), row->stage_3_material_id(), row->stage_3_material_num());
	}
}

bool ConsoleRiddle::RepairStage() {
	// The order matters: a finished bridge must not be paid for, and a failed payment must leave
	// level and fog alone.
	if (IsBridgeFinished() || !StageCosts().Pay()) return false;
	ExplorationSchedule &progress = Progress();
	progress.BridgeLv++;
	progress.IsDisperse = false;
	progress.DisperseContinueTime = 0;
	// This second test sees the raised level, so with a maximum of 3 the step from 2 to 3 reaches
	// the milestone.
	if (IsBridgeFinished())
		Milestones::Reach(Milestones::Bridge, {"修复木桥_完成", "召唤蜥蜴人_开启"});
	else
		progress.IsClickBridge = false;
	return true;
}

/*
 * Works off one order of pieces as world seconds pass, and hands the products to the player.
 * Order() takes payment and writes the order into the player's ProgressInfo; then UpdateProcess(),
 * Skip() and FinishWithItem() bring it forward by passing time, by a lump of seconds or to its
 * end. An order is over when Rest() sets its ID to 0, which Recipe() reports as null. ResidualsNum
 * counts the pieces still owed, the one in work included, and passTime holds the seconds spent on
 * that one.
 */
#include "game/world/places/workdesk/WorkDesk.h"

#include "engine/base/Texts.h"
#include "game/app/text/NumFormat.h"
#include "game/items/DropModule.h"
#include "game/items/DropPropWay.h"
#include "game/items/PropModule.h"
#include "game/modes/ranks/LeaderboardMoudle.h"
#include "game/save/PlayerData.h"
#include "game/tasks/TaskbarModule.h"
#include "game/ui/Toast.h"
#include "game/world/clock/TimeSchedule.h"
#include "game/world/places/Places.h"
#include "game/world/places/ProgressInfo.h"
#include "tables/work_desk_def.h"
#include "tables/work_quicken_def.h"

#include <algorithm>

ProgressInfo &DeskOrder() { return *PlayerData::Me->progressInfo; }

namespace {

constexpr int Finished = 1056;                         ///< a text
constexpr int OrderStarted = 235, PieceFinished = 236; ///< conditions of tasks
constexpr int RankOfPieces = 3;                        ///< row of rank_list_def

void Rest() {
	DeskOrder().ID = DeskOrder().FinishNum = DeskOrder().ResidualsNum = 0;
	DeskOrder().passTime = "0";
}

/// Counts pieces as made, with `surplus` world seconds for the next one.
void Advance(int pieces, int64_t surplus) {
	ProgressInfo &order = DeskOrder();
	order.FinishNum = NumFormat::Sum(order.FinishNum, pieces);
	order.MakePropTimes = NumFormat::Sum(order.MakePropTimes, pieces);
	// The larger of the two is taken first so that the rest cannot fall below 0. With 3 left and 1
	// made, 2 remain; at 0 the order ends and the surplus is dropped with it.
	order.ResidualsNum = std::max(order.ResidualsNum, pieces) - pieces;
	order.passTime = AsText(surplus);
	if (order.ResidualsNum < 1) Rest();
}

} // namespace

const CSV::work_desk_def *WorkDesk::Recipe() { return DeskOrder().ID < 1 ? nullptr : CSV::work_desk_def::Find(DeskOrder().ID); }

Costs WorkDesk::Materials(const CSV::work_desk_def &recipe) {
	return Costs::Of(recipe.cost_item_type(), recipe.cost_item_id(), recipe.cost_item_quantity());
}

int64_t WorkDesk::TimeSpent() { return Places::WorldTime(DeskOrder().passTime); }

int64_t WorkDesk::TimeLeft() {
	auto *recipe = Recipe();
	return recipe ? std::max<int64_t>(int64_t(recipe->need_time()) * DeskOrder().ResidualsNum - TimeSpent(), 0) : 0;
}

bool WorkDesk::Order(const CSV::work_desk_def &recipe, int pieces) {
	// Payment comes before Cancel(), so a failure leaves the running order as it was, and the
	// materials which that order gives back cannot help to pay for the new one.
	if (pieces < 1 || !Materials(recipe).Times(pieces).Pay()) return false;
	// Asked before Cancel(), which leaves the desk idle in any case. Replacing a running order is
	// not reported as a start.
	bool wasIdle = !Recipe();
	Cancel();
	DeskOrder().ID = recipe.id();
	DeskOrder().ResidualsNum = pieces;
	if (wasIdle) TaskbarModule::UpdateTaskbarState_Type202_232(OrderStarted);
	return true;
}

void WorkDesk::Cancel() {
	// The piece in work still counts in ResidualsNum, so its materials come back in full and only
	// the time spent on it is lost.
	if (auto *recipe = Recipe(); recipe && DeskOrder().ResidualsNum > 0)
		for (const Cost &unused : Materials(*recipe).Times(DeskOrder().ResidualsNum))
			DropModule::AddDropProp(unused.type, unused.id, unused.count, DropPropWay::退还);
	Rest();
}

void WorkDesk::UpdateProcess(int64_t passTime) {
	auto *row = Recipe();
	if (!row) return;
	auto *quicken = DeskOrder().IsSeedUp ? CSV::work_quicken_def::Get(1) : nullptr;
	float factor = quicken ? quicken->quicken_time_button() : 1;
	int64_t total = TimeSpent() + int64_t(factor * float(passTime));
	// With 60 seconds needed, 50 spent and 30 passing at factor 1, the total is 80: one piece is
	// made and 20 seconds are kept. A surplus longer than a whole piece waits for the next call.
	if (total < row->need_time()) return Advance(0, total);
	Advance(1, total - row->need_time());
	// The piece is the player's at once; only who counts it hears of it later.
	Deliver(*row, 1);
	if (TimeSchedule::Me) TimeSchedule::Me->Run(ReportFinished(row->process_item_type(), row->process_item_id()));
}

void WorkDesk::Deliver(const CSV::work_desk_def &row, int pieces) {
	int type = row.process_item_type(), id = row.process_item_id();
	int count = NumFormat::Count(int64_t(row.process_item_quantity()) * pieces);
	DropModule::AddDropProp(type, id, count, DropPropWay::其他);
	TaskbarModule::UpdateTaskbarState_Type3(type, id, count); // "Make 10 ropes" does not ask where
	Toast(Word(Finished) + PropModule::GetPropName(type, id) + "*" + AsText(count));
}

Task WorkDesk::ReportFinished(int type, int id) {
	co_await NextFrame();
	TaskbarModule::UpdateTaskbarState_Type202_232(PieceFinished);
	co_await NextFrame();
	TaskbarModule::UpdateTaskbarState_Type72(type, id, 1);
	co_await NextFrame();
	LeaderboardMoudle::RecordsScoreOfRow(RankOfPieces, 1);
}

int WorkDesk::SecondsForDiamond() {
	auto *quicken = CSV::work_quicken_def::Find(1);
	return quicken ? std::max(quicken->quicken_time(), 0) : 0;
}

void WorkDesk::Skip(int64_t seconds) {
	auto *row = Recipe();
	if (!row) return;
	int64_t total = TimeSpent() + seconds, each = std::max(row->need_time(), 1);
	// The divisor is kept at 1 or more. With 60 seconds a piece, 30 spent and 100 skipped, 130
	// gives 2 pieces and 10 seconds over; the pieces are limited to those still ordered.
	int pieces = int(std::min<int64_t>(total / each, DeskOrder().ResidualsNum));
	if (pieces < 1) return Advance(0, total);
	Advance(pieces, total % each);
	TaskbarModule::UpdateTaskbarState_Type72(row->process_item_type(), row->process_item_id(), pieces);
	for (int piece = 0; piece < pieces; piece++) TaskbarModule::UpdateTaskbarState_Type202_232(PieceFinished);
	Deliver(*row, pieces);
	LeaderboardMoudle::RecordsScoreOfRow(RankOfPieces, pieces);
}

Cost WorkDesk::FinishingItem() {
	auto *quicken = CSV::work_quicken_def::Get(1);
	return quicken ? Cost{quicken->cost_item()[0], quicken->cost_item()[1], quicken->cost_item()[2]} : Cost{0, 0, 1};
}

bool WorkDesk::FinishWithItem() {
	auto *row = Recipe();
	if (!row || !Costs{FinishingItem()}.Pay()) return false;
	// Read before Rest() clears it, just as the row had to be looked up while the ID was still
	// set.
	int pieces = DeskOrder().ResidualsNum;
	Rest();
	Deliver(*row, pieces);
	LeaderboardMoudle::RecordsScoreOfRow(RankOfPieces, pieces);
	return true;
}

#pragma once

#include "engine/scene/Task.h"
#include "game/items/costs/Costs.h"

struct ProgressInfo;
namespace CSV {
class work_desk_def;
}

/// The work desk, which goes on with its order as the world's time passes.
class WorkDesk {
public:
	/// Null while it is idle.
	static const CSV::work_desk_def *Recipe();
	/// For one piece.
	static Costs Materials(const CSV::work_desk_def &recipe);
	/// World seconds spent on the present piece, and until the whole order is done.
	static int64_t TimeSpent();
	static int64_t TimeLeft();

	/// Takes the place of a running order, whose unused materials come back. False when materials are missing.
	static bool Order(const CSV::work_desk_def &recipe, int pieces);
	static void Cancel();

	/// Works for so many world seconds. One piece at the most is finished at a time; what is left of the time counts
	/// for the next one.
	static void UpdateProcess(int64_t passTime);

	/// World seconds that one diamond buys; 0 when none can be bought.
	static int SecondsForDiamond();
	/// Works that long at once.
	static void Skip(int64_t seconds);
	static Cost FinishingItem();
	/// False when the item is missing.
	static bool FinishWithItem();

private:
	static void Deliver(const CSV::work_desk_def &row, int pieces);
	static Task ReportFinished(int type, int id);
};

/// What the present game notes of its order.
ProgressInfo &DeskOrder();

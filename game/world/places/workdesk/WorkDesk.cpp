#include "game/world/places/workdesk/WorkDesk.h"

#include "engine/base/Texts.h"
#include "game/app/DescFormat.h"
#include "game/items/DropModule.h"
#include "game/items/PropModule.h"
#include "game/modes/ranks/LeaderboardMoudle.h"
#include "game/save/PlayerData.h"
#include "game/tasks/TaskbarModule.h"
#include "game/ui/GameHintPanel.h"
#include "game/world/clock/TimeSchedule.h"
#include "game/world/places/ProgressInfo.h"
#include "tables/work_desk_def.h"
#include "tables/work_quicken_def.h"

void WorkDesk::UpdateProcess(int64_t passTime) {
	ProgressInfo &order = *PlayerData::Me->progressInfo;
	if (order.ID < 1) return;
	auto *row = CSV::work_desk_def::Find(order.ID);
	if (!row) return;

	auto *quicken = order.IsSeedUp ? CSV::work_quicken_def::Get(1) : nullptr;
	float factor = quicken ? quicken->quicken_time_button() : 1;
	int64_t total = ReadInt64(order.passTime).value_or(0) + int64_t(factor * float(passTime));
	if (total >= row->need_time()) {
		total -= row->need_time();
		order.FinishNum++;
		order.ResidualsNum--;
		order.MakePropTimes++;
		Finish(*row);
	}
	order.passTime = AsText(total);
	if (order.ResidualsNum > 0) return;
	order.ResidualsNum = order.ID = order.FinishNum = 0;
	order.passTime = "0";
}

/// The piece is the player's at once; only who counts it hears of it later.
void WorkDesk::Finish(const CSV::work_desk_def &row) {
	int type = row.process_item_type(), id = row.process_item_id(), count = row.process_item_quantity();
	DropModule::AddDropProp(type, id, count, DropPropWay::其他);
	GameHintPanel::InitSuspension(DescFormat::GetWorldStockDesc(1056) + PropModule::GetPropName(type, id) + "*" +
	                              AsText(count));
	if (TimeSchedule::Me) TimeSchedule::Me->Run(ReportFinished(type, id));
}

Task WorkDesk::ReportFinished(int type, int id) {
	co_await NextFrame();
	TaskbarModule::UpdateTaskbarState_Type202_232(236);
	co_await NextFrame();
	TaskbarModule::UpdateTaskbarState_Type72(type, id, 1);
	co_await NextFrame();
	LeaderboardMoudle::RecordsScoreOfRow(3, 1);
}

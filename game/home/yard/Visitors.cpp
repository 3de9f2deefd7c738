/*
 * Decides whether a visitor is at home or still away, from its saved state and the renewal rules
 * of its table row. GetMapWidgetNature takes the state from StateOf, tries the rules one after
 * another while the visitor counts as used, and resets the state as soon as one has run out.
 * GetUpdateNeedTime only measures the first rule; it brings nobody back.
 */
#include "game/home/yard/Visitors.h"

#include "engine/base/Texts.h"
#include "game/app/GameCDManager.h"
#include "game/app/text/NumFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/world/WorldBaseInfo.h"
#include "game/world/WorldRecords.h"
#include "game/world/scenes/MapInfoModule.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "tables/part_respond_event_def.h"
#include "tables/survive_instance_event.h"
#include "tables/survive_instance_event_gather.h"

using CSV::part_respond_event_def;

namespace {

constexpr int WorldClock = 1; ///< a renew_type; the others count real time
constexpr double VisitorHour = 3600;

bool Renews(const part_respond_event_def &row) { return !row.renew_type().empty() && row.renew_type()[0] > 0; }

// A wait of 8 at a factor of 0.5 lasts 8 * 3600 * 0.5 = 14400 seconds; 10000 seconds after the use
// 4400 are left. The result goes below 0 when the visitor is overdue. A UseTime that is no number
// counts as 0.
int SecondsLeft(const part_respond_event_def &row, int rule, MapWidgetNature &visitor) {
	double since = row.renew_type()[rule] == WorldClock
	                   ? double(PlayerData::GetWorldInfo()->TheWorldTimeLong) - ReadDouble(visitor.UseTime).value_or(0)
	                   : TimeFormat::Since(visitor.RealUseTime);
	return Truncate(row.renew_para()[rule] * VisitorHour * GameCDManager::MapWidgetCDPara() - since);
}

void Renew(MapWidgetNature &visitor) {
	visitor.SetIsUse(false);
	visitor.IsDrop = false;
	visitor.NowEvent = visitor.NowLevel = 0;
	visitor.PaintRecodeDic.Clear();
	visitor.UseTimes = NumFormat::Sum(visitor.UseTimes, 1);
	if (visitor.ID == Visitors::SnowSculpture) WorldRecords::Happened().GetPetBySnareTimes = 0;
}

} // namespace

std::shared_ptr<MapWidgetNature> Visitors::StateOf(int WidgetID) {
	auto *row = part_respond_event_def::Find(WidgetID);
	if (!row) return nullptr;
	if (auto *added = MapInfoModule::AddMapWidgetNature(WidgetID)) added->IsUnLock = true;
	return MapInfoModule::StateOf(*row);
}

std::shared_ptr<MapWidgetNature> Visitors::GetMapWidgetNature(int WidgetID) {
	auto visitor = StateOf(WidgetID);
	if (!visitor) return nullptr;
	const auto &row = *part_respond_event_def::Find(WidgetID);
	if (row.type() == CollectionEvent) BeginEvents(*visitor);
	// Renew clears IsUse, which ends this loop, so two rules that are due together still add just
	// one to UseTimes. A used visitor without rules stays away.
	for (int rule = 0; visitor->IsUse() && Renews(row) && rule < row.renew_type().size(); rule++)
		if (SecondsLeft(row, rule, *visitor) < 1) Renew(*visitor);
	return visitor->IsUse() ? nullptr : visitor;
}

int64_t Visitors::GetUpdateNeedTime(int WidgetID) {
	auto *row = part_respond_event_def::Find(WidgetID);
	return row && Renews(*row) ? SecondsLeft(*row, 0, *StateOf(WidgetID)) : 0;
}

void Visitors::BeginEvents(MapWidgetNature &visitor) {
	auto *row = part_respond_event_def::Find(visitor.ID);
	// An event that the table knows is kept, so a chain under way does not start over.
	if (!row || CSV::survive_instance_event::Find(visitor.NowEvent)) return;
	visitor.IsUnLock = true;
	if (auto *chain = CSV::survive_instance_event_gather::Find(Truncate(row->type_para1())))
		visitor.NowEvent = chain->start_event();
}

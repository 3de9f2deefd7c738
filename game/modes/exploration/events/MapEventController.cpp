/*
 * Runs one event on the map from the tap to its result. The type in the event's table row decides
 * the way: fights and tool work go through a panel first, gathering starts its work at once, and
 * tasks, choices and stories have their own windows. Timed work is moved on by the frame and stops
 * when the hero leaves it. Each way books the use when its outcome is decided, and most callbacks
 * hold a Ref or the shared unit data because this controller may be gone when they are called.
 */
#include "game/modes/exploration/events/MapEventController.h"

#include "engine/base/Global.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/text/SetLanguage.h"
#include "game/config/GamePara.h"
#include "game/fight/engine/FightSimulation.h"
#include "game/items/PropModule.h"
#include "game/modes/expedition/AutumnSquarePanel.h"
#include "game/modes/expedition/OutMapEventSettlePanel.h"
#include "game/modes/expedition/OutMapSquarePanel.h"
#include "game/modes/expedition/OutMapUtil.h"
#include "game/modes/exploration/CollectionEventsPanel.h"
#include "game/modes/exploration/MapItems.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/modes/exploration/RoleController.h"
#include "game/modes/exploration/events/EventShow.h"
#include "game/modes/exploration/events/EventType.h"
#include "game/modes/exploration/events/EventUse.h"
#include "game/modes/exploration/events/FightSpoils.h"
#include "game/modes/exploration/events/OutMapEventPanel.h"
#include "game/modes/exploration/events/OutMapTaskPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/units/HeroInfo.h"
#include "game/world/MapIds.h"
#include "game/world/elements/MapElementModule.h"
#include "game/world/scenes/story/ArrivalPlots.h"
#include "tables/survive_instance_event.h"
#include "tables/survive_monster_def.h"

namespace NewMap_2 {

/// He works at one thing at a time.
static Global<Ref<MapEventController>> worksAt;

void MapEventController::Init(std::shared_ptr<OutMapUnitData> info) {
	unitData = std::move(info);
	show = node->Add<EventShow>();
	show->OnStart(unitData);
	ShowName();
	SetLanguage::changed->Add(*this, [this] { ShowName(); });
	node->Find<Button>("Image")->click.Add([this] { OnClickItem(); });
}

/// It changes when the boss grows.
const CSV::survive_instance_event &MapEventController::Row() const {
	// Looked up by ID on each call and not kept in a member, so a changed ID in the unit data
	// takes effect at the next call.
	return *CSV::survive_instance_event::Get(unitData->ID);
}

void MapEventController::Frame() {
	// Work goes on even while the map stands, as far as this test is concerned; Work() has its own
	// check for a standing world. The show is not updated during work.
	if (isWorking)
		Work();
	else if (!RoleController::MapStands())
		show->OnUpdate();
}

void MapEventController::ShowName() {
	auto *monster = CSV::survive_monster_def::Find(Row().event_target());
	node->Find<Text>("Num")->text = monster ? DescFormat::GetDesc(monster->monster_name()) : "";
}

bool MapEventController::WaitsForHim() const { return !unitData->IsCDState && EventType::IsFight(Row().event_type()); }

// What it is

void MapEventController::Use() {
	constexpr int Needs = 3223;
	if (isWorking) return; // another tap would begin the work anew
	const auto &row = Row();
	OutMapSystem::Instance->NewEventMapDataID = unitData->MapDataID;
	int type = row.event_type();
	switch (type) {
	case EventType::Fight:
	case EventType::Boss:
	case EventType::Chop:
	case EventType::Mine:
	case EventType::Mow:
	case EventType::Prise:
		if (auto panel = Open<OutMapEventPanel>()) {
			RoleController::Me->BeginWork(panel);
			bool isFight = EventType::IsFight(type);
			// The panel may outlive this controller, so the beginning is tried only if the Ref
			// still holds. Leaving needs nothing from the controller: it costs something for a
			// fight and nothing for work.
			panel->Init(
			    unitData, row.id(),
			    [self = Ref(this), isFight] {
				    if (self) isFight ? self->InitFight() : self->BeginWork();
			    },
			    [isFight](int) {
				    if (isFight) FightSpoils::Flee();
			    });
		}
		break;
	case EventType::Collect: Collect(); break;
	case EventType::Hurt: Toast("6路途受伤 未定义"); break;
	case EventType::Choose: Choose(); break;
	case EventType::Task: OfferTask(); break;
	case EventType::Story: TellStory(); break;
	case EventType::Pick: BeginWork(); break;
	case EventType::Offer:
		if (OutMapSystem::Instance->outBackpack.GetPropCount(MapItems::Tool, MapItems::LavaKey) > 0)
			BeginWork();
		else
			Toast(Word(Needs) + PropModule::GetPropName(MapItems::Tool, MapItems::LavaKey));
		break;
	default: Toast("未知事件类型");
	}
	// Told whatever the case above did, also when the key was missing or a panel did not open.
	// Only a tap during work, which returned at the top, skips it.
	if (row.plot_before() >= 1) MapElementModule::Tell(row.plot_before());
}

void MapEventController::Settle() {
	// Won is passed as the result because only finished uses come here; fights end in FightEnd and
	// never call this.
	if (auto panel = Open<OutMapEventSettlePanel>()) panel->Init(unitData->ID, FightSimulation::Won, {});
}

void MapEventController::Collect() {
	EventUse::Book(*unitData);
	Settle();
}

void MapEventController::Choose() {
	auto panel = Open<CollectionEventsPanel>();
	if (!panel) return;
	RoleController::Me->BeginWork(panel);
	// The callback holds the unit data itself and not this controller, so the use can still be
	// booked when the controller is gone.
	panel->Init(unitData, [unit = unitData] { EventUse::Book(*unit); });
}

void MapEventController::OfferTask() {
	auto panel = Open<OutMapTaskPanel>();
	if (!panel) return;
	RoleController::Me->BeginWork(panel);
	panel->Offer(Row().event_target(), [unit = unitData](int result) {
		// Closing the panel or being rewarded in it does not use up the event; only taking the
		// task on does.
		if (result == OutMapTaskPanel::Accepted) EventUse::Book(*unit);
	});
}

void MapEventController::TellStory() {
	ArrivalPlots::Tell(Row().event_target(), [self = Ref(this)] {
		// Here the controller is needed after the story too, for the settlement, so without it
		// nothing is booked or shown. A row without a drop is booked but opens no settlement.
		if (!self) return;
		EventUse::Book(*self->unitData);
		if (self->Row().drop_id() > 0) self->Settle();
	});
}

// Fights

void MapEventController::InitFight() {
	FightSpoils::ReportBegin(Row());
	auto end = [self = Ref(this)](int result) {
		if (self) self->FightEnd(result);
	};
	// The two line-up panels take different keys: the winter map's wants the event ID, the other
	// one the unit's MapDataID.
	if (OutMapSystem::Instance->playerData.MapID == MapIds::WinterMap) {
		if (auto lineUp = Open<OutMapSquarePanel>()) lineUp->Init(unitData->ID, ScenarioType::新副本, end);
	} else {
		if (auto lineUp = Open<AutumnSquarePanel>()) lineUp->Init(unitData->MapDataID, end);
	}
}

void MapEventController::FightEnd(int result) {
	bool isWon = result == FightSimulation::Won;
	// Any result but won or lost leaves everything as it was: no wear, no drops, no booking. A
	// lost fight wears the gear but leaves the event unused, so he can try again.
	if (!isWon && result != FightSimulation::Lost) return;
	FightSpoils::Take(Row(), isWon);
	if (isWon) EventUse::Book(*unitData, true);
}

// Work

void MapEventController::BeginWork() {
	isWorking = true;
	// Beginning elsewhere overwrites this, and that is how Work() on the earlier event notices
	// that he has turned away.
	worksAt = Ref(this);
	progress = 0;
	node->At("Slider")->Show(true);
	RoleController::Me->BeginWork();
	bool hasTool = EventType::TakesTool(Row().event_type());
	RoleController::Me->SetRoleAnimationState(hasTool ? SpineAnimationState::huikan : SpineAnimationState::caizai);
}

/// He may go away at any time, or turn to something else; then nothing has happened.
void MapEventController::Work() {
	constexpr int SecondsOfTick = 47, DurabilityOfTick = 48;
	if (Screen::WorldStands()) return;
	// If GamePara gives 2 for the durability and 3 for the seconds of a tick, a need of 10 makes 5
	// ticks and 15 seconds. The lower bounds keep both divisions from dividing by zero; a need of
	// 0 is done almost at once.
	float ticks = float(Row().need_durability()) / std::max(GamePara(DurabilityOfTick, 1), 0.001f);
	float seconds = std::max(ticks * GamePara(SecondsOfTick, 1), 0.001f);
	progress += Clock::Step() / seconds;
	node->Find<Image>("Slider/Image")->fill.amount = std::min(progress, 1.0f);
	// Being away counts even in the frame in which the bar fills: the work is then dropped without
	// wear or booking. The flag is cleared before WorkEnd, so the event can be used again from
	// there on.
	bool isAtIt = RoleController::Me->IsWork() && *worksAt == this;
	if (isAtIt && progress < 1) return;
	isWorking = false;
	node->At("Slider")->Show(false);
	if (isAtIt) WorkEnd();
}

void MapEventController::WorkEnd() {
	OutMapUtil::PropConsume(unitData->ID, 1);
	EventUse::Book(*unitData);
	RoleController::Me->SecureWorkState();
	RoleController::Me->SetRoleAnimationState(SpineAnimationState::daiji);
	Settle();
}

} // namespace NewMap_2

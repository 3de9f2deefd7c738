/*
 * Finds the equipment that an event is worked with and spends its durability. The event's row
 * gives a type, the type gives an equipment slot, and Suits then decides piece by piece, for
 * counting and for wearing out alike, so that both agree on what is usable. PropConsume stops
 * quietly when the pieces run out, so whoever needs the full amount must ask GetAllEquipDurable
 * first.
 */
#include "game/modes/expedition/EventTools.h"

#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/NumFormat.h"
#include "game/app/text/Punctuation.h"
#include "game/fight/encounters/rules/GearWear.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/items/costs/Costs.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/ui/Toast.h"
#include "game/units/Hero.h"
#include "game/units/HeroInfo.h"
#include "tables/equipment_def.h"
#include "tables/survive_instance_event.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr int OnlyForSpecialWork = 20000; ///< a piece of equipment, and the only one for these events
constexpr int SpecialWork = 12;
constexpr int ToolNames = 2528; ///< a text, followed by those of the types

int EventType(int id) {
	auto *event = CSV::survive_instance_event::Get(id);
	return event ? event->event_type() : 0;
}

/// Whether the event can be worked with that piece.
bool Suits(const PropInfo &piece, int event) {
	// A slot with an ID below 1 is empty and drops out first. The last test wants both sides to be
	// equal: events of type 4 and 12 both take equipment type 7, but piece 20000 suits only type
	// 12, and no other piece does.
	return piece.ID > 0 && PropModule::GetEquipType(piece.ID) == EventTools::GetEquipType(event) &&
	       (piece.ID == OnlyForSpecialWork) == (EventType(event) == SpecialWork);
}

} // namespace

int EventTools::GetEquipType(int EventID) {
	switch (EventType(EventID)) {
	case 2: return 5;
	case 3: return 6;
	case 4:
	case SpecialWork: return 7;
	default: return 0;
	}
}

std::string EventTools::GetUseEquipName(int EventID) {
	if (EventType(EventID) != SpecialWork) return Word(ToolNames + GetEquipType(EventID));
	auto *tool = CSV::equipment_def::Get(OnlyForSpecialWork);
	return tool ? DescFormat::GetDesc(tool->equip_name()) : "";
}

int EventTools::GetAllEquipDurable(int EventID) {
	int type = GetEquipType(EventID), sum = 0;
	if (type == 0) return 0;
	auto count = [&](const PropInfo &piece) {
		if (Suits(piece, EventID)) sum = NumFormat::Sum(sum, std::max(piece.Durable, 0));
	};
	for (const auto &prop : OutMapSystem::Instance->outBackpack.propList)
		if (prop->Type == PropType::Equipment) count(*prop);
	// Types count from 1 and the array from 0, so type 5 lies at index 4; type 0 has to be turned
	// away before this.
	count(HeroInfo::EquipArray()[type - 1]);
	return sum;
}

std::string EventTools::NeedText(int EventID) {
	auto *event = CSV::survive_instance_event::Get(EventID);
	int need = event ? event->need_durability() : 0;
	return Format(Word(Words::NeedsTool), GetUseEquipName(EventID), need) +
	       Punctuation::Bracketed(HaveAndNeed(GetAllEquipDurable(EventID), need));
}

void EventTools::TellMissing(int EventID) {
	constexpr int Axe = 5, NoAxe = 575, NoKnife = 2983; // the texts of the other tools follow that of the axe
	constexpr int TooWorn = 8305;
	int type = GetEquipType(EventID);
	if (type == 0) return;
	if (GetAllEquipDurable(EventID) > 0) return Toast(TooWorn);
	Toast(EventType(EventID) == SpecialWork ? NoKnife : NoAxe + type - Axe);
}

void EventTools::PropConsume(int EventID, float para) {
	auto *event = CSV::survive_instance_event::Get(EventID);
	int type = GetEquipType(EventID);
	if (!event || type == 0) return;
	// Rounded up, so a small share still costs a point: a need of 15 at 0.5 takes 8.
	int rest = Truncate(std::ceil(float(event->need_durability()) * para));
	PropInfo &worn = HeroInfo::EquipArray()[type - 1];
	while (rest > 0) {
		PropInfo *tool = &worn;
		auto &props = OutMapSystem::Instance->outBackpack.propList;
		auto carried = props.end();
		// A worn piece that does not suit stays on, and the bag's piece wears out where it lies.
		if (!Suits(worn, EventID)) {
			carried = std::ranges::find_if(props, [EventID](const auto &prop) {
				return prop->Type == PropType::Equipment && prop->Durable > 0 && Suits(*prop, EventID);
			});
			if (carried == props.end()) break;
			tool = carried->get();
			if (worn.ID < 1) { // his hand is free: he keeps it there
				auto piece = *carried;
				PropModule::UseProp(*piece, 1, OperationPlace::NewMap);
				OutMapSystem::Instance->outBackpack.DeleteProp(piece, 1);
				// If the slot is still empty, another pass would just take the next piece from the
				// bag, so it ends here.
				if (worn.ID < 1) break;
				continue;
			}
		}
		// With 7 to spend, a piece with 5 gives 5 and goes, and the next one gives 2. A piece with
		// 20 keeps 13, and rest is then 0.
		int spent = std::clamp(tool->Durable, 0, rest);
		tool->Durable -= spent;
		rest -= spent;
		if (tool->Durable > 0) continue;
		if (tool == &worn)
			worn = {};
		else
			props.erase(carried);
	}
	Hero::UpdateCacheHeroEquipAttribute();
}

void EventTools::DurabilityConsumption() {
	if (!GearWear::IsSpared()) GearWear::WearOnExpedition();
}

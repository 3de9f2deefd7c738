/*
 * Shows what an event offers and asks whether to begin. Init keeps the unit and the callback,
 * fills the title, pets and possible finds from the event's rows, and decides whether the player
 * may back out. The confirming button checks the tools once more, runs the callback and closes the
 * panel; the other two buttons close it without running anything.
 */
#include "game/modes/expedition/causeway/events/OutMapEventPanel_Backup.h"

#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/Punctuation.h"
#include "game/items/DropModule.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/modes/expedition/OutMapUtil.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/tasks/UnLcokCondition.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/PanelUtil.h"
#include "game/units/PetData.h"
#include "tables/pet_def.h"
#include "tables/survive_instance_event.h"
#include "tables/survive_monster_def.h"
#include "tables/survive_monster_grow.h"

#include <algorithm>

COMPONENT_NAME(OutMapEventPanel_Backup)

void OutMapEventPanel_Backup::Created() {
	PetData::OutPetUp();
	for (const char *way : {"Ret", "False"}) OnClick(way, [this] { LoadPanel::ClosePanel(node); });
	OnClick("True", &OutMapEventPanel_Backup::OnClickTrueBtn);
}

void OutMapEventPanel_Backup::Init(std::shared_ptr<OutMapUnitData> unit, int EventID, std::function<void()> callback) {
	unitData = std::move(unit);
	WorkCallBack = std::move(callback);
	survive_Instance_Event = CSV::survive_instance_event::Get(EventID);
	// Without a row nothing is filled in, and the callback is never run.
	if (!survive_Instance_Event) return LoadPanel::ClosePanel(node);
	InitTop();
	InitPetList();
	InitDropList();
	SetText("False/Text", Word(Words::Leave));
	SetText("True/Text", DescFormat::GetDesc(survive_Instance_Event->event_type_desc()));

	// Who chases him lets nobody go, unless there is nothing with which to begin.
	constexpr int Still = 0, Flees = 3;
	auto *grow = CSV::survive_monster_grow::Get(survive_Instance_Event->event_target());
	// HasTools must be the same test that OnClickTrueBtn makes. If this one passed and that one
	// failed, the player would sit before a panel with no way out and a button that refuses him.
	bool mayLeave =
	    !grow || grow->ai_type() == Still || grow->ai_type() == Flees || grow->patrol_range() == 0 || !HasTools();
	for (const char *way : {"Ret", "False"}) At(way)->Show(mayLeave);
	if (!mayLeave) At("True")->offset.x = 0;
}

void OutMapEventPanel_Backup::InitTop() {
	constexpr int Contents = 1112;
	const auto &event = *survive_Instance_Event;
	std::string name;
	if (auto *grow = CSV::survive_monster_grow::Get(event.event_target()))
		name = DescFormat::GetDesc(grow->monster_name());
	// With MaxTimes 3, one use shows 2/3. After three uses the difference is 0 and is lifted to 1,
	// because UseTimes stays at 3 when the unit returns.
	int left = std::max(unitData->MaxTimes - unitData->UseTimes, 1); // after its rest it has one again
	SetText("Title", name + Punctuation::Bracketed(Format("{0}/{1}", left, unitData->MaxTimes)));
	if (auto *monster = CSV::survive_monster_def::Get(event.event_target())) {
		auto picture = Find<Image>("Image");
		picture->sprite = LoadSprite::GetUnitPicture(monster->res_id());
		picture->NativeSize();
		picture->node->scale = Vec3(1, 1, 1) * monster->ui_res_factor();
	}
	SetText("Desc", DescFormat::GetDesc(event.event_start_desc()));
	SetText("T1", Word(Contents));
	SetText("Hint", OutMapUtil::NeedText(event.id()));
}

void OutMapEventPanel_Backup::InitPetList() {
	for (const auto &pet : OutMapSystem::Instance->outBackpack.petList) {
		auto *kind = pet->ID > 0 ? CSV::pet_def::Get(pet->ID) : nullptr;
		// Entries with an ID of 0 or less, or with no row for their kind, get no item in the list.
		if (!kind) continue;
		NodeRef item = PanelUtil::CloneObj(At("PetList/Item"), At("PetList"));
		item->Find<Image>("Icon")->sprite = LoadSprite::GetUnitIcon(kind->res_id());
		item->Find<Image>("Icon")->color = PetData::GetPetColor(pet->awakenLv);
		item->Find<Image>("Hp/Image")->fill.amount = PetData::PartOfHp(*pet);
		item->Find<Text>("Name")->text = DescFormat::GetDesc(kind->pet_name());
	}
}

/// All that it might be; what comes of the work is rolled afterwards.
void OutMapEventPanel_Backup::InitDropList() {
	for (const auto &drop : DropModule::DropIDToPropList(survive_Instance_Event->drop_id())) {
		NodeRef item = PanelUtil::CloneObj(At("DropList/Item"), At("DropList"));
		item->Find<Image>("Image")->sprite = LoadSprite::GetMaterialSprite(drop->Type, drop->ID);
		// The handler runs long after the loop, so it holds its own copy of drop and not the
		// loop's reference.
		item->Find<Button>("")->click.Add([drop] { PropInfoPanel::Show(drop->Type, drop->ID, 1); });
	}
}

// Both halves must hold: the costs in the row are met, and the durability counted for this event
// reaches need_durability. With 10 needed, 10 is enough and 9 is not.
bool OutMapEventPanel_Backup::HasTools() const {
	const auto &event = *survive_Instance_Event;
	return UnLcokCondition::ConditionIsFinish(event.cost_type(), event.cost_para1(), event.cost_para2(),
	                                          event.cost_para3(), event.cost_type_is_all(), OperationPlace::Normal) &&
	       OutMapUtil::GetAllEquipDurable(event.id()) >= event.need_durability();
}

void OutMapEventPanel_Backup::OnClickTrueBtn() {
	if (!survive_Instance_Event) return;
	if (!HasTools()) return OutMapUtil::TellMissing(survive_Instance_Event->id());
	// The callback is taken out before it runs, so a second tap finds it empty and cannot begin
	// the work twice.
	if (auto begin = std::exchange(WorkCallBack, {})) begin();
	LoadPanel::ClosePanel(node);
}

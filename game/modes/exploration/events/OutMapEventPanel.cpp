/*
 * Shows what an event is, what it needs and what it may yield, and then lets the player begin or
 * leave. Init stores the two callbacks and fills the window from the event's row and, if there is
 * one, its monster's. For work, beginning checks the tools, closes the panel and then calls back;
 * for a fight the panel stays open. Leaving a fight is a matter of luck that worsens with the days
 * on the map, and a failed try takes the way out away.
 */
#include "game/modes/exploration/events/OutMapEventPanel.h"

#include "engine/base/Random.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/Punctuation.h"
#include "game/items/DropModule.h"
#include "game/items/DropTables.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/modes/expedition/OutMapUtil.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/modes/exploration/events/EventType.h"
#include "game/shop/adverts/Aids.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/PanelUtil.h"
#include "game/units/PetData.h"
#include "tables/pet_def.h"
#include "tables/survive_instance_event.h"
#include "tables/survive_monster_def.h"

namespace NewMap_2 {

COMPONENT_NAME(OutMapEventPanel)
SCREEN(OutMapEventPanel, .taps = Screen::Guided, .parts = {{"DropList", Screen::Free}}, .world = Screen::Still)

namespace {

constexpr int AllEscapes = 10000, NoWayOut = 2676;

/// Of so many. Days of earlier visits count on maps that are kept.
int64_t FailedEscapes() {
	// Grows with the square of the days: 1 day gives 200 of 10000 (2%), 5 days 5000 (half), 7 days
	// 9800, and 8 days 12800, which is past all escapes. The count is 64 bits wide so that the
	// square of a large number of days still fits.
	constexpr int EachDay = 200;
	int64_t days = OutMapSystem::Instance->playerData.liveDay;
	return days * days * EachDay;
}

bool CanEscape() { return FailedEscapes() < AllEscapes; }

} // namespace

void OutMapEventPanel::Created() {
	for (const char *way : {"Ret", "Cancel"}) OnClick(way, &OutMapEventPanel::OnClose);
	OnClick("True", &OutMapEventPanel::OnClickTrueBtn);
	Aids::given->Add(*this, [this](AdvertisementType) { UpdateHint(); });
}

bool OutMapEventPanel::IsFight() const {
	return survive_Instance_Event && EventType::IsFight(survive_Instance_Event->event_type());
}

void OutMapEventPanel::Init(std::shared_ptr<OutMapUnitData> data, int EventID, std::function<void()> begin,
                            std::function<void(int)> end) {
	constexpr int RunAway = 14920; // it often has its price
	unitData = std::move(data);
	WorkCallBack = std::move(begin);
	endCallback = std::move(end);
	survive_Instance_Event = CSV::survive_instance_event::Get(EventID);
	// Without a row the panel closes at once, and neither callback is called.
	if (!survive_Instance_Event) return LoadPanel::ClosePanel(node);
	survive_Monster_Def = CSV::survive_monster_def::Find(survive_Instance_Event->event_target());
	InitTopInfo();
	InitPetList();
	InitDropList();
	At("Ret")->Show(!IsFight());
	SetText("Cancel/Text", Word(IsFight() ? RunAway : Words::Leave));
	SetText("True/Text", DescFormat::GetDesc(survive_Instance_Event->event_type_desc()));
	// When no try could succeed, the ways out are hidden from the start instead of after a failed
	// one.
	if (IsFight() && !CanEscape()) LeaveOnlyTheFight();
}

void OutMapEventPanel::InitTopInfo() {
	constexpr int MayYield = 1112;
	std::string name;
	if (survive_Monster_Def) {
		name = DescFormat::GetDesc(survive_Monster_Def->monster_name());
		auto picture = Find<Image>("Icon");
		picture->sprite = LoadSprite::GetUnitPicture(survive_Monster_Def->res_id());
		picture->node->scale = Vec3(1, 1, 1) * survive_Monster_Def->ui_res_factor();
	}
	// Shows the uses that are left: with MaxTimes 3 and UseTimes 1 it reads 2/3. Without a monster
	// the name stays empty and only the numbers stand there.
	SetText("Title", name + Punctuation::Bracketed(
	                            Format("{0}/{1}", unitData->MaxTimes - unitData->UseTimes, unitData->MaxTimes)));
	SetText("Desc", DescFormat::GetDesc(survive_Instance_Event->event_start_desc()));
	SetText("T1", Word(MayYield));
	UpdateHint();
}

void OutMapEventPanel::UpdateHint() {
	// The signal for a given aid is joined in Created, so it may come before Init has set a row.
	if (!survive_Instance_Event) return;
	SetText("Hint", !IsFight()    ? OutMapUtil::NeedText(survive_Instance_Event->id())
	                : CanEscape() ? ""
	                              : Word(NoWayOut));
}

void OutMapEventPanel::InitPetList() {
	At("PetList")->Show(IsFight());
	if (!IsFight()) return;
	for (const auto &pet : OutMapSystem::Instance->outBackpack.petList) {
		auto *kind = pet->ID > 0 ? CSV::pet_def::Get(pet->ID) : nullptr;
		if (!kind) continue;
		NodeRef item = PanelUtil::CloneObj(At("PetList/Viewport/Content/Item"), At("PetList/Viewport/Content"));
		item->Find<Image>("Icon")->sprite = LoadSprite::GetUnitIcon(kind->res_id());
		item->Find<Image>("Icon")->color = PetData::GetPetColor(pet->awakenLv);
		item->Find<Image>("Slider/Image")->fill.amount = PetData::PartOfHp(*pet);
		item->Find<Text>("Name")->text = DescFormat::GetDesc(kind->pet_name());
	}
}

/// What comes both into the bag and home is there once.
void OutMapEventPanel::InitDropList() {
	Records<PropInfo> drops;
	auto add = [&](int dropID) {
		// Merging keeps one entry for a thing that several drops share. The list shows what may
		// come; nothing is given here.
		for (const auto &drop : DropModule::DropIDToPropList(dropID)) DropTables::Merge(drops, *drop);
	};
	add(survive_Instance_Event->drop_id());
	for (int dropID : survive_Instance_Event->drop_id2()) add(dropID);
	for (const auto &drop : drops) {
		NodeRef item = PanelUtil::CloneObj(At("DropList/Viewport/Content/Item"), At("DropList/Viewport/Content"));
		item->Find<Image>("Image")->sprite = LoadSprite::GetMaterialSprite(drop->Type, drop->ID);
		item->Find<Button>("")->click.Add([drop] { PropInfoPanel::Show(drop->Type, drop->ID, 1); });
	}
}

/// A fight's line-up lies over this panel, which goes when the fight begins.
void OutMapEventPanel::OnClickTrueBtn() {
	if (IsFight()) {
		// The callback is copied and not moved out, because the panel stays open under the
		// line-up: if he closes that without fighting, the button must work again. The copy also
		// lives on if the member goes away during the call.
		if (auto begin = WorkCallBack) begin();
		return;
	}
	if (!survive_Instance_Event) return OnClose();
	const auto &event = *survive_Instance_Event;
	// With too little durability the panel stays open and tells what is missing, so he can get a
	// tool and press again.
	if (OutMapUtil::GetAllEquipDurable(event.id()) < event.need_durability())
		return OutMapUtil::TellMissing(event.id());
	// Taken out of the member first, since closing may destroy the panel and its members with it.
	// The work begins only after the panel is closed.
	auto begin = std::exchange(WorkCallBack, {});
	LoadPanel::ClosePanel(node);
	if (begin) begin();
}

void OutMapEventPanel::LeaveOnlyTheFight() {
	for (const char *way : {"Ret", "Cancel"}) At(way)->Show(false);
	At("True")->offset.x = 0;
}

void OutMapEventPanel::OnClose() {
	// The draw runs from 0 to 9999, so on day 0 nothing is below 0 and he gets away each time; on
	// day 5 the draws 0 to 4999 hold him back. A failed try hides both ways out, so he can't
	// simply draw again.
	if (IsFight() && Random::Range(0, AllEscapes) < FailedEscapes()) {
		LeaveOnlyTheFight();
		return Toast(NoWayOut);
	}
	// Moved out before the close for the same reason as in OnClickTrueBtn; the callback then hears
	// Left.
	auto end = std::exchange(endCallback, {});
	LoadPanel::ClosePanel(node);
	if (end) end(Left);
}

} // namespace NewMap_2

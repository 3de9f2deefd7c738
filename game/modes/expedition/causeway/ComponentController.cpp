/*
 * Turns taps on a hex map widget into walking or use, and keeps its picture in step with its saved
 * state. A tap from afar stores the widget as the map's target and sends the player off; the move
 * listener later stops him beside it, and another tap then uses it. Every frame the states found
 * at Init are checked, so used things return when their time is up.
 */
#include "game/modes/expedition/causeway/ComponentController.h"

#include "engine/base/Texts.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/Punctuation.h"
#include "game/modes/expedition/causeway/CollectionEventsPanel_Backup.h"
#include "game/modes/expedition/causeway/HexagonMap.h"
#include "game/modes/expedition/causeway/NewSceneMapPanel_Backup.h"
#include "game/modes/expedition/causeway/RoleController.h"
#include "game/modes/exploration/OutMapSystem.h"
#include "game/ui/Toast.h"
#include "game/world/scenes/MapInfoModule.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "game/world/scenes/widgets/WidgetClicks.h"
#include "game/world/scenes/widgets/WidgetRenewal.h"
#include "tables/part_respond_event_def.h"

void ComponentController::Init(Kind type, int id) {
	WidgetType = type;
	WidgetID = id;
	if (type == Single) WidgetNature = MapInfoModule::FindMapWidgetNature(id);
	for (const char *part : {"Icon", "Name"}) node->Find<Button>(part)->click.Add([this] { OnClickItem(); });
	// In a group each icon is named after the id of its widget. Names that aren't numbers get no
	// click.
	for (const NodeRef &icon : node->At("FunctionIcon")->Children())
		if (auto function = ReadInt(icon->name)) {
			icon->Find<Button>("")->click.Add([function] { ShowFunction(*function); });
			if (auto member = MapInfoModule::FindMapWidgetNature(*function)) members.push_back(member);
		}
}

Coordinate ComponentController::GetInteractivePosition() const {
	return HexagonMap::Me->GetHexagonBoxPosition(node->LocalPos());
}

void ComponentController::OnClickItem() {
	if (!OpenMap::TakesTap()) return;
	auto &map = *NewSceneMapPanel_Backup::Me;
	if (!HexagonMap::Me->Touches(GetInteractivePosition(), map->GetPlayerBox())) {
		// PlayerMoveListener compares with this node, so that other widgets on the way don't stop
		// him.
		map->TargetObj = node;
		return map->Player()->Target(GetInteractivePosition());
	}
	if (WidgetType == Single) return ShowFunction(WidgetID);
	NodeRef icons = node->At("FunctionIcon");
	icons->Show(!icons->Shown());
	// Reads the state just switched: the name gives way to the icons and returns when they close.
	node->At("Name")->Show(!icons->Shown());
}

void ComponentController::PlayerMoveListener(Coordinate box) {
	auto &map = *NewSceneMapPanel_Backup::Me;
	if (map->TargetObj.Get() != node || !HexagonMap::Me->Touches(GetInteractivePosition(), box)) return;
	// Stops him on the first box that touches the widget, before he enters its own.
	OutMapSystem::Instance->playerData.IsMoving = false;
	map->TargetObj = {};
}

void ComponentController::ShowFunction(int id) {
	auto widget = MapInfoModule::FindMapWidgetNature(id);
	auto *row = CSV::part_respond_event_def::Get(id);
	if (!widget || !row) return;
	// A used widget takes no action; the tap at most tells how long it still needs.
	if (widget->IsUse()) {
		if (auto left = WidgetRenewal::TimeLeft(*widget, *row))
			Toast(DescFormat::GetDesc(row->name()) + Punctuation::Bracketed(*left)); // as other maps say it
		return;
	}
	constexpr int EventChain = 12; // a type of widgets
	if (row->type() != EventChain) return WidgetClicks::Use(widget);
	if (row->is_click() != 1) return;
	if (auto panel = Open<CollectionEventsPanel_Backup>()) panel->Init(id);
}

void ComponentController::ShowIcon(int picture) {
	// Stores the new number and compares the old one in one go. Frame gets here again and again
	// while a widget is used, and the sprite is loaded just on a change.
	if (std::exchange(shownPicture, picture) == picture) return;
	auto icon = node->Find<Image>("Icon");
	icon->sprite = LoadSprite::GetPartRespond(picture);
	icon->NativeSize();
}

void ComponentController::Frame() {
	if (WidgetNature) Renew(*WidgetNature, true);
	for (const auto &member : members) Renew(*member, false);
}

/// Shows whether it was used, and lets it come back in its time.
void ComponentController::Renew(MapWidgetNature &widget, bool isPicture) {
	// Unused widgets end here, which leaves their picture alone.
	auto *row = widget.IsUse() ? CSV::part_respond_event_def::Find(widget.ID) : nullptr;
	if (!row) return;
	bool isUsed = WidgetRenewal::TimeLeft(widget, *row).has_value();
	// The flag is cleared and the normal picture set in the same pass, because the next pass
	// returns early.
	if (!isUsed) widget.SetIsUse(false);
	// A renew_disp of 0 means no picture of its own for the used state, so the normal one stays.
	if (isPicture) ShowIcon(isUsed && row->renew_disp() > 0 ? row->renew_disp() : row->resource_id());
}

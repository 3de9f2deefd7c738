/*
 * Ties a row of the widget table to its state on this map and brings the node in line with both in
 * each frame. Init must find row and state first; until then Frame does nothing. Frame settles
 * whether a used widget goes or renews, then whether it is seen, and last its picture and task
 * mark. The state is shared with the functions that use the widget, so their changes show here
 * without a call.
 */
#include "game/modes/exploration/camp/ComponentController.h"

#include "engine/base/Texts.h"
#include "engine/draw/Pictures.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "game/app/Util.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/SetLanguage.h"
#include "game/modes/exploration/NewSceneMapPanel.h"
#include "game/modes/exploration/RoleController.h"
#include "game/modes/exploration/camp/WidgetFunctions.h"
#include "game/modes/exploration/events/MapTasks.h"
#include "game/units/HeroInfo.h"
#include "game/world/MapIds.h"
#include "game/world/elements/MapElementModule.h"
#include "game/world/scenes/EventDispCondition.h"
#include "game/world/scenes/MapInfoModule.h"
#include "game/world/scenes/MapWidgetNature.h"
#include "game/world/scenes/widgets/WidgetRenewal.h"
#include "tables/part_respond_event_def.h"

#include <cmath>
#include <utility>

namespace NewMap_2 {

static constexpr int Unseen = -1, Unchanged = 0; ///< what renew_disp says besides a picture
static constexpr int PulsingWidget = 600007;     ///< the map shows the player that it has come

void ComponentController::Init(int WidgetID) {
	part_Respond_Event_Def = CSV::part_respond_event_def::Get(WidgetID);
	auto *state =
	    MapInfoModule::GetMapWidgetNature(MapInfoModule::OnExplorationMap, NewSceneMapPanel::Me->MapID, WidgetID);
	// Without a row or a state WidgetNature stays null and no click is connected, so the node
	// stays idle.
	if (!part_Respond_Event_Def || !state) return;
	WidgetNature = MapElementModule::Hold(*state);
	shown = {part_Respond_Event_Def->resource_id(), false};
	node->At("Info/TaskState")->Show(false);
	auto showName = [this] {
		node->Find<Text>("Info/Name")->text = DescFormat::GetDesc(part_Respond_Event_Def->name());
	};
	showName();
	// The name is written anew when the language changes, as the text holds only the translated
	// result.
	SetLanguage::changed->Add(*this, showName);
	node->Find<Button>("Icon")->click.Add([this] { OnClickItem(); });
}

void ComponentController::Use() { WidgetFunctions::Use(WidgetNature); }

void ComponentController::Frame() {
	// The first frame runs even while the map stands, so that a widget made behind an open screen
	// still gets its proper look.
	if (!WidgetNature || (RoleController::MapStands() && !isFirst)) return;
	bool isLava = NewSceneMapPanel::Me->MapID == MapIds::LavaMap;
	// Only the lava map keeps a used widget, for Renew to bring back.
	if (WidgetNature->IsUse() && !isLava) return node->Remove();
	if (WidgetNature->IsUse()) Renew();

	// Use is asked again here because Renew may just have ended it.
	bool isUsedUnseen = WidgetNature->IsUse() && part_Respond_Event_Def->renew_disp() == Unseen;
	bool isThere = !isUsedUnseen && EventDispCondition::WidgetIsDisp(*part_Respond_Event_Def, OperationPlace::NewMap);
	// IsThere still gives the answer of the frame before, as Appear comes later. So this runs only
	// when the widget turns from absent to present; with Appear moved up it would not run.
	if (isThere && !IsThere() && WidgetNature->ID == PulsingWidget) {
		constexpr float Time = 2;
		NewSceneMapPanel::Me->CameraMoveToPosition(node->LocalPos(), Time);
		Run(Pulse());
	}
	Appear(isThere);
	isFirst = false;
	UpdateImage();
	UpdateStaskState();
}

Task ComponentController::Pulse() {
	constexpr float Half = 0.5f; // seconds from one size to the other
	for (float time = 0;; time += float(Clock::Step())) {
		// The phase goes from 0 to 2 in one second: at 0.25 s it is 0.5 and the size 1.5, at 0.5 s
		// the size is 2, at 0.75 s it is 1.5 again.
		float phase = std::fmod(time, 2 * Half) / Half;
		float size = 1 + (phase < 1 ? phase : 2 - phase);
		if (IsThere()) node->scale = {size, size, 1};
		co_await NextFrame();
	}
}

// What it looks like

/// Some look different once they are done.
void ComponentController::ShowIcon(int picture, bool isDone) {
	// UpdateImage asks in each frame; the exchange stores the new pair and returns the old one, so
	// sprites are looked up only when something differs.
	if (std::exchange(shown, std::pair(picture, isDone)) == std::pair(picture, isDone)) return;
	auto icon = node->Find<Image>("Icon");
	const Sprite *done = isDone ? Pictures::FindOwn(Format("ImagePref/PartRespond/{0}_done", picture)) : nullptr;
	// A picture without a done version keeps its plain one.
	icon->sprite = done ? done : LoadSprite::GetPartRespond(picture);
	icon->NativeSize();
}

/// A chain of events may have gone so far that one sees it.
void ComponentController::UpdateImage() {
	const auto &row = *part_Respond_Event_Def;
	constexpr int EventChain = 12;
	// The mark stays once it is set, so the changed picture remains when the chain moves on to an
	// event that is not in the list.
	if (row.type() == EventChain && WidgetNature->NowEvent != 0 &&
	    Util::ArrayContain(row.type_para4(), WidgetNature->NowEvent))
		WidgetNature->IsClicked = true;
	bool isUsed = WidgetNature->IsUse() && row.renew_disp() > Unchanged;
	bool hasChanged = row.type() == EventChain && WidgetNature->IsClicked && !row.type_para5().empty();
	// The picture for a used widget goes before that of a chain. A renew_disp of 0 or -1 names no
	// picture, so such a widget falls through to the other two.
	ShowIcon(isUsed       ? row.renew_disp()
	         : hasChanged ? row.type_para5()[0]
	                      : row.resource_id(),
	         WidgetNature->IsDrop || WidgetNature->IsUse());
}

/// Over somebody who has given the player a task.
void ComponentController::UpdateStaskState() {
	int id = WidgetFunctions::TaskOf(*part_Respond_Event_Def);
	// A dropped widget looks up no task, so it gets no mark and is not finished again below.
	auto task = id && !WidgetNature->IsDrop ? MapTasks::Find(id) : nullptr;
	bool isRunning = task && (task->TaskState == MainTaskInfo::Runs || task->TaskState == MainTaskInfo::Done);
	NodeRef mark = node->At("Info/TaskState");
	mark->Show(isRunning);
	if (isRunning)
		mark->Get<Image>()->sprite =
		    LoadSprite::GetCommen(task->TaskState == MainTaskInfo::Done ? "TaskState_Done" : "TaskState_Undone");
	if (task && task->TaskState == MainTaskInfo::HandedIn) WidgetFunctions::Finish(*WidgetNature);
}

/// It comes back in its time, unless that was the last one.
void ComponentController::Renew() {
	const auto &row = *part_Respond_Event_Def;
	// With a limit of 3 the third use is the last; a limit below 1 never ends. A last use with a
	// renew_disp of 0 leaves the widget standing, but used for good.
	bool wasLast = row.renew_times_limit() >= 1 && WidgetNature->UseTimes >= row.renew_times_limit();
	if (wasLast && row.renew_disp() != Unchanged) return node->Remove();
	if (!wasLast && !WidgetRenewal::TimeLeft(*WidgetNature, row)) WidgetNature->SetIsUse(false);
}

} // namespace NewMap_2

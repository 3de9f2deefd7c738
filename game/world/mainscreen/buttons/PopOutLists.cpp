/*
 * Opens the lists above the lower row through Open, which closes the others first and notes the
 * time. UpdatePlotState has to be called again and again, as it looks at the present press and the
 * time passed. A press on the tasks' button clears isHoldingTasks and a long one sets it, so the
 * flag still tells afterwards how the last press went.
 */
#include "game/world/mainscreen/buttons/PopOutLists.h"

#include "engine/ui/Input.h"
#include "game/save/PlayerData.h"
#include "game/ui/ListenMouseClick.h"
#include "game/ui/Screen.h"
#include "game/ui/WayOut.h"
#include "game/ui/gestures/ListenClickEventType.h"
#include "game/world/ExplorationSchedule.h"
#include "game/world/guide/GuidePanel.h"

void PopOutLists::Created() {
	auto tasks = At("RightDown/Task")->Add<ListenClickEventType>();
	tasks->ClickDownEvent.Add([self = Ref(this)] { self->isHoldingTasks = false; });
	tasks->LongClickOBJEvent.Add([self = Ref(this)](NodeRef) {
		if (GuidePanel::Me || Screen::WorldStands()) return;
		self->isHoldingTasks = true;
		self->Open(Tasks, "Task");
	});
	node->Add<OpenPart>()->close = [this] {
		// Has to be asked before the lists are closed, or the answer would be false each time.
		bool isAnyOpen = Of(Story)->Shown() || Of(Companions)->Shown() || Of(Tasks)->Shown();
		CloseSmallUI();
		return isAnyOpen;
	};
}

NodeRef PopOutLists::Of(List list) const {
	static constexpr const char *Names[Count] = {"List1", "List2", "List3"};
	return At("RightDown")->At(Names[list]);
}

void PopOutLists::CloseSmallUI() {
	for (List list : {Story, Companions, Tasks}) Of(list)->Show(false);
}

void PopOutLists::OnClickPlot() {
	if (Of(Story)->Shown())
		Of(Story)->Show(false);
	else
		Open(Story, "Plot");
}

void PopOutLists::OnClickPet() {
	// Noted before everything is closed, so that a second tap closes the list and doesn't open it
	// again.
	bool isOpen = Of(Companions)->Shown();
	CloseSmallUI();
	Of(Companions)->At("FormUp/Lock")->Show(!PlayerData::Me->explorationSchedule->PetHouseIsUnLock);
	if (!isOpen) Open(Companions, "Pet");
}

void PopOutLists::Open(List list, const char *button) {
	CloseSmallUI();
	ClickPlotTime = Clock::Real();
	// Only x follows the button, which moves as the row grows; the list keeps its own height.
	Of(list)->SetLocalPos({At("RightDown")->At(button)->LocalPos().x, Of(list)->LocalPos().y});
	Of(list)->Show(true);
}

void PopOutLists::UpdatePlotState() {
	constexpr double OpenFor = 10;
	bool isElsewhere = Input::Down() && ListenMouseClick::CloseHomeFunctionList();
	// With no list open this merely hides what is hidden already.
	if (isElsewhere || Clock::Real() - ClickPlotTime > OpenFor) CloseSmallUI();
}

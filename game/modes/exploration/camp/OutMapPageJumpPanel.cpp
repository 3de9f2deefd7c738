/*
 * Runs the card of a place. Its button closes the card and passes control to the callback given at
 * opening, while finished work takes the cost, pays out or opens the puzzle, then refreshes the
 * map.
 */
#include "game/modes/exploration/camp/OutMapPageJumpPanel.h"

#include "game/items/DropModule.h"
#include "game/items/rewards/ShowRewardPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/world/OpenMap.h"
#include "game/world/scenes/widgets/WidgetIds.h"
#include "tables/part_respond_event_def.h"

namespace NewMap_2 {

COMPONENT_NAME(OutMapPageJumpPanel)
SCREEN(OutMapPageJumpPanel, .taps = Screen::Guided, .parts = {{"Cost", Screen::Free}})

void OutMapPageJumpPanel::Init(int WidgetID, std::function<void()> then) {
	callback = std::move(then);
	if (!Present(WidgetID)) Close();
}

void OutMapPageJumpPanel::OnClickBtn() {
	// The callback is moved out before Close, so that it can still run when the card has gone.
	auto then = std::exchange(callback, {});
	Close();
	if (then) then();
}

void OutMapPageJumpPanel::OnClickRet() { Close(); }

void OutMapPageJumpPanel::InitState_3() {
	constexpr int Opened = 850;
	Cost().Take();
	if (row->type() == WidgetType::Chest) {
		if (auto items = MapElementModule::Roll(Truncate(row->type_para1()))) {
			DropModule::AddDropProp(*items, false, 1);
			if (auto panel = Open<ShowRewardPanel>()) panel->Init(*items);
		}
		Toast(Opened);
	} else {
		LoadPanel::AddPanel("PuzzlePanel");
	}
	OpenMap::Refresh();
	Close();
}

} // namespace NewMap_2

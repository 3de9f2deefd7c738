/*
 * Tells a story in a panel that moves on by one row with each tap on the background. Init chooses
 * the story of a map element and passes it to InitByPlotID, which finds the first and last row and
 * shows the first. A story without rows ends at once, so the callback still runs.
 */
#include "game/tasks/plots/NpcTalkPanel.h"

#include "game/save/PlayerData.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/ui/LoadPanel.h"
#include "tables/part_respond_event_def.h"

#include <utility>

COMPONENT_NAME(NpcTalkPanel)

Global<Ref<NpcTalkPanel>> NpcTalkPanel::Me;

void NpcTalkPanel::Created() {
	Me = this;
	OnClick("BG", &NpcTalkPanel::OnClickBG);
}

void NpcTalkPanel::Init(int id) {
	constexpr int DuringTask = 18;
	const auto *element = CSV::part_respond_event_def::Get(id);
	if (!element) return LoadPanel::ClosePanel(node);
	int chosen = 0;
	// Counting down lets the first matching entry win; without a match, entry 0 stays chosen.
	for (int i = element->disp_condition().size() - 1; i >= 0; i--)
		if (element->disp_condition()[i] == DuringTask &&
		    element->disp_condition_para1()[i] == PlayerData::Me->mainTaskInfo->TaskID)
			chosen = i;
	bool hasTalk = !element->disp_condition_para3().empty();
	InitByPlotID(hasTalk ? element->disp_condition_para3()[chosen] : 0, {});
}

void NpcTalkPanel::InitByPlotID(int ID, std::function<void()> callback) {
	onCloseCallback = std::move(callback);
	StartPlotID = EndPlotID = 0;
	FindRows(ID);
	NowPlotID = StartPlotID;
	if (NowPlotID == 0)
		OnClickBG(); // there is no such story
	else
		InitPlot();
}

void NpcTalkPanel::OnClickBG() {
	if (NowPlotID < EndPlotID) {
		NowPlotID++;
		return InitPlot();
	}
	LoadPanel::ClosePanel(node);
	// The callback is taken out before it runs, so it cannot run twice.
	if (auto callback = std::exchange(onCloseCallback, {})) callback();
}

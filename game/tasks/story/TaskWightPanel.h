#pragma once

#include "game/ui/dialogs/Dialog.h"

class MapWidgetNature;
namespace CSV {
class part_respond_event_def;
}

/// Somebody on a map who has several tasks for the player, and perhaps something to exchange.
class TaskWightPanel : public Dialog<TaskWightPanel> {
public:
	void Init(const MapWidgetNature &Weight);

	void Created() override;

private:
	void SetTaskButton();
	void AddTask(int TaskID);
	void OnClickTaskItem(int TaskID);
	void OnClickTaskBtn();
	void OnClickExchange();
	void OnClose() { LoadPanel::ClosePanel(node); }

	const CSV::part_respond_event_def *part_Respond_Event_Def = nullptr;
	int ClickTaskID = 0; ///< chosen; 0 for none
};

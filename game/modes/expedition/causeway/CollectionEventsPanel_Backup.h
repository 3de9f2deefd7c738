#pragma once

#include "game/ui/dialogs/Dialog.h"

#include <memory>

class MapWidgetNature;
namespace CSV {
class part_respond_event_def;
class survive_instance_event;
class survive_instance_event_gather;
} // namespace CSV

/// A chain of events behind something that stands on a map. Once it is unlocked, each event offers up to three things
/// to do; the one that is chosen takes some time, wears the hero's tool, and says what comes next.
class CollectionEventsPanel_Backup : public Dialog<CollectionEventsPanel_Backup> {
public:
	/// A row of part_respond_event_def whose first parameter is the chain.
	void Init(int WidgetID);

	void Created() override;

private:
	void ShowLocked(const CSV::survive_instance_event_gather &chain);
	void ShowEvent();
	void ShowHint();
	void Choose(const NodeRef &item, int option);
	void BeginWork();
	void FinishWork();
	void ShowResult();
	void Quit(int caption);
	/// One of the buttons "1" to "3"; without an action it is pale and does nothing.
	void Offer(const NodeRef &item, std::string text, std::function<void()> action);
	void ShowState(bool isWork);

	std::shared_ptr<MapWidgetNature> widgetNature;
	const CSV::part_respond_event_def *widget = nullptr;
	const CSV::survive_instance_event *event = nullptr;
	int ClickOptionID = 0;
	std::function<void()> quit;
	std::function<void()> actions[3];
};

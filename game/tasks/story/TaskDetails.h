#pragma once

#include "engine/ui/Panel.h"

#include <array>
#include <memory>
#include <string>

class MainTaskInfo;

/// From where a task is looked at. One that somebody on a map gives is accepted and handed in only there.
enum class OpenPanelType {
	点击主界面图标, ///< from the main screen or a list of tasks
	点击地图原件,   ///< from somebody or something on a map
	剧情跳转,       ///< it opens by itself, as after a story
};

/// What a task is about: what there is to do, how far that is, what it brings, and a button that accepts it or hands it
/// in. Part of the panels that show a task.
class TaskDetails : public Panel {
public:
	void Created() override;
	void Frame() override;

	/// A running task is looked at again first: what it waits for may be there by now.
	void Show(MainTaskInfo &task, OpenPanelType openedFrom);
	/// What its button does. The panel closes itself before.
	void Act();

	/// What stands over it: the main task is called so, a side task has its name there.
	static std::string Title(const MainTaskInfo &task);
	/// What there is to do, and behind it how far that is, for lists.
	static std::array<std::string, 2> InOneLine(const MainTaskInfo &task);

private:
	void SetButton(const MainTaskInfo &task);
	void ShowRewards(const MainTaskInfo &task);
	static std::array<int, 3> StateOf(const MainTaskInfo &task);

	std::weak_ptr<MainTaskInfo> mainTaskInfo;
	OpenPanelType openPanelType = OpenPanelType::点击主界面图标;
	std::array<int, 3> shown{};
};

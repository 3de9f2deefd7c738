#pragma once

#include "engine/scene/Task.h"

#include <string>
#include <vector>

enum class DownState { 未下载, 正在下载, 下载完成, 下载失败, 解压中, 结束 };

/// Fetches and installs the tables that the login has named, beside the game. Whoever owns it looks at its state each
/// frame, and at the end has the listed tables loaded anew.
class DataTabUpdate {
public:
	DownState downState = DownState::未下载;
	std::vector<std::string> fileNameList; ///< the tables that were installed

	DataTabUpdate() = default;
	DataTabUpdate(const DataTabUpdate &) = delete;
	~DataTabUpdate() { Tasks::Stop(task); }

	/// Also to try again; nothing while one is under way.
	void StartDownLoad();

private:
	Task Down();
	TaskRef task;
};

#pragma once

#include "engine/scene/Task.h"

#include <string>
#include <vector>

enum class DownState {
	未下载,   ///< not begun
	正在下载, ///< being fetched
	下载完成, ///< fetched
	下载失败, ///< could not be fetched or installed
	解压中,   ///< being installed
	结束      ///< installed
};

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

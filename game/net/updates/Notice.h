#pragma once

#include "engine/base/Global.h"

#include <string>

/// The game service's notice to all players, kept on the device from one login to the next.
class Notice {
public:
	static Global<int> NoticeID; ///< of the newest notice that is known; 1 for none
	static Global<std::string> NoticeInfo;

	static void ReadNotice();
	/// Nothing changes when it cannot be written.
	static void SaveNotice(int noticeID, const std::string &info);

	static std::string NoticeFileName();
	static std::string NoticeFilePath();
};

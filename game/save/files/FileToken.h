#pragma once

#include "game/save/Saved.h"

/// Marks all files of one save, so that a slot with files from different saves is noticed.
class FileToken {
public:
	std::string token, time; ///< game time in seconds when the save began
	std::string dateTime;    ///< the same on the device's clock, to be read by people

	SAVED(token, time, dateTime)

	/// Fills it for a new save.
	void Init();
	bool Compare(const FileToken &other) const { return token == other.token && time == other.time; }

	/// While a slot is read, its files' tokens are gathered; afterwards VerifyToken says whether they agree.
	static void ClearVerifyToken();
	static void AddVerifyToken(const std::string &token);
	static bool VerifyToken();
};

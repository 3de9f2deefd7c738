#pragma once

#include "engine/base/Global.h"
#include "engine/base/Json.h"

#include <string>
#include <vector>

/// Keeps a record of the tables that were downloaded, and checks them by it before they are used.
class HotUpdateVerify {
public:
	static constexpr const char *PackagedVersion = "07300001";
	/// The tables in use: the version of the client, and two digits of their own.
	static Global<std::string> TabVersion;

	/// At the start. Finishes an installation that was cut short, then checks.
	static bool VerifyAssets();
	/// Removes the downloaded tables unless the record vouches for all of them. True when they stay.
	static bool VerifyTab();
	/// The record; null when there is none.
	static Json GetVerifyConfig();
	/// Adds installed tables to the record.
	static bool AddTabVerifyRecord(const std::string &tabVersion, const std::vector<std::string> &tabList);

	/// Moves the files of a folder among the downloaded tables, and adds the named ones to the record. Whenever it is
	/// cut short, the next start finds all of that done or nothing. From any thread.
	static bool Install(const std::string &folder, const std::string &tabVersion,
	                    const std::vector<std::string> &tabList);

	static std::string VerifyFileName();
	static std::string VerifyFilePath();
};

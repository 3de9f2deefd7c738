#pragma once

#include "engine/scene/Task.h"

#include <functional>
#include <string>
#include <vector>

/// Downloads archives, which travel as Base64 text, and unpacks them: tables, or the player's files.
class HttpTest {
public:
	static constexpr const char *Saves = "存档", *Tables = "表格"; ///< types of files

	/// Fetches into a file of the zip folder, "PlayerFile.rec" or "TabData.rec". Saves are then restored, tables
	/// decoded.
	static Task HttpDownload(std::string url, std::string path, std::string FileType,
	                         std::function<void(bool isDone)> callback);

	/// The text that tells the player why that failed: that the disk is full, or else `otherwise`.
	static int WhyFailed(int otherwise);

	/// "TabData.rec" into "TabData.zip". This and the next from any thread.
	static bool analysisTabRec();
	/// Installs the tables of "TabData.zip" as that version and adds their names to the list; all of them, or none.
	static bool UnZipTab(std::vector<std::string> &fileNameList, const std::string &tabVersion);

	/// The archive of the player's files into "RecPlayerFile.rec".
	static bool ZipToRec();
	/// Puts the files of "PlayerFile.rec" in the place of the device's, and reads them; who is logged in stays so. An
	/// archive without games, or with somebody else's, changes nothing and ends in a data exception.
	static bool analysisRec();
};

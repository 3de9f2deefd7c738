#pragma once

#include <string>

/// Where each of the game's own files lies. All are in the player's data folder; folders of slots are named
/// 0 to 4 and 10 to 14.
class GameFilePath {
public:
	static const std::string &PersistentDataPath();
	static const std::string &GetBasePath() { return PersistentDataPath(); }
	/// What the game came with; never written.
	static const std::string &GetstreamingAssetsPath();

	/// The folder of the save files.
	static const std::string &GetFileParPath() { return PersistentDataPath(); }
	/// A file in it; the folder itself without a name. `isCreate` makes the first folder that the name mentions.
	static std::string GetfilePath(const std::string &fileName, bool isCreate = false);

	/// The player-file archive, where it is unpacked, and in there the folder that holds the save files. Archives carry
	/// the name that this folder had on the device they come from; ours is StreamingAssets.
	static std::string GetZipPath();
	static std::string GetZipFloderPath();
	static std::string GetUnZipPath();
	static std::string GetMoveFloderPath();

	/// A file that never leaves this device: no backup holds it, and no reset or download touches it.
	static std::string OfThisDevice(const std::string &fileName);
	static std::string GetShareImagePath();
	/// Downloaded tables, ending in '/'.
	static std::string GetTabPath();
};

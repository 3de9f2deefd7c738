#pragma once

#include "engine/base/Global.h"
#include "engine/scene/Component.h"
#include "game/app/LoginPlatformType.h"

#include <optional>
#include <string>
#include <string_view>
#include <vector>

/// The root of the game, there as long as the program runs: starts it for a store channel, saves it, and ends it.
class MainApp : public Component {
public:
	static Global<Ref<MainApp>> Me;
	static constexpr const char *Version = "073000"; ///< of the client, as saves and servers know it
	static constexpr const char *PlatformName_Harmony = "Harmony";

	LoginPlatformType platformType = LoginPlatformType::TAPTAP;
	std::string NowPlatform = "TAPTAP";  ///< this build's store channel; FileSaveData has the one stored on the device
	std::vector<std::string> SentiWords; ///< not to be shown in names
	bool isIntoGame = false;             ///< the main screen is up
	bool IsCanStart = false;             ///< the same, and the game may be saved
	bool allowMultipleFileToken = false; ///< a slot may hold files of different saves

	/// Starts the game. The program around it says for which store, by number; by name for one that has none.
	void SetPlatform(std::string_view PlatformID);
	/// What it says for the channel of that name; nothing when there is no such channel.
	static std::optional<std::string> PlatformID(std::string_view channel);
	int GetPlatformType() const { return int(platformType); }

	/// Adverts may have been lost with an earlier game; entering a save sees to it that they are there.
	void AddAdComponent();
	void IsStart() { isIntoGame = IsCanStart = true; }
	void GameReopen() { isIntoGame = IsCanStart = false; }

	/// Saves the present slot, if a game is being played, while the game goes on. What is asked for during a save is
	/// done after it.
	void SaveFile(bool isRecordOfflineTime);
	/// Stops the game because data is damaged or belongs to somebody else. Nothing is saved any more.
	static void DataException(int code, std::string_view desc = {});
	/// Has the owners of all save files checked in the next frame, once in a run.
	void SetCheckFile();

	/// Asks whether to leave the game; some stores do so themselves.
	static void Back();

	void Created() override;
	void Frame() override;
	void Removed() override;

private:
	void InitData();
	void AddSDKComponent();
	void LoadWWW();
	void ReadSaves();
	void ReconcilePlatform();
	void SaveAtOnce();
	void Pause();
	void Quit();

	bool isSaveAgain = false; ///< once the save that is being written is done
	bool isCheckFile = false, isCheckedFile = false;
};

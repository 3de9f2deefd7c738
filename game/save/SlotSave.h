#pragma once

#include "engine/base/Jobs.h"

#include <string>
#include <utility>
#include <vector>

class FileToken;

/// A save of the present game: taken as text in a moment, then written beside the running game.
class SlotSave {
public:
	/// What goes into a slot's folder, and the device file. A given token marks all files as one save.
	SlotSave(int folder, const FileToken *token);
	/// Writes it, once, so that it survives a power cut. From any thread. False when a file could not be
	/// written; then the last complete save is still that of before.
	bool Write();

	/// Saves the game into a slot while it goes on. The folder of the slot's last complete save stays as it is, and is
	/// given up only when the new one is whole.
	static void Begin(int slot);
	/// Whether one is being written. Another cannot begin before that is over.
	static bool Running();
	/// Waits until it is written. Whoever reads or changes save files calls this first.
	static void End();
	/// At the start: a save that was cut short with only its last step to go is made to count. The device file has
	/// noted its purchases already, and would note them again when they are delivered to the save before.
	static void Resume();
	/// For work that reads the save files beside the game: until it is done it counts as a save that is being written.
	static void HoldDuring(Job<bool> reading);
	/// Tells the player that something could not be written.
	static void TellFailure();

private:
	std::string place;                                      ///< the slot's folder
	std::vector<std::pair<std::string, std::string>> files; ///< paths and texts; SaveResult.txt makes the folder valid
};

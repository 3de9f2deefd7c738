#pragma once

#include <string>
#include <vector>

/// Games that had to give way to another account, a backup or another store. They lie below "kept/" until their
/// player logs in again.
class KeptSaves {
public:
	static constexpr const char *Folder = "kept";

	/// Takes a folder with slots and device files there, in one step. One without any game is removed instead, unless
	/// its player has earned something for the next.
	static bool Keep(const std::string &folder);
	/// The folders there, the newest first.
	static std::vector<std::string> All();
	/// The places of which the player has not been told yet, a line for each. A kill does not lose them.
	static std::string TakeUntold();
	/// The last games that were put aside are this player's, and go on in those that took their place. Nobody need hear
	/// of them, and of such games only the last stay.
	static void Supersede(const std::string &userID);
};

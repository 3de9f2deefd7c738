#pragma once

#include <string>

/// Requests that take or give something, from before they go out until what they brought is saved. Their tokens stand
/// in the device file, which is saved together with every game. So a token that the next start finds there belongs to
/// an exchange of which the saves know nothing, and the service is asked to take its half back.
class Unsettled {
public:
	/// For the player who is logged in. False when it could not be written to the disk: then nothing may be sent.
	static bool Note(const std::string &token);
	/// Right before the granting; the save after that makes both count.
	static void Settle(const std::string &token);
	/// After a login: cancels those that this player's earlier runs have left. Spent diamonds come back, and so do
	/// letters and gifts.
	static void CancelLeftOvers();
};

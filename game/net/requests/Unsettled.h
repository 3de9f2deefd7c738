#pragma once

#include <functional>
#include <string>

/// Requests that take or give something, from before they go out until what they brought is saved. Their tokens stand
/// in the device file, and leave it only with a save of the whole game. So a token that the next start finds there
/// belongs to an exchange of which the saves know nothing, and the service is asked to take its half back.
class Unsettled {
public:
	/// For the player who is logged in. False when it could not be written to the disk: then nothing may be sent.
	static bool Note(const std::string &token);
	/// Right before the granting; the game's save after that makes both count.
	static void Settle(const std::string &token);
	/// Right after it, unless who has granted did so.
	static void SaveSettled();
	/// A save of the game is made, and with it all that is settled counts. What comes back undoes that when it fails.
	static std::function<void()> HandOver();
	/// While one lives, settled requests stand in the list again that no save of the game holds yet: for a device file
	/// that is written by itself.
	struct Kept {
		Kept();
		~Kept();
	};

	/// After a login: cancels those that this player's earlier runs have left. Spent diamonds come back, and so do
	/// letters and gifts. Until the service has been reached, it is asked again.
	static void CancelLeftOvers();
	/// Nobody will ask for that again. What the service has done about it is taken back as soon as it can be reached;
	/// then this is called.
	static void GiveUp(const std::string &token, std::function<void()> takenBack);
	/// Calls this once the service has taken back what it was asked to, or has failed to once more. Until then it would
	/// tell whoever asks for the same again that he has had it.
	static void AfterTakingBack(std::function<void()> then);
};

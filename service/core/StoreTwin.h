#pragma once

#include <string>

/// The copy of the database that each run leaves behind. It steps in at the next start when the database is gone or not
/// what it was; what happened since is lost then.
class StoreTwin {
public:
	/// Before the database is opened.
	static void StepIn(const std::string &database);
	/// Once it is closed.
	static void Renew(const std::string &database);
	/// The player is to hear that something was lost.
	static void NoteLoss(const std::string &database);
	/// Whether something has been lost by that of which the player has yet to hear. A kill does not lose this.
	static bool TakeLoss(const std::string &database);
};

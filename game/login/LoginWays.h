#pragma once

#include <string>

/// How an account says who it is.
namespace Binding {
enum : int { Name = 0, WeChat = 3, EMail = 6, Outside = 8 };
}

/// Where a login comes from; each takes the login data over in its own way.
enum class LoginKind { Channel, AppleID, OwnAccount, Verification, OtherWay };

/// The ways from the start of the program to the title.
class LoginWays {
public:
	/// Opens the login of this store channel, or the title where there is none.
	static void Begin();
	/// After a login and its updates: to a synchronisation, the real-name form or the title.
	static void IntoGame();
	/// After a synchronisation: to the last two of them.
	static void PastSynchronization();
	static void ToTitle();
	/// On the desktop's own channel a failed login is no dead end: the player is told why, and plays offline.
	static void GiveUp(const std::string &reason);
	/// Not where a store or another service vouches for the account.
	static bool HasPassword();
	/// Nobody is logged in any more. The device keeps its games and their owner.
	static void Forget();
};

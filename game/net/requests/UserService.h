#pragma once

#include "engine/base/Global.h"
#include "game/net/requests/Request.h"

#include <string>

namespace NetServices {

/// The client of the service that keeps the players' accounts. Callers run its tasks themselves, and always get an
/// object with a "code".
class UserService {
public:
	/// The steps that the last login has taken, for a report.
	static Global<std::string> LoginProgress;
	static Global<bool> isGetServer; ///< the game has started, and requests may go out

	static void GetServer() { isGetServer = true; }
	/// Waits for that behind the loading panel.
	static Task AwaitGetServer();

	static Task UserPwdRegister(std::string name, std::string pwd, Callback callback);
	/// Stores the account's token and open id in the login record and in AreaData. Binding types: 0 name and password,
	/// 6 e-mail address and password, 3 WeChat, 8 an outside identity.
	static Task UserPwdLogin(std::string name, std::string email, std::string pwd, int bindindType, Callback callback);
	/// Asks whose password that is, and stores nothing. The name may be an e-mail address, as the binding type says.
	static Task CheckPassword(std::string name, std::string pwd, int bindindType, Callback callback);
	/// Logs in again, for a new access token.
	static Task UserResetToken(std::string name, std::string pwd, int bindindType, Callback callback);
	/// The same for whoever is logged in.
	static Task ResetOwnToken(Callback callback);

	static Task BindingMail(std::string email, Callback callback);
	static Task FindPwdByEmail(std::string uname, std::string email, Callback callback);
	/// Runs by itself.
	static void newPwd(const std::string &oldPWD, const std::string &newPWD, Callback callback);
	static Task HttpCline(std::string jsonMsg, std::string PortName, Callback callback);
};

} // namespace NetServices

#pragma once

#include <string>

/// Leads to the game's page in its store: in the store's app where that is installed, and else on the web.
class JumpAppStoreWebModule {
public:
	/// Where the game is rated.
	static void JumpAppStoreOrWeb();
	/// Where a new version is; on the web at that address.
	static void JumpAppStoreOrWeb(const std::string &url);
	/// A link into an app, that app's package, and a web page. Each may be empty.
	static void GoToAppStore(const std::string &AppName, const std::string &AppStoreName, const std::string &HttpUrl);
	static bool JudgeHaveApp(const std::string &pageName);
};

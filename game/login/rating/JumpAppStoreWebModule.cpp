/*
 * Chooses between a link into a store's app and a web page. Both forms of JumpAppStoreOrWeb look
 * for the channel in Apps through GoToOwnStore, and GoToAppStore then decides by whether the app
 * is installed.
 */
#include "game/login/rating/JumpAppStoreWebModule.h"

#include "engine/App.h"
#include "game/app/BuildSettings.h"
#include "game/app/Util.h"
#include "game/host/Host.h"
#include "game/host/Stores.h"
#include "game/ui/Toast.h"

namespace {

constexpr int NoStorePage = 6112; // a text

struct StoreApp {
	std::string_view channel;
	const char *package;
	const char *link = "market://details?id="; ///< before the game's id in that store
};

constexpr StoreApp Apps[] = {
    {"TAPTAP", "com.taptap", "taptap://taptap.com/app?tab_name=review&app_id="},
    {"3839", "com.xmcy.hykb", "hykb://openTopic?type=gamedetail&gameId="},
    {"VIVO", "com.bbk.appstore"},
    {"OPPO", "com.heytap.market"},
    {"HUAWEI", "com.huawei.appmarket"},
    {"HONOR", "com.hihonor.appmarket"},
    {"MI", "com.xiaomi.market"},
};

/// False on a channel that has no app.
bool GoToOwnStore(const std::string &page) {
	// True means that the channel stands in the table, not that its app has opened: GoToAppStore
	// falls back on the page when the package is not there.
	auto app = std::ranges::find(Apps, Stores::Name(), &StoreApp::channel);
	if (app == std::end(Apps)) return false;
	JumpAppStoreWebModule::GoToAppStore(app->link + BuildSettings::Get("StoreGameID"), app->package, page);
	return true;
}

} // namespace

void JumpAppStoreWebModule::JumpAppStoreOrWeb() {
	std::string page = Stores::Is({"OPPO"}) ? "" : BuildSettings::Get("StorePageAddress");
	if (GoToOwnStore(page)) return;
	if (page.empty()) return Toast(NoStorePage);
	// The action is joined with "&" where the address has a query already, and else with "?".
	GoToAppStore("", "", page + (page.find('?') == page.npos ? "?" : "&") + "action=write-review");
}

// On MI the table is passed over and the address is opened even where the store's app is
// installed.
void JumpAppStoreWebModule::JumpAppStoreOrWeb(const std::string &url) {
	// A player who must update has no other way on, so a channel without an app opens the address itself.
	if (Stores::Is({"MI"}) || !GoToOwnStore(url)) GoToAppStore("", "", url);
}

void JumpAppStoreWebModule::GoToAppStore(const std::string &AppName, const std::string &AppStoreName,
                                         const std::string &HttpUrl) {
	// The app needs both a link and its installed package. With neither that nor a page, nothing
	// happens.
	if (!AppName.empty() && JudgeHaveApp(AppStoreName))
		Util::Communication("startActivity", AppName, AppStoreName);
	else if (!HttpUrl.empty())
		App::OpenUrl(HttpUrl);
}

bool JumpAppStoreWebModule::JudgeHaveApp(const std::string &pageName) {
	// Without a host no app counts as installed, so the caller takes the web page.
	return !pageName.empty() && Host::Me && Host::Me->HasApp(pageName);
}

#include "game/net/requests/UserService.h"

#include "game/app/BuildSettings.h"
#include "game/app/MainApp.h"
#include "game/login/accounts/AreaData.h"
#include "game/net/requests/GameHttpService.h"
#include "game/net/requests/LoadingPanel.h"
#include "game/save/FileSaveData.h"
#include "game/ui/LoadPanel.h"

namespace NetServices {

Global<std::string> UserService::LoginProgress;
Global<bool> UserService::isGetServer;

namespace {

constexpr int ByName = 0, ByEmail = 6;
constexpr const char *LoginPath = "/vbLogin/Login", *Busy = "服务器繁忙";

Json Failure(const char *code) { return Json::Object().Set("code", code); }
Json NullIfEmpty(const std::string &text) { return text.empty() ? Json() : Json(text); }

Json Message(int bindingType) {
	int platform = MainApp::Me ? MainApp::Me->GetPlatformType() : 0;
	return Json::Object()
	    .Set("bindingType", bindingType)
	    .Set("platform", platform)
	    .Set("channel", 0)
	    .Set("app", "Keldmoor");
}

std::string LoginMessage(int bindingType, const LoginCallBack &weChat, const std::string &name, Json email,
                         Json password) {
	Json given = Json::Object().Set("uname", name).Set("email", std::move(email)).Set("password", std::move(password));
	Json message = Message(bindingType).Set("openIDWX", weChat.openIDWX).Set("accessTokenWX", weChat.accessTokenWX);
	return message.Set("bindingMsg", given).Set("flag", "flag").Write();
}

Task Post(std::string url, std::string body, const char *codeOfEmpty, Callback callback) {
	co_await UserService::AwaitGetServer();
	co_await GameHttpService::Post(std::move(url), std::move(body), [&](const Json &answer) {
		if (callback) callback(answer.Has("code") ? answer : Failure(codeOfEmpty));
	});
}

std::string Address(const std::string &path) { return BuildSettings::Get("AccountServiceAddress") + path; }

/// False when the answer lacks something; nothing is stored then.
bool StoreLogin(const Json &answer, const std::string &loginID, const std::string &password) {
	const Json &user = answer["userInfo"];
	if (answer["access_token"].AsText().empty() || user["openid"].AsText().empty()) return false;
	AreaData &area = *AreaData::Instance;
	area.access_token = Login().access_token = answer["access_token"].AsText();
	area.openID = Login().openID = user["openid"].AsText();
	area.cacheLoginID = loginID;
	area.cachePassword = password;
	if (!user["email"].IsNull()) System().userInformation.OldEmail = Login().email = user["email"].AsText();
	return true;
}

} // namespace

Task UserService::AwaitGetServer() {
	if (*isGetServer) co_return;
	while (!*isGetServer) {
		Open<LoadingPanel>();
		co_await NextFrame();
	}
	LoadPanel::ClosePanel("LoadingPanel");
}

Task UserService::HttpCline(std::string jsonMsg, std::string PortName, Callback callback) {
	return Post(Address(PortName), std::move(jsonMsg), Busy, std::move(callback));
}

Task UserService::UserPwdRegister(std::string name, std::string pwd, Callback callback) {
	return HttpCline(LoginMessage(ByName, {}, name, {}, pwd), "/vbLogin/Register", std::move(callback));
}

Task UserService::UserPwdLogin(std::string name, std::string email, std::string pwd, int bindindType,
                               Callback callback) {
	LoginProgress = "UserPwdLogin";
	System().userInformation.bindingType = bindindType;
	co_await HttpCline(LoginMessage(bindindType, Login(), name, email, pwd), LoginPath, [&](const Json &answer) {
		bool isIncomplete = CodeOf(answer) == Codes::Accepted && !StoreLogin(answer, name.empty() ? email : name, pwd);
		if (callback) callback(isIncomplete ? Failure(Busy) : answer);
	});
}

Task UserService::CheckPassword(std::string name, std::string pwd, int bindindType, Callback callback) {
	std::string email = bindindType == ByEmail ? std::exchange(name, {}) : "";
	return HttpCline(LoginMessage(bindindType, {}, name, email, pwd), LoginPath, std::move(callback));
}

Task UserService::UserResetToken(std::string name, std::string pwd, int bindindType, Callback callback) {
	auto renewed = [callback = std::move(callback), before = Login().access_token](const Json &answer) {
		// Not over the token of somebody who has logged in meanwhile.
		if (answer.Has("access_token") && Login().access_token == before)
			AreaData::Instance->access_token = Login().access_token = answer["access_token"].AsText();
		if (callback) callback(answer);
	};
	std::string body = LoginMessage(bindindType, Login(), name, Login().email, NullIfEmpty(pwd));
	return Post(Address(LoginPath), std::move(body), "server return value is null", std::move(renewed));
}

Task UserService::ResetOwnToken(Callback callback) {
	const LoginCallBack &login = Login();
	return UserResetToken(login.androidVersionAppOpenID.empty() ? login.LoginID : login.androidVersionAppOpenID,
	                      login.PassWorld, System().userInformation.bindingType, std::move(callback));
}

Task UserService::BindingMail(std::string email, Callback callback) {
	Json body = Message(ByEmail)
	                .Set("openId", AreaData::Instance->openID)
	                .Set("access_token", AreaData::Instance->access_token)
	                .Set("bindingMsg", Json::Object().Set("email", email));
	return HttpCline(body.Write(), "/vbBinding/Binding", std::move(callback));
}

Task UserService::FindPwdByEmail(std::string uname, std::string email, Callback callback) {
	return HttpCline(Message(ByEmail).Set("bindingMsg", Json::Object().Set("email", email)).Write(),
	                 "/vbFindBack/FindPwd", std::move(callback));
}

void UserService::newPwd(const std::string &oldPWD, const std::string &newPWD, Callback callback) {
	Json body = Json::Object().Set("openId", AreaData::Instance->openID).Set("oldPWD", oldPWD).Set("newPWD", newPWD);
	GameHttpService::Instance->Run(HttpCline(body.Write(), "/vbSetPwd/newPwd", std::move(callback)));
}

} // namespace NetServices

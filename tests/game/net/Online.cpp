#include "tests/game/net/Online.h"

#include "engine/base/Texts.h"
#include "game/host/stores/DeskLogin.h"
#include "game/net/ServicesDataMethod.h"
#include "game/net/mail/MailBoxSystem.h"
#include "game/net/requests/GameHttpService.h"
#include "game/net/requests/UserService.h"
#include "game/net/socket/GameServerService.h"
#include "game/save/FileSaveData.h"
#include "service/payments/Diamonds.h"

using namespace NetServices;

std::optional<Json> Online::Await(const std::function<void(Callback)> &send, double seconds) {
	auto answer = std::make_shared<std::optional<Json>>();
	send([answer](const Json &given) { *answer = given; });
	for (int frames = int(seconds * 60); frames > 0 && !*answer; frames--) Game::Pass(1 / 60.0);
	return *answer;
}

Json Online::LogIn(Game &game, int diamonds, const std::string &identity) {
	constexpr int OutsideIdentity = 8;
	game.GoOnline();
	DeskLogin::SetIdentity(identity); // for a start that logs in by itself
	GameSystem &system = FileSaveData::Me->GSystem;
	LoginCallBack &login = system.LoginCallBack;
	auto &runner = *GameHttpService::Instance;
	Await([&](Callback done) { runner.Run(UserService::UserPwdLogin(identity, "", "", OutsideIdentity, done)); });
	login.openID =
	    Await([](Callback done) { ServicesDataMethod::SelectArea(0, done); }).value()["data"]["openID"].AsText();
	Json data = Await([&](Callback done) {
		            runner.Run(GameHttpService::RegisterForChannel(login.openID, login.access_token, done));
	            }).value()["loginData"];
	GameServerService::CloseClient();
	if (!data.IsObject()) throw std::runtime_error("the login failed");

	if (diamonds >= 0) Do(Format("diamonds {0}", diamonds));
	system.IsLogin = true;
	login.LoginID = system.userInformation.OldLoginID = identity;
	system.userInformation.userID = login.userID;
	login.LastRecTime = data["lastRecTime"].AsText();
	login.diamonds = FileSaveData::Me->GProperty.Diamond = Diamonds();
	MailSystem::MailBoxSystem::globalHasSystemMail = data["hasMail"].Bool();
	return data;
}

int Online::Diamonds() {
	int balance = -1;
	Service::Change(
	    [&](Service::State &state) { balance = Service::Diamonds::Balance(state, ToInt(FileSaveData::UserID())); });
	return balance;
}

void Online::Lose(const std::string &path) {
	for (int i = 0; i < 2; i++) Do(Format("spoil {0} lost", path));
}

void Online::Do(const std::string &command) {
	if (auto problem = Service::Do(command)) throw std::runtime_error(command + ": " + *problem);
}

/*
 * Stands between the tests and the service that runs beside the game. A login sends the game's own
 * requests one after another, each awaited by letting frames pass, and then copies the result into
 * the saved system data that the rest of the game reads. Balances and holdings are read from the
 * service's state itself, so they can be compared with what the game believes.
 */
#include "tests/game/net/Online.h"

#include "engine/base/Texts.h"
#include "game/host/stores/DeskLogin.h"
#include "game/net/ServicesDataMethod.h"
#include "game/net/mail/MailBoxSystem.h"
#include "game/net/requests/GameHttpService.h"
#include "game/net/requests/UserService.h"
#include "game/net/socket/GameServerService.h"
#include "game/save/FileSaveData.h"
#include "service/contests/Matches.h"
#include "service/contests/Tries.h"
#include "service/islands/IslandWaters.h"
#include "service/payments/Diamonds.h"

using namespace NetServices;

// The answer is shared with the callback, which may still come after this has given up and must
// then find a place to write. At 60 frames a second the usual 2 seconds are 120 frames; an answer
// given at once costs none.
std::optional<Json> Online::Await(const std::function<void(Callback)> &send, double seconds) {
	auto answer = std::make_shared<std::optional<Json>>();
	send([answer](const Json &given) { *answer = given; });
	for (int frames = int(seconds * 60); frames > 0 && !*answer; frames--) Game::Pass(1 / 60.0);
	return *answer;
}

// The order matters: the registration needs the open ID of the chosen area and the access token of
// the login before it. A step without an answer in time ends in an exception, at the latest where
// its value is used.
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

	// Has to come before the balance is read below, or the game would start with the old number.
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

// Counts what is used up as negative, so three island tries used give -3 and a try given back
// raises the number. One user fills each ?1 of the query.
std::map<std::string, int64_t> Online::Holdings() {
	constexpr const char *Counts = R"(
		SELECT 'item ' || item AS name, sum(amount) AS count FROM bookings WHERE user = ?1 GROUP BY item UNION ALL
		SELECT 'score ' || list, sum(score) FROM match_scores WHERE user = ?1 GROUP BY list UNION ALL
		SELECT 'island tries', -used FROM island_players WHERE user = ?1 UNION ALL
		SELECT 'machine ' || id, lv FROM museum_machines WHERE user = ?1 UNION ALL
		SELECT 'raids', -sum(used) FROM museum_tries WHERE user = ?1 UNION ALL
		SELECT 'borrowed', count(*) FROM museum_loans WHERE thief = ?1)";
	std::map<std::string, int64_t> holdings;
	Service::Change([&](Service::State &state) {
		int64_t user = ToInt(FileSaveData::UserID());
		for (const Json &line : state.store.Rows(Counts, {user}))
			holdings[line["name"].AsText()] = line["count"].Int64();
		holdings["islands"] = int64_t(Service::IslandWaters(state, 0).HeldBy(user).size());
		for (int list : {int(Service::Matches::Arena), int(Service::Matches::WorldBoss)})
			holdings[Format("tries {0}", list)] = Service::Tries::Of(state, user, list).left;
	});
	// A thing never had and a thing all spent look alike this way, so two maps can be compared. It
	// also drops the row that count(*) gives without any loan.
	std::erase_if(holdings, [](auto &thing) { return thing.second == 0; });
	return holdings;
}

void Online::Lose(const std::string &path) {
	// One command spoils one request; the second is for the repetition.
	for (int i = 0; i < 2; i++) Do(Format("spoil {0} lost", path));
}

// An unknown or failing command stops the test here instead of letting it go on with a wrong
// state.
void Online::Do(const std::string &command) {
	if (auto problem = Service::Do(command)) throw std::runtime_error(command + ": " + *problem);
}

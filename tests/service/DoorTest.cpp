// Who reaches the service's ports without being the game: web pages in the player's browser, and other programs.

#include "engine/crypto/Compress.h"
#include "engine/files/Files.h"
#include "game/app/BuildSettings.h"
#include "game/net/requests/GameHttpService.h"
#include "game/net/requests/UserService.h"
#include "tests/game/net/InGame.h"

#include <arpa/inet.h>
#include <atomic>
#include <csignal>
#include <filesystem>
#include <fstream>
#include <poll.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

using namespace NetServices;

namespace {

int ServicePort() { return ToInt(Split(BuildSettings::Get("GameServiceAddress"), ":").back()); }

/// Gives the connection's number; -1 when there is none.
int Connect(int port) {
	sockaddr_in address{AF_INET, htons(uint16_t(port)), {htonl(INADDR_LOOPBACK)}, {}};
	int connection = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC, 0);
	return connect(connection, reinterpret_cast<sockaddr *>(&address), sizeof address) == 0 ? connection : -1;
}

/// Gives the answer's status, and 0 without an answer.
int EndOf(int connection) {
	shutdown(connection, SHUT_WR);
	char answer[64] = "";
	ssize_t count = recv(connection, answer, sizeof answer, 0);
	close(connection);
	return count > 12 ? ToInt(std::string(answer + 9, 3)) : 0;
}

/// Sends a beginning, and then one part again and again, for as long as they are taken.
int Status(const std::string &beginning, const std::string &part = {}, size_t times = 0) {
	int connection = Connect(ServicePort());
	bool isTaken = send(connection, beginning.data(), beginning.size(), MSG_NOSIGNAL) > 0;
	for (; times > 0 && isTaken; times--)
		isTaken = send(connection, part.data(), part.size(), MSG_NOSIGNAL) == ssize_t(part.size());
	return EndOf(connection);
}

std::string Head(const std::string &path, const std::string &more) {
	return Format("POST {0} HTTP/1.1\r\nHost: 127.0.0.1:{1}\r\nContent-Type: application/json\r\n{2}\r\n", path,
	              ServicePort(), more);
}

/// In MiB: the most that this process has held since the last call.
int LargestMemory() {
	std::ifstream status("/proc/self/status");
	std::string line;
	while (std::getline(status, line) && !line.starts_with("VmHWM:")) {
	}
	std::ofstream("/proc/self/clear_refs") << 5;
	return ToInt(std::string(Trim(line.substr(6, line.size() - 8)))) / 1024;
}

using Door = LoggedInGame;

TEST_F(Door, NoWebPageIsLetIn) {
	std::string own = Format("127.0.0.1:{0}", ServicePort());
	const struct {
		std::string method, host, type, more;
		int status;
	} cases[] = {
	    {"POST", own, "application/json;charset=utf-8", "", 200},
	    {"POST", own, "text/plain", "", 403},
	    {"POST", own, "application/x-www-form-urlencoded", "", 403},
	    {"POST", own, "application/json", "Origin: http://example.org\r\n", 403},
	    {"POST", own, "application/json", "Origin: null\r\n", 403},
	    {"POST", Format("rebound.example.org:{0}", ServicePort()), "application/json", "", 403},
	    {"POST", "127.0.0.1", "application/json", "", 403},
	    {"GET", own, "", "", 404},
	    {"GET", own, "", "Origin: http://example.org\r\n", 403},
	    {"GET", "rebound.example.org", "", "", 403},
	    {"OPTIONS", own, "", "Origin: http://example.org\r\nAccess-Control-Request-Method: POST\r\n", 403},
	};
	for (const auto &[method, host, type, more, status] : cases)
		EXPECT_EQ(Status(Format("{0} /user/getServerTime HTTP/1.1\r\nHost: {1}\r\nContent-Type: {2}\r\n{3}"
		                        "Content-Length: 2\r\n\r\n{}",
		                        method, host, type, more)),
		          status)
		    << method << " " << host << " " << type << " " << more;
}

TEST_F(Door, ARequestCostsLittleUntilItHasShownItsToken) {
	constexpr size_t Part = 64 << 10;
	const std::string brackets(Part, '['), chunk = Format("10000\r\n{0}\r\n", brackets);
	std::string bomb = Compress::Gzip(std::string(100 << 20, '['));
	LargestMemory();
	int before = LargestMemory();
	for (const char *path : {"/user/getServerTime", "/record/save"}) {
		EXPECT_GE(Status(Head(path, "Content-Length: 62914560\r\n"), brackets, 960), 400);
		EXPECT_GE(Status(Head(path, "Transfer-Encoding: chunked\r\n"), chunk, 4800), 400);
		std::string packed = Format("Content-Encoding: gzip\r\nContent-Length: {0}\r\n", bomb.size());
		EXPECT_GE(Status(Head(path, packed) + bomb), 400);
	}
	std::string line = "X-Line: " + std::string(1000, 'x') + "\r\n";
	EXPECT_NE(Status("POST / HTTP/1.1\r\n", line, 100000), 200);
	EXPECT_NE(Status("POST /", std::string(Part, 'x'), 1000), 200);
	EXPECT_LT(LargestMemory() - before, 50);

	for (const std::string &token : {Login().access_token, std::string("wrong")}) {
		Json body = Json::Object().Set("openId", Login().openID).Set("access_token", token);
		std::string text = body.Set("record", std::string(1 << 20, 'A')).Write();
		EXPECT_EQ(Status(Head("/record/save", Format("Content-Length: {0}\r\n", text.size())) + text),
		          token == "wrong" ? 400 : 200);
	}
}

/// All send half a backup first, so that whoever has the turn keeps it until it is known who was refused.
TEST_F(Door, LargeBodiesComeOneAtATimeAndAFewWait) {
	constexpr int Senders = 9, Taken = 1 + 4;
	Json body = Json::Object().Set("openId", Login().openID).Set("access_token", Login().access_token);
	std::string text = body.Set("record", "UEsD" + std::string(256 << 10, 'A')).Write();
	std::string backup = Head("/record/save", Format("Content-Length: {0}\r\n", text.size())) + text;
	std::string rest = backup.substr(backup.size() - text.size() / 2);
	std::vector<pollfd> senders;
	for (int i = 0; i < Senders; i++) {
		senders.push_back({Connect(ServicePort()), POLLIN, 0});
		send(senders[i].fd, backup.data(), backup.size() - rest.size(), MSG_NOSIGNAL);
	}
	auto countAnswered = [&] { return poll(senders.data(), senders.size(), 0); };
	for (int i = 0; i < 500 && countAnswered() < Senders - Taken; i++) usleep(10000);
	EXPECT_EQ(countAnswered(), Senders - Taken);
	for (const pollfd &sender : senders) send(sender.fd, rest.data(), rest.size(), MSG_NOSIGNAL);
	int taken = 0;
	for (const pollfd &sender : senders) taken += EndOf(sender.fd) == 200;
	EXPECT_EQ(taken, Taken);
}

TEST_F(Door, WhoeverRegistersWithoutEndKeepsNobodyOut) {
	constexpr int Strangers = 110, Times = 5, ByName = 0;
	auto codeOf = [](auto task, auto... rest) {
		return CodeOf(*Online::Await([&](Callback done) { GameHttpService::Instance->Run(task(rest..., done)); }, 20));
	};
	EXPECT_EQ(codeOf(UserService::UserPwdRegister, "ann", "secret"), "200");
	std::atomic<bool> isOver = false;
	std::vector<std::thread> strangers;
	for (int i = 0; i < Strangers; i++)
		strangers.emplace_back([&, i] {
			for (int round = 0; !isOver; round++) {
				std::string body = Format(R"({"bindingMsg":{"uname":"{0}-{1}","password":"secret"}})", i, round);
				Status(Head("/account/vbLogin/Register", Format("Content-Length: {0}\r\n", body.size())) + body);
			}
		});
	for (int i = 0; i < Times; i++) EXPECT_EQ(codeOf(UserService::CheckPassword, "ann", "secret", ByName), "200");
	isOver = true;
	for (std::thread &stranger : strangers) stranger.join();
}

TEST_F(Door, ANicknameCarriesNoMarkupIntoTheListsOfOthers) {
	for (auto [name, code] : {std::pair{"<size=90>Ann", "11049"}, {"Ann <3", "10000"}})
		EXPECT_EQ(CodeOf(*Online::Await([&](Callback done) { GameHttpService::updateNickName(name, done); })), code);
}

TEST_F(Door, TheDataFolderIsThePlayersAlone) {
	using enum std::filesystem::perms;
	ServicesDataMethod::ZipFileToUp();
	game.Pass(0.5);
	SlotSave::End(); // a file that is just getting its name has no rights to be seen
	int files = 0;
	for (const auto &entry : std::filesystem::recursive_directory_iterator(game.data.path)) {
		EXPECT_EQ(entry.status().permissions() & (group_all | others_all), none) << entry.path();
		files++;
	}
	EXPECT_GT(files, 10);
}

/// A child, so that the connections take up its files and not the game's. All are there when it has been made.
class Crowd {
public:
	Crowd(std::initializer_list<int> ports, int size) {
		int ready[2];
		char byte = 0;
		if (pipe(ready) != 0) throw std::runtime_error("no pipe");
		child = fork();
		if (child < 0) throw std::runtime_error("no child");
		if (child != 0) {
			close(ready[1]);
			EXPECT_EQ(read(ready[0], &byte, 1), 1);
			close(ready[0]);
			return;
		}
		rlimit files{rlim_t(size) * 4, rlim_t(size) * 4};
		setrlimit(RLIMIT_NOFILE, &files);
		for (int i = 0; i < size; i++)
			for (int port : ports) Connect(port);
		if (write(ready[1], &byte, 1) == 1)
			for (;;) pause();
		_exit(1);
	}
	~Crowd() {
		kill(child, SIGKILL);
		waitpid(child, nullptr, 0);
	}

private:
	pid_t child;
};

TEST_F(Door, AThousandIdleConnectionsHarmNobody) {
	auto countFiles = [] { return Files::FilesIn("/proc/self/fd").size(); };
	size_t before = countFiles();
	Crowd crowd({ServicePort(), ToInt(BuildSettings::Get("GatePort"))}, 1000);
	for (int i = 0; i < 5; i++) {
		EXPECT_TRUE(FileSaveData::SaveFile());
		Online::LogIn(game);
		EXPECT_LT(countFiles(), before + 250);
	}
	Pay(10, [] {});
	game.Pass(0.1);
	EXPECT_EQ(Online::Diamonds(), 90);
}

} // namespace

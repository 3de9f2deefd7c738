#include "engine/plays/PlayRunner.h"

#include "engine/App.h"
#include "engine/base/DateTime.h"
#include "engine/base/Texts.h"
#include "engine/plays/PlayHand.h"
#include "engine/scene/Clock.h"

#include <cerrno>
#include <csignal>
#include <ctime>
#include <cstdio>
#include <cstring>
#include <fstream>
#include <iostream>
#include <poll.h>
#include <sys/wait.h>
#include <unistd.h>

namespace {

/// A command that takes longer than this by the real clock means a game that hangs.
constexpr int LongestAnswer = 300'000; // ms

/// Empty when it was as it should be.
std::string Ended(int status) {
	if (WIFSIGNALED(status)) return std::string("the game crashed: ") + strsignal(WTERMSIG(status));
	if (WEXITSTATUS(status) != 0) return "the game ended with exit code " + AsText(WEXITSTATUS(status));
	return "";
}

} // namespace

bool PlayRunner::Start() {
	int down[2], up[2];
	if (pipe(down) != 0) return false;
	if (pipe(up) != 0) return false;
	std::vector<std::string> arguments{options.program, "--play", "-", "--date", options.date, "--seed", AsText(options.seed)};
	arguments.insert(arguments.end(), options.extra.begin(), options.extra.end());
	std::vector<char *> raw;
	for (auto &argument : arguments) raw.push_back(argument.data());
	raw.push_back(nullptr);

	process = fork();
	if (process == 0) {
		dup2(down[0], STDIN_FILENO);
		dup2(up[1], STDOUT_FILENO);
		for (int end : {down[0], down[1], up[0], up[1]}) close(end);
		execv(raw[0], raw.data());
		std::perror(raw[0]);
		_exit(127);
	}
	close(down[0]);
	close(up[1]);
	toGame = down[1];
	fromGame = up[0];
	received.clear();
	return process > 0;
}

void PlayRunner::Kill() {
	if (process <= 0) return;
	kill(process, SIGKILL);
	waitpid(process, nullptr, 0);
	close(toGame);
	close(fromGame);
	process = -1;
}

std::string PlayRunner::Ask(std::string_view line) {
	std::string sent(line);
	sent += '\n';
	if (write(toGame, sent.data(), sent.size()) != ssize_t(sent.size())) return "the game has ended";
	while (received.find('\n') == std::string::npos) {
		pollfd waiting{fromGame, POLLIN, 0};
		int ready = poll(&waiting, 1, LongestAnswer);
		if (ready < 0 && errno == EINTR) continue;
		if (ready == 0) return "the game does not answer any more";
		char part[4096];
		ssize_t count = read(fromGame, part, sizeof part);
		if (count <= 0) {
			int status = 0;
			waitpid(process, &status, 0);
			close(toGame);
			close(fromGame);
			process = -1;
			std::string problem = Ended(status);
			return problem.empty() ? "the game has ended" : problem;
		}
		received.append(part, size_t(count));
	}
	// "2026-03-02 09:00:04" and, after a blank, the reason of a failure.
	size_t end = received.find('\n');
	std::string answer = received.substr(0, end);
	received.erase(0, end + 1);
	constexpr size_t DateLength = 19;
	options.date = answer.substr(0, DateLength);
	return answer.size() > DateLength ? answer.substr(DateLength + 1) : "";
}

int PlayRunner::Run(const std::string &file) {
	std::ifstream lines(file);
	if (!lines) {
		std::cerr << file << ": cannot be read\n";
		return 1;
	}
	std::signal(SIGPIPE, SIG_IGN);
	if (!Start()) {
		std::cerr << "cannot start " << options.program << "\n";
		return 1;
	}
	std::string line;
	for (int number = 1; std::getline(lines, line); number++) {
		std::string_view command = Trim(line);
		if (command.empty() || command[0] == '#') continue;
		std::string problem;
		if (command == "restart") {
			Kill();
			options.seed++;
			if (!Start()) problem = "cannot start the game again";
		} else if (process < 0) {
			problem = "the game has ended";
		} else {
			problem = Ask(command);
		}
		if (problem.empty()) continue;
		std::cout << file << ":" << number << ": " << command << ": " << problem << std::endl;
		return 1;
	}
	std::string problem = Finish();
	if (problem.empty()) return 0;
	std::cout << file << ": at its end: " << problem << std::endl;
	return 1;
}

std::string PlayRunner::Finish() {
	if (process <= 0) return "";
	close(toGame);
	int status = 0;
	waitpid(process, &status, 0);
	close(fromGame);
	process = -1;
	return Ended(status);
}

void PlayRunner::Serve() {
	// Answers have the standard output for themselves; whatever else is printed goes to the error output.
	int answers = dup(STDOUT_FILENO);
	dup2(STDERR_FILENO, STDOUT_FILENO);
	PlayHand hand;
	std::string line;
	while (!App::Ending() && std::getline(std::cin, line)) {
		auto problem = hand.Do(line);
		std::string answer = DateTime::From(Clock::LocalDate()).Text();
		if (problem) answer += " " + Replace(*problem, "\n", " ");
		answer += '\n';
		if (write(answers, answer.data(), answer.size()) < 0) break;
	}
	close(answers);
}

/*
 * Runs plays against a game in a process of its own. Lines come from a file or from the standard
 * input; DoLine sees to includes, Do carries out what concerns the process itself, and Ask sends
 * the other lines through a pipe to the game, where Serve has a PlayHand do them. The game answers
 * a line with the errors logged so far, marked '!', and then one line with its date and perhaps a
 * reason. Ask starts the process when it is first needed; Finish ends it in order, Kill by force.
 */
#include "engine/plays/PlayRunner.h"

#include "engine/App.h"
#include "engine/base/DateTime.h"
#include "engine/base/Texts.h"
#include "engine/plays/PlayHand.h"
#include "engine/scene/Clock.h"

#include <algorithm>
#include <cerrno>
#include <csignal>
#include <cstdio>
#include <cstring>
#include <ctime>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <mutex>
#include <poll.h>
#include <sys/wait.h>
#include <unistd.h>

namespace {

/// A command that takes longer than this by the real clock means a game that hangs.
constexpr int LongestAnswer = 300'000; // ms

constexpr int DeepestInclude = 20;
/// Begins a line from the game that is no answer, but an error in its log.
constexpr char ErrorMark = '!';

/// Belongs to the process, not to a game in it: a play's game never begins anew without a new process.
struct {
	std::mutex lock;
	bool isWanted = false;
	std::string lines;
} complaints;

std::string FolderOf(const std::string &file) { return std::filesystem::absolute(file).parent_path(); }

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
	std::vector<std::string> arguments{options.program, "--driven", "--date",
	                                   options.date,    "--seed",   AsText(options.seed)};
	arguments.insert(arguments.end(), options.extra.begin(), options.extra.end());
	std::vector<char *> raw;
	for (auto &argument : arguments) raw.push_back(argument.data());
	raw.push_back(nullptr);

	process = fork();
	if (process == 0) {
		dup2(down[0], STDIN_FILENO);
		dup2(up[1], STDOUT_FILENO);
		// The game must not keep its copy of down[1], or its input would not end when the runner
		// closes its side.
		for (int end : {down[0], down[1], up[0], up[1]}) close(end);
		execv(raw[0], raw.data());
		std::perror(raw[0]);
		// Reached when execv failed. _exit leaves the output buffers copied from the runner
		// unwritten; Finish then tells of exit code 127.
		_exit(127);
	}
	// With these ends closed a dead game shows: reads come to an end, and writes fail.
	close(down[0]);
	close(up[1]);
	toGame = down[1];
	fromGame = up[0];
	received.clear();
	wasStarted = true;
	return process > 0;
}

void PlayRunner::Kill() {
	// Needed, as kill with -1 would signal every process it may.
	if (process <= 0) return;
	kill(process, SIGKILL);
	waitpid(process, nullptr, 0);
	close(toGame);
	close(fromGame);
	process = -1;
}

std::optional<std::string> PlayRunner::ReadLine(std::string &problem) {
	while (received.find('\n') == std::string::npos) {
		pollfd waiting{fromGame, POLLIN, 0};
		int ready = poll(&waiting, 1, LongestAnswer);
		if (ready < 0 && errno == EINTR) continue;
		char part[4096];
		ssize_t count = ready == 0 ? 0 : read(fromGame, part, sizeof part);
		if (count <= 0) {
			// Zero bytes mean that the game closed its output; Finish then waits for it and tells
			// how it ended.
			problem = ready == 0 ? "the game does not answer any more" : Finish();
			if (problem.empty()) problem = "the game has ended";
			return {};
		}
		received.append(part, size_t(count));
	}
	size_t end = received.find('\n');
	std::string line = received.substr(0, end);
	received.erase(0, end + 1);
	return line;
}

std::string PlayRunner::Ask(std::string_view line) {
	// The first line for the game starts it, so "options" before that still count. `wasStarted`
	// keeps a game that has ended from being started again unasked.
	if (!wasStarted && !Start()) return "cannot start " + options.program;
	std::string sent = std::string(line) + '\n', problem, error;
	if (process < 0 || write(toGame, sent.data(), sent.size()) != ssize_t(sent.size())) return "the game has ended";
	while (auto answer = ReadLine(problem)) {
		if (answer->starts_with(ErrorMark)) {
			auto names = [&](const std::string &part) { return answer->find(part) != std::string::npos; };
			// The first unexpected error is kept and reported with the answer; reading goes on,
			// for the answer to this line is still to come.
			if (error.empty() && std::none_of(expected.begin(), expected.end(), names)) error = answer->substr(1);
			continue;
		}
		// "2026-03-02 09:00:04" and, after a blank, the reason of a failure.
		constexpr size_t DateLength = 19;
		// Kept so that a restarted game goes on at the date where the last one stood. The reason
		// begins at 20, behind the blank at 19.
		options.date = answer->substr(0, DateLength);
		if (answer->size() > DateLength) problem = answer->substr(DateLength + 1);
		break;
	}
	if (error.empty()) return problem;
	return problem + (problem.empty() ? "" : "; ") + "the game logged: " + error;
}

std::string PlayRunner::Restart() {
	Kill();
	options.seed++;
	return Start() ? "" : "cannot start the game again";
}

std::string PlayRunner::Do(std::string_view line) {
	std::string_view command = line.substr(0, line.find(' '));
	std::string rest(Trim(line.substr(command.size())));
	if (line == "restart") return Restart();
	if (command == "begin") {
		std::string problem = Ask("prepare " + folder + "/games/" + rest + ".json");
		if (problem.empty()) problem = Restart();
		return problem.empty() ? Ask("resume") : problem;
	}
	if (command == "expect") {
		expected.push_back(rest);
		return rest.empty() ? "which error?" : "";
	}
	if (command == "options") {
		auto words = Split(rest, " ");
		for (size_t i = 0; i < words.size(); i++) {
			bool hasValue = i + 1 < words.size();
			// Words are split at blanks, so the date is written with a T: 2026-03-02T09:00:04.
			if (words[i] == "--date" && hasValue)
				options.date = Replace(words[++i], "T", " ");
			else if (words[i] == "--seed" && hasValue)
				options.seed = ToInt(words[++i]);
			else if (words[i] == "--online")
				std::erase(options.extra, "--offline");
			else
				options.extra.push_back(words[i]);
		}
		return "";
	}
	return Ask(line);
}

bool PlayRunner::Play(const std::string &file, int depth) {
	std::ifstream lines(file);
	if (!lines || depth > DeepestInclude) {
		std::cout << file << (lines ? ": includes itself" : ": cannot be read") << std::endl;
		return false;
	}
	std::string line;
	for (int number = 1; std::getline(lines, line); number++) {
		std::string problem = DoLine(line, FolderOf(file), depth);
		if (problem.empty()) continue;
		std::cout << file << ":" << number << ": " << Trim(line) << ": " << problem << std::endl;
		return false;
	}
	return true;
}

std::string PlayRunner::DoLine(std::string_view line, const std::string &from, int depth) {
	constexpr std::string_view Include = "include ";
	std::string_view command = Trim(line);
	if (command.empty() || command[0] == '#') return "";
	if (!command.starts_with(Include)) return Do(command);
	// The path counts from the including file's folder. Each level prints its own line on failure,
	// so the output leads from the innermost play outwards.
	return Play(from + "/" + std::string(Trim(command.substr(Include.size()))), depth + 1) ? "" : "failed";
}

int PlayRunner::Converse() {
	std::string line;
	while (std::getline(std::cin, line)) {
		std::string problem = DoLine(line, folder, 0);
		std::cout << options.date << (problem.empty() ? "" : " ") << problem << std::endl;
		if (wasStarted && process < 0) return 1;
	}
	return Finish().empty() ? 0 : 1;
}

int PlayRunner::Run(const std::string &file) {
	// Writing to a dead game would otherwise kill the runner; so it fails, and Ask reports the
	// end.
	std::signal(SIGPIPE, SIG_IGN);
	if (file == "-") {
		folder = std::filesystem::absolute("tests/plays");
		return Converse();
	}
	folder = FolderOf(file);
	if (!Play(file, 0)) {
		if (process > 0) Ask("shot " + std::filesystem::path(file).stem().string() + "-failed.png");
		return 1;
	}
	std::string problem = Finish();
	if (problem.empty()) return 0;
	std::cout << file << ": at its end: " << problem << std::endl;
	return 1;
}

std::string PlayRunner::Finish() {
	if (process <= 0) return "";
	// First, since the end of its input is what makes Serve return; waiting before that could go
	// on forever.
	close(toGame);
	int status = 0;
	waitpid(process, &status, 0);
	close(fromGame);
	process = -1;
	return Ended(status);
}

void PlayRunner::Listen() {
	std::lock_guard lock(complaints.lock);
	complaints.isWanted = true;
}

void PlayRunner::Complain(std::string_view error) {
	std::lock_guard lock(complaints.lock);
	// A line break within an error would be read as the end of its line, and the rest as an
	// answer.
	if (complaints.isWanted) complaints.lines += ErrorMark + Replace(std::string(error), "\n", " ") + '\n';
}

void PlayRunner::Serve() {
	// Answers have the standard output for themselves; whatever else is printed goes to the error output.
	int answers = dup(STDOUT_FILENO);
	dup2(STDERR_FILENO, STDOUT_FILENO);
	PlayHand hand;
	std::string line;
	while (!App::Ending() && std::getline(std::cin, line)) {
		auto problem = hand.Do(line);
		std::string answer;
		{
			std::lock_guard lock(complaints.lock);
			// Errors go before the answer, as Ask stops at the first line without the mark.
			// Swapping under the lock loses none that another thread adds meanwhile.
			answer.swap(complaints.lines);
		}
		answer += DateTime::From(Clock::LocalDate()).Text();
		if (problem) answer += " " + Replace(*problem, "\n", " ");
		answer += '\n';
		if (write(answers, answer.data(), answer.size()) < 0) break;
	}
	close(answers);
}

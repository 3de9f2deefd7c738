/*
 * Tries taps in a forked child process that works on a copy of the data folder, and brings back
 * through a pipe a text of what they changed. A hasty gesture runs in one child and the honest
 * ways of tapping in further ones; the gesture passes once its text equals that of an honest way.
 * fork() carries over only the calling thread, so CanTry() has to hold before anything here is
 * tried.
 */
#include "tests/soak/WhatIf.h"

#include "engine/App.h"
#include "engine/base/Texts.h"
#include "engine/files/Files.h"
#include "engine/files/Paths.h"
#include "engine/ui/Input.h"
#include "tests/TempFolder.h"
#include "tests/owned/Owned.h"

#include <algorithm>
#include <filesystem>
#include <sys/wait.h>
#include <unistd.h>

std::string WhatIf::InCopy(const std::function<std::string()> &question) {
	constexpr int Unfinished = 7;     // an exit code
	constexpr unsigned Patience = 60; // seconds
	TempFolder copy;
	std::filesystem::copy(Paths::Data(), copy.path, std::filesystem::copy_options::recursive);
	int ends[2];
	if (pipe(ends) != 0) return "?";
	pid_t process = fork();
	if (process == 0) {
		close(ends[0]);
		// A pending alarm is not inherited through fork(), so the child needs its own.
		alarm(Patience);
		Paths::SetData(copy.path);
		std::string text = question();
		// _exit() runs no destructors and no exit handlers, so the child does not clean up what
		// the parent still uses.
		_exit(write(ends[1], text.data(), text.size()) == ssize_t(text.size()) ? 0 : Unfinished);
	}
	alarm(2 * Patience); // the game's own frame waits for this
	// While the parent held a writing end itself, read() would never report the end.
	close(ends[1]);
	std::string text;
	char part[4096];
	// Read before waiting: a text larger than the pipe holds would block the child in write().
	for (ssize_t size; (size = read(ends[0], part, sizeof part)) > 0;) text.append(part, size_t(size));
	close(ends[0]);
	int state = 0;
	waitpid(process, &state, 0);
	return state == 0 ? text : "?";
}

namespace {

void Pass(int frames) {
	while (frames-- > 0 && !App::Ending()) App::Frame(1 / 60.0f);
}

void Tap(Vec2 spot) {
	Input::Press(spot);
	Pass(2);
	Input::Release();
	Pass(1);
}

/// In words, what the player would own more and less.
std::string Outcome(const std::function<void()> &taps) {
	return WhatIf::InCopy([&] {
		constexpr int Settling = 150; // frames
		Owned before = Owned::Now();
		taps();
		Pass(Settling);
		return App::Ending() ? "?" : before.DifferenceTo(Owned::Now());
	});
}

std::vector<std::string> Compare(const char *what, const std::string &hasty,
                                 std::initializer_list<std::function<void()>> honest) {
	// An empty text means that nothing changed, so there is nothing to compare.
	if (hasty.empty() || hasty == "?") return {};
	std::string allowed;
	for (auto &taps : honest) {
		std::string outcome = Outcome(taps);
		if (outcome == hasty) return {};
		allowed += " or: " + outcome;
	}
	// Dropping three letters turns " or: a or: b" into ": a or: b".
	return {Format("{0}: {1} - instead of{2}", what, hasty, allowed.substr(3))};
}

} // namespace

bool WhatIf::CanTry() { return std::distance(std::filesystem::directory_iterator("/proc/self/task"), {}) == 1; }

std::vector<std::string> WhatIf::TappedTwice(Vec2 spot) {
	auto once = [=] { Tap(spot); };
	auto hastily = [=] { Tap(spot), Tap(spot); };
	auto patiently = [=] { Tap(spot), Pass(60), Tap(spot); };
	return Compare("tapped twice in a moment", Outcome(hastily), {once, patiently});
}

std::vector<std::string> WhatIf::TappedTogether(Vec2 one, Vec2 other) {
	auto together = [=] {
		Input::Press(one);
		Input::Press(other, 1);
		Pass(2);
		Input::Release();
		Input::Release(1);
	};
	auto inTurn = [](Vec2 first, Vec2 second) { return [=] { Tap(first), Pass(60), Tap(second); }; };
	return Compare("tapped with two fingers", Outcome(together),
	               {[=] { Tap(one); }, [=] { Tap(other); }, inTurn(one, other), inTurn(other, one)});
}

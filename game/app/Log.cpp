/*
 * Sends log entries to stderr and to a file that is opened by the first entry needing it. Write
 * and Exception put the text on the console and then pass it to WriteFile, which adds the time and
 * flushes. One mutex guards the stream and the ended flag.
 */
#include "game/app/Log.h"

#include "engine/base/DateTime.h"
#include "engine/base/Global.h"
#include "engine/base/Report.h"
#include "engine/files/Paths.h"
#include "engine/plays/PlayRunner.h"
#include "engine/scene/Clock.h"

#include <cstdio>
#include <fstream>
#include <mutex>

namespace {

// Recursive because Write and Exception hold it while WriteFile locks it again; holding it across
// both keeps the two outputs in the same order.
std::recursive_mutex mutex;

struct State {
	std::ofstream file;
	bool ended = false;
};
Global<State> state;

void WriteConsole(std::string_view text) { std::fprintf(stderr, "%.*s\n", int(text.size()), text.data()); }

} // namespace

std::string Log::GetLogPath() { return Paths::Data() + "/qx.log"; }

void Log::WriteFile(std::string_view message) {
	std::lock_guard lock(mutex);
	if (state->ended) return;
	// A folder that cannot be written to costs this entry; the next one tries again.
	if (!state->file.is_open()) state->file.open(GetLogPath(), std::ios::trunc | std::ios::binary);
	// A failed open or write leaves error bits set, and the stream would ignore all later output
	// until they are cleared.
	state->file.clear();
	state->file << DateTime::From(Clock::LocalDate()).Text() << "  " << message << "\n\n" << std::flush;
}

void Log::Write(Level level, std::string_view text) {
	// Indexed by Level, so the order must match that enum.
	static constexpr std::string_view Prefixes[] = {"Info   :  ", "Warning:  ", "Error  :  "};
	std::string line(Prefixes[int(level)]);
	line += text;
	if (level == Level::Error) PlayRunner::Complain(text);
	std::lock_guard lock(mutex);
	WriteConsole(line);
	WriteFile(line);
}

void Log::Exception(const std::exception &error) {
	PlayRunner::Complain(error.what());
	std::lock_guard lock(mutex);
	WriteConsole(error.what());
	WriteFile(std::string("Exception:  ") + error.what());
}

void Log::Start() {
	ListenToReports([](Severity severity, std::string_view text) {
		Write(severity == Severity::Error     ? Level::Error
		      : severity == Severity::Warning ? Level::Warning
		                                      : Level::Info,
		      text);
	});
}

void Log::Stop() {
	std::lock_guard lock(mutex);
	state->file.close();
	// Without this flag the next entry would reopen the file with trunc and wipe the log.
	state->ended = true;
}

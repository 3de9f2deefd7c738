/*
 * Passes reports to one listener, or to the standard error output when there is none.
 * ReportException turns the current exception into text, and ReportOnce remembers each text it has
 * seen before handing it on to Report.
 */
#include "engine/base/Report.h"

#include "engine/base/Global.h"

#include <cstdio>
#include <exception>
#include <mutex>
#include <set>

namespace {

// Recursive, because Report holds it while the listener runs, and a listener may report something
// itself on the same thread.
std::recursive_mutex mutex;
Global<std::function<void(Severity, std::string_view)>> listener;
Global<std::set<std::string, std::less<>>> told;

} // namespace

void Report(Severity severity, std::string_view text) {
	std::lock_guard lock(mutex);
	if (*listener) (*listener)(severity, text);
	else std::fprintf(stderr, "%.*s\n", int(text.size()), text.data());
}

void ReportOnce(std::string_view text) {
	{
		std::lock_guard lock(mutex);
		if (!told->emplace(text).second) return;
	}
	ReportError(text);
}

void ListenToReports(std::function<void(Severity, std::string_view)> next) {
	std::lock_guard lock(mutex);
	listener = std::move(next);
}

// Call it only while an exception is being handled: the bare throw below ends the program when
// there is none. With `once`, a different message from the same place still counts as new.
void ReportException(std::string_view where, bool once) {
	std::string text(where);
	try {
		throw;
	} catch (const std::exception &error) {
		text += ": ";
		text += error.what();
	} catch (...) {
		text += ": unknown error";
	}
	if (once) ReportOnce(text);
	else ReportError(text);
}

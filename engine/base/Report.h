#pragma once

#include <functional>
#include <string>
#include <string_view>

/// How bad a reported event is.
enum class Severity { Info, Warning, Error };

/// Tells whoever listens (the game's log) that something went wrong or is worth knowing. From any thread.
void Report(Severity severity, std::string_view text);
inline void ReportError(std::string_view text) { Report(Severity::Error, text); }

/// The same once for each text in this run: for what would else repeat in every frame.
void ReportOnce(std::string_view text);

/// Where reports go. Without a listener they go to the standard error output.
void ListenToReports(std::function<void(Severity, std::string_view)> listener);

/// Runs a callback and reports what it throws, naming where. True when it came to its end.
template<class F>
bool Guarded(std::string_view where, F &&callback);

/// Reports the exception that is being handled; with `once` only the first time in this run.
void ReportException(std::string_view where, bool once = false);

template<class F>
bool Guarded(std::string_view where, F &&callback) {
	try {
		callback();
		return true;
	} catch (...) {
		ReportException(where);
		return false;
	}
}

#pragma once

#include "engine/base/Texts.h"

#include <exception>
#include <string>
#include <string_view>

/// The game's log: lines go to the console and into the file "qx.log" in the data folder, which begins anew with the
/// first line of each run. Each line is on the disk before the call returns. Safe from any thread.
class Log {
public:
	/// "{0}", "{1}" … in the format become the arguments' texts; a text without arguments is written as it is.
	template<class... Args> static void Error(std::string_view format, const Args &...args) {
		Write(Level::Error, Format(format, args...));
	}
	template<class... Args> static void Warning(std::string_view format, const Args &...args) {
		Write(Level::Warning, Format(format, args...));
	}
	template<class First, class... Args>
	static void Info(std::string_view format, const First &first, const Args &...args) {
		Write(Level::Info, Format(format, first, args...));
	}
	/// Only for the file: a plain text does not show on the console.
	static void Info(std::string_view message) { WriteFile("Info   :  " + std::string(message)); }
	static void Exception(const std::exception &error);

	/// Appends one entry to the file: the local time, then this text.
	static void WriteFile(std::string_view message);
	static std::string GetLogPath();

	/// From now on the engine's reports are logged too.
	static void Start();
	/// Closes the file; later lines only reach the console.
	static void Stop();

private:
	enum class Level { Info, Warning, Error };
	static void Write(Level level, std::string_view text);
};

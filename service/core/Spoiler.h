#pragma once

#include "service/Feature.h"

#include <deque>
#include <map>

namespace Service {

/// What is to go wrong with one answer. With another code the request is not carried out; in all other cases it is.
struct Spoil {
	enum Kind { None, OtherCode, Garbage, Empty, BadSignature, Late, Lost } kind = None;
	int code = 0;
	int64_t delay = 0; ///< milliseconds until a late answer comes, or the connection of a lost one breaks

	/// Puts a wrong signature in the place of the answer's own, if it is to have one.
	void Forge(Json &answer, const Keys &keys) const;
};

/// Spoils the next answers of paths and routes, for tests and plays. Safe from any thread.
class Spoiler {
public:
	/// "PATH code 500", "PATH garbage", "PATH empty", "PATH signature", "PATH late SECONDS" or "PATH lost".
	Problem Add(Words words);
	Spoil Take(const std::string &path);

	/// Calls this when so many milliseconds of the service's time have passed, or when the service ends.
	void After(int64_t delay, std::function<void()> call);
	void SetTime(int64_t milliseconds);
	void End();

private:
	std::mutex mutex;
	std::map<std::string, std::deque<Spoil>> waiting;
	std::multimap<int64_t, std::function<void()>> due;
	int64_t now = 0;
	bool isOver = false;
};

} // namespace Service

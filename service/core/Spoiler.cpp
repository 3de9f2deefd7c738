/*
 * Keeps a queue of spoils for each path and a timetable of calls to make later. Add fills a queue
 * and Take uses it up, one spoil for each answer. SetTime moves the clock and makes the calls that
 * are due, and End makes all the rest.
 */
#include "service/core/Spoiler.h"

#include "engine/base/Texts.h"

namespace Service {

static constexpr int64_t GivingUp = Minute; ///< as long as the game's transfers wait
static const std::string AnyPath = "*";

void Spoil::Forge(Json &answer, const Keys &keys) const {
	if (kind == BadSignature) answer.Set("sign", keys.Sign("something else"));
}

static std::optional<Spoil> Read(Words words) {
	std::string how = words.Next();
	auto number = ReadInt(words.Next());
	if (how == "code" && number) return Spoil{Spoil::OtherCode, *number};
	if (how == "garbage") return Spoil{Spoil::Garbage};
	if (how == "empty") return Spoil{Spoil::Empty};
	if (how == "signature") return Spoil{Spoil::BadSignature};
	if (how == "late" && number) return Spoil{.kind = Spoil::Late, .delay = *number * Second};
	if (how == "lost") return Spoil{.kind = Spoil::Lost, .delay = GivingUp};
	return {};
}

Problem Spoiler::Add(Words words) {
	std::string path = words.Next();
	auto spoil = Read(words);
	if (!spoil) return "spoil PATH code N | garbage | empty | signature | late SECONDS | lost";
	std::lock_guard lock(mutex);
	waiting[path].push_back(*spoil);
	return {};
}

Spoil Spoiler::Take(const std::string &path) {
	std::lock_guard lock(mutex);
	// A path's own queue goes before the one for any path, and one call takes from one queue only.
	for (const std::string &name : {path, AnyPath}) {
		auto found = waiting.find(name);
		if (found == waiting.end() || found->second.empty()) continue;
		Spoil next = found->second.front();
		found->second.pop_front();
		return next;
	}
	return {};
}

void Spoiler::After(int64_t delay, std::function<void()> call) {
	std::lock_guard lock(mutex);
	// After the end the clock may not move again, so the call is made at once, or whoever waits
	// for it would wait forever.
	if (isOver) return call();
	due.emplace(now + delay, std::move(call));
}

void Spoiler::SetTime(int64_t milliseconds) {
	// The calls below run under this mutex, which is not recursive: none of them may use the
	// spoiler again.
	std::lock_guard lock(mutex);
	now = milliseconds;
	while (!due.empty() && due.begin()->first <= now) due.extract(due.begin()).mapped()();
}

void Spoiler::End() {
	std::lock_guard lock(mutex);
	isOver = true;
	for (auto &[time, call] : std::exchange(due, {})) call();
}

} // namespace Service

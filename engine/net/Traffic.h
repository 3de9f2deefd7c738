#pragma once

#include "engine/base/Jobs.h"

#include <functional>
#include <memory>

/// Keeps made-up time in step with real sockets. Without a window a second of the game passes in a moment, so an
/// answer would come minutes late, and at another frame in each run. Safe from any thread.
namespace Traffic {

/// From now on each frame begins by waiting for the answers under way.
void KeepInStep(bool isInStep);

/// An answer is under way until this says that it has come.
void Expect(std::function<bool()> hasCome);
template<class T> Job<T> Expect(Job<T> job) {
	Expect([job] { return job.Done(); });
	return job;
}
/// A peer in this process has something to do, or to say unasked, for as long as it keeps this.
std::shared_ptr<void> Busy();
/// A peer in this process holds so many more answers back (or fewer), for which frames must not wait.
void HoldBack(int answers);

/// The engine calls this once a frame. An answer that takes ten real seconds is no longer waited for.
void Wait();

} // namespace Traffic

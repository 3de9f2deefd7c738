/*
 * Makes a frame sleep until the answers it awaits have come. Expect and Busy add checks to one
 * list while keeping in step is on; Wait polls it, drops those that have come, and gives up on the
 * rest after ten seconds.
 */
#include "engine/net/Traffic.h"

#include "engine/base/Global.h"

#include <chrono>
#include <mutex>
#include <thread>
#include <vector>

namespace {

using namespace std::chrono_literals;
constexpr auto LongestWait = 10s;
constexpr auto Pause = 100us;

struct UnderWay {
	bool isInStep = false;
	std::vector<std::function<bool()>> answers;
	int heldBack = 0;
};
std::mutex mutex;
Global<UnderWay> underWay;

bool IsAnyAwaited() {
	std::lock_guard lock(mutex);
	std::erase_if(underWay->answers, [](auto &hasCome) { return hasCome(); });
	// With three open and two held back a frame waits, until one more comes.
	return int(underWay->answers.size()) > underWay->heldBack;
}

} // namespace

void Traffic::KeepInStep(bool isInStep) {
	std::lock_guard lock(mutex);
	underWay->isInStep = isInStep;
	underWay->answers.clear();
}

void Traffic::Expect(std::function<bool()> hasCome) {
	std::lock_guard lock(mutex);
	if (underWay->isInStep) underWay->answers.push_back(std::move(hasCome));
}

std::shared_ptr<void> Traffic::Busy() {
	std::shared_ptr<void> sign = std::make_shared<char>();
	// Weak, since a shared pointer in the check would itself keep the sign alive.
	Expect([weak = std::weak_ptr(sign)] { return weak.expired(); });
	return sign;
}

void Traffic::HoldBack(int answers) {
	std::lock_guard lock(mutex);
	underWay->heldBack += answers;
}

void Traffic::Wait() {
	if (!IsAnyAwaited()) return;
	auto until = std::chrono::steady_clock::now() + LongestWait;
	while (IsAnyAwaited()) {
		if (std::chrono::steady_clock::now() > until) {
			std::lock_guard lock(mutex);
			underWay->answers.clear();
			return;
		}
		std::this_thread::sleep_for(Pause);
	}
}

/*
 * Runs work on a pool of up to ten threads and hands calls back to the main thread. Workers sleep
 * until work waits; OnMain collects calls under a lock, and RunMainQueue runs them within the
 * frame.
 */
#include "engine/base/Jobs.h"

#include "engine/base/Global.h"

#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>
#include <vector>

namespace {

/// Threads that start when there is more work than free hands, and then stay.
class Workers {
public:
	~Workers() { StopThreads(); }

	void Add(std::function<void()> work) {
		std::lock_guard lock(mutex);
		if (ending) return;
		waiting.push_back(std::move(work));
		// `free` still counts a thread that was woken but has not gone on yet. One sleeper and two
		// waiting jobs therefore start a second thread, which finds its work without being
		// notified.
		if (free < waiting.size() && threads.size() < Most)
			threads.emplace_back([this] { Work(); });
		else
			wake.notify_one();
	}

	void Finish() {
		std::unique_lock lock(mutex);
		rest.wait(lock, [this] { return waiting.empty() && free == threads.size(); });
	}

	/// Drops what has not begun and waits for the rest.
	void StopThreads() {
		// Outlives the lock, so that what the dropped work owns is destroyed without it.
		std::deque<std::function<void()>> dropped;
		{
			std::lock_guard lock(mutex);
			ending = true;
			dropped.swap(waiting);
		}
		wake.notify_all();
		for (std::thread &thread : threads) thread.join();
		threads.clear();
		ending = false;
	}

private:
	static constexpr size_t Most = 10;

	void Work() {
		std::unique_lock lock(mutex);
		while (!ending) {
			if (waiting.empty()) {
				free++;
				rest.notify_all();
				wake.wait(lock);
				free--;
				continue;
			}
			std::function<void()> work = std::move(waiting.front());
			waiting.pop_front();
			lock.unlock();
			work();
			// What the work owned is gone before the lock is taken and this thread can count as
			// free.
			work = nullptr;
			lock.lock();
		}
	}

	std::mutex mutex;
	std::condition_variable wake, rest;
	std::deque<std::function<void()>> waiting;
	std::vector<std::thread> threads;
	size_t free = 0;
	bool ending = false;
};

struct MainQueue {
	std::mutex mutex;
	std::vector<std::function<void()>> calls;
};

Global<Workers> workers;
Global<MainQueue> mainQueue;
Global<bool> isAtOnce;

} // namespace

void RunOnWorker(std::function<void()> work) { *isAtOnce ? work() : workers->Add(std::move(work)); }

void WorkAtOnce() { isAtOnce = true; }

void FinishWork() { workers->Finish(); }

void StopWorkers() { workers->StopThreads(); }

void OnMain(std::function<void()> call) {
	std::lock_guard lock(mainQueue->mutex);
	mainQueue->calls.push_back(std::move(call));
}

void RunMainQueue() {
	std::vector<std::function<void()>> calls;
	{
		std::lock_guard lock(mainQueue->mutex);
		// The calls run without the lock, so one of them may use OnMain; what it adds waits for
		// the next round.
		calls.swap(mainQueue->calls);
	}
	for (auto &call : calls) Guarded("call on the main thread", call);
}

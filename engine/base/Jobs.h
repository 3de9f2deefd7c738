#pragma once

#include "engine/base/Report.h"

#include <atomic>
#include <functional>
#include <memory>
#include <type_traits>
#include <utility>

/// Follows work that goes on beside the main thread. A task awaits it: `Path path = co_await Background(…);`
/// When the game ends, jobs that are not done never will be.
template <class T> class Job {
	struct Nothing {};

public:
	using Value = std::conditional_t<std::is_void_v<T>, Nothing, T>;

	bool Done() const { return state->done.load(std::memory_order_acquire); }
	/// What came of it; an empty value when the work threw, or is not done yet.
	const Value &Result() const requires(!std::is_void_v<T>) { return Done() ? state->value : state->none; }
	/// For whoever does the work: ends the job. From any thread, and only once.
	void Finish(Value value = {}) const {
		state->value = std::move(value);
		state->done.store(true, std::memory_order_release);
		state->done.notify_all();
	}
	/// Blocks until the job is done. Not on the main thread, which has frames to draw.
	void Wait() const { state->done.wait(false, std::memory_order_acquire); }

private:
	struct State {
		std::atomic<bool> done = false;
		Value value{}, none{};
	};
	std::shared_ptr<State> state = std::make_shared<State>();
};

/// Runs on one of the pool's workers, in the order in which workers come free.
void RunOnWorker(std::function<void()> work);
/// Waits until the workers have nothing left to do. For plays, whose made-up time runs ahead of them.
void FinishWork();
/// From now until the game ends, work is done in the call that hands it over, so that nothing depends on how fast the
/// machine is. For long runs that must repeat.
void WorkAtOnce();
/// Waits for what the workers are doing, and drops what they have not begun. At the end of a game, before its state is
/// taken away under them.
void StopWorkers();

/// Runs `work` on a worker and gives its result. It must own all it uses, and leave nodes, components and
/// every Ref alone: those belong to the main thread.
template <class Work> auto Background(Work work) -> Job<std::invoke_result_t<Work>>;

/// Has the main thread call this at the beginning of its next frame. From any thread.
void OnMain(std::function<void()> call);
/// The engine calls this once a frame.
void RunMainQueue();

template <class Work> auto Background(Work work) -> Job<std::invoke_result_t<Work>> {
	Job<std::invoke_result_t<Work>> job;
	RunOnWorker([job, work = std::move(work)]() mutable {
		try {
			if constexpr (std::is_void_v<std::invoke_result_t<Work>>) {
				work();
				job.Finish();
			} else {
				job.Finish(work());
			}
		} catch (...) {
			ReportException("background work");
			job.Finish();
		}
	});
	return job;
}

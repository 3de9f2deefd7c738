#pragma once

#include "engine/scene/Clock.h"

#include <concepts>
#include <coroutine>
#include <exception>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <utility>

class Component;
struct RunningTask;

/// Something that takes several frames: a coroutine, made suspended and run by a component.
///
///     Task MainPanel::OfferLater() {
///         co_await Seconds(0.5f);
///         ShowRecommend();
///     }
///     …  Run(OfferLater());
///
/// Take arguments by value, and never make a capturing lambda a task: both would be gone after the first wait.
class [[nodiscard]] Task {
public:
	struct promise_type {
		RunningTask *running = nullptr; ///< the started task that this one is a part of
		std::coroutine_handle<> outer;  ///< the task that awaits this one
		std::exception_ptr error;

		Task get_return_object() { return Task(std::coroutine_handle<promise_type>::from_promise(*this)); }
		std::suspend_always initial_suspend() noexcept { return {}; }
		struct End {
			bool await_ready() noexcept { return false; }
			std::coroutine_handle<> await_suspend(std::coroutine_handle<promise_type> ended) noexcept {
				return ended.promise().outer ? ended.promise().outer : std::noop_coroutine();
			}
			void await_resume() noexcept {}
		};
		End final_suspend() noexcept { return {}; }
		void return_void() {}
		void unhandled_exception() { error = std::current_exception(); }
	};

	Task() = default;
	Task(Task &&other) noexcept : handle(std::exchange(other.handle, {})) {}
	Task &operator=(Task &&other) noexcept {
		std::swap(handle, other.handle);
		return *this;
	}
	~Task() {
		if (handle) handle.destroy();
	}

	/// Inside a task: runs this one to its end, then goes on. What it throws arrives there.
	bool await_ready() const { return !handle || handle.done(); }
	std::coroutine_handle<> await_suspend(std::coroutine_handle<promise_type> outer) {
		handle.promise().outer = outer;
		handle.promise().running = outer.promise().running;
		return handle;
	}
	void await_resume() {
		if (handle && handle.promise().error) std::rethrow_exception(handle.promise().error);
	}

private:
	friend class Tasks;
	explicit Task(std::coroutine_handle<promise_type> handle) : handle(handle) {}
	std::coroutine_handle<promise_type> handle;
};

/// Base of what a task can wait for. It is asked once a frame, first in the frame after the waiting began.
class Waiting {
public:
	virtual bool Ready() = 0;

	bool await_ready() const { return false; }
	void await_suspend(std::coroutine_handle<Task::promise_type> task);
	void await_resume() {}

protected:
	~Waiting() = default;
};

/// The n-th frame from now.
class Frames : public Waiting {
public:
	explicit Frames(int count) : left(count) {}
	bool Ready() override { return --left <= 0; }

private:
	int left;
};
inline Frames NextFrame() { return Frames(1); }

/// So many seconds of game time; 0 is the next frame.
class Seconds : public Waiting {
public:
	explicit Seconds(double seconds) : until(Clock::Game() + seconds) {}
	bool Ready() override { return Clock::Game() >= until; }

private:
	double until;
};

/// So many seconds whatever the time scale.
class RealSeconds : public Waiting {
public:
	explicit RealSeconds(double seconds) : until(Clock::Real() + seconds) {}
	bool Ready() override { return Clock::Real() >= until; }

private:
	double until;
};

/// The first frame in which the test holds.
class Until : public Waiting {
public:
	explicit Until(std::function<bool()> test) : test(std::move(test)) {}
	bool Ready() override { return test(); }

private:
	std::function<bool()> test;
};

/// Waits for anything that says when it is done, and gives its result if it has one.
template<class Job>
class UntilDone : public Waiting {
public:
	explicit UntilDone(Job job) : job(std::move(job)) {}
	bool await_ready() { return job.Done(); }
	bool Ready() override { return job.Done(); }
	auto await_resume() {
		if constexpr (requires { job.Result(); }) return job.Result();
	}

private:
	Job job;
};

/// `auto answer = co_await Http::Post(…);`
template<class Job>
	requires requires(Job job) { { job.Done() } -> std::convertible_to<bool>; }
UntilDone<Job> operator co_await(Job job) {
	return UntilDone<Job>(std::move(job));
}

/// Follows a started task. It may be awaited by other tasks.
class TaskRef {
public:
	bool Running() const;
	bool Done() const { return !Running(); }

private:
	friend class Tasks;
	std::shared_ptr<RunningTask> task;
};

/// All running tasks. Components start and stop theirs through Component::Run and Component::Stop.
class Tasks {
public:
	/// Starts it; its first step runs before this returns.
	static TaskRef Run(Component &owner, Task task, std::string name = {});
	/// A stopped task never goes on, also when it stops itself: then it ends at its next wait.
	static void Stop(const TaskRef &task);
	static void Stop(Component &owner, std::string_view name);
	static void StopAll(Component &owner);
	/// One step for each that no longer has to wait.
	static void Frame();
	static void EndAll();
	static int Count();

private:
	static void Step(const std::shared_ptr<RunningTask> &task);
	static void End(RunningTask &task);
};

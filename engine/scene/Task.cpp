/*
 * Runs coroutines on behalf of components, one step at a time. A step resumes the innermost
 * coroutine until it awaits a Waiting, which records itself and the place to go on; Frame asks
 * that Waiting in later frames and takes the next step once it is ready. Ended tasks stay in the
 * list until Frame clears them out.
 */
#include "engine/scene/Task.h"

#include "engine/base/Global.h"
#include "engine/base/Report.h"

#include <vector>

struct RunningTask {
	Task task;
	Component *owner;
	std::string name;
	std::coroutine_handle<> next; ///< where it goes on: in the task itself or in one that it awaits
	// Lives in the suspended coroutine's own frame, so it is valid only until the next resume;
	// Step clears it first.
	Waiting *wait = nullptr;
	int64_t waitingSince = 0; ///< frame
	bool inStep = false, stopped = false, ended = false;
};

static Global<std::vector<std::shared_ptr<RunningTask>>> tasks;

void Waiting::await_suspend(std::coroutine_handle<Task::promise_type> task) {
	RunningTask &running = *task.promise().running;
	running.next = task;
	running.wait = this;
	running.waitingSince = Clock::Frame();
}

bool TaskRef::Running() const { return task && !task->ended && !task->stopped; }

TaskRef Tasks::Run(Component &owner, Task task, std::string name) {
	TaskRef ref;
	if (!task.handle) return ref;
	auto running = std::make_shared<RunningTask>();
	// Set before the first step, because await_suspend finds the record through the promise.
	task.handle.promise().running = running.get();
	running->next = task.handle;
	running->task = std::move(task);
	running->owner = &owner;
	running->name = std::move(name);
	tasks->push_back(running);
	Step(running);
	ref.task = std::move(running);
	return ref;
}

void Tasks::Step(const std::shared_ptr<RunningTask> &task) {
	// Holds the record even if the coroutine causes the list to let go of it.
	auto keep = task;
	keep->wait = nullptr;
	keep->inStep = true;
	keep->next.resume();
	keep->inStep = false;
	// A task stopped during its own step is ended only here, since a coroutine must be suspended
	// before it is destroyed.
	if (keep->stopped || keep->task.handle.done()) End(*keep);
}

void Tasks::End(RunningTask &task) {
	if (task.ended) return;
	task.ended = true;
	std::exception_ptr error;
	if (!task.stopped && task.task.handle.done()) error = task.task.handle.promise().error;
	if (error) Guarded("task " + task.name, [&] { std::rethrow_exception(error); });
	// Destroys the coroutine with its locals, whose destructors may call back into Tasks; `ended`
	// is already set by then.
	Task gone = std::move(task.task);
}

void Tasks::Stop(const TaskRef &ref) {
	if (!ref.Running()) return;
	ref.task->stopped = true;
	if (!ref.task->inStep) End(*ref.task);
}

void Tasks::Stop(Component &owner, std::string_view name) {
	auto now = *tasks;
	TaskRef ref;
	for (auto &task : now) {
		// Every match stops, and an empty name matches all of the owner's unnamed tasks.
		if (task->owner != &owner || task->name != name) continue;
		ref.task = task;
		Stop(ref);
	}
}

void Tasks::StopAll(Component &owner) {
	// Stopping may run destructors that start or stop others, so the list is copied; most owners have none.
	std::vector<std::shared_ptr<RunningTask>> owned;
	for (auto &task : *tasks)
		if (task->owner == &owner && !task->ended) owned.push_back(task);
	TaskRef ref;
	for (auto &task : owned) {
		ref.task = task;
		Stop(ref);
	}
}

void Tasks::Frame() {
	int64_t frame = Clock::Frame();
	// Tasks started meanwhile are added behind and wait for the next frame.
	for (size_t i = 0, count = tasks->size(); i < count; i++) {
		auto task = (*tasks)[i];
		if (task->ended || task->inStep || task->waitingSince >= frame || !task->wait) continue;
		bool ready = false;
		if (!Guarded("task " + task->name, [&] { ready = task->wait->Ready(); })) {
			task->stopped = true;
			End(*task);
		}
		// Ready may have stopped its own task, which leaves nothing to resume.
		if (ready && !task->ended) Step(task);
	}
	std::erase_if(*tasks, [](auto &task) { return task->ended; });
}

void Tasks::EndAll() {
	auto all = std::move(*tasks);
	tasks->clear();
	TaskRef ref;
	for (auto &task : all) {
		ref.task = task;
		Stop(ref);
	}
}

int Tasks::Count() {
	int count = 0;
	for (auto &task : *tasks) count += !task->ended;
	return count;
}

/*
 * Runs coroutine tasks on a component and steps the engine in frames of 0.1 seconds, checking when
 * a task goes on, where its errors end up and when it is freed. Worker's tasks write into its
 * diary at each stage, so the text shows how far they have come. A shared pointer held by a task
 * tells by its use count whether the task still exists.
 */
#include "engine/Engine.h"
#include "engine/base/Report.h"
#include "engine/scene/Hold.h"
#include "engine/scene/Scene.h"

#include <gtest/gtest.h>

namespace {

/// Runs tasks and keeps a diary of them.
class Worker : public Component {
public:
	std::string diary;
	void Note(const std::string &what) { diary += (diary.empty() ? "" : " ") + what; }

	Task Waits() {
		Note("begin");
		co_await NextFrame();
		Note("next");
		co_await Seconds(0.25);
		Note("seconds");
		bool open = false;
		// The condition gives false when first asked and true the second time. It is asked once a
		// frame, beginning with the frame after the wait starts, so this takes two frames.
		co_await Until([&] { return std::exchange(open, true); });
		Note("until");
	}
	Task Outer() {
		try {
			co_await Inner();
		} catch (const std::runtime_error &error) {
			Note(error.what());
		}
	}
	Task Inner() {
		co_await NextFrame();
		throw std::runtime_error("thrown");
	}
	Task StopsItself() {
		// Stopping does not cut off the running code. The task goes on to its next co_await and is
		// not resumed from there.
		Stop("self");
		Note("goes on to its next wait");
		co_await NextFrame();
		Note("never");
	}
	Task Again(int left) {
		co_await NextFrame();
		Note(std::to_string(left));
		// The next task starts while this one is still running, and its first step runs inside
		// Run.
		if (left > 0) Run(Again(left - 1));
	}
	// The pointer is taken by value, so the task owns a share: the count is 2 while it exists and
	// 1 once it is freed.
	Task Counts(std::shared_ptr<int> held) {
		while (true) {
			co_await NextFrame();
			++*held;
		}
	}
};

class TaskTest : public testing::Test {
protected:
	void TearDown() override { Engine::End(); }
	Ref<Worker> worker = Scene::Root()->AddChild("worker")->Add<Worker>();
	void Pass(int frames) {
		while (frames-- > 0) Engine::Step(0.1f);
	}
};

TEST_F(TaskTest, TheFirstStepRunsInsideTheStart) {
	auto task = worker->Run(worker->Waits());
	EXPECT_EQ(worker->diary, "begin");
	Pass(1);
	EXPECT_EQ(worker->diary, "begin next");
	Clock::Hold pause;
	pause.Begin();
	Pass(10);
	EXPECT_EQ(worker->diary, "begin next") << "game time stands still";
	pause.End();
	// Three frames make 0.3 seconds, the first sum past 0.25. The ten frames under the hold count
	// for nothing.
	Pass(3);
	EXPECT_EQ(worker->diary, "begin next seconds");
	Pass(1);
	EXPECT_TRUE(task.Running());
	Pass(1);
	EXPECT_EQ(worker->diary, "begin next seconds until");
	EXPECT_FALSE(task.Running());
	EXPECT_EQ(Tasks::Count(), 0);
}

TEST_F(TaskTest, ErrorsReachTheOneWhoAwaits) {
	worker->Run(worker->Outer());
	Pass(1);
	EXPECT_EQ(worker->diary, "thrown");
	std::string told;
	ListenToReports([&](Severity, std::string_view text) { told = text; });
	// Nobody awaits this task, so its error goes to the reports under the name given to Run.
	worker->Run(worker->Inner(), "inner");
	Pass(1);
	EXPECT_EQ(told, "task inner: thrown");
}

TEST_F(TaskTest, StoppedTasksNeverGoOnAndFreeWhatTheyHold) {
	worker->Run(worker->StopsItself(), "self");
	auto held = std::make_shared<int>(0);
	worker->Run(worker->Counts(held), "counts");
	Pass(2);
	EXPECT_EQ(*held, 2);
	EXPECT_EQ(worker->diary, "goes on to its next wait");
	worker->Stop("counts");
	// Stop frees the task at once, without waiting for another frame.
	EXPECT_EQ(held.use_count(), 1);

	worker->Run(worker->Counts(held));
	worker->node->Show(false);
	EXPECT_EQ(held.use_count(), 1) << "hiding ends tasks";
	// On a hidden node Run starts nothing and gives back a task that is not running.
	EXPECT_FALSE(worker->Run(worker->Counts(held)).Running());
	worker->node->Show(true);
	worker->Run(worker->Counts(held));
	worker->node->Remove();
	Pass(2);
	EXPECT_EQ(held.use_count(), 1);
	// The node goes at the end of the first frame, so the count rises from 2 to 3 and the second
	// frame adds nothing.
	EXPECT_EQ(*held, 3) << "it still ran in the frame of the removal";
}

TEST_F(TaskTest, ATaskMayStartItselfAgain) {
	worker->Run(worker->Again(2));
	Pass(5);
	EXPECT_EQ(worker->diary, "2 1 0");
	EXPECT_EQ(Tasks::Count(), 0);
}

} // namespace

/*
 * Runs functions on worker threads through Background and on the calling thread through OnMain and
 * RunMainQueue. Results come back through Job, whose Wait must precede Result unless the work is
 * done at once. ResetGlobals ends both kinds of work, and Background can be used again afterwards.
 */
#include "engine/base/Jobs.h"

#include "engine/base/Global.h"

#include <gtest/gtest.h>

#include <chrono>
#include <stdexcept>
#include <thread>
#include <vector>

TEST(Jobs, WorkersGiveResultsAndSurviveExceptions) {
	std::vector<Job<int>> jobs;
	for (int i = 0; i < 100; i++)
		jobs.push_back(Background([i] { return i % 10 == 0 ? throw std::runtime_error("no") : i; }));
	for (int i = 0; i < 100; i++) {
		jobs[size_t(i)].Wait();
		// Jobs 0, 10, 20 and so on threw, and such a job gives the default value of its type, here
		// 0.
		EXPECT_EQ(jobs[size_t(i)].Result(), i % 10 == 0 ? 0 : i);
	}
	EXPECT_FALSE(Job<std::string>().Done());
	EXPECT_EQ(Job<std::string>().Result(), "");
}

TEST(Jobs, MainQueueRunsInOrderAndOnceAFrame) {
	std::vector<int> seen;
	// This exception must neither leave RunMainQueue nor keep the later entries from running.
	OnMain([] { throw 1; });
	Background([&] {
		OnMain([&] {
			seen.push_back(1);
			// Queued while the queue is running, so it waits for the second RunMainQueue.
			OnMain([&] { seen.push_back(3); });
		});
		OnMain([&] { seen.push_back(2); });
	}).Wait();
	RunMainQueue();
	EXPECT_EQ(seen, (std::vector{1, 2}));
	RunMainQueue();
	EXPECT_EQ(seen, (std::vector{1, 2, 3}));
}

TEST(Jobs, NothingOutlivesAReset) {
	std::atomic<int> begun = 0, ended = 0;
	for (int i = 0; i < 50; i++)
		Background([&] {
			begun++;
			std::this_thread::sleep_for(std::chrono::milliseconds(5));
			ended++;
		});
	bool called = false;
	OnMain([&] { called = true; });
	ResetGlobals();
	int before = ended;
	// Equal counts show that the reset waited for jobs already begun, which use these locals, and
	// dropped the others.
	EXPECT_EQ(begun, before);
	EXPECT_LT(before, 50);
	RunMainQueue();
	EXPECT_FALSE(called);
	auto next = Background([] { return 5; });
	next.Wait();
	EXPECT_EQ(next.Result(), 5);
	EXPECT_EQ(begun, before);
}

TEST(Jobs, WorkIsDoneAtOnceUntilTheGameEnds) {
	auto thread = [] { return std::this_thread::get_id(); };
	WorkAtOnce();
	EXPECT_EQ(Background(thread).Result(), thread());
	ResetGlobals();
	auto beside = Background(thread);
	beside.Wait();
	EXPECT_NE(beside.Result(), thread());
}

TEST(Jobs, WorkCanBeAwaited) {
	FinishWork();
	std::atomic<int> done = 0;
	for (int i = 0; i < 30; i++)
		Background([&] {
			std::this_thread::sleep_for(std::chrono::milliseconds(1));
			done++;
		});
	FinishWork();
	EXPECT_EQ(done, 30);
}

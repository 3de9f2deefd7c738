/*
 * Forks workers that draw suites from a shared counter and note each test's outcome in shared
 * memory, so that the parent knows it even of a worker that was killed. A worker writes into a
 * temporary file, from which the text of passed tests is cut again. The parent waits for workers
 * to end, prints the file of a failed one, and starts another while suites are left. The list of
 * tests must be complete before the first fork.
 */
#include "tests/SideBySide.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <atomic>
#include <csignal>
#include <cstring>
#include <map>
#include <span>
#include <sys/mman.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

namespace {

constexpr int Patience = 600;           // seconds for a test
constexpr int LargestProcess = 800'000; // KB; a larger one gives way to a new one after its suite

struct Entry {
	const testing::TestInfo *test;
	pid_t process; ///< that runs it, or has
	bool hasPassed;
	std::string Name() const { return std::string(test->test_suite_name()) + "." + test->name(); }
};

/// Memory that all processes see.
template<typename T> std::span<T> Share(size_t count) {
	// The system fills this with zeros, so an entry starts with no process and not passed, and the
	// counter at 0. Forked processes inherit the mapping.
	void *memory = mmap(nullptr, count * sizeof(T), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
	if (memory == MAP_FAILED) std::abort();
	return {static_cast<T *>(memory), count};
}

/// Notes how each test went, and keeps what it wrote only if it failed.
class Notes : public testing::EmptyTestEventListener {
public:
	explicit Notes(std::span<Entry> tests) : tests(tests) {}

	static void Rewind(off_t position) {
		// Buffered text must go out first, or it would land in the file after the cut.
		std::fflush(nullptr);
		lseek(STDOUT_FILENO, position, SEEK_SET);
		if (ftruncate(STDOUT_FILENO, position) != 0) std::abort();
	}

private:
	void OnTestStart(const testing::TestInfo &test) override {
		entry = std::ranges::find(tests, &test, &Entry::test);
		// Noted before the test runs: if it dies, the entry has a process but has not passed,
		// which Run reports as FAILED rather than "not run".
		entry->process = getpid();
		std::fflush(nullptr);
		start = lseek(STDOUT_FILENO, 0, SEEK_CUR);
		// Replaces the alarm of the test before, so each test has the full time.
		alarm(Patience);
	}
	void OnTestEnd(const testing::TestInfo &test) override {
		entry->hasPassed = !test.result()->Failed();
		if (entry->hasPassed) Rewind(start);
	}

	std::span<Entry> tests;
	std::span<Entry>::iterator entry;
	off_t start = 0;
};

class Runner {
public:
	Runner(int (*runTests)(), const std::string &only) : runTests(runTests) {
		const testing::UnitTest &all = *testing::UnitTest::GetInstance();
		std::vector<const testing::TestSuite *> order;
		for (int i = 0; i < all.total_test_suite_count(); i++) order.push_back(all.GetTestSuite(i));
		// Large suites go first, so that a long one is less likely to keep a single process busy
		// at the end.
		std::ranges::sort(order, std::greater(), &testing::TestSuite::total_test_count);
		tests = Share<Entry>(size_t(all.total_test_count()));
		size_t count = 0;
		for (const testing::TestSuite *suite : order) {
			size_t first = count;
			for (int i = 0; i < suite->total_test_count(); i++) {
				const testing::TestInfo *test = suite->GetTestInfo(i);
				std::string name = Entry{test}.Name();
				if (only.empty() ? name.find("DISABLED_") == name.npos : name.starts_with(only))
					tests[count++].test = test;
			}
			if (count > first) suites.push_back(suite->name());
		}
		tests = tests.first(count);
	}

	int Run(int processes) {
		while (processes-- > 0) Start();
		while (!outputs.empty()) {
			int status = 0;
			pid_t process = wait(&status);
			// Judge reads the output, so the file is closed only afterwards.
			Judge(process, status);
			std::fclose(outputs.extract(process).mapped());
			if (next < suites.size()) Start();
		}
		size_t failed = 0;
		for (const Entry &entry : tests) {
			if (entry.hasPassed) continue;
			std::printf("%s: %s\n", entry.process ? "FAILED" : "not run", entry.Name().c_str());
			failed++;
		}
		std::printf("%zu passed, %zu failed\n", tests.size() - failed, failed);
		return failed == 0 ? 0 : 1;
	}

private:
	void Start() {
		std::FILE *output = std::tmpfile();
		// The child would otherwise inherit buffered text and write it a second time.
		std::fflush(nullptr);
		pid_t process = fork();
		if (!output || process < 0) std::abort();
		if (process == 0) Work(fileno(output));
		outputs[process] = output;
	}

	/// The sanitizers show where an aborted program stood. If that hangs too, the second alarm ends it.
	static void GiveUp(int) {
		alarm(60);
		std::fprintf(stderr, "The test has taken %d seconds.\n", Patience);
		std::abort();
	}

	/// Takes suite after suite. One that fails ends the process, so that what it wrote is shown.
	[[noreturn]] void Work(int output) {
		int terminal = dup(STDOUT_FILENO);
		dup2(output, STDOUT_FILENO);
		dup2(output, STDERR_FILENO);
		struct sigaction hangs {};
		hangs.sa_handler = GiveUp;
		// The first alarm restores the default action, and the signal is not blocked in its
		// handler, so the second alarm can end a GiveUp that hangs.
		hangs.sa_flags = SA_RESETHAND | SA_NODEFER;
		sigaction(SIGALRM, &hangs, nullptr);
		testing::UnitTest::GetInstance()->listeners().Append(std::make_unique<Notes>(tests).release());
		rusage used{};
		// This is the peak in KB, which never falls: once it is too large, the process ends after
		// the present suite.
		while (used.ru_maxrss < LargestProcess) {
			// One atomic step across all processes, so no suite is taken twice. The counter may
			// run past the end.
			size_t mine = next++;
			if (mine >= suites.size()) break;
			Notes::Rewind(0);
			testing::GTEST_FLAG(filter) = suites[mine] + ".*";
			if (runTests() != 0) {
				// _exit neither flushes nor runs destructors, so the text must be written out
				// here.
				std::fflush(nullptr);
				_exit(1);
			}
			double time = double(testing::UnitTest::GetInstance()->elapsed_time()) / 1000;
			dprintf(terminal, "passed in %5.1f s: %s\n", time, suites[mine].c_str());
			getrusage(RUSAGE_SELF, &used);
		}
		// Runs the destructors of static objects; if one of them ends the process with another
		// status, Judge sees it.
		std::exit(0);
	}

	/// Shows what a process wrote whose last suite failed.
	void Judge(pid_t process, int status) {
		auto isOfProcess = [&](const Entry &entry) { return entry.process == process; };
		bool hasFailed =
		    std::ranges::any_of(tests, [&](const Entry &entry) { return isOfProcess(entry) && !entry.hasPassed; });
		if (status == 0 && !hasFailed) return;
		// What ends with the process can fail, too.
		auto last = std::find_if(tests.rbegin(), tests.rend(), isOfProcess);
		if (!hasFailed && last != tests.rend()) last->hasPassed = false;
		std::printf("\n== %s\n", WIFSIGNALED(status) ? strsignal(WTERMSIG(status)) : "failed");
		std::FILE *output = outputs.at(process);
		std::rewind(output);
		for (int byte; (byte = std::fgetc(output)) != EOF;) std::putchar(byte);
		std::printf("\n");
	}

	int (*runTests)();
	std::span<Entry> tests; ///< in the order of the suites
	std::vector<std::string> suites;
	std::atomic<size_t> &next = Share<std::atomic<size_t>>(1).front();
	std::map<pid_t, std::FILE *> outputs;
};

} // namespace

int SideBySide::Run(int processes, int (*runTests)(), const std::string &only) {
	return Runner(runTests, only).Run(processes);
}

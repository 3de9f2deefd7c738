/*
 * Runs this same program again, side by side, on a few disabled tests that fail, die or spoil the
 * exit, and checks what it reports. The names of those tests and the texts they write are repeated
 * in the expectations, so both must change together.
 */
#include "tests/TempFolder.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <csignal>
#include <cstdio>
#include <unistd.h>

using testing::HasSubstr;
using testing::Not;

// The troubles of which the test below wants to hear.

TEST(DISABLED_TroubleInATest, Passes) { std::puts("nobody asks"); }
TEST(DISABLED_TroubleInATest, Fails) { ADD_FAILURE() << "the reason"; }

TEST(DISABLED_TroubleThatKills, Dies) {
	std::puts("last words");
	// SIGKILL leaves no chance to flush, so the words would be lost.
	std::fflush(stdout);
	raise(SIGKILL);
}
TEST(DISABLED_TroubleThatKills, NeverRuns) {}

TEST(DISABLED_TroubleWithTheEnd, Passes) {
	// Destroyed only at the exit of the process, when the test has already passed.
	static struct Late {
		~Late() { _exit(7); }
	} late;
}

TEST(SideBySide, TellsEachTrouble) {
	TempFolder left; // what the killed one cannot remove
	// The parent of popen's shell is this program, so /proc/$PPID/exe starts it again; exec hands
	// its exit status on to pclose.
	std::string command = "TMPDIR=" + left.path +
	                      " exec /proc/$PPID/exe --side-by-side 1 DISABLED_Trouble"
	                      " --gtest_also_run_disabled_tests";
	std::FILE *run = popen(command.c_str(), "r");
	ASSERT_TRUE(run);
	std::string output;
	char part[4096];
	while (size_t length = std::fread(part, 1, sizeof part, run)) output.append(part, length);
	EXPECT_EQ(WEXITSTATUS(pclose(run)), 1);
	// Of five tests one passes; NeverRuns counts among the 4 failed.
	for (const char *told :
	     {"the reason", "last words", "FAILED: DISABLED_TroubleInATest.Fails\n",
	      "FAILED: DISABLED_TroubleThatKills.Dies\n", "not run: DISABLED_TroubleThatKills.NeverRuns\n",
	      "FAILED: DISABLED_TroubleWithTheEnd.Passes\n", "\n1 passed, 4 failed\n"})
		EXPECT_THAT(output, HasSubstr(told));
	EXPECT_THAT(output, Not(HasSubstr("nobody asks")));
}

/*
 * Checks that a store keeps its data through kills and damage. One test copies a database while it
 * is open and reads the copy, one starts on files that cannot be read, and one kills a writing
 * process eight times. They work in temporary folders; the last shares a counter with its forked
 * children.
 */
#include "service/core/Store.h"
#include "service/core/StoreTwin.h"

#include "engine/files/Files.h"
#include "tests/TempFolder.h"

#include <gtest/gtest.h>

#include <atomic>
#include <csignal>
#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

using Service::Store;

namespace {

TEST(StoreTwin, DoesNotTakeALaterKillForDamage) {
	TempFolder folder, afterKill;
	Store store(folder / "a.db");
	store.Script("CREATE TABLE t (value INTEGER)");
	{ Store neighbour(folder / "a.db"); }
	store.Run("INSERT INTO t VALUES (?)", {7});
	store.Script("PRAGMA wal_checkpoint(FULL)");
	// The store is still open, so the copies are what a kill at this moment would leave, without
	// anything that closing does.
	for (const std::string &file : Files::FilesIn(folder.path))
		Files::Write(afterKill / file, Files::Read(folder / file).value());
	EXPECT_EQ(Store(afterKill / "a.db").Value("SELECT value FROM t"), 7);
}

TEST(StoreTwin, WhereNothingCanBeReadANewOneBegins) {
	for (const char *twin : {"", "damaged, too"}) {
		TempFolder folder;
		Files::Write(folder / "a.db", "damaged, but perhaps it can be saved");
		if (*twin) Files::Write(folder / "a.db.twin", twin);
		// The first start begins anew, counts one row and reports a loss; the second opens what
		// the first left, counts two and reports none.
		for (int start = 0; start < 2; start++) {
			Store store(folder / "a.db");
			store.Script("CREATE TABLE IF NOT EXISTS t (value INTEGER); INSERT INTO t VALUES (7)");
			EXPECT_EQ(store.Value("SELECT count(*) FROM t"), start + 1);
			EXPECT_EQ(StoreTwin::TakeLoss(folder / "a.db"), start == 0);
		}
		EXPECT_EQ(Files::Read(folder / "a.db.damaged-1"), "damaged, but perhaps it can be saved");
	}
}

/// A child changes two numbers together, again and again, and says how often it has done so.
TEST(Store, AKillLeavesEveryFinishedChangeAndNoHalfOne) {
	TempFolder folder;
	{ Store(folder / "a.db").Script("CREATE TABLE t (a INTEGER, b INTEGER); INSERT INTO t VALUES (0, 0)"); }
	// The mapping is shared across fork, so the count outlives the killed child.
	auto *done = static_cast<std::atomic<int> *>(
	    mmap(nullptr, sizeof(std::atomic<int>), PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0));
	for (int round = 0; round < 8; round++) {
		int before = *done;
		pid_t child = fork();
		ASSERT_GE(child, 0);
		if (child == 0) {
			try {
				Store store(folder / "a.db");
				for (;; ++*done)
					for (const char *sql :
					     {"BEGIN IMMEDIATE", "UPDATE t SET a = a + 1", "UPDATE t SET b = b + 1", "COMMIT"})
						store.Script(sql);
			} catch (...) {
				// Leaves without running the parent's cleanup in the forked copy.
				_exit(1);
			}
		}
		for (int waits = 0; waits < 5000 && *done < before + 20; waits++) usleep(1000 + 300 * round);
		kill(child, SIGKILL);
		waitpid(child, nullptr, 0);
		Json row = Store(folder / "a.db").Row("SELECT * FROM t");
		EXPECT_EQ(row["a"], row["b"]);
		EXPECT_GE(row["a"].Int(), *done);
		EXPECT_GE(*done, before + 20);
		// With 60 reported after round 2, a may be 60 to 63.
		EXPECT_LE(row["a"].Int(), *done + round + 1) << "each kill may come between the change and its report";
	}
	munmap(done, sizeof *done);
}

} // namespace

#include "service/core/Store.h"

#include "engine/files/Files.h"
#include "tests/TempFolder.h"

#include <gtest/gtest.h>

using Service::Store;

namespace {

TEST(StoreTwin, DoesNotTakeALaterKillForDamage) {
	TempFolder folder, afterKill;
	Store store(folder / "a.db");
	store.Script("CREATE TABLE t (value INTEGER)");
	{ Store neighbour(folder / "a.db"); }
	store.Run("INSERT INTO t VALUES (?)", {7});
	store.Script("PRAGMA wal_checkpoint(FULL)");
	for (const std::string &file : Files::FilesIn(folder.path))
		Files::Write(afterKill / file, Files::Read(folder / file).value());
	EXPECT_EQ(Store(afterKill / "a.db").Value("SELECT value FROM t"), 7);
}

} // namespace

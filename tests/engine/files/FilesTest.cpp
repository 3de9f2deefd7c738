/*
 * Checks reading, writing and removing of files, the safety of a write against power cuts and
 * failing calls, and the settings that are stored this way. DiskRecorder notes the changes made in
 * a folder from its construction on; Rebuild then lays out in a second folder what a disk would
 * hold after some of them. One test checks the recorder itself, because the test of whole writes
 * depends on it.
 */
#include "engine/files/Files.h"
#include "engine/base/Global.h"
#include "engine/files/Paths.h"
#include "engine/files/Settings.h"
#include "tests/DiskRecorder.h"
#include "tests/TempFolder.h"

#include <gmock/gmock.h>

#include <cerrno>
#include <unistd.h>

using testing::ElementsAre;
using testing::IsEmpty;

TEST(Files, KeepFoldersAndWhatIsInThem) {
	TempFolder folder;
	// The length is given because the text would otherwise end at its zero byte.
	std::string bytes("a\0b\r\n", 5);
	EXPECT_TRUE(Files::MakeFolder(folder / "x/y"));
	// A folder that is already there counts as success.
	EXPECT_TRUE(Files::MakeFolder(folder / "x/y"));
	EXPECT_TRUE(Files::Write(folder / "x/b", bytes));
	EXPECT_TRUE(Files::Append(folder / "x/b", "end"));
	EXPECT_TRUE(Files::Append(folder / "x/a", "new"));
	EXPECT_EQ(Files::Read(folder / "x/b"), bytes + "end");
	EXPECT_EQ(Files::Size(folder / "x/b"), 8u);
	EXPECT_THAT(Files::FilesIn(folder / "x"), ElementsAre("a", "b"));
	EXPECT_THAT(Files::FoldersIn(folder / "x"), ElementsAre("y"));
	EXPECT_TRUE(Files::Rename(folder / "x/b", folder / "x/y/c"));
	EXPECT_TRUE(Files::Exists(folder / "x/y/c"));

	EXPECT_EQ(Files::Read(folder / "none"), std::nullopt);
	EXPECT_EQ(Files::Read(folder / "x"), std::nullopt);
	// The file has 8 bytes, one more than allowed.
	EXPECT_EQ(Files::Read(folder / "x/y/c", 7), std::nullopt);
	EXPECT_TRUE(Files::Read("/proc/self/status")) << "files that do not tell their size";
	EXPECT_FALSE(Files::Write(folder / "none/a", ""));
	// x/a is a file, so no folder can be made below it.
	EXPECT_FALSE(Files::MakeFolder(folder / "x/a/b"));
}

TEST(Files, RemovingALinkLeavesWhatItPointsAt) {
	TempFolder folder;
	Files::MakeFolder(folder / "kept");
	Files::Write(folder / "kept/a", "a");
	Files::MakeFolder(folder / "x/y");
	ASSERT_EQ(symlink((folder / "kept").c_str(), (folder / "x/y/link").c_str()), 0);
	EXPECT_TRUE(Files::Remove(folder / "x"));
	EXPECT_FALSE(Files::Exists(folder / "x"));
	EXPECT_TRUE(Files::Exists(folder / "kept/a"));
}

TEST(Files, PathsSplitAtTheLastSlash) {
	EXPECT_EQ(Files::FolderOf("a/b/c"), "a/b");
	EXPECT_EQ(Files::FolderOf("/a"), "/");
	EXPECT_EQ(Files::FolderOf("a"), ".");
	EXPECT_EQ(Files::NameOf("a/b"), "b");
	EXPECT_EQ(Files::NameOf("b"), "b");
	EXPECT_EQ(Paths::Packaged().substr(Paths::Packaged().rfind('/')), "/data");
}

TEST(Files, AWriteIsWholeOrNeverWas) {
	TempFolder folder, after;
	Files::Write(folder / "a", "the old content");
	DiskRecorder disk(folder.path);
	size_t written = 0;
	ASSERT_TRUE(Files::Write(folder / "a", "new"));
	// Taken at once, since the later writes to this folder add to the count.
	written = disk.Count();
	// Stops the disk after each number of changes, from none to all, and tries every case of what
	// survives of the unflushed ones.
	for (size_t changes = 0; changes <= written; changes++)
		for (auto survives : DiskRecorder::EveryCase) {
			disk.Rebuild(changes, survives, after.path);
			std::string content = Files::Read(after / "a").value_or("none");
			// Once Write has returned true, the new content must survive even if everything
			// unflushed is lost.
			if (changes == written)
				EXPECT_EQ(content, "new");
			else
				EXPECT_TRUE(content == "new" || content == "the old content") << content << " after " << changes;
		}
	// Each call failing in turn, then a full disk.
	for (size_t call = 0; call < written; call++) {
		disk.FailAfter(call, EIO);
		EXPECT_FALSE(Files::Write(folder / "a", "newest")) << disk.Describe(call);
	}
	// Puts a known content in place, whichever of the failed writes came how far.
	Files::Write(folder / "a", "old");
	// "newest" needs 6 bytes and finds room for 3. The old file has to stay, with no half-written
	// one beside it.
	disk.SetRoom(3);
	EXPECT_FALSE(Files::Write(folder / "a", "newest"));
	EXPECT_EQ(Files::Read(folder / "a"), "old");
	EXPECT_THAT(Files::FilesIn(folder.path), ElementsAre("a"));
}

TEST(DiskRecorder, RebuildsWhatAPowerCutLeaves) {
	using enum DiskRecorder::Unflushed;
	TempFolder folder, after;
	Files::MakeFolder(folder / "old");
	// Written before the recorder starts, so this content counts as flushed.
	Files::Write(folder / "old/log", "1234");
	DiskRecorder disk(folder.path);
	auto content = [&](DiskRecorder::Unflushed survives, const std::string &name) {
		disk.Rebuild(disk.Count(), survives, after.path);
		return Files::Read(after / name).value_or("none");
	};

	// A file renamed before it was flushed: the classic way to lose it.
	Files::WriteUnflushed(folder / "new", "abcd");
	disk.Rename(folder / "new", folder / "old/file");
	disk.Flush(folder / "old");
	EXPECT_EQ(content(All, "old/file"), "abcd");
	// Half keeps the first half of the unflushed bytes; Names keeps the name of the file but none
	// of them.
	EXPECT_EQ(content(Half, "old/file"), "ab");
	EXPECT_EQ(content(Names, "old/file"), "");

	// Added to a flushed file: only the addition is at risk.
	Files::Append(folder / "old/log", "5678");
	EXPECT_EQ(content(Half, "old/log"), "123456");
	EXPECT_EQ(content(Nothing, "old/log"), "1234");

	// Removed, and in a new folder, without a flush of the folders.
	disk.Remove(folder / "old/log");
	disk.MakeFolder(folder / "fresh");
	Files::WriteUnflushed(folder / "fresh/a", "a");
	Files::Flush(folder / "fresh/a");
	Files::Flush(folder / "fresh");
	EXPECT_EQ(content(Names, "old/log"), "none");
	EXPECT_EQ(content(Nothing, "old/log"), "1234");
	EXPECT_EQ(content(Names, "fresh/a"), "a");
	// The file and its folder were flushed, but not the folder above, so the name "fresh" itself
	// is lost.
	EXPECT_EQ(content(Nothing, "fresh/a"), "none");
	// Changes are counted from 0, and the write of "new" was the first.
	EXPECT_EQ(disk.Describe(1), "rename new to old/file");
}

TEST(Settings, LastBeyondTheGameOnceSaved) {
	Settings::Set("DownFileTime", 1.5f);
	Settings::Set("Name", "小明");
	EXPECT_TRUE(Settings::Save());
	// Never saved, so the reset has to bring back the name from the file.
	Settings::Set("Name", "x");
	ResetGlobals();
	EXPECT_EQ(Settings::Get("DownFileTime").Float(), 1.5f);
	EXPECT_EQ(Settings::Get("Name").AsText(), "小明");
	EXPECT_TRUE(Settings::Get("none").IsNull());
	// Damaged settings count as none, and saving has to work again afterwards.
	Files::Write(Paths::Data() + "/preferences.json", "{damaged");
	ResetGlobals();
	EXPECT_TRUE(Settings::Get("Name").IsNull());
	Settings::Set("Name", "again");
	EXPECT_TRUE(Settings::Save());
}

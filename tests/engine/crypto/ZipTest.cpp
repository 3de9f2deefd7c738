/*
 * Writes archives into a temporary folder, reads them back and extracts them, with and without a
 * password. A writer is closed before a reader opens the same path. The later tests try names that
 * climb out of the folder, a missing source, a full disk and an archive with each byte inverted in
 * turn, and look at what is left on the disk.
 */
#include "engine/crypto/Zip.h"
#include "engine/base/Random.h"
#include "engine/files/Files.h"
#include "tests/DiskRecorder.h"
#include "tests/TempFolder.h"

#include <gmock/gmock.h>

#include <cerrno>

using testing::ElementsAre;

namespace {

// Applied twice it gives back the original, so one function serves for both adding and extracting.
void Invert(char *bytes, size_t count) {
	for (size_t i = 0; i < count; i++) bytes[i] = char(~bytes[i]);
}

std::vector<std::string> Names(const ZipReader &archive) {
	std::vector<std::string> names;
	for (auto &entry : archive.Entries()) names.push_back(entry.name);
	return names;
}

} // namespace

TEST(Zip, AnArchiveHoldsFoldersAndFiles) {
	TempFolder folder;
	std::string large(3 << 20, 'a');
	for (char &byte : large) byte = char(Random::Range(0, 256));
	Files::Write(folder / "large", large);
	for (std::string password : {"", "secret"}) {
		ZipWriter writer(folder / "a.zip", password);
		EXPECT_TRUE(writer.AddFolder("files/"));
		EXPECT_TRUE(writer.AddFile("files/large", folder / "large", Invert));
		EXPECT_TRUE(writer.Add("files/0/存档", "content"));
		EXPECT_TRUE(writer.Close());

		ZipReader reader(folder / "a.zip", password);
		EXPECT_THAT(Names(reader), ElementsAre("files/", "files/large", "files/0/存档"));
		EXPECT_EQ(reader.Read("files/0/存档"), "content");
		EXPECT_EQ(reader.Read("files/0/存档", 6), std::nullopt);
		EXPECT_EQ(reader.Read("none"), std::nullopt);
		EXPECT_TRUE(reader.Extract(folder / "out", 1 << 30, Invert));
		EXPECT_TRUE(Files::Read(folder / "out/files/large") == large);
		// The large file alone takes up the whole limit, and the 7 bytes of the other one go
		// beyond it.
		EXPECT_FALSE(reader.Extract(folder / "refused", 3 << 20));
		EXPECT_FALSE(Files::Exists(folder / "refused"));
	}
	// The archive of the last round is still there, locked with "secret".
	EXPECT_EQ(ZipReader(folder / "a.zip", "wrong").Read("files/large"), std::nullopt);
}

TEST(Zip, EntriesThatLeaveTheFolderAreRefused) {
	TempFolder folder;
	for (const char *name : {"../a", "x/../../a", "/a", "x\\..\\..\\a", ".."}) {
		ZipWriter writer(folder / "a.zip");
		// This entry comes first, so a refusal has to leave nothing of it behind either.
		writer.Add("harmless", "a");
		ASSERT_TRUE(writer.Add(name, "a"));
		ASSERT_TRUE(writer.Close());
		EXPECT_FALSE(ZipReader(folder / "a.zip").Extract(folder / "out")) << name;
	}
	EXPECT_THAT(Files::FilesIn(folder.path), ElementsAre("a.zip"));
	EXPECT_FALSE(Files::Exists(folder / "out"));
}

TEST(Zip, WhatFailsLeavesNoArchive) {
	TempFolder folder;
	{
		ZipWriter writer(folder / "a.zip");
		// The result is passed over here, since the failure has to be remembered until Close.
		writer.AddFile("a", folder / "none");
		EXPECT_FALSE(writer.Close());
	}
	EXPECT_FALSE(Files::Exists(folder / "a.zip"));
	{
		DiskRecorder disk(folder.path);
		disk.SetRoom(20);
		ZipWriter writer(folder / "a.zip");
		writer.Add("a", std::string(1000, 'a'));
		EXPECT_FALSE(writer.Close());
	}
	EXPECT_FALSE(Files::Exists(folder / "a.zip"));
	EXPECT_FALSE(ZipReader(folder / "a.zip").IsOpen());
	Files::Write(folder / "b.zip", "no archive");
	EXPECT_FALSE(ZipReader(folder / "b.zip").IsOpen());
	EXPECT_FALSE(ZipReader(folder / "b.zip").Extract(folder.path));
}

TEST(Zip, DamagedArchivesNeverCrash) {
	TempFolder folder;
	ZipWriter writer(folder / "a.zip");
	writer.Add("a", std::string(1000, 'a') + "b");
	writer.Add("folder/b", "b");
	ASSERT_TRUE(writer.Close());
	std::string bytes = Files::Read(folder / "a.zip").value();
	for (size_t i = 0; i < bytes.size(); i++) {
		std::string damaged = bytes;
		damaged[i] ^= char(0xFF);
		Files::WriteUnflushed(folder / "b.zip", damaged);
		ZipReader reader(folder / "b.zip");
		// A damaged entry may be refused, but what is read has to be right to the last byte.
		if (auto content = reader.Read("a")) EXPECT_EQ(*content, std::string(1000, 'a') + "b");
		// Either answer will do, as long as the call returns.
		reader.Extract(folder / "out", 10000);
	}
}

/*
 * Checks how relative names become paths in the data folder and when folders are made, and how
 * tokens tell whether a slot's files belong together.
 */
#include "game/save/files/GameFilePath.h"
#include "engine/files/Files.h"
#include "engine/files/Paths.h"
#include "game/save/files/FileToken.h"

#include <gtest/gtest.h>

TEST(GameFilePath, MakesOnlyTheFirstFolder) {
	std::string base = Paths::Data();
	EXPECT_EQ(GameFilePath::GetfilePath(""), base);
	EXPECT_EQ(GameFilePath::GetfilePath("3/HeroFile.txt"), base + "/3/HeroFile.txt");
	EXPECT_FALSE(Files::Exists(base + "/3"));
	// Only with the second argument is a folder made, and then just "3", not the "a" below it.
	GameFilePath::GetfilePath("3/a/b.txt", true);
	EXPECT_TRUE(Files::IsFolder(base + "/3"));
	EXPECT_FALSE(Files::Exists(base + "/3/a"));
	EXPECT_EQ(GameFilePath::GetTabPath(), base + "/tab/");
	EXPECT_TRUE(Files::IsFolder(base + "/tab"));
	EXPECT_NE(GameFilePath::GetTabPath().find(Paths::Data()), std::string::npos) << "never the packaged tables";
}

TEST(FileToken, AllFilesOfASlotMustComeFromOneSave) {
	FileToken token;
	token.Init();
	EXPECT_EQ(token.token, token.time);
	EXPECT_EQ(token.dateTime.size(), 19u);
	FileToken other = token;
	// Compare ignores dateTime but not time.
	other.dateTime = "";
	EXPECT_TRUE(token.Compare(other));
	other.time = "1";
	EXPECT_FALSE(token.Compare(other));

	FileToken::ClearVerifyToken();
	// With no token collected the check fails; equal ones pass, however many.
	EXPECT_FALSE(FileToken::VerifyToken());
	FileToken::AddVerifyToken("1");
	FileToken::AddVerifyToken("1");
	EXPECT_TRUE(FileToken::VerifyToken());
	FileToken::AddVerifyToken("2");
	EXPECT_FALSE(FileToken::VerifyToken());
	// The collected tokens are static and would otherwise reach later tests.
	FileToken::ClearVerifyToken();
}

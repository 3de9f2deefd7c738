/*
 * Checks the picture packer from outside: sources are written to `from` in a temporary folder, the
 * built program runs as a process of its own, and what it left in `to` is read back. Each test has
 * its own folder, but several calls to Pack() within one test meet the same `to`, which the tests
 * of changed and removed sources depend on.
 */
#include "engine/draw/PackedPicture.h"
#include "engine/files/Files.h"
#include "engine/files/Paths.h"
#include "tests/TempFolder.h"

#include <gmock/gmock.h>

using testing::HasSubstr;

namespace {

/// Runs the real packer from one small folder to another.
class PicturePackerTest : public testing::Test {
protected:
	TempFolder folder;

	PicturePackerTest() { Files::MakeFolder(folder / "from/Theme"); }

	void Source(const std::string &name, const std::string &text) { Files::Write(folder / ("from/" + name), text); }
	static std::string Square(const std::string &color, const std::string &attributes = "") {
		// The attributes go on a second line of the tag, so the packer has to find them across a
		// line break.
		return "<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"8\" height=\"6\"\n\t" + attributes +
		       "><rect width=\"8\" height=\"6\" fill=\"" + color + "\"/></svg>";
	}
	/// What it has to say; nothing when all went well.
	std::string Pack() {
		// The shell splits the redirection off the last path, so error output is read along with
		// the rest.
		std::string command = Paths::Packaged() + "/../picturepacker " + folder / "from" + " " + folder / "to 2>&1";
		FILE *output = popen(command.c_str(), "r");
		std::string said;
		for (int c; (c = fgetc(output)) != EOF;) said += char(c);
		// The exit code and the output have to agree: zero exactly when nothing was said.
		EXPECT_EQ(pclose(output) == 0, said.empty());
		return said;
	}
	// A file that is not there reads as "none", which the tests of failed runs compare with.
	std::string Made(const std::string &name) { return Files::Read(folder / ("to/" + name)).value_or("none"); }
	Pixel Color(const std::string &name) {
		auto picture = PackedPicture::Unpack(Made(name));
		return picture ? picture->At(picture->width / 2, picture->height / 2) : Pixel{};
	}
};

TEST_F(PicturePackerTest, APictureIsDrawnAtItsScaleAndListedWithItsEdges) {
	Source("Theme/Panel.svg", Square("#ff8000", "data-scale=\"3\" data-borders=\"2\" data-outside=\"0 0 0 1\""));
	// The quote inside the colour closes the fill attribute, so that opacity becomes an attribute
	// of its own.
	Source("Glass.svg", Square("#ff8000\" opacity=\"0.2"));
	Source("Photo.png", Bitmap(4, 4, {1, 2, 3, 255}).Png());
	// A PNG file has no tag to hold attributes, so its borders come from a .frame file of the same
	// name.
	Source("Photo.frame", "data-borders=\"1 2 3 4\"");
	Source("all.txt", "[Theme] 64x64");
	EXPECT_EQ(Pack(), "");
	// Each line has the scale, four borders, four outside edges and the name. A single border of 2
	// counts for all four sides; without data-scale an SVG gets 2 and a PNG 1.
	EXPECT_EQ(Made("index"), "2 0 0 0 0 0 0 0 0 Glass\n"
	                         "1 1 2 3 4 0 0 0 0 Photo\n"
	                         "3 2 2 2 2 0 0 0 1 Theme/Panel\n");
	auto panel = PackedPicture::Unpack(Made("Theme/Panel.picture"));
	ASSERT_TRUE(panel);
	// 8 by 6 at scale 3 makes 24 by 18.
	EXPECT_EQ(panel->width, 24);
	EXPECT_EQ(panel->height, 18);
	EXPECT_EQ(Color("Theme/Panel.picture"), (Pixel{255, 128, 0, 255}));
	// Alpha is 0.2 * 255 = 51. Green 128 multiplied by that alpha is 25.6, kept as 26, and 26 /
	// 0.2 gives 130.
	EXPECT_EQ(Color("Glass.picture"), (Pixel{255, 130, 0, 51})); // as near as a fifth of the colour tells
	EXPECT_EQ(Color("Photo.picture"), (Pixel{1, 2, 3, 255}));
	EXPECT_EQ(Made("all.txt"), "[Theme] 64x64");
}

TEST_F(PicturePackerTest, OnlyWhatHasChangedIsMadeAgain) {
	Source("Changed.svg", Square("red"));
	Source("Same.svg", Square("red"));
	Source("Older.svg", Square("blue"));
	Source("Replaced.svg", Square("red"));
	Source("Uncovered.svg", Square("red"));
	auto now = std::filesystem::last_write_time(folder / "from/Uncovered.svg");
	// Once the PNG is removed, this SVG is older than the picture made from the PNG, and still has
	// to be drawn.
	std::filesystem::last_write_time(folder / "from/Uncovered.svg", now - std::chrono::hours(1)); // not the PNG file's time
	Source("Uncovered.png", Bitmap(4, 4, {0, 255, 0, 255}).Png()); // it wins
	EXPECT_EQ(Pack(), "");
	EXPECT_EQ(Color("Uncovered.picture"), (Pixel{0, 255, 0, 255}));

	// The marker text gets the old file time back, so the file looks untouched to the packer. If
	// the marker survives the second run, the picture was not made again.
	auto same = std::filesystem::last_write_time(folder / "to/Same.picture");
	Files::Write(folder / "to/Same.picture", "not touched");
	std::filesystem::last_write_time(folder / "to/Same.picture", same);
	Source("Changed.svg", Square("blue"));
	// Renaming keeps the file time, which is from before the first run. A packer that only looked
	// for sources newer than their pictures would miss this.
	Files::Rename(folder / "from/Older.svg", folder / "from/Replaced.svg");
	Files::Remove(folder / "from/Uncovered.png");
	EXPECT_EQ(Pack(), "");
	EXPECT_EQ(Made("Same.picture"), "not touched");
	for (auto name : {"Changed.picture", "Replaced.picture"}) EXPECT_EQ(Color(name), (Pixel{0, 0, 255, 255})) << name;
	EXPECT_EQ(Color("Uncovered.picture"), (Pixel{255, 0, 0, 255}));
}

TEST_F(PicturePackerTest, WhatHasNoSourceAnyLongerGoes) {
	Source("Theme/Gone.svg", Square("red"));
	Source("gone.txt", "");
	Source("Stays.svg", Square("red"));
	EXPECT_EQ(Pack(), "");
	// Neither file comes from a source, so the next run has to clear both away.
	Files::Write(folder / "to/Half.picture.new", "left by an interruption");
	Files::Write(folder / "to/Stays.png", "made by an earlier packer");
	Files::Remove(folder / "from/Theme/Gone.svg");
	Files::Remove(folder / "from/gone.txt");
	EXPECT_EQ(Pack(), "");
	EXPECT_EQ(Made("index"), "2 0 0 0 0 0 0 0 0 Stays\n");
	EXPECT_THAT(Files::FilesIn(folder / "to"), testing::ElementsAre("Stays.picture", "index"));
	EXPECT_FALSE(Files::Exists(folder / "to/Theme/Gone.picture"));
}

TEST_F(PicturePackerTest, ABrokenPictureIsNamed) {
	for (std::string broken : {"", "<svg", "<svg xmlns=\"http://www.w3.org/2000/svg\"/>", "<html/>"}) {
		Source("Theme/Broken.svg", broken);
		EXPECT_THAT(Pack(), HasSubstr("from/Theme/Broken.svg: ")) << broken;
		// A run with a broken picture writes no index, and none is left from before, as no run has
		// succeeded yet.
		EXPECT_EQ(Made("index"), "none");
	}
	Source("Theme/Broken.svg", Square("red"));
	EXPECT_EQ(Pack(), "");
	Source("Theme/Photo.png", "no picture");
	EXPECT_THAT(Pack(), HasSubstr("from/Theme/Photo.png: "));
}

} // namespace

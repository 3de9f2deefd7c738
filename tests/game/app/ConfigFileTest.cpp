/*
 * Pins down the text format that ConfigFile reads and writes: sections, keys, typed lookups with a
 * default, and what is refused. The first two tests feed text in through parse and Load. The last
 * one takes a file through Write, Load and Save, since what one run writes the next has to read.
 */
#include "game/app/ConfigFile.h"
#include "engine/files/Files.h"
#include "tests/TempFolder.h"

#include <gtest/gtest.h>

TEST(ConfigFile, ReadsSectionsKeysAndComments) {
	ConfigFile config;
	// The blank after "empty=" counts: without it the line is refused, like "b=" in the next test.
	// Line ends are mixed on purpose, and the last line has none.
	ASSERT_TRUE(
	    config.parse("# a comment\r\n\r\n[ main ]\r\nspeed = 3 # fast\nname=小明\nempty= \nratio=0.5\n[b]\non=True"));
	EXPECT_EQ(config.GetInt("main", "speed", 0), 3);
	EXPECT_EQ(config.GetString("main", "name", ""), "小明");
	// The key exists but holds no number, so GetInt gives the default while GetString gives the
	// empty text.
	EXPECT_EQ(config.GetInt("main", "empty", 7), 7);
	EXPECT_EQ(config.GetString("main", "empty", "x"), "");
	EXPECT_EQ(config.GetFloat("main", "ratio", 0), 0.5f);
	EXPECT_EQ(config.GetInt("main", "name", 4), 4);
	EXPECT_EQ(config.GetString("main", "none", "x"), "x");
	EXPECT_TRUE(config.GetBool("b", "on", false));
	EXPECT_TRUE(config.GetBool("b", "none", true));
}

TEST(ConfigFile, RefusesWhatIsOutsideTheGrammar) {
	for (const char *text : {"a=1", "[a]\nb=1=2", "[a]\nb=", "[a]\n=1", "[a]\nb", "[]", "[a", " [a]", "[a]\n  "})
		EXPECT_FALSE(ConfigFile().parse(text)) << text;
	TempFolder folder;
	// The second text repeats a key: "b " loses its blank and meets "b" again.
	for (const char *text : {"[a]\n[a]", "[a]\nb=1\nb =2", "a=1"}) {
		Files::Write(folder / "c.ini", text);
		EXPECT_FALSE(ConfigFile().Load(folder / "c.ini")) << text;
	}
	EXPECT_FALSE(ConfigFile().Load(folder / "none"));
	EXPECT_FALSE(ConfigFile().Save());
}

TEST(ConfigFile, WritesOnlyWhatCanBeReadAgain) {
	TempFolder folder;
	std::string file = folder / "c.ini";
	ConfigFile config;
	config.SetBool("b", "on", true);
	config.SetFloat("a", "ratio", 0.1f);
	config.SetUInt32("b", "most", 4000000000);
	config.SetString("a", "note", "cut # here");
	ASSERT_TRUE(config.Write(file));
	// Sections and keys stand in the order they were first set, so "most" joins "on" although
	// section a was begun in between.
	EXPECT_EQ(Files::Read(file), "[b]\non = true\nmost = 4000000000\n[a]\nratio = 0.1\nnote = cut # here\n");

	ConfigFile read;
	ASSERT_TRUE(read.Load(file));
	EXPECT_EQ(read.GetUInt32("b", "most", 0), 4000000000);
	// The value was written whole, but on reading the # begins a comment.
	EXPECT_EQ(read.GetString("a", "note", ""), "cut");
	read.SetInt("a", "n", -1);
	EXPECT_TRUE(read.Save());

	std::string before = *Files::Read(file);
	std::string refused[][3] = {{"a", "b", "1=2"}, {"a", "b", "1\nc = 2"}, {"a", "b", "1\r[c]"}, {"a", "#b", "1"},
	                            {"a#", "b", "1"},  {"a", "b\n", "1"},      {"a", "[b", "1"},     {"a]", "b", "1"},
	                            {"", "b", "1"},    {" a", "b", "1"}};
	for (auto &[section, key, value] : refused) {
		// The sound entry a/x shows that one bad entry is enough to refuse the whole file.
		ConfigFile bad;
		bad.SetString("a", "x", "1");
		bad.SetString(section, key, value);
		EXPECT_FALSE(bad.Write(file)) << section << "/" << key << "/" << value;
	}
	// A refused Write leaves the file as it was.
	EXPECT_EQ(Files::Read(file), before);
}

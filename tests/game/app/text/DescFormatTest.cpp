/*
 * Checks how a stored text becomes the one on screen: the part for the current language is picked,
 * marks are rewritten for the widgets, and texts are also found by their number in word_stock. The
 * language is part of the shared save data, so In sets it before each call.
 */
#include "game/app/text/DescFormat.h"
#include "engine/Engine.h"
#include "engine/base/Report.h"
#include "game/save/FileSaveData.h"
#include "tables/word_stock.h"
#include "tests/game/config/ChangedRows.h"

#include <gtest/gtest.h>

namespace {

struct DescFormatTest : testing::Test {
	void TearDown() override { Engine::End(); }
	static std::string In(int language, std::string_view text) {
		FileSaveData::Me->GSystem.language = language;
		return DescFormat::GetDesc(text);
	}
};

TEST_F(DescFormatTest, TextsHoldTheirLanguages) {
	// Parts are split at # and counted from 0. Language 3 has no part in these texts and gets the
	// first one, but a part that is there and empty, as in "有##none", stays empty. [RGB] becomes a
	// # that does not split.
	struct {
		const char *text;
		const char *inLanguage[4];
	} cases[] = {
	    {"确定#確定#OK", {"确定", "確定", "OK", "确定"}},
	    {"一样", {"一样", "一样", "一样", "一样"}},
	    {"有##none", {"有", "", "none", "有"}},
	    {"[RGB]1#[RGB]2", {"#1", "#2", "#1", "#1"}},
	    {"0", {"", "", "", ""}},
	    {"", {"", "", "", ""}},
	};
	for (auto &[text, expected] : cases)
		for (int language = 0; language < 4; language++)
			EXPECT_EQ(In(language, text), expected[language]) << text << " in language " << language;
}

TEST_F(DescFormatTest, MarksBecomeWhatWidgetsUnderstand) {
	EXPECT_EQ(In(0, "a<br/>b</br>c<br>d< br/>e<br />f"), "a\nb\nc\nd\ne<br />f");
	// The semicolon is not part of the mark and stays behind the wide space.
	EXPECT_EQ(In(0, "a&nbsp;b"), "a\u3000;b");
	EXPECT_EQ(In(0, "<color=[RGB]AB0E0E>{0}</color>"), "<color=#AB0E0E>{0}</color>");
}

TEST_F(DescFormatTest, WordsAreFoundByTheirNumber) {
	std::string reported;
	ListenToReports([&](Severity, std::string_view text) { reported += text; });
	OnlyRows words(CSV::word_stock::ms_table, R"([{"id": 7, "desc": ["甲&nbsp乙", "丙", "[RGB]"]}])");
	// Here the space becomes two letters with an alpha of 00, which take up room without being
	// seen.
	EXPECT_EQ(DescFormat::GetWorldStockDesc(7), "甲<color=#FFFFFF00>as</color>乙");
	FileSaveData::Me->GSystem.language = 1;
	EXPECT_EQ(StringDefine::Desc(7), "丙");
	EXPECT_EQ(reported, "");
	EXPECT_EQ(DescFormat::GetWorldStockDesc(8), "");
	EXPECT_EQ(reported, "no id:8 in word_stock.csv");
}

} // namespace

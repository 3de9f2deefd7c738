/*
 * Lays texts out in boxes and checks where their letters land, without drawing them. Lines gathers
 * the letters into lines by their height, which is how line breaks and vanished tags are tested;
 * spacing is tested by comparing widths. The expected positions rest on two measures: a Chinese
 * character is as wide as the size of its style, and a line is 1.2 times as high.
 */
#include "engine/draw/TextLayout.h"

#include "engine/base/Texts.h"

#include <gtest/gtest.h>

namespace {

/// The lines that a text breaks into, each as its characters without blanks.
std::vector<std::string> Lines(std::string_view text, float width, TextStyle style = {}) {
	std::vector<std::string> lines;
	float baseline = 1;
	for (const auto &letter : LayOut(text, style, {width, 100}).letters) {
		// A new height means a new line. Empty lines have no letters and do not show up in the
		// result.
		if (lines.empty() || letter.place.y != baseline) lines.emplace_back();
		baseline = letter.place.y;
		lines.back() += FromCodes(std::u32string(1, letter.code));
	}
	return lines;
}

TEST(TextLayout, NamesAndNumbersAreJoinedAsTheirLanguageWants) {
	auto width = [](std::string_view text) { return MeasureWidth(text, {}); };
	// Each pair is a text as it is put together in code and the same text as it should look. Both
	// go through the layout, so the right one also has to keep its width.
	std::pair<const char *, const char *> alike[] = {
	    {"Timber*5", "Timber ×5"},
	    {"Gold (for home)*9", "Gold (for home) ×9"},
	    {"木材*5", "木材×5"},
	    {"Honey(1/2)", "Honey (1/2)"},
	    {"Stone:3", "Stone: 3"},
	    {"Health<color=red>+8</color>", "Health +8"},
	    {"Health-16  Food-10\n", "Health -16  Food -10"},
	    {"Score: 90(+5)", "Score: 90 (+5)"},
	    {"Metal + 2  Earth + 10", "Metal +2  Earth +10"},
	    {"Health:  + 10", "Health: +10"},
	    {"生命： + 10", "生命：+10"},
	    {"Match·Fire", "Match · Fire"},
	    {"Bird shard 12*1", "Bird shard 12 ×1"},
	    {"Bird\u00A0shard\u00A012*1", "Bird shard 12 ×1"},
	    {"雀鸟碎片6*1", "雀鸟碎片6×1"},
	    {"Fishing fork 2★*2", "Fishing fork 2★ ×2"},
	    {"三齿叉 2★*2", "三齿叉 2★×2"},
	};
	for (auto [joined, set] : alike) EXPECT_NEAR(width(joined), width(set), 0.5f) << joined;
	for (std::string_view kept : {"photo-1.png", "12:30", "蜂蜜(1/2)", "2*3", "a+b"}) {
		float sum = 0;
		// Measured one by one, the characters have no neighbours that could call for a blank, so
		// an equal sum means that nothing was put in between.
		for (char32_t code : ToCodes(kept)) sum += width(FromCodes(std::u32string(1, code)));
		EXPECT_NEAR(width(kept), sum, 0.1f) << kept;
	}
}

TEST(TextLayout, BreaksLinesWhereChineseAllowsIt) {
	using List = std::vector<std::string>;
	struct {
		std::string_view text;
		float characters; ///< Chinese characters that fit into a line
		List lines;
	} cases[] = {
	    {"夜里林子里有狼", 4, {"夜里林子", "里有狼"}},
	    {"夜里林子，有狼", 4, {"夜里林", "子，有狼"}},       // no comma at the beginning
	    {"夜里林子。”有狼", 4, {"夜里林", "子。”", "有狼"}}, // nor a full stop and a quotation mark
	    {"夜里林子里有狼。", 6, {"夜里林子里", "有狼。"}},   // no character alone in the last line
	    {"夜里林", 2, {"夜里", "林"}},                       // unless another would be
	    {"grey wolves in the wood", 9.5f, {"greywolvesin", "thewood"}},
	    {"Timber*5, Crab pot*2, Rope*2", 12, {"Timber*5,Crabpot*2,", "Rope*2"}}, // a name stays whole
	    {"夜里林（子里）", 4, {"夜里林", "（子里）"}},                           // no bracket at the end
	    {"他说Keldmoor好", 5, {"他说", "Keldmoor", "好"}},                       // a word stays whole
	    {"等待1,240秒", 4, {"等待", "1,240秒"}},
	    {"Counterclockwise", 4, {"Counter", "clockwis", "e"}}, // longer than a line
	    {"a b\xC2\xA0"
	     "c d",
	     1.5f,
	     {"a",
	      "b\xC2\xA0"
	      "c",
	      "d"}},
	    {"一\n\n二", 4, {"一", "二"}},
	    {"一二三四 五", 4, {"一二三四", "五"}},                                        // the blank hangs over the end
	    {"👨‍👩‍👧👨‍👩‍👧👨‍👩‍👧", 2.5f, {"👨👨", "👨"}}, // joined emoji are one character
	};
	for (auto &[text, characters, lines] : cases) {
		// The default style has size 24, so room for 4 characters is a width of 96.
		List found = Lines(text, characters * 24);
		// A no-break space counts as a letter, unlike a blank, so it is taken out on both sides
		// before they are compared.
		for (std::string &line : found) line = Replace(line, "\xC2\xA0", "");
		List expected = lines;
		for (std::string &line : expected) line = Replace(line, "\xC2\xA0", "");
		EXPECT_EQ(found, expected) << text;
	}
}

TEST(TextLayout, OnlyRealTagsVanish) {
	// Closing tags vanish even without an opening one, and an unknown colour name does not keep
	// its tag in the text. A colour with too few digits does, as does a tag without its end. An
	// invalid byte turns into the replacement character.
	struct {
		std::string_view text, shown;
	} cases[] = {
	    {"<color=#ab0e0e>12</color>天", "12天"},
	    {"<Color=#AB0E0EFF>12</Color>", "12"},
	    {"<color='#AB0E0EFF'>1</color><color=while>2</color>", "12"},
	    {"a<b 1<2 <color=#12>x<color>", "a<b1<2<color=#12>x<color>"},
	    {"<size=5> </size>一", "一"},
	    {"</color></size>一<color=#ff0000>二", "一二"},
	    {"<", "<"},
	    {"\xFF<color=", "\xEF\xBF\xBD<color="},
	};
	// Joining removes the line breaks, so only the characters are compared.
	for (auto &[text, shown] : cases) EXPECT_EQ(Join(Lines(text, 0), ""), shown) << text;
}

TEST(TextLayout, AlignsInItsBox) {
	TextStyle style;
	style.size = 20;
	// Two characters of 20 take up 40 of the 100, which leaves 60: the first begins at 0, 30 or 60
	// depending on the alignment.
	auto first = [&](Align align, std::string_view text = "国国") {
		style.align = align;
		return LayOut(text, style, {100, 60}).letters.front().place;
	};
	EXPECT_FLOAT_EQ(first(Align::UpperLeft).x, 0);
	EXPECT_FLOAT_EQ(first(Align::MiddleCenter).x, 30);
	EXPECT_FLOAT_EQ(first(Align::LowerRight).x, 60);
	float upper = first(Align::UpperLeft).y, middle = first(Align::MiddleLeft).y, lower = first(Align::LowerLeft).y;
	EXPECT_FLOAT_EQ(upper - middle, middle - lower);
	// One line of 24 can move by the remaining 36. Heights are counted upwards from the top of the
	// box, so those inside it are negative.
	EXPECT_FLOAT_EQ(upper - lower, 60 - 24);
	EXPECT_LT(upper, 0);
	EXPECT_GT(lower, -60);
}

TEST(TextLayout, CutsSpreadsAndMeasures) {
	TextStyle style;
	style.size = 14;
	EXPECT_FLOAT_EQ(MeasureWidth("国国", style), 28);
	EXPECT_FLOAT_EQ(MeasureHeight("国国国", style, 28), 2 * MeasureHeight("国", style, 28));
	EXPECT_EQ(MeasureWidth("", style), 0);

	style.justify = true;
	auto spread = LayOut("国国", style, {100, 20});
	// The free 100 - 28 = 72 all goes between the two characters, even though this is the only
	// line.
	EXPECT_FLOAT_EQ(spread.letters[1].place.x, 14 + 72);
	style.justify = false;

	style.cutBottom = true;
	// Six characters need three lines of two, about 50 high. Only two lines fit into 40, which
	// leaves four characters visible.
	auto cut = LayOut("国国国国国国", style, {28, 40});
	EXPECT_EQ(cut.lines, 2);
	EXPECT_EQ(cut.visible, 4);

	style.cutBottom = false, style.underline = true;
	// The width has room for just one letter of the second word, so the word moves to a second
	// line with an underline of its own.
	auto link = LayOut("aaaa aaaa", style, {MeasureWidth("aaaa a", style), 40});
	ASSERT_EQ(link.underlines.size(), 2u);
	EXPECT_FLOAT_EQ(link.underlines[0].w, MeasureWidth("aaaa", style)) << "not the blank behind it";
}

} // namespace

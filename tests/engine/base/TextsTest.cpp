/*
 * Turns numbers into text and back, fills format strings and cuts up UTF-8 text. The readers come
 * in two kinds: ReadInt and ReadFloat give nullopt for bad input, while ToInt gives the caller's
 * fallback.
 */
#include "engine/base/Texts.h"

#include <gmock/gmock.h>

#include <climits>
#include <cmath>

using testing::ElementsAre;

TEST(Texts, NumbersReadTheSameEverywhere) {
	EXPECT_EQ(AsText(0.1f), "0.1");
	EXPECT_EQ(AsText(1.0f / 3), "0.3333333");
	EXPECT_EQ(AsText(1234567.0f), "1234567");
	EXPECT_EQ(AsText(1e10f), "1E+10");
	EXPECT_EQ(AsText(0.00001f), "1E-05");
	EXPECT_EQ(AsText(0.1 + 0.2), "0.3");
	EXPECT_EQ(AsText(-2.50), "-2.5");
	EXPECT_EQ(AsText(-0.0), "0");
	EXPECT_EQ(AsText(INT64_MIN), "-9223372036854775808");
	EXPECT_EQ(AsText(true), "True");
}

TEST(Texts, FixedRoundsWhatIsShown) {
	// Halves round away from zero, judged by the decimal digits and not the stored binary value:
	// 1.005 is held slightly below itself yet gives 1.01. A result of zero loses its minus sign.
	struct {
		double value;
		int decimals;
		const char *text;
	} cases[] = {{2.5, 0, "3"},
	             {-2.5, 0, "-3"},
	             {1.005, 2, "1.01"},
	             {0.004, 2, "0.00"},
	             {-0.004, 2, "0.00"},
	             {9.999, 2, "10.00"},
	             {0.5, 0, "1"},
	             {0.05, 1, "0.1"},
	             {12345.678, 1, "12345.7"},
	             {1e20, 1, "100000000000000000000.0"},
	             {0, 3, "0.000"},
	             {99.5, 0, "100"}};
	for (auto &[value, decimals, text] : cases) EXPECT_EQ(Fixed(value, decimals), text);
	EXPECT_EQ(Fixed(1.005f, 2), "1.01");
	EXPECT_EQ(Fixed(7, 1), "7.0");
}

TEST(Texts, FormatFillsOnlyWhatItCan) {
	EXPECT_EQ(Format("{0}/{1} {0}", 3, "five"), "3/five 3");
	EXPECT_EQ(Format("{2} {x} {", 1), "{2} {x} {");
	// Doubled braces are no escape: the inner {0} is filled and the outer pair stays.
	EXPECT_EQ(Format("{{0}}", 7), "{7}");
	// Inserted text is not searched again for placeholders.
	EXPECT_EQ(Format("{0}", "{0}"), "{0}");
	// The number chooses the form: 1 takes the first, 21 the second.
	EXPECT_EQ(Format("{0} {0|piece|pieces}, {1} {1|box|boxes}", 1, 21), "1 piece, 21 boxes");
	EXPECT_EQ(Format("{0|one} {0x|a|b} {1|a|b}", 1), "{0|one} {0x|a|b} {1|a|b}");
}

TEST(Texts, ReadsWholeNumbersOnly) {
	EXPECT_EQ(ReadInt(" +12 "), 12);
	EXPECT_EQ(ReadInt("12a"), std::nullopt);
	EXPECT_EQ(ReadInt("+-1"), std::nullopt);
	EXPECT_EQ(ReadInt("2147483648"), std::nullopt);
	EXPECT_EQ(ReadInt(""), std::nullopt);
	EXPECT_EQ(ReadFloat("1.5E+1"), 15.0f);
	EXPECT_EQ(ReadFloat("nan"), std::nullopt);
	EXPECT_EQ(ToInt("x", 4), 4);
	EXPECT_EQ(Truncate(-2.9), -2);
	// Out of range values stop at the limit, since a plain cast would be undefined.
	EXPECT_EQ(Truncate(1e20), INT_MAX);
	EXPECT_EQ(Truncate(NAN), 0);
}

TEST(Texts, SplitJoinReplaceTrim) {
	EXPECT_THAT(Split("a||b", "|"), ElementsAre("a", "", "b"));
	EXPECT_THAT(Split("", "|"), ElementsAre(""));
	EXPECT_EQ(Join({"a", "", "b"}, ", "), "a, , b");
	EXPECT_EQ(Replace("aaa", "a", "aa"), "aaaaaa");
	// The wide space U+3000 is trimmed too, but only as a whole: the lone \xE3, its first byte,
	// stays.
	EXPECT_EQ(Trim("\t 　小明 x\xE3 \r\n"), "小明 x\xE3");
	EXPECT_EQ(Trim("　"), "");
}

TEST(Texts, CountsCharactersAndDamagedBytes) {
	std::string text = "aé中🙂";
	// Ten bytes, but four characters of 1, 2, 3 and 4 bytes.
	EXPECT_EQ(Length(text), 4u);
	EXPECT_EQ(Substring(text, 1, 2), "é中");
	EXPECT_EQ(Substring(text, 3), "🙂");
	EXPECT_EQ(Substring(text, 9), "");
	EXPECT_EQ(FromCodes(ToCodes(text)), text);
	// Overlong, surrogate, cut off, above the last code.
	for (const char *damaged : {"\xC0\x80", "\xED\xA0", "\xE4\xB8", "\xF4\x90"}) EXPECT_EQ(Length(damaged), 2u);
	EXPECT_EQ(FromCodes(ToCodes("a\xFF")), "a\uFFFD");
}

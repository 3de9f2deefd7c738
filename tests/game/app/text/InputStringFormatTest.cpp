/*
 * Checks how typed text is read as a number and how the buttons and the typing itself are kept
 * within bounds. With puts a text into the fixture's one field and hands it on, so each call
 * starts from a known text; some cases also look at what the field shows afterwards.
 */
#include "game/app/text/InputStringFormat.h"
#include "tests/engine/ui/Screen.h"

namespace {

struct InputStringFormatTest : ScreenTest {
	Ref<InputField> field = Scene::Root()->AddChild("field")->Add<InputField>();
	InputField &With(const char *text) {
		field->Set(text);
		return *field;
	}
};

TEST_F(InputStringFormatTest, TypedNumbers) {
	// The int reading stops at 999,999,999, so 1234567890123 is whole only in the 64-bit one. Text
	// that is not a plain number counts as 0.
	struct {
		const char *text;
		int number;
		int64_t large;
	} cases[] = {{"", 0, 0},
	             {"7", 7, 7},
	             {"1-2", 0, 0},
	             {"999999999", 999'999'999, 999'999'999},
	             {"1234567890123", 999'999'999, 1'234'567'890'123},
	             {"abc", 0, 0}};
	for (auto &[text, number, large] : cases) {
		EXPECT_EQ(InputStringFormat::GetInputNum(text), number) << text;
		EXPECT_EQ(InputStringFormat::GetInputNum_long(text), large) << text;
	}
}

TEST_F(InputStringFormatTest, ButtonsStayWithinTheBounds) {
	EXPECT_EQ(InputStringFormat::Input_Add(With("4"), 5), 5);
	EXPECT_EQ(InputStringFormat::Input_Add(With("5"), 5), 5);
	// An upper bound of -1 leaves the general limit of 1,000,000 in force: 999999 still rises by
	// one, 1000000 does not.
	EXPECT_EQ(InputStringFormat::Input_Add(With("999999"), -1), 1'000'000);
	EXPECT_EQ(InputStringFormat::Input_Add(With("1000000"), -1), 1'000'000);
	EXPECT_EQ(InputStringFormat::Input_Add(With(""), 5), 1);
	EXPECT_EQ(field->Value(), "1");
	EXPECT_EQ(InputStringFormat::Input_Delete(With("2"), 1), 1);
	EXPECT_EQ(InputStringFormat::Input_Delete(With("1"), 1), 1);
	EXPECT_EQ(InputStringFormat::Input_All(With("1"), 30), 30);
	// Unlike in Input_Add, a bound of -1 gives 0 here and not the general limit.
	EXPECT_EQ(InputStringFormat::Input_All(With("1"), -1), 0);
	EXPECT_EQ(field->Value(), "0");
}

TEST_F(InputStringFormatTest, WhatIsTypedIsBroughtBetweenTheBounds) {
	// The upper bound comes before the lower one. The field is rewritten too, which drops the
	// leading zeros.
	EXPECT_EQ(InputStringFormat::Input_Change(With("007"), 10, 1), 7);
	EXPECT_EQ(field->Value(), "7");
	EXPECT_EQ(InputStringFormat::Input_Change(With("12"), 10, 1), 10);
	EXPECT_EQ(InputStringFormat::Input_Change(With(""), 10, 1), 1);
	EXPECT_EQ(InputStringFormat::Input_Change(With("7"), 5, 10), 10) << "the lower bound counts more";
	EXPECT_EQ(InputStringFormat::Input_Change(With("2000000"), -1, 1), 1'000'000);
}

} // namespace

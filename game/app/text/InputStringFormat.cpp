/*
 * Reads the number in an entry field, moves it by one or into its bounds, and writes it back
 * through Show.
 */
#include "game/app/text/InputStringFormat.h"

#include "engine/base/Texts.h"

#include <algorithm>

static int Limit(int most) { return most < 0 ? 1'000'000 : most; }

static int Show(InputField &input, int value) {
	input.Set(AsText(value));
	return value;
}

int InputStringFormat::GetInputNum(std::string_view InputString) {
	if (InputString.find('-') != std::string_view::npos) return 0;
	// Any nine digits fit an int, ten may not.
	return Length(InputString) > 9 ? 999'999'999 : ToInt(InputString);
}

int64_t InputStringFormat::GetInputNum_long(std::string_view InputString) {
	if (InputString.find('-') != std::string_view::npos) return 0;
	return ReadInt64(InputString).value_or(0);
}

int InputStringFormat::Input_Add(InputField &input, int MaxNum) {
	int value = ToInt(input.Value());
	// A value at or above the maximum stays as it is, and the field is not rewritten.
	return value >= Limit(MaxNum) ? value : Show(input, value + 1);
}

int InputStringFormat::Input_Delete(InputField &input, int MinNum) {
	int value = ToInt(input.Value());
	return value <= MinNum ? value : Show(input, value - 1);
}

int InputStringFormat::Input_Change(InputField &input, int MaxNum, int MinNum) {
	// The lower bound wins: with a maximum of 0 and a minimum of 1 the field shows 1.
	int most = MaxNum < 0 ? Limit(MaxNum) : std::max(MaxNum, MinNum);
	int value = GetInputNum(input.Value());
	return Show(input, value > most ? most : std::max(value, MinNum));
}

int InputStringFormat::Input_All(InputField &input, int MaxNum) { return Show(input, std::max(MaxNum, 0)); }

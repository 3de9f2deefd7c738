#pragma once

#include "engine/ui/InputField.h"

#include <cstdint>
#include <string_view>

/// Entry fields for a count with buttons for more, less and all, as the dialogs for buying, selling and using have
/// them. A negative maximum means a million. All give the field's value afterwards.
class InputStringFormat {
public:
	/// A typed count: 0 for what is none, 999,999,999 for more than nine digits.
	static int GetInputNum(std::string_view InputString);
	static int64_t GetInputNum_long(std::string_view InputString);

	static int Input_Add(InputField &input, int MaxNum);
	static int Input_Delete(InputField &input, int MinNum);
	/// After the player has typed: brings the value between the bounds, the lower one first.
	static int Input_Change(InputField &input, int MaxNum, int MinNum);
	/// For the buttons that set the largest or the smallest value.
	static int Input_All(InputField &input, int MaxNum);
};

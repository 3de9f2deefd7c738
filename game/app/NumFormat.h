#pragma once

#include <string>

/// Counts of items and money: added within their limits, and shown in short.
class NumFormat {
public:
	static constexpr int Largest = 2'100'000'000; ///< that a count may reach
	/// The sum, at most that. A negative amount, or one that is larger than any single grant may be
	/// (game parameter 17), is not added.
	static int DataSum(int A, int B);
	static float DataSum(float A, float B);
	/// 12345 as "12.35k"; numbers of up to four digits as they are.
	static std::string NumStringFormat(int num);
	/// Logs a sum that an int could not hold.
	static void CheckOverflow(int a, int b);
};

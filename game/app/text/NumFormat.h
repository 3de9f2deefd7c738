#pragma once

#include <algorithm>
#include <cstdint>
#include <string>

/// Counts of items and money: added within their limits, and shown in short.
class NumFormat {
public:
	static constexpr int Largest = 2'100'000'000; ///< that a count may reach
	/// The sum, at most that. A negative amount, or one that is larger than any single grant may be
	/// (game parameter 17), is not added.
	static int DataSum(int A, int B);
	static float DataSum(float A, float B);
	/// What was worked out in 64 bits as a count: it stops at 0 and at the largest. `Count(int64_t(price) * pieces)`
	static int Count(int64_t amount) { return int(std::clamp<int64_t>(amount, 0, Largest)); }
	/// A count with so many more or fewer, within the same limits.
	static int Sum(int count, int64_t more) { return Count(count + more); }
	/// 12345 as "12.35k"; numbers of up to four digits as they are.
	static std::string NumStringFormat(int num);
};

/*
 * Adds, removes and destroys handlers while a Signal is calling them. A call goes through the
 * handlers present when it began, skipping those whose listener has died or is not Active.
 */
#include "engine/base/Signal.h"

#include <gtest/gtest.h>

TEST(Signal, HandlersMayComeAndGoWhileTheyAreCalled) {
	Signal<int> signal;
	std::string told;
	int second = 0;
	signal.Add([&](int value) {
		told += "a" + std::to_string(value);
		// The removed handler still gets this call, hence "a1b"; from the next call on it is gone.
		signal.Remove(second);
		signal.Add([&](int) { told += "new"; });
		throw std::runtime_error("ends alone");
	});
	second = signal.Add([&](int) { told += "b"; });
	signal(1);
	EXPECT_EQ(std::exchange(told, ""), "a1b") << "those that were there when the call began";
	signal(2);
	EXPECT_EQ(told, "a2new");
}

TEST(Signal, AHandlerRestsAndEndsWithItsListener) {
	struct Screen : Tracked {
		bool isShown = true;
		bool Active() const { return isShown; }
	};
	Signal<> signal;
	std::string told;
	auto first = std::make_unique<Screen>(), second = std::make_unique<Screen>(), third = std::make_unique<Screen>();
	signal.Add(*first, [&] {
		told += "1";
		second.reset();
		signal.Add(*third, [&] { told += "new"; });
	});
	signal.Add(*second, [&] { told += "2"; });
	signal.Add(*third, [&] { told += "3"; });
	signal();
	EXPECT_EQ(std::exchange(told, ""), "13") << "the second died before its turn";

	third->isShown = false;
	// The first must rest as well, or it would add another "new" handler on each later call.
	first->isShown = false;
	signal();
	EXPECT_EQ(told, "");
	third->isShown = true;
	signal();
	EXPECT_EQ(std::exchange(told, ""), "3new");

	first.reset();
	third.reset();
	EXPECT_TRUE(signal.Empty());
}

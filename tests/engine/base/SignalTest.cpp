#include "engine/base/Signal.h"

#include <gtest/gtest.h>

TEST(Signal, HandlersMayComeAndGoWhileTheyAreCalled) {
	Signal<int> signal;
	std::string told;
	int second = 0;
	signal.Add([&](int value) {
		told += "a" + std::to_string(value);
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

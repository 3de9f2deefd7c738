/*
 * Changes three globals, calls ResetGlobals and checks that the number is back at its initial 3,
 * the string empty and the signal without its handler.
 */
#include "engine/base/Global.h"
#include "engine/base/Signal.h"

#include <gtest/gtest.h>

#include <string>

namespace {

Global<int> counted{3};
Global<std::string> text;
Global<Signal<>> signal;

TEST(Global, BeginsAnewWithTheNextGame) {
	int heard = 0;
	counted = 7;
	text->append("old");
	signal->Add([&] { heard++; });
	ResetGlobals();
	(*signal)();
	EXPECT_EQ(counted, 3);
	EXPECT_EQ(*text, "");
	EXPECT_EQ(heard, 0) << "a handler of the last game was called";
}

} // namespace

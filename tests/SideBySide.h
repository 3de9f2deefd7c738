#pragma once

#include <string>

/// Runs all tests in several processes that take suite after suite. With a process for each test, most of the time
/// would go into starting them.
namespace SideBySide {

/// Each suite is run by that function, which gives 0 if all passed. Prints what the failed ones wrote, and "N passed,
/// N failed" last. Gives the program's result. All but the disabled tests, or only those whose names begin so.
int Run(int processes, int (*runTests)(), const std::string &only);

} // namespace SideBySide

#include "engine/Engine.h"
#include "engine/files/Paths.h"
#include "tests/SideBySide.h"
#include "tests/TempFolder.h"

#include <gtest/gtest.h>

static int RunTests() {
	// Nothing that a test saves reaches the user's own data.
	TempFolder data;
	Paths::SetData(data.path);
	Engine::End(); // the suite before may have left a clock that shows the real date
	return RUN_ALL_TESTS();
}

int main(int argc, char **argv) {
	testing::InitGoogleTest(&argc, argv);
	if (argc > 2 && std::string(argv[1]) == "--side-by-side")
		return SideBySide::Run(std::atoi(argv[2]), RunTests, argc > 3 ? argv[3] : "");
	return RunTests();
}

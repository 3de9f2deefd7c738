#include "engine/files/Paths.h"
#include "tests/TempFolder.h"

#include <gtest/gtest.h>

int main(int argc, char **argv) {
	testing::InitGoogleTest(&argc, argv);
	// Nothing that a test saves reaches the user's own data.
	TempFolder data;
	Paths::SetData(data.path);
	return RUN_ALL_TESTS();
}

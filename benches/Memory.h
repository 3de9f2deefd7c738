#pragma once

#include <fstream>
#include <unistd.h>

/// What this process has in memory now.
inline double ResidentMegabytes() {
	double total = 0, resident = 0;
	std::ifstream("/proc/self/statm") >> total >> resident;
	return resident * double(sysconf(_SC_PAGE_SIZE)) / (1 << 20);
}

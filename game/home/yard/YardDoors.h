#pragma once

#include <functional>
#include <vector>

/// Where the things in the home's yard lead.
class YardDoors {
public:
	struct Door {
		const char *path; ///< in the home's picture
		std::function<void()> open;
	};
	static std::vector<Door> All();

	/// Real seconds that the egg still needs in its present stage; below 0 none.
	static double EggWaitLeft();
};

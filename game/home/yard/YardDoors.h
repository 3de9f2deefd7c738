#pragma once

#include <functional>
#include <string_view>
#include <vector>

/// Where the things in the home's yard lead.
class YardDoors {
public:
	struct Door {
		const char *path; ///< in the home's picture
		std::function<void()> open;
	};
	static std::vector<Door> All();
	/// Goes through the one of that path, as a tap at home does.
	static void Enter(std::string_view path);

	/// Real seconds that the egg still needs in its present stage; below 0 none.
	static double EggWaitLeft();
};

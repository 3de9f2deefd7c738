#pragma once

#include <cstdlib>
#include <filesystem>
#include <string>

/// An empty folder that is gone again at the end of the test.
struct TempFolder {
	std::string path = (std::filesystem::temp_directory_path() / "keldmoor-XXXXXX").string();

	TempFolder() {
		if (!mkdtemp(path.data())) std::abort();
	}
	~TempFolder() { std::filesystem::remove_all(path); }
	TempFolder(const TempFolder &) = delete;
	TempFolder &operator=(const TempFolder &) = delete;
	std::string operator/(const std::string &name) const { return path + "/" + name; }
};

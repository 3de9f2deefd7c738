#include "engine/files/Paths.h"

std::filesystem::path Paths::Packaged() {
	std::error_code error;
	return std::filesystem::read_symlink("/proc/self/exe", error).parent_path() / "data";
}

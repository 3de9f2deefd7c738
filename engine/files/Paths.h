#pragma once

#include <filesystem>

/// The folders of the program.
namespace Paths {

/// The game's tables, pictures, fonts, sounds, texts and layouts: the folder "data" beside the program. Never written.
std::filesystem::path Packaged();

} // namespace Paths

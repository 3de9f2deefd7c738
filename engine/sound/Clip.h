#pragma once

#include <string>
#include <string_view>

/// A recording that the game is shipped with. It stays valid for the whole run, so two clips are the same one exactly
/// when their addresses are.
struct Clip {
	std::string path; ///< "Sound/BG/OldBG"
	std::string name; ///< "OldBG"
	std::string file;
	double seconds = 0; ///< how long it lasts
};

namespace Clips {

/// The clip of that resource path. None when there is none or its file is damaged; that is reported once.
const Clip *Find(std::string_view path);

} // namespace Clips

/// In a layout: a clip's resource path.
bool FromText(std::string_view text, const Clip *&value);

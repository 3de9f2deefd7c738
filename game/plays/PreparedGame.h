#pragma once

#include <optional>
#include <string>

/// Makes the saved game from which a play or a test goes on. Its description says only how it differs from a new
/// game (docs/plays.md).
class PreparedGame {
public:
	/// Saves the game of that description in the first slot, with everything agreed to. The program must then be
	/// started again. Nothing when it succeeded, else the reason why it did not.
	static std::optional<std::string> Save(const std::string &file);
};

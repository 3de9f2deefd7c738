#pragma once

#include <optional>
#include <string>
#include <string_view>

/// Works out the rivals that the game's own service comes with, content/service/rivals.json. A person names them and
/// chooses their roles and companions; this trains each until he is as strong as his place in the list asks, by the
/// rules that hold for players, and stores his snapshot.
class RivalsFile {
public:
	/// The text of the file as it has to be. It uses up the present game, so begin none before.
	static std::string Completed(std::string_view text);
	/// Brings the file up to date. Nothing when it succeeded, else the reason why it did not.
	static std::optional<std::string> Write(const std::string &file);
};

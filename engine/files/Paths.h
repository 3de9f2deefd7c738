#pragma once

#include <string>

/// The two places where the program's files lie. Neither path ends in '/'.
namespace Paths {

/// Saves, settings, downloads and the log: a folder of the user's, made on first use.
const std::string &Data();
/// Chooses another, before anything asks for it. It stays when a game ends and the next begins.
void SetData(std::string folder);
/// Keeps that folder for this program until it ends. False when another one has it.
bool Claim();

/// What the game came with: the folder "data" beside the program. Nothing ever writes there.
const std::string &Packaged();
/// Another folder in its place, for tests of damaged files; an empty one goes back.
void SetPackaged(std::string folder);

} // namespace Paths

#pragma once

#include <initializer_list>
#include <string>

/// Texts that the player reads in letters, on tapes and in manuscripts.
namespace Reading {

/// Lines do not break at blanks, where the language does without them.
std::string Unbroken(std::string text);
/// Rows of the word table, a line each.
std::string Lines(std::initializer_list<int> ids);

} // namespace Reading

#pragma once

#include <initializer_list>
#include <string>

/// Texts that the player reads in letters, on tapes and in manuscripts.
namespace Reading {

/// Does not break lines at blanks.
std::string Unbroken(std::string text);
/// Rows of the word table, a line each.
std::string Lines(std::initializer_list<int> ids);

} // namespace Reading

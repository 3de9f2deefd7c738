#pragma once

#include <string>
#include <string_view>
#include <vector>

// What the texts of sounds consist of. All of these throw a std::runtime_error that says what is wrong.

[[noreturn]] void Fail(const std::string &what);
std::vector<std::string> Words(std::string_view text);
float Number(std::string_view text);

/// The half tone above c of a letter and its signs, "c#" or "bb"; takes them off the text. -1 when it begins otherwise.
int TakeTone(std::string_view &text);
/// A note, "f#3" or "440hz", as a MIDI number: 60 is c4.
float Pitch(std::string_view text);

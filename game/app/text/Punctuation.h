#pragma once

#include "game/app/text/DescFormat.h"

/// The signs between texts that code puts together, in the player's language.
namespace Punctuation {
inline std::string Colon() { return DescFormat::GetDesc("：#：#: "); }
inline std::string Comma() { return DescFormat::GetDesc("，#，#, "); }
inline std::string Semicolon() { return DescFormat::GetDesc("；#；#; "); }
/// Behind the last words of a line. An English one just ends.
inline std::string LineEnd() { return DescFormat::GetDesc("；#；#"); }
/// Between the members of a list.
inline std::string Also() { return DescFormat::GetDesc("、#、#, "); }
/// Opens what stands in brackets behind a figure.
inline std::string Bracket() { return DescFormat::GetDesc("(#(# ("); }
/// What stands in brackets behind a name or a figure.
inline std::string Bracketed(const std::string &text) { return Bracket() + text + ")"; }
/// After the number of a line.
inline std::string Numbered() { return DescFormat::GetDesc("、#、#. "); }
} // namespace Punctuation

#pragma once

#include <cstddef>
#include <optional>
#include <string>
#include <string_view>

/// Gzip, in memory. For archives of files see Zip.h.
namespace Compress {

std::string Gzip(std::string_view bytes);
/// Nothing when the data is damaged or cut, or unpacks to more than `most` bytes.
std::optional<std::string> Gunzip(std::string_view bytes, size_t most = 256 << 20);

} // namespace Compress

#pragma once

#include <string>

namespace ItemDetails {

/// All there is to know of something that is for sale: its description, and what it does in numbers.
std::string Of(int type, int id);

} // namespace ItemDetails

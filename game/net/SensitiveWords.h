#pragma once

#include "engine/base/Global.h"

#include <string>
#include <vector>

/// Masks words that do not belong into names.
class SensitiveWords {
public:
	static inline Global<std::vector<std::string>> SentiWords;
};

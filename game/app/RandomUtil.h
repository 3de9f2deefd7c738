#pragma once

#include "engine/base/Random.h"

/// The name by which the rules draw: `RandomUtil::Range(0, 10000)`.
namespace RandomUtil = Random;

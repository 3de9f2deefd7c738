#pragma once

#include "engine/base/Global.h"

/// The pack for the first payment.
class FirstChargePanel {
public:
	static inline Global<bool> isOffered; ///< not at present
	static bool IsShow() { return isOffered; }
};

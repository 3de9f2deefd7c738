#pragma once

/// The pack for the first payment.
class FirstChargePanel {
public:
	/// It is not offered at present.
	static bool IsShow() { return false; }
};

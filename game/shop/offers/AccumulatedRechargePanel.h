#pragma once

/// The event that rewards what the account has paid. The game service tells at login how much that is, and until when
/// the event lasts.
class AccumulatedRechargePanel {
public:
	static bool IsShow();
	/// Whether a reward waits, or the event was not looked at today.
	static bool IsShowRedPoint();
};

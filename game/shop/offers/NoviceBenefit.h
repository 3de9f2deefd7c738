#pragma once

/// Cheap packages for those who have just begun.
class NoviceBenefit {
public:
	/// The hero is dead, or has come back to life: there may be a package that helps.
	static void PushTrigger_NonRelive() {}
	static void PushTrigger_Relive() {}
};

#pragma once

/// The collections of fragments.
class DebrisCollectModule {
public:
	/// What they add to a hero's attribute.
	static int GetAddAttrib(int AttribID) { return 0; }
};

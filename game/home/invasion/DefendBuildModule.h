#pragma once

/// Buildings that defend the home.
class DefendBuildModule {
public:
	/// What one of that kind is able to do, by attribute.
	static float GetDefendBuildAttrib(int id, int AttribID) { return 0; }
};

#pragma once

/// The handymen who were placed on the maps.
class HandyManModule {
public:
	/// What they add there, in ten-thousandths; type 2 brings monster herds back sooner.
	static float GetRaceUpdataPara(int sceneID, int type) { return 0; }
};

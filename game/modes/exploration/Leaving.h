#pragma once

namespace NewMap_2 {

/// The way off an exploration map.
class Leaving {
public:
	/// Ends the visit that is on, and saves. The hero is where he came from, and so are his companions, season and
	/// weather. No screen is touched.
	static void NewMapFinish();
	/// The same, and shows him there.
	static void GoHome();
};

} // namespace NewMap_2

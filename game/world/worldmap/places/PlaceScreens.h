#pragma once

/// Which screen belongs to a place of the world map. It opens when the hero arrives there, and for most places also
/// when they are tapped.
class PlaceScreens {
public:
	/// For a scene that is the fade into it.
	static void Show(int place);
};

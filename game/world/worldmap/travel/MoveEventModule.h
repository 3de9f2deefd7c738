#pragma once

/// Draws what befalls the hero on his way. Season, weather and time of day each give an event its chance.
class MoveEventModule {
public:
	/// What event_type says of a mishap, which costs something and asks nothing.
	static constexpr int Mishap = 6;

	/// A row of instance_event_def for the way to that scene; 0 for none.
	static int GetMoveEventID(int SceneID);
};

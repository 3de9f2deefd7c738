#pragma once

/// Reports on how the game is played.
class TalkingDataMoudle {
public:
	/// The program goes to sleep or ends.
	static void Pause() {}
};

#pragma once

/// What the riddles in the bag are: letters, a watch, a tape … each with a screen of its own.
class Riddles {
public:
	/// False for one that has no screen, and is only told about.
	static bool Open(int id);
};

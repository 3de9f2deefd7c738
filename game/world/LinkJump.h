#pragma once

/// Opens the screen that a link leads to, such as one that says where an item can be got.
class LinkJump {
public:
	/// False when the link leads nowhere, or to something that the player has not opened yet.
	static bool InitJump(int jumpID, int propType, int propID);
};

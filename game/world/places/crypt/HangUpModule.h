#pragma once

/// The monster crypt, in which the hero goes down storey by storey and that gathers rewards by itself.
class HangUpModule {
public:
	/// The storey on which he fights next; the last one stays.
	static int GetNowLv();
};

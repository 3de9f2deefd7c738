#pragma once

#include "engine/scene/Task.h"

/// The hero's life buffs: states such as hunger and cold that cost him something every hour.
class BuffModule {
public:
	/// A buff that holds already goes on.
	static void AddBuff(int BuffID);
	static void DeleteBuff(int BuffID);
	/// Ends what has run its time, and takes from the hero what an hour of each buff costs. For the world's clock.
	static Task BuffSetUp();
	/// A save does not tell when the present hour was paid for. It was: starting the game costs nothing.
	static void GoOnAfterStart();
};

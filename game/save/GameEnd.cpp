/*
 * Collects the functions that GameEnd objects register, and moves the game counter on before it
 * runs them, so each already sees the new number.
 */
#include "game/save/GameEnd.h"

#include "engine/base/Global.h"
#include "engine/base/Report.h"

#include <vector>

static Global<int> gamesEnded;

/// Filled once for each, and never emptied.
static std::vector<void (*)()> &WhatToForget() {
	// A local static is built on first use, so a GameEnd in another source file can register
	// before this file's own globals exist.
	static std::vector<void (*)()> all;
	return all;
}

GameEnd::GameEnd(void (*forget)()) { WhatToForget().push_back(forget); }

void GameEnd::ForgetAll() {
	++*gamesEnded;
	for (auto forget : WhatToForget()) Guarded("what a game leaves behind", forget);
}

int GameEnd::Ended() { return *gamesEnded; }

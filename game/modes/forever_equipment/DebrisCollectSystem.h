#pragma once

#include "game/save/Records.h"

/// One collection of fragments.
struct DebrisCollectSystem {
	int ID = 0;
	bool IsShowRedPoint = false;
	bool IsActivate = false; ///< complete, and adding its bonus
	Counts CollectProgressDic;

	SAVED(ID, IsShowRedPoint, IsActivate, CollectProgressDic)
};

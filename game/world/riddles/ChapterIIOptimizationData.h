#pragma once

#include "game/app/NotYet.h"
#include "game/app/Singleton.h"

/// Things to do in chapter 2, in and around the station's computer.
enum class ProcedureType : int { None, FindCave, CrackPassword, ReadLogs, PassGate, DragonEvolves, ReadWarning };

/// How far the player is with chapter 2.
class ChapterIIOptimizationData : public Singleton_Normal<ChapterIIOptimizationData> {
public:
	bool IsFinishProcedure(ProcedureType type) const { return NotYet(false); }
};

#pragma once

#include "game/world/riddles/station/EvolveData.h"

/// Things to do in chapter 2, in and around the station's computer.
enum class ProcedureType : int { None, FindCave, CrackPassword, ReadLogs, PassGate, DragonEvolves, ReadWarning };

/// How far the present game is with the cave of chapter 2, its computer, and the code locks everywhere.
class ChapterIIOptimizationData {
public:
	struct Access {
		ChapterIIOptimizationData *operator->() const;
	};
	static constexpr Access Instance{};

	EvolveData evolveData;
	std::vector<ProcedureType> FinishProcedureType; ///< in the order in which they were done
	OrderedMap<int, float> PassWorldErrorTime;      ///< by lock, the world second of its last wrong code
	std::vector<std::string> FinishEvents;          ///< cells of the maze whose event is over, as "column_row"

	SAVED(evolveData, (FinishProcedureType, UnlessEmpty), (PassWorldErrorTime, UnlessEmpty),
	      (FinishEvents, UnlessEmpty))

	/// The tasks hear of it each time.
	void AddFinishProcedureType(ProcedureType type);
	bool IsFinishProcedure(ProcedureType type) const;

	void AddPassWorldErrorTime(int id, float time) { PassWorldErrorTime[id] = time; }
	/// 0 for a lock that was never answered wrongly.
	float GetPassWorldErrorTime(int id) const;

	EvolveData &GetEvolveData() { return evolveData; }
	void ClearData() { *this = {}; }
};

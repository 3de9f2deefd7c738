#pragma once

#include "game/save/Records.h"

struct PropInfo;
struct Snares;
struct SnaresSystem;
namespace CSV {
class pet_catch_def;
}

/// What snares catch. One is set (state 0), reaped (1), and then the pet in it escapes or stays (2). Part of PetData.
class PetSnares {
public:
	static bool SnaresIsInMap(const CSV::pet_catch_def &pet_Catch_Def, int SceneID);
	/// Whether such a snare could catch anybody there by now.
	static bool MayCatch(int snareID, int SceneID);
	/// Whether nobody with the most stars who lives there can be caught by now.
	static bool RarestIsLocked(int SceneID);
	/// Puts a pet into the snare. 0 when it stays empty.
	static int SnaresReaped(Snares &snares);
	static bool PetIsRun(Snares &snares);
	static bool PetIsCallBoss(Snares &snares);
	/// What an empty snare gives instead.
	static Records<PropInfo> SnaresFailDrop(const Snares &snares);
	static Records<PropInfo> SnaresExtraDrop(const Snares &snares);
	static double GetSnaresPassTime(Snares &snares); ///< seconds since it was set
	static int GetSnaresMaxNum();
};

/// Those of the present game.
SnaresSystem &AllSnares();

#pragma once

#include "game/save/Records.h"

/// One artifact that the player owns.
struct ArtifactInfo {
	int ID = 0; ///< row of artifact_def
	int Lv = 0, type = 0, AdvanceLv = 0;
	int Num = 0;

	SAVED(ID, Lv, type, AdvanceLv, Num)
};

/// The artifacts and their shards that the player owns.
struct ArtifactBag {
	Counts ArtifactShardsDic;
	RecordMap<ArtifactInfo> ArtifactDic;

	SAVED(ArtifactShardsDic, ArtifactDic)
};

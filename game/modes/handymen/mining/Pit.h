#pragma once

#include <string>
#include <vector>

namespace CSV {
class tar_pits_layer;
}

/// The tar pit: layers one below the other, and what lies in the way. Part of ArmorMiningModule.
class Pit {
public:
	/// The layer at the present depth; the lowest one below the bottom. Null when there are none.
	static const CSV::tar_pits_layer *Layer();
	static int GetMaxDepth();

	/// What has to be dealt with before the suit can drill in this layer; 0 for nothing.
	static int GetUnLockLayerEventID();
	static std::string GetLayerEventName();
	/// Whether the suit can drill here.
	static bool IsCanIntoNextLayer();
};

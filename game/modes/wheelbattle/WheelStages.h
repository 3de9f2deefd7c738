#pragma once

#include <string>
#include <vector>

namespace CSV {
class wheel_battle_def;
}

/// The stages of the wheel battle: so many levels in each layer.
class WheelStages {
public:
	using Row = CSV::wheel_battle_def;

	/// Null when there is no such stage.
	static const Row *GetTab(int layer, int level);
	static std::vector<const Row *> GetLayerAllLevel(int layer);
	static bool IsLastLayer(int layer);
	static bool IsLayerLastLevel(int layer, int level);
	/// "Storey 3, The ford".
	static std::string NameOf(const Row &stage);
	/// "Storey 3, Stage 4" for the number below; "None" for 0.
	static std::string NameOf(int code);
	/// "Storey 3".
	static std::string LayerName(int layer);

	/// The number by which the game service knows a stage; it is also its score.
	static constexpr int Code(int layer, int level) { return layer * 100 + level; }
	static constexpr int LayerOf(int code) { return code / 100; }
	static constexpr int LevelOf(int code) { return code % 100; }
};

#include "game/modes/wheelbattle/WheelStages.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "tables/wheel_battle_def.h"

#include <algorithm>

const WheelStages::Row *WheelStages::GetTab(int layer, int level) {
	for (const Row &row : Row::ms_table)
		if (row.layer() == layer && row.level() == level) return &row;
	return nullptr;
}

std::vector<const WheelStages::Row *> WheelStages::GetLayerAllLevel(int layer) {
	std::vector<const Row *> levels;
	for (const Row &row : Row::ms_table)
		if (row.layer() == layer) levels.push_back(&row);
	return levels;
}

bool WheelStages::IsLastLayer(int layer) {
	int last = 1;
	for (const Row &row : Row::ms_table) last = std::max(last, row.layer());
	return layer == last;
}

bool WheelStages::IsLayerLastLevel(int layer, int level) {
	int last = 1;
	for (const Row *row : GetLayerAllLevel(layer)) last = std::max(last, row->level());
	return level == last;
}

std::string WheelStages::LayerName(int layer) {
	constexpr int Alone = 8520; // a text
	return Format(Word(Alone), layer);
}

static std::string InLayer(int layer, const std::string &stage) {
	enum : int { Storey = 2737, StoreyEnd = 2738 };
	return Format("{0}{1}{2} {3}", Word(Storey), layer, Word(StoreyEnd), stage);
}

std::string WheelStages::NameOf(const Row &stage) { return InLayer(stage.layer(), DescFormat::GetDesc(stage.name())); }

std::string WheelStages::NameOf(int code) {
	constexpr int StoreyAndStage = 2758; // a text
	return code < 1 ? Word(Words::None) : Format(Word(StoreyAndStage), LayerOf(code), LevelOf(code));
}

/*
 * Compares an amount with the row of moire_def that TabID names, and keeps the opened stones in
 * the progress record. IsOpen and AllOpen read that list without running InitSpectrumInfo, which
 * Variant does.
 */
#include "game/world/places/spectrum/SpectrumRiddle.h"

#include "game/app/Util.h"
#include "game/world/WorldRecords.h"
#include "game/world/places/Chapter2SystemModule.h"
#include "game/world/places/Places.h"
#include "tables/moire_def.h"

static auto &Stones() { return WorldRecords::Progress().spectrumInfo.StoneOpneList; }
static bool IsStone(int stone) { return stone >= 1 && stone <= int(Stones().size()); }

const CSV::moire_def *SpectrumRiddle::Variant() {
	Chapter2SystemModule::InitSpectrumInfo();
	return CSV::moire_def::Get(WorldRecords::Progress().spectrumInfo.TabID);
}

Cost SpectrumRiddle::Wanted(int stone) {
	auto *row = Variant();
	if (!row) return {};
	return {row->cost_item_type()[stone - 1], row->cost_item_id()[stone - 1], row->cost_item_quantity()[stone - 1]};
}

bool SpectrumRiddle::IsOpen(int stone) { return IsStone(stone) && Stones()[stone - 1]; }
bool SpectrumRiddle::AllOpen() { return !Util::ArrayContain(Stones(), false); }

bool SpectrumRiddle::Try(int stone, int amount) {
	constexpr int Reward = 90008;
	if (!IsStone(stone) || amount != Wanted(stone).count) return false;
	// The exchange returns the old value, so the reward comes once: from {true, false, true}, the
	// right amount for stone 2 brings it; a second such call still returns true but gives nothing.
	if (!std::exchange(Stones()[stone - 1], true) && AllOpen()) Places::GiveDrop(Reward);
	return true;
}

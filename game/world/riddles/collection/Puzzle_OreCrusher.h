#pragma once

#include "game/world/riddles/collection/Converter.h"

#include <optional>

namespace Puzzle {

/// A machine that crushes one material into others. It takes and gives only when its bar is full.
class Puzzle_OreCrusher : public Dialog<Puzzle_OreCrusher, Converter> {
public:
	/// A row of puzzle_material_conversion. There is no end to it, so the action never runs.
	void Init(int id, std::function<void()> action = {}) { Init(Conversion::Of(id)); }
	void Init(Conversion made);

	void Created() override;

private:
	void InitLeft();
	void AddIcon(std::string_view column, const BaseUnitData &item);
	void OnClickSlot();
	void OnClickSynthesis();
	Costs OneExchange() const override { return inCrusher ? Costs{inCrusher->AsCost()} : Costs(); }
	Task UpdateSlider(int count);
	/// That of the last place at which the row names the material.
	int DropOf(const BaseUnitData &material) const;
	bool IsWorking() const { return At("Progress")->Shown(); }

	std::vector<BaseUnitData> accepted; ///< each once
	std::optional<BaseUnitData> inCrusher;
};

} // namespace Puzzle

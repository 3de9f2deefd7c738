#pragma once

#include "game/world/riddles/collection/Converter.h"

#include <optional>

namespace Puzzle {

/// A barrel that makes something new of two materials, as often as the player likes.
class Puzzle_Barrel : public Dialog<Puzzle_Barrel, Converter> {
public:
	/// A row of puzzle_material_conversion.
	void Init(int id) { Init(Conversion::Of(id)); }
	void Init(Conversion made);

	void Created() override;

private:
	struct Side {
		const char *slot;
		std::vector<BaseUnitData> materials;
		std::optional<BaseUnitData> chosen;
	};

	void OnClickMaterial(Side &side);
	void OnClickSynthesis();
	void OnClickConfirmSynthesis(int count);
	Costs OneExchange() const override;

	Side left{"Left"}, right{"Right"};
};

} // namespace Puzzle

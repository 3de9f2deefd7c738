#pragma once

#include "game/ui/dialogs/Dialog.h"
#include "game/world/riddles/collection/BaseUnitData.h"

namespace CSV {
class puzzle_material_conversion;
}

namespace Puzzle {

/// What the barrel and the ore crusher share: a row of puzzle_material_conversion, the question how many exchanges
/// are wanted, and the exchange itself. Layouts place the question with <batch>.
class Converter : public Panel {
public:
	void Created() override;

protected:
	static constexpr int MostAtOnce = 10, NothingPutIn = 2789;

	/// Takes up the row and shows its name. Without it the panel closes.
	bool Load(int id);
	/// How often the player could pay for it, ten times at the most. A material without a count cannot be used.
	static int Affordable(const Costs &once);
	/// The question stays open while `once` cannot be paid so often.
	void AskCount(int title, int confirmText, std::string owned, Costs once, std::function<void(int count)> confirm);
	/// Takes the materials and gives the drop, both `count` times; or does neither.
	static void Convert(const Costs &once, int dropID, int count);
	void ShowInSlot(std::string_view slot, const BaseUnitData &material);

	const CSV::puzzle_material_conversion *puzzle_Material_Conversion = nullptr;
};

} // namespace Puzzle

#pragma once

#include "game/items/PropInfo.h"
#include "game/ui/dialogs/Dialog.h"
#include "game/world/riddles/collection/BaseUnitData.h"

namespace Puzzle {

/// What a machine makes of which materials.
struct Conversion {
	std::string name;
	std::vector<BaseUnitData> inputs;    ///< one of them goes in
	std::vector<BaseUnitData> constants; ///< and one of these, if there are any
	std::vector<int> drops;              ///< what comes out, for each input
	bool showsNeed = true;               ///< where they are chosen: "3/5" instead of "3"

	/// A row of puzzle_material_conversion; empty when there is none.
	static Conversion Of(int id);
};

/// What the barrels and the ore crushers share: the question how many exchanges are wanted, and the exchange itself.
/// Layouts place the question with <batch>.
class Converter : public Panel {
public:
	void Created() override;

protected:
	static constexpr int MostAtOnce = 10, NothingPutIn = 2789;

	/// Takes it up and shows its name. An empty one closes the panel.
	bool Load(Conversion next);
	/// How often the player could pay for it, ten times at the most. A material without a count cannot be used.
	static int Affordable(const Costs &once);
	/// What one exchange takes; empty until all of it is put in.
	virtual Costs OneExchange() const = 0;
	/// The button is grey while there is nothing to exchange, also once it has been used up.
	void ShowReady();
	/// The question stays open while it cannot be paid so often.
	void AskCount(int title, int confirmText, std::string owned, std::function<void(int count)> confirm);
	/// Takes the materials and gives the drop, both `count` times; or does neither.
	void Convert(const Costs &once, int dropID, int count);
	/// For those who note it.
	virtual void Converted(const Records<PropInfo> &) {}
	void ShowInSlot(std::string_view slot, const BaseUnitData &material);

	Conversion conversion;
};

} // namespace Puzzle

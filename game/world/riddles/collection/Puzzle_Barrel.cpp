/*
 * Lets the player fill two slots, one from the inputs of a conversion and one from its constants,
 * and turns them into the drop that belongs to the input. Both slots run through the same chooser,
 * told apart by their Side. The button and the question for the count come from Converter, which
 * sees the choice through OneExchange. Until both sides are chosen, the cost is empty and no count
 * is asked for.
 */
#include "game/world/riddles/collection/Puzzle_Barrel.h"

#include "game/app/Words.h"
#include "game/items/PropModule.h"
#include "game/ui/Toast.h"
#include "game/world/riddles/collection/MaterialChooser.h"

namespace Puzzle {

COMPONENT_NAME(Puzzle_Barrel)

static constexpr int PutIn = 2787;

void Puzzle_Barrel::Created() {
	Converter::Created();
	SetText("Left/Text", Word(PutIn));
	SetText("Synthesis/Text", Word(Words::Combine));
	// The pointers lead to members of the panel, so they hold as long as it does.
	for (Side *side : {&left, &right}) OnClick(side->slot, [this, side] { OnClickMaterial(*side); });
	OnClick("Synthesis", &Puzzle_Barrel::OnClickSynthesis);
}

void Puzzle_Barrel::Init(Conversion made) {
	if (!Load(std::move(made))) return;
	left.materials = conversion.inputs;
	right.materials = conversion.constants;
	if (!right.materials.empty())
		SetText("Right/Text", PropModule::GetPropName(right.materials[0].Type, right.materials[0].ID));
}

void Puzzle_Barrel::OnClickMaterial(Side &side) {
	auto choose = [this, &side](const BaseUnitData &material) {
		side.chosen = material;
		ShowInSlot(side.slot, material);
		// The second choice is what makes the cost complete, so the button is looked at anew after
		// each.
		ShowReady();
		return true;
	};
	Find<MaterialChooser>("Chooser")->Ask({.materials = side.materials,
	                                       .confirmText = Words::OK,
	                                       .showsNeed = conversion.showsNeed,
	                                       .refusesShort = true,
	                                       .confirm = choose});
}

Costs Puzzle_Barrel::OneExchange() const {
	return left.chosen && right.chosen ? Costs{left.chosen->AsCost(), right.chosen->AsCost()} : Costs();
}

void Puzzle_Barrel::OnClickSynthesis() {
	if (!left.chosen || !right.chosen) return Toast(NothingPutIn);
	AskCount(Words::Combine, Words::OK, "", [this](int count) { OnClickConfirmSynthesis(count); });
}

void Puzzle_Barrel::OnClickConfirmSynthesis(int count) {
	// The place of the input picks the drop: with inputs A, B, C and drops 10, 20, 30, choosing B
	// gives 20. Of equal inputs the first counts. Both sides are filled here, since
	// OnClickSynthesis asks for a count only then.
	auto input = size_t(std::ranges::find(left.materials, *left.chosen) - left.materials.begin());
	// An input without a drop of its own changes nothing and costs nothing.
	if (input < conversion.drops.size()) Convert(OneExchange(), conversion.drops[input], count);
}

} // namespace Puzzle

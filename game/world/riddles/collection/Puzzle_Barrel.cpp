#include "game/world/riddles/collection/Puzzle_Barrel.h"

#include "game/items/PropModule.h"
#include "game/ui/Toast.h"
#include "game/world/riddles/collection/MaterialChooser.h"
#include "tables/puzzle_material_conversion.h"

namespace Puzzle {

COMPONENT_NAME(Puzzle_Barrel)

static constexpr int PutIn = 2787, Synthesis = 1175;

void Puzzle_Barrel::Created() {
	Converter::Created();
	SetText("Left/Text", Word(PutIn));
	SetText("Synthesis/Text", Word(Synthesis));
	for (Side *side : {&left, &right}) OnClick(side->slot, [this, side] { OnClickMaterial(*side); });
	OnClick("Synthesis", &Puzzle_Barrel::OnClickSynthesis);
}

void Puzzle_Barrel::Init(int id) {
	if (!Load(id)) return;
	const auto &row = *puzzle_Material_Conversion;
	left.materials = BaseUnitData::Of(row.item_type(), row.item_id(), row.item_num());
	right.materials = BaseUnitData::Of(row.constant_item_type(), row.constant_item_id(), row.constant_item_num());
	if (!right.materials.empty())
		SetText("Right/Text", PropModule::GetPropName(right.materials[0].Type, right.materials[0].ID));
}

void Puzzle_Barrel::OnClickMaterial(Side &side) {
	auto choose = [this, &side](const BaseUnitData &material) {
		side.chosen = material;
		ShowInSlot(side.slot, material);
		return true;
	};
	Find<MaterialChooser>("Chooser")->Ask(
	    {.materials = side.materials, .confirmText = Words::OK, .refusesShort = true, .confirm = choose});
}

void Puzzle_Barrel::OnClickSynthesis() {
	if (!left.chosen || !right.chosen) return Toast(NothingPutIn);
	if (Affordable(OneExchange()) < 1) return Toast(Costs::NotEnough);
	AskCount(Synthesis, Words::OK, "", OneExchange(), [this](int count) { OnClickConfirmSynthesis(count); });
}

void Puzzle_Barrel::OnClickConfirmSynthesis(int count) {
	CSV::Ints drops = puzzle_Material_Conversion->drop_id();
	auto input = int(std::ranges::find(left.materials, *left.chosen) - left.materials.begin());
	if (input < drops.size()) Convert(OneExchange(), drops[input], count);
}

} // namespace Puzzle

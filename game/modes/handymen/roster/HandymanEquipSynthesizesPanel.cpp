/*
 * Shows what the next level of a worn piece takes and makes it, working down and up a stack of
 * targets. Init puts the worn piece's next level at the bottom; tapping a gear material that can
 * be made puts it on top, and Show draws whatever is on top. Confirming makes the top target and
 * then goes back one step, so the player returns to the piece that needed it. Only the bottom
 * target goes into the helper's slot; those above it go into the bag.
 */
#include "game/modes/handymen/roster/HandymanEquipSynthesizesPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/PropModule.h"
#include "game/items/costs/ItemList.h"
#include "game/modes/handymen/HandyManModule.h"
#include "game/modes/handymen/HandyManSystem.h"
#include "game/modes/handymen/HandymanListPanel.h"
#include "game/modes/handymen/roster/GearCell.h"
#include "game/ui/Screen.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "tables/partner_equipment_def.h"

COMPONENT_NAME(HandymanEquipSynthesizesPanel)
SCREEN(HandymanEquipSynthesizesPanel, .taps = Screen::Guided)

using Piece = CSV::partner_equipment_def;

// As many cells as the screen has under "Material". Created wires each of them and Show hides
// those that the recipe leaves over.
static constexpr int MostMaterials = 4;
enum : int { MissingIsMade = 20820 };

// A piece without a recipe has either no materials at all or a first type of 0.
static bool HasRecipe(int id) {
	auto *piece = Piece::Find(id);
	return piece && !piece->upgrade_material_types().empty() && piece->upgrade_material_types()[0] != 0;
}

void HandymanEquipSynthesizesPanel::Created() {
	OnClick("Ret", [this] { OnClickRet(); });
	OnClick("True", [this] { OnClickTrueBtn(); });
	// Until Init has run there is no target, and Show would read the back of an empty list; hence
	// the test for a helper.
	Uncovered::screens->Add(*this, [this] {
		if (ThisHandyman) Show();
	});
	for (int i = 0; i < MostMaterials; i++)
		OnClick(Format("Material/{0}", i), [this, i] { OnClickMaterial(size_t(i)); });
}

// Closes at once when there is nothing to make: no helper, an unknown piece, or one whose next
// level has no row, as at the end of its line.
void HandymanEquipSynthesizesPanel::Init(std::shared_ptr<Handyman> handyman, int EquipID, int index) {
	auto *worn = Piece::Find(EquipID);
	if (!handyman || !worn || !Piece::Find(worn->upgrade_id())) return LoadPanel::ClosePanel(node);
	ThisHandyman = std::move(handyman);
	EquipIndex = index;
	targets = {worn->upgrade_id()};
	Show();
}

// For the slot this is read from what he wears now; for a material on the way it is looked up in
// the table, as nobody needs to wear it.
int HandymanEquipSynthesizesPanel::Base() const {
	return IsForSlot() ? ThisHandyman->EquipList.at(EquipIndex) : HandyManModule::GetBaseEquip(Target());
}

Costs HandymanEquipSynthesizesPanel::Materials() const {
	auto *piece = Piece::Find(Target());
	return Costs::Of(piece->upgrade_material_types(), piece->upgrade_material_ids(), piece->upgrade_material_nums());
}

// The full list holds the shown materials, as far as they are there, and the parts of missing
// gear. Taking off what the cells show leaves the extra. If 3 of a piece are needed and 1 is
// owned, the list has that 1 and the parts for 2 more: 1 - 3 is below 1 and drops out, the parts
// stay. If 100 of a material are shown and 150 are taken in all, 50 stay.
Costs HandymanEquipSynthesizesPanel::MadeOf() const {
	Costs more = HandyManModule::EquipCanSynthesizesMaterial(Target(), 1, IsForSlot() ? Base() : 0);
	if (!more.AreMet()) return {};
	for (const Cost &shown : Materials())
		for (Cost &cost : more)
			if (cost.type == shown.type && cost.id == shown.id) cost.count -= shown.count;
	std::erase_if(more, [](const Cost &cost) { return cost.count < 1; });
	return more;
}

// The comparison adds 1 for the worn piece, which is not in the bag: with one more of it in the
// bag, the cell shows 2.
int HandymanEquipSynthesizesPanel::Owned(const Cost &cost) const {
	return cost.Owned() + (IsForSlot() && cost.type == PropType::HandymanEquipment && cost.id == Base());
}

void HandymanEquipSynthesizesPanel::Show() {
	auto &piece = *Piece::Find(Target());
	Find<GearCell>("Cell")->Show(Target());
	SetText("Name", DescFormat::GetDesc(piece.name()));
	SetText("Desc", DescFormat::GetDesc(piece.desc()));
	// Shows the base's value and, in red, what the target adds; 300 before and 450 after give
	// "300+150". A first level has base 0.
	ShowAbilities(At("Attrib"), HandyManModule::FirstAbility(Target()), [&](int id) {
		int before = HandyManModule::GetHandyManEquipAttrib(Base(), id);
		int more = HandyManModule::GetHandyManEquipAttrib(Target(), id) - before;
		return AsText(before) + (more ? InRed("+" + AsText(more)) : "");
	});
	Costs materials = Materials();
	for (int i = 0; i < MostMaterials; i++) {
		NodeRef cell = At(Format("Material/{0}", i));
		cell->Show(i < int(materials.size()));
		if (!cell->Shown()) continue;
		const Cost &cost = materials[i];
		bool isGear = cost.type == PropType::HandymanEquipment;
		cell->Find<Image>("Icon")->sprite = LoadSprite::GetMaterialSprite(cost.type, cost.id, -1);
		cell->Find<Text>("Lv")->text = isGear ? AsText(HandyManModule::GetEquipLv(cost.id)) : "";
		cell->Find<Text>("Num")->text = HaveAndNeed(Owned(cost), cost.count);
		// The same test as in OnClickMaterial, so the red point stands on just those cells where a
		// tap leads further down. The 0 means that no worn piece is counted for it.
		cell->At("RedPoint")->Show(isGear && HasRecipe(cost.id) && HandyManModule::EquipIsCanSynthesizes(cost.id, 0));
	}
	Costs more = MadeOf();
	SetText("Made", more.empty() ? "" : Format(Word(MissingIsMade), Listed(more)));
}

// Either goes down to making that material or only shows what it is. Pushing makes IsForSlot
// false, so from then on the worn piece is no longer counted.
void HandymanEquipSynthesizesPanel::OnClickMaterial(size_t index) {
	if (!ThisHandyman) return;
	Costs materials = Materials();
	if (index >= materials.size()) return;
	const Cost &cost = materials[index];
	bool isGear = cost.type == PropType::HandymanEquipment;
	if (!isGear || !HasRecipe(cost.id) || !HandyManModule::EquipIsCanSynthesizes(cost.id, 0))
		return PropModule::ShowPropInfo(cost.type, cost.id, Owned(cost));
	targets.push_back(cost.id);
	Show();
}

// When something is missing the screen stays as it is. After success the list behind is drawn
// anew, if it is open, before this one goes back a step or closes.
void HandymanEquipSynthesizesPanel::OnClickTrueBtn() {
	if (!ThisHandyman) return OnClickRet();
	bool isMade = IsForSlot() ? HandyManModule::LvUp(*ThisHandyman, EquipIndex) : HandyManModule::Synthesize(Target());
	if (!isMade) return Toast(Costs::NotEnough);
	Toast(Words::Assembled);
	if (HandymanListPanel::Me) HandymanListPanel::Me->InitRight();
	OnClickRet();
}

/// Back to what this was needed for.
void HandymanEquipSynthesizesPanel::OnClickRet() {
	// The last target is not popped, because Target() needs one for as long as the screen is
	// there.
	if (targets.size() < 2) return LoadPanel::ClosePanel(node);
	targets.pop_back();
	Show();
}

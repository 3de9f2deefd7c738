/*
 * Builds a list of the materials the player owns, keeps one entry highlighted and passes its
 * material to the action of whoever asked. Ask starts afresh each time: it drops the old entries,
 * adds the new ones and shows the box. The first entry is highlighted at once, so the box can be
 * confirmed without a tap on the list. The answer of the action decides whether the box is hidden.
 */
#include "game/world/riddles/collection/MaterialChooser.h"

#include "game/app/Util.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/PropModule.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/Tabs.h"

COMPONENT_NAME(MaterialChooser)

static constexpr const char *List = "Scroll View/Viewport/Content";

void MaterialChooser::Created() {
	constexpr int ChooseMaterial = 2788;
	SetText("Title", Word(ChooseMaterial));
	OnClick("True", &MaterialChooser::OnClickSure);
	OnClick("Ret", [this] { node->Show(false); });
}

void MaterialChooser::Ask(Question next) {
	question = std::move(next);
	// The old entries are about to be removed; Highlight would otherwise reach for one of them.
	switchItem = {};
	node->Show(true);
	SetText("True/Text", Word(question.confirmText));
	Util::RemoveChildren(At(List));
	for (const Material &material : question.materials)
		if (material.AsCost().Owned() >= 1) AddEntry(material);
	// Nothing highlighted means that no entry was added, as AddEntry highlights the first.
	At("Null")->Show(!switchItem);
	ShowAsReady(At("True"), bool(switchItem));
}

void MaterialChooser::AddEntry(const Material &material) {
	int owned = material.AsCost().Owned();
	NodeRef entry = Util::CloneObj(At("Item"), At(List));
	entry->name = material.ToNameString();
	entry->Find<Image>("Icon")->sprite = LoadSprite::GetMaterialSprite(material.Type, material.ID);
	entry->Find<Text>("Num")->text = question.showsNeed ? HaveAndNeed(owned, material.Num) : AsText(owned);
	entry->Find<Text>("Name")->text = PropModule::GetPropName(material.Type, material.ID);
	// The owned amount is that of the moment when the list was built; the next Ask counts again.
	entry->Find<Button>("")->click.Add([this, entry, material, owned] {
		if (question.refusesShort && owned < material.Num) return Toast(Costs::NotEnough);
		Highlight(entry, material);
	});
	if (!switchItem) Highlight(entry, material);
}

void MaterialChooser::Highlight(NodeRef entry, const Material &material) {
	if (switchItem) switchItem->At("Chosen")->Show(false);
	switchItem = entry;
	highlighted = material;
	entry->At("Chosen")->Show(true);
}

void MaterialChooser::OnClickSure() {
	// The box stays open when the action returns false, as the painting puzzle does when a colour
	// cannot be paid.
	if (switchItem && question.confirm(highlighted)) node->Show(false);
}

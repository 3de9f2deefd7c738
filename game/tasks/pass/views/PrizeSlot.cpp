/*
 * Fills reward slots with icon, colour, count and highlight, either one slot at a time or a whole
 * list copied from a template.
 */
#include "game/tasks/pass/views/PrizeSlot.h"

#include "engine/base/Texts.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/PropType.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/items/rewards/ItemTint.h"
#include "game/ui/widgets/DeleteNoUsePanel.h"
#include "game/ui/widgets/PanelUtil.h"

void PrizeSlot::Show(const NodeRef &slot, const std::vector<Prize> &prizes, size_t index) {
	slot->Show(index < prizes.size());
	// A slot without a prize is only hidden; its old content stays until it is shown again.
	if (index >= prizes.size()) return;
	const Prize &prize = prizes[index];
	auto icon = slot->Find<Image>("Icon");
	icon->sprite = LoadSprite::GetMaterialSprite(prize.type, prize.id, -1);
	icon->color = ItemTint(prize.type, prize.id);
	// Layouts name the count either Num or Text.
	slot->Find<Text>(slot->Child("Num") ? "Num" : "Text")->text = AsText(prize.count);
	slot->At("Light")->Show(prize.isHighlighted);
	// Set, not Add, because LevelStrip fills the same slots repeatedly and old handlers would pile
	// up. The prize is copied, as the list may be a temporary.
	slot->Get<Button>()->click.Set([prize] { PropInfoPanel::Show(prize.type, prize.id, prize.count); });
}

void PrizeSlot::Fill(const NodeRef &list, const NodeRef &slot, const std::vector<Prize> &prizes) {
	// The template must lie outside the list, which is emptied before the first copy is made.
	DeleteNoUsePanel::DeleteChild(list, "");
	for (size_t i = 0; i < prizes.size(); i++) {
		NodeRef copy = PanelUtil::CloneObj(slot, list);
		copy->name = Format("{0}_{1}_{2}", prizes[i].type, prizes[i].id, prizes[i].count);
		Show(copy, prizes, i);
	}
}

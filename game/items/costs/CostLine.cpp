/*
 * Draws what something costs, a line for each item, with the number owned beside the number
 * needed. A line holds a function that counts instead of a fixed number, so its text and its tap
 * can ask for the present state. CostList supplies that function for its lines, so that they count
 * in the bag that the Costs name.
 */
#include "game/items/costs/CostLine.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/media/LoadSprite.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/items/currency/DiamondCount.h"
#include "game/items/info/PropInfoPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/Uncovered.h"
#include "game/ui/widgets/PanelUtil.h"

COMPONENT_NAME(CostLine)
SCREEN(CostLine, .taps = Screen::Guided)
COMPONENT_NAME(CostList)

void CostLine::Show(const Cost &cost) {
	Show(cost, [cost] { return cost.Owned(); });
}

void CostLine::Show(const Cost &cost, std::function<int()> count) {
	Find<Image>("Icon")->sprite = LoadSprite::GetMaterialSprite(cost.type, cost.id, -1);
	// Not every layout has a name.
	if (node->Child("Name")) SetText("Name", PropModule::GetPropName(cost.type, cost.id));
	Uncovered::Keep(Find<Text>("Num"), [cost, count] {
		// Diamonds get their text from DiamondCount, and count() is not asked for them.
		return cost.type == PropType::Diamond ? DiamondCount::OutOf(cost.count) : HaveAndNeed(count(), cost.count);
	});
	// Each Show sets this tap again, so a handler of one's own has to be given after it.
	OnTap([cost, count] { PropInfoPanel::Show(cost.type, cost.id, count()); });
}

void CostLine::OnTap(std::function<void()> handler) {
	if (auto button = At("Icon")->Get<Button>()) button->click.Set(std::move(handler));
}

/// Lines are kept and filled anew, so that a list can be redrawn under the player's finger.
void CostList::Show(const Costs &costs) {
	NodeRef item = At("Item");
	// Goes on past the costs while older lines exist, in order to hide them: after three lines, a
	// list of two still visits "3" and stops at "4".
	for (int i = 0; i < int(costs.size()) || node->Child(AsText(i + 1)); i++) {
		NodeRef line = node->Child(AsText(i + 1));
		if (!line) {
			line = PanelUtil::CloneObj(item, item->Parent());
			line->name = AsText(i + 1);
		}
		line->Show(i < int(costs.size()));
		// A hidden line has no entry in costs, so it must not be filled.
		if (line->Shown())
			line->Get<CostLine>()->Show(costs[i], [costs, cost = costs[i]] { return costs.Owned(cost); });
	}
}

Ref<CostLine> CostList::Line(int index) const {
	NodeRef line = node->Child(AsText(index + 1));
	return line && line->Shown() ? line->Get<CostLine>() : Ref<CostLine>();
}

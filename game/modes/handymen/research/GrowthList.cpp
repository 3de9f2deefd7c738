/*
 * Rebuilds the list of what research has added to the hero, with one cloned line per attribute
 * that gained, or a word for none.
 */
#include "game/modes/handymen/research/GrowthList.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/modes/handymen/ScienceCityModule.h"
#include "game/ui/widgets/DeleteNoUsePanel.h"
#include "game/ui/widgets/PanelUtil.h"
#include "tables/role_attribute_def.h"

COMPONENT_NAME(GrowthList)

void GrowthList::Show() {
	NodeRef lines = At("Scroll View/Viewport/Content");
	DeleteNoUsePanel::DeleteChild(lines, "");
	for (const auto &attribute : CSV::role_attribute_def::ms_table) {
		int growth = Truncate(ScienceCityModule::GetResearchGrowth(ResearchGrowth::OfHero, attribute.id()));
		// Compared after cutting to a whole number, so a gain of 0.8 gets no line.
		if (growth < 1) continue;
		NodeRef line = PanelUtil::CloneObj(At("Item"), lines);
		line->name = AsText(attribute.id());
		line->Get<Text>()->text = ScienceCityModule::GetGrowthDesc(ResearchGrowth::OfHero, attribute.id(), growth);
	}
	SetText("Null", lines->Count() ? "" : Word(Words::None));
}

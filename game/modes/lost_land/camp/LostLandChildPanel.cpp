/*
 * Switches between the four pages of the camp, of which one is shown at a time. The order of Pages
 * ties each page to its tab, so the two must change together.
 */
#include "game/modes/lost_land/camp/LostLandChildPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/modes/lost_land/LostLandModule.h"
#include "game/modes/lost_land/camp/FightPage.h"
#include "game/modes/lost_land/run/Land.h"
#include "game/ui/Screen.h"
#include "game/ui/dialogs/SystemHelpHintPanel.h"
#include "game/ui/widgets/Tabs.h"

#include <array>

COMPONENT_NAME(LostLandChildPanel)
SCREEN(LostLandChildPanel, .taps = Screen::Guided)

static constexpr std::array Pages{"Skills", "Fights", "Stall", "Tasks"};

void LostLandChildPanel::Created() {
	enum : int { WhatACampIs = 1196 };
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("Help", [] {
		if (auto help = Open<SystemHelpHintPanel>())
			help->Init(Word(Words::Note), Replace(Word(WhatACampIs), "<br>", "\n\n"));
	});
	// Tabs are numbered from 1 and pages from 0: "Tag/1" opens "Skills".
	for (int i = 0; i < int(Pages.size()); i++) OnClick("Tag/" + AsText(i + 1), [this, i] { OnClickTagItem(i); });
	OnClickTagItem(0);
}

// Asked in each frame, so the dot follows a reward without any event.
void LostLandChildPanel::Frame() { At("Tag/4/RedPoint")->Show(LostLandModule::HasReward(Land().MapID)); }

void LostLandChildPanel::OnClickTagItem(int page) {
	// Leaving the fights page would hide it in the middle of its unlocking animation.
	if (Find<FightPage>("Fights")->IsUnlocking()) return;
	for (int i = 0; i < int(Pages.size()); i++) {
		At(Pages[i])->Show(i == page);
		ShowAsTab(At("Tag/" + AsText(i + 1)), i == page);
	}
}

// Guide 211 points into the tasks page. Others point at a tab by their distance from 206, so 207
// gives "Tag/1".
Vec3 LostLandChildPanel::GetGuidePosition(int GuideID) const {
	constexpr int AtTheTasks = 211, BeforeTabs = 206;
	return PositionOf(node->Child(GuideID == AtTheTasks ? "Tasks/GuideBg" : "Tag/" + AsText(GuideID - BeforeTabs)));
}

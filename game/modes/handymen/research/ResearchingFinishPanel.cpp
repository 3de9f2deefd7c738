/*
 * Tells the player that a project has advanced, from which level to which, and lists the awards.
 * It gives out nothing itself: ResearchWork::Collect has done so before it calls Init. Both
 * buttons close it through OnClose, which can also set IsOpenArmor.
 */
#include "game/modes/handymen/research/ResearchingFinishPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/NumFormat.h"
#include "game/items/PropModule.h"
#include "game/modes/handymen/ScienceCity.h"
#include "game/modes/handymen/ScienceCityModule.h"
#include "game/save/GameInfoData.h"
#include "game/tasks/TaskbarModule.h"
#include "game/ui/Screen.h"
#include "tables/science_city_project.h"

COMPONENT_NAME(ResearchingFinishPanel)
SCREEN(ResearchingFinishPanel, .taps = Screen::Guided)

void ResearchingFinishPanel::Created() {
	for (const char *button : {"Ret", "True"}) OnClick(button, [this] { OnClose(); });
}

/// Behind the last level there is none to show.
void ResearchingFinishPanel::Init(int id, int lv) {
	enum { Complete = 2010, HigherLimit = 2087 };
	enum Awards { Item = 1, Limit };
	constexpr int RowsOfAProject = 100;
	auto *row = CSV::science_city_project::Find(id);
	// The hundreds of the row name the subject, so row 203 takes icon 2. Both pictures are the
	// same, since an advance stays within its subject.
	for (const char *picture : {"Old", "New"})
		Find<Image>(picture)->sprite = LoadSprite::GetSubjectsIcon(id / RowsOfAProject);
	bool isLast = row && row->next_id() <= 0;
	SetText("OldLv", Format(Word(Words::Grade), lv));
	SetText("NewLv", isLast ? Word(Complete) : Format(Word(Words::Grade), NumFormat::Sum(lv, 1)));
	std::string text;
	for (int i = 0; row && i < row->advance_award_type().size(); i++) {
		int para1 = row->advance_award_para1()[i], para2 = row->advance_award_para2()[i];
		if (row->advance_award_type()[i] == Limit)
			text += ArmorModule::GetArmorPairDesc(para1) + Word(HigherLimit) + "+" + AsText(para2);
		if (row->advance_award_type()[i] == Item)
			text += PropModule::GetPropName(para1, para2) + "*" + AsText(row->advance_award_para3()[i]);
		// Added for every award, so one of another type leaves an empty line.
		text += "\n";
	}
	SetText("Awards", text);
	TaskbarModule::UpdateTaskbarState_Type228();
}

void ResearchingFinishPanel::OnClose() {
	// Only ever set here, so closing a later panel does not take it back.
	if (ScienceCityModule::IsPastBeginnings()) GameInfoData::Me->technologySystem->IsOpenArmor = true;
	LoadPanel::ClosePanel(node);
}

/*
 * Runs the dialog about raiders' marks: it sets the title of the museum on the screen, shows a
 * notice while there are no marks, and draws the showroom at its current level. The picture is
 * drawn on opening and again whenever a showcase is built. The footprints themselves are not drawn
 * here.
 */
#include "game/modes/museum/raids/traces/MuseumIntrusionMarkPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/modes/museum/Museum.h"
#include "game/modes/museum/showroom/MuseumShowroomPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/dialogs/LongHintPanel.h"

namespace Museum {

COMPONENT_NAME(MuseumIntrusionMarkPanel)
SCREEN(MuseumIntrusionMarkPanel, .taps = Screen::Guided, .parts = {{"Content/Ret", Screen::Free}})

void MuseumIntrusionMarkPanel::Created() {
	SetText("Content/Title", Museum::Instance->museumViewData->Title());
	OnClick("Content/Ret", [this] { LoadPanel::ClosePanel(node); });
	OnClick("Content/Help", OnClickHelp);
	MuseumShowrooms::showcaseBuilt->Add(*this, [this] { InitShowroom(); }); // the showroom may have grown
	InitShowroom();
}

/// They fade, or are wiped off.
void MuseumIntrusionMarkPanel::Frame() {
	At("Content/Null")->Show(Museum::Instance->museumViewData->Marks().intrusionMarkDic.empty());
}

void MuseumIntrusionMarkPanel::InitShowroom() {
	int level = Museum::Instance->museumViewData->Showroom().GetLv();
	// Levels start at 1 and the list at 0, so level 3 takes entry 2. A level below 1 would reach
	// outside the list.
	int decoration = MuseumCollection::showroomDecorationIDList[level - 1];
	Find<Image>("Content/ShowRoom/Image")->sprite = LoadSprite::GetMuseumPic("Decoration_" + AsText(decoration));
	node->Find<Button>("Content/ShowRoom")->click.Set([] {
		// The showroom opens from the callback, after the museum's info has been refreshed if that
		// was due; true shows the loading panel meanwhile.
		Museum::GetMuseumResourceInfo([] { Open<MuseumShowroomPanel>(); }, true);
	});
}

void MuseumIntrusionMarkPanel::OnClickHelp() {
	if (auto hint = Open<LongHintPanel>())
		hint->Init(Word(Words::Note), Museum::Instance->museumConfig.GetIntrusionMarkDesc());
}

}

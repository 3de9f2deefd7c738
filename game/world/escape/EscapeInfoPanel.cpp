/*
 * Shows an illustrated story page from a table and leads from one to the next. Init fills the
 * panel from a row and remembers it in page; the two buttons follow that row's go_id and back_id
 * through TurnTo, which calls Init again or closes the panel.
 */
#include "game/world/escape/EscapeInfoPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/save/FileSaveData.h"
#include "game/save/PlayerData.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/PutAside.h"
#include "game/ui/Screen.h"
#include "tables/island_left_auxiliary_event_def.h"

#include <algorithm>

Global<Ref<EscapeInfoPanel>> EscapeInfoPanel::Me;

COMPONENT_NAME(EscapeInfoPanel)
SCREEN(EscapeInfoPanel, .places = {{"DeadPanel", "GameHintPanel"}, {"StoneDropPanel", "StoneDropPanel"}})
static const PutAside::Notice keptClues("EscapeInfoPanel");

void EscapeInfoPanel::Created() {
	Me = this;
	// The row is looked up at the click, not when the handler is set, so the button follows
	// whichever page is shown.
	OnClick("Content/Button", [self = Ref(this)] { self->TurnTo(self->page ? self->page->go_id() : 0); });
	OnClick("Content/Ret", [self = Ref(this)] { self->TurnTo(self->page ? self->page->back_id() : 0); });
}

/// Some have writing on them, and are drawn once for each language.
static std::string PictureName(int picture) {
	int language = FileSaveData::Me->GSystem.language;
	bool isWritten = picture == 2 || picture == 5;
	// Picture 2 is "2" in language 0 and "2_1" in language 1; picture 3 is "3" in both.
	return AsText(picture) + (isWritten && language ? "_" + AsText(language) : "");
}

void EscapeInfoPanel::Init(int InfoID) {
	page = CSV::island_left_auxiliary_event_def::Get(InfoID);
	if (!page) return LoadPanel::ClosePanel(node);
	SetText("Content/Title", DescFormat::GetDesc(page->ui_name()));
	bool isFirstLayout = page->ui_type() == 1;
	At("Content/1")->Show(isFirstLayout);
	At("Content/2")->Show(!isFirstLayout);
	SetText(isFirstLayout ? "Content/1/Desc" : "Content/2/Desc", DescFormat::GetDesc(page->ui_desc()));
	SetText("Content/Button/Text", DescFormat::GetDesc(page->ui_button()));
	Find<Image>("Content/Icon")->sprite = LoadSprite::GetIllustration(PictureName(page->ui_picture()));

	std::vector<int> &collected = PlayerData::Me->VolumeIDList;
	// 0 means that the page brings no picture. The check keeps a picture from being collected
	// again when the player turns back.
	if (int found = page->drop_pic_id(); found && !std::ranges::count(collected, found)) collected.push_back(found);
}

void EscapeInfoPanel::TurnTo(int page) {
	// 0 ends the chain of pages.
	if (page)
		Init(page);
	else
		LoadPanel::ClosePanel(node);
}

void EscapeInfoPanel::Frame() {
	// What was found together with the clue is told first.
	At("Content")->Show(!LoadPanel::PanelIsActive(2, {"StoneDropPanel", "DebrisInfoPanel", "SolvingPuzzlesInfoPanel"}));
}

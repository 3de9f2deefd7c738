/*
 * Shows a message in one of two layouts, a plain text or a scrolled one whose frame is fitted to
 * it. Both buttons do the same: they close the panel and then give the offer of a rating its
 * chance.
 */
#include "game/ui/dialogs/ShowHintInfoPanel.h"

#include "game/app/Words.h"
#include "game/ui/GameLink.h"
#include "game/ui/PutAside.h"
#include "game/ui/Screen.h"
#include "game/ui/dialogs/NoteFrame.h"

COMPONENT_NAME(ShowHintInfoPanel)
static const PutAside::Notice keptHintInfo("ShowHintInfoPanel");
SCREEN(ShowHintInfoPanel, .taps = Screen::Guided)

void ShowHintInfoPanel::Created() {
	OnClick("Button", &ShowHintInfoPanel::Close);
	OnClick("Ret", &ShowHintInfoPanel::Close);
}

void ShowHintInfoPanel::Init(std::optional<std::string> title, std::string desc, bool IsHaveRet, Align alignment,
                             bool isDropDown) {
	LoadPanel::ClosePanel("LoadingPanel");
	// Three cases: without a title both line and title go, an empty title keeps the line alone,
	// and any other shows both.
	At("Line")->Show(title.has_value());
	SetText("Title", title.value_or(""));
	At("Title")->Show(title && !title->empty());
	At("Desc")->Show(!isDropDown);
	At("Scroll View")->Show(isDropDown);
	// Must match the choice of what is visible above, or the text would land in the hidden field.
	auto text = Find<Text>(isDropDown ? "Scroll View/Viewport/Content/Desc" : "Desc");
	text->text = std::move(desc);
	text->align = alignment;
	if (isDropDown) NoteFrame::Fit(At("Scroll View")->Parent(), text, NoteFrame::Notice);
	SetText("Button/Text", Word(Words::Confirm));
	At("Ret")->Show(IsHaveRet);
}

void ShowHintInfoPanel::Close() {
	LoadPanel::ClosePanel(node);
	ShowEvaluatePanel();
}

void ShowHintInfoPanel::ShowEvaluatePanel() { GameLink::OfferRating(); }

/*
 * Fills a help dialog with a title and a long text, and closes it from either of two buttons that
 * share one handler.
 */
#include "game/ui/dialogs/SystemHelpHintPanel.h"

#include "game/app/Words.h"
#include "game/ui/Screen.h"
#include "game/ui/dialogs/NoteFrame.h"

COMPONENT_NAME(SystemHelpHintPanel)
SCREEN(SystemHelpHintPanel, .taps = Screen::Guided)

void SystemHelpHintPanel::Created() {
	OnClick("Ret", &SystemHelpHintPanel::OnClose);
	OnClick("True", &SystemHelpHintPanel::OnClose);
}

void SystemHelpHintPanel::Init(std::string title, std::string desc) {
	SetText("Title", std::move(title));
	auto text = Find<Text>("Scroll View/Viewport/Content/Desc");
	text->text = std::move(desc);
	// Comes after both texts are set, so that the fitting works on the new content.
	NoteFrame::Fit(At("Title")->Parent(), text, NoteFrame::Page);
	SetText("True/Text", Word(Words::Confirm));
}

void SystemHelpHintPanel::OnClose() { LoadPanel::ClosePanel(node); }

/*
 * Shows a scrolled text in a frame fitted to it, and can hold the player there for a while. Init
 * starts the delay, Frame counts it down in the caption of the button, and SetCanClose unlocks
 * both ways out. Either of them ends in OnClose.
 */
#include "game/ui/dialogs/LongHintPanel.h"

#include "engine/base/Texts.h"
#include "engine/scene/Clock.h"
#include "engine/ui/Scroll.h"
#include "game/app/Words.h"
#include "game/app/text/Punctuation.h"
#include "game/ui/PutAside.h"
#include "game/ui/dialogs/NoteFrame.h"

COMPONENT_NAME(LongHintPanel)
static const PutAside::Notice keptLongHint("LongHintPanel");

void LongHintPanel::Created() {
	OnClick("Content/TrueBtn", &LongHintPanel::OnClose);
	OnClick("Content/Ret", &LongHintPanel::OnClose);
}

void LongHintPanel::Init(std::string Title, std::string Desc, std::function<void()> callback, bool DescIsCenter,
                         float delayCloseTime) {
	EndCalback = std::move(callback);
	SetText("Content/Title", std::move(Title));
	auto text = Find<Text>("Content/Scroll View/Viewport/Content/Text");
	text->text = std::move(Desc);
	text->align = DescIsCenter ? Align::UpperCenter : Align::UpperLeft;
	// Needs the new text in place, since the frame is measured by it.
	NoteFrame::Fit(At("Content"), text, NoteFrame::Page);
	// A dialog that is filled again would otherwise keep the place to which the last text was
	// scrolled.
	Find<Scroll>("Content/Scroll View")->SetPosition({0, 1});
	this->delayCloseTime = delayCloseTime;
	timer = 0;
	SetCanClose(delayCloseTime <= 0);
}

void LongHintPanel::SetCanClose(bool can) {
	canClose = can;
	At("Content/Ret")->Show(can);
	Find<Button>("Content/TrueBtn")->usable = can;
	SetText("Content/TrueBtn/Text", Word(Words::Confirm));
}

void LongHintPanel::Frame() {
	if (canClose) return;
	timer += Clock::Step();
	// Fractions are cut off: with a delay of 3 seconds and 0.5 gone, 2.5 is shown as 2.
	// SetCanClose takes the number away again.
	SetText("Content/TrueBtn/Text",
	        Word(Words::Confirm) + Punctuation::Bracketed(AsText(Truncate(delayCloseTime - timer))));
	if (timer >= delayCloseTime) SetCanClose(true);
}

void LongHintPanel::OnClose() {
	LoadPanel::ClosePanel(node);
	// The field is emptied before the call, so the callback runs once, and one that opens this
	// dialog anew does not lose the callback it sets there.
	if (auto callback = std::exchange(EndCalback, {})) callback();
}

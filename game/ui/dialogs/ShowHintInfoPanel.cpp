#include "game/ui/dialogs/ShowHintInfoPanel.h"

#include "engine/ui/Canvas.h"
#include "game/app/Words.h"
#include "game/ui/GameLink.h"
#include "game/ui/PutAside.h"
#include "game/ui/Screen.h"

#include <algorithm>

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
	At("Line")->Show(title.has_value());
	SetText("Title", title.value_or(""));
	At("Title")->Show(title && !title->empty());
	At("Desc")->Show(!isDropDown);
	At("Scroll View")->Show(isDropDown);
	auto text = Find<Text>(isDropDown ? "Scroll View/Viewport/Content/Desc" : "Desc");
	text->text = std::move(desc);
	text->align = alignment;
	if (isDropDown) FitFrame(*text);
	SetText("Button/Text", Word(Words::Confirm));
	At("Ret")->Show(IsHaveRet);
}

/// High enough for a text that may be long, so that few have to be scrolled.
void ShowHintInfoPanel::FitFrame(Text &text) {
	constexpr float Beside = 100, Around = 152, Outside = 88;
	NodeRef frame = At("Scroll View")->Parent();
	Vec2 size = frame->Size();
	frame->SetSize(
	    {size.x, std::clamp(Around + text.NaturalHeight(size.x - Beside), size.y, Canvas::Size().y - Outside)});
}

void ShowHintInfoPanel::Close() {
	LoadPanel::ClosePanel(node);
	ShowEvaluatePanel();
}

void ShowHintInfoPanel::ShowEvaluatePanel() { GameLink::OfferRating(); }

/*
 * Leafs through a list of texts, each with its own alignment and size. Init picks the text field
 * that all pages share, ShowPage fills it and hides the arrow that leads nowhere, and confirming
 * is possible on any page.
 */
#include "game/ui/dialogs/PaginationHintPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Scroll.h"
#include "game/app/Words.h"

#include <algorithm>

COMPONENT_NAME(PaginationHintPanel)

void PaginationHintPanel::Created() {
	OnClick("Content/LeftButton", [self = Ref(this)] { self->Turn(-1); });
	OnClick("Content/RightButton", [self = Ref(this)] { self->Turn(1); });
	OnClick("Content/TrueBtn", &PaginationHintPanel::OnClickTrueBtn);
	SetText("Content/TrueBtn/Text", Word(Words::Confirm));
}

void PaginationHintPanel::Init(std::string title, int type, std::vector<PaginationHint> hintList,
                               std::function<void()> callback) {
	BeginFilling();
	// ShowPage needs at least one page. The filling is counted already, so an answer that leads
	// here does not close the panel a second time.
	if (hintList.empty()) return LoadPanel::ClosePanel(node);
	this->hintList = std::move(hintList);
	this->callback = std::move(callback);
	// Just one of the two places for the text is visible, and `desc` points to that one until the
	// next Init.
	At("Content/Text")->Show(type == 1);
	At("Content/Scroll View")->Show(type != 1);
	desc = Find<Text>(type == 1 ? "Content/Text" : "Content/Scroll View/Viewport/Content/Text");
	SetText("Content/Title", std::move(title));
	ShowPage(0);
}

void PaginationHintPanel::Turn(int by) {
	// Each page begins at its top, however far the last one was scrolled.
	Find<Scroll>("Content/Scroll View")->SetPosition({0, 1});
	// On the last of 3 pages, 2 + 1 is brought back to 2, so the index stays within the list.
	ShowPage(std::clamp(hintIndex + by, 0, int(hintList.size()) - 1));
}

void PaginationHintPanel::ShowPage(int page) {
	hintIndex = page;
	const PaginationHint &hint = hintList[page];
	desc->text = hint.text;
	desc->align = hint.textAnchor;
	desc->size = float(hint.fontSize);
	SetText("Content/Page", Format("{0} / {1}", page + 1, hintList.size()));
	At("Content/LeftButton")->Show(page > 0);
	At("Content/RightButton")->Show(page + 1 < int(hintList.size()));
}

void PaginationHintPanel::OnClickTrueBtn() {
	// The callback is taken out before it runs; one that calls Init can store its successor, and
	// the panel then stays open.
	if (Answer({std::exchange(callback, {})})) LoadPanel::ClosePanel(node);
}

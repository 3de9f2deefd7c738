/*
 * Gives the panels of places their common means to fill texts, pictures, costs, pages and bars,
 * and to handle the main button. LabelButton and SetsOutFor both ask Places::HeroIsAt, so what the
 * button reads matches what it does as long as the hero's place is unchanged.
 */
#include "game/world/places/PlacePanel.h"

#include "engine/base/Texts.h"
#include "engine/scene/Clock.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/items/costs/CostLine.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/units/Hero.h"

#include <algorithm>

SCREEN(PlacePanel, .taps = Screen::Guided)

void PlacePanel::LabelButton(std::string_view button, int place, int action) const {
	SetWord(std::string(button) + "/Text", Places::HeroIsAt(place) ? action : Words::GoThere);
}

// Click handlers call this before they act and return when it is true, because the panel has been
// told to close and the hero is not there.
bool PlacePanel::SetsOutFor(int place) {
	if (Places::HeroIsAt(place)) return false;
	Hero::SetMoveDestination(place);
	Close();
	return true;
}

void PlacePanel::ClosesOn(std::initializer_list<std::string_view> buttons) {
	for (std::string_view button : buttons) OnClick(button, [this] { Close(); });
}

void PlacePanel::Close() { LoadPanel::ClosePanel(node); }

void PlacePanel::SetWord(std::string_view path, int word) const { SetText(path, Word(word)); }
void PlacePanel::SetDesc(std::string_view path, std::string_view stored) const {
	SetText(path, DescFormat::GetDesc(stored));
}
void PlacePanel::SetPicture(std::string_view path, const Sprite *picture) const { Find<Image>(path)->sprite = picture; }
void PlacePanel::ShowCosts(std::string_view list, const Costs &costs) const { Find<CostList>(list)->Show(costs); }

// Counts up until a number has no child, so the pages must be numbered from 1 without a gap: of
// "1", "2" and "4" the last would not be touched. Page 0 hides them all.
void PlacePanel::ShowPage(int page) const {
	for (int number = 1; NodeRef each = node->Child(AsText(number)); number++) each->Show(number == page);
}

// The name is taken by value because the coroutine still needs it after the caller's string may be
// gone. `seconds` must be above 0: with 2 seconds and steps of 0.5, each frame adds 0.25 and the
// bar is full after four. A held bar goes on waiting frame by frame without growing.
Task PlacePanel::FillBar(std::string bar, float seconds, bool (*isPaused)()) {
	float &filled = Find<Image>(bar + "/Image")->fill.amount;
	At(bar)->Show(true);
	for (filled = 0; filled < 1;) {
		co_await NextFrame();
		if (!isPaused || !isPaused()) filled = std::min(filled + Clock::Step() / seconds, 1.f);
	}
	At(bar)->Show(false);
}

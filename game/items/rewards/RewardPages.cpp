/*
 * Steps through pages that a derived screen draws in ShowPage; ShowPages starts at the first, and
 * Show brings the buttons in line.
 */
#include "game/items/rewards/RewardPages.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/ui/LoadPanel.h"

#include <algorithm>

void RewardPages::Created() {
	SetText("Next/Text", Word(Words::NextPage));
	SetText("Button/Text", Word(Words::Confirm));
	OnClick("Button", [this] { OnClose(); });
	OnClick("Left", [this] { Turn(-1); });
	for (const char *button : {"Right", "Next"}) OnClick(button, [this] { Turn(1); });
}

void RewardPages::ShowPages(size_t pages) {
	page = 0;
	count = int(pages);
	hasSeenAll = false;
	if (count > 0) return Show();
	LoadPanel::ClosePanel(node);
}

void RewardPages::Turn(int pages) {
	// With 3 pages, a step on from page 2 gives 3, is clamped to 2 and redraws nothing.
	int next = std::clamp(page + pages, 0, count - 1);
	if (std::exchange(page, next) != next) Show();
}

void RewardPages::Show() {
	ShowPage(size_t(page));
	// Stays set when the player turns back; a single page sets it at once.
	hasSeenAll |= page + 1 == count;
	SetText("Page", Format("{0} / {1}", page + 1, count));
	At("Button")->Show(hasSeenAll);
	At("Next")->Show(!hasSeenAll);
	At("Page")->Show(count > 1);
	At("Left")->Show(page > 0);
	At("Right")->Show(page + 1 < count);
}

void RewardPages::OnClose() { LoadPanel::ClosePanel(node); }

/*
 * Leafs through the home's grades as cards, beside the part that strengthens it. Redraw refreshes
 * that part and then the card, and jumps to a newly reached grade; the arrows call ShowCard alone.
 * CardIndex is the card the player looks at and shownGrade the home's grade at the last redraw, so
 * the two may differ.
 */
#include "game/home/strengthen/rooms/HomeNurturesPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/home/strengthen/BuildLvUpPanel.h"
#include "game/home/strengthen/StrengthenMoudle.h"
#include "tables/home_strengthen_def.h"

#include <algorithm>
#include <utility>

COMPONENT_NAME(HomeNurturesPanel)

namespace {

enum { State = 784, ImproveTheHome = 786, FirstHomeHint };

} // namespace

StrengthenRoom::Manner HomeNurturesPanel::Ways() const { return {ImproveTheHome, FirstHomeHint, nullptr}; }
std::optional<Strengthening> HomeNurturesPanel::Subject() const { return Strengthening::Of(StrengthenKind::Home); }

void HomeNurturesPanel::Created() {
	StrengthenRoom::Created();
	OnClick("Left/LeftBtn", [this] { ShowCard(CardIndex - 1); });
	OnClick("Left/RightBtn", [this] { ShowCard(CardIndex + 1); });
	Redraw();
}

void HomeNurturesPanel::Redraw() {
	InitRight();
	auto home = Subject();
	// shownGrade starts at 0, so a home of grade 3 opens on card 3 and one of grade 0 on card 1.
	// While the grade stays the same, a redraw leaves the card that the player turned to.
	if (int grade = home ? std::min(home->Grade(), home->GradeCap()) : 0; grade != std::exchange(shownGrade, grade))
		CardIndex = grade; // what has just been reached
	ShowCard(CardIndex);
}

void HomeNurturesPanel::ShowCard(int index) {
	CardIndex = std::clamp(index, 1, Cards);
	At("Left/LeftBtn")->Show(CardIndex > 1);
	At("Left/RightBtn")->Show(CardIndex < Cards);
	auto *card = CSV::home_strengthen_def::Get(CardIndex);
	if (!card) return;
	bool isReached = StrengthenMoudle::GetBuildProtection() >= card->unlock_condition();
	std::string desc =
	    Word(State) + (isReached ? "(" + Word(Words::IsUnlocked) + ")" : InRed("(" + Word(Words::Locked) + ")"));
	for (std::string_view line : card->desc()) desc += "\n" + DescFormat::GetDesc(line);
	Find<Image>("Left/Image")->sprite = LoadSprite::GetHomeNurturesPanel(Format("Home_{0}", CardIndex));
	SetText("Left/Name", DescFormat::GetDesc(card->name()));
	// No-break spaces keep the text from wrapping at its spaces.
	SetText("Left/Desc", Replace(desc, " ", "\u00A0"));
	SetText("Left/Hint", DescFormat::GetDesc(card->unlock_condition_desc()));
}

void HomeNurturesPanel::OnClickRetBtn() {
	LoadPanel::ClosePanel(node);
	Open<BuildLvUpPanel>();
}

/*
 * Lays out one entry for each row of the level table and scrolls to the player's level. Init fills
 * the entries and sets the position; each later scroll chooses the marked level shown beside the
 * strip. Positions run from 0 to 1 and are multiplied by the top level to count in levels.
 */
#include "game/tasks/pass/views/LevelStrip.h"

#include "engine/base/Texts.h"
#include "engine/ui/Scroll.h"
#include "game/app/Words.h"
#include "game/tasks/books/TaskBooks.h"
#include "game/tasks/pass/views/PrizeSlot.h"
#include "game/ui/widgets/PanelUtil.h"
#include "tables/gamepass_lv_def.h"

#include <cmath>

COMPONENT_NAME(LevelStrip)

namespace {

enum { Level = 7001, BackToYourLevel = 2179 };

int PlayerLevel() { return GamePass::Book().Lv; }

/// The last few levels are all shown by the strip's end.
bool IsNearTheTop(int topLevel) { return PlayerLevel() > topLevel - 4; }

/// The position of the strip that shows the player's level.
float HomeOf(int topLevel) { return IsNearTheTop(topLevel) ? 1 : float(PlayerLevel() - 1) / float(topLevel); }

void ShowPrize(const NodeRef &slot, int level, GamePass::Tier tier, size_t index) {
	PrizeSlot::Show(slot, GamePass::PrizesOf(level, tier), index);
	slot->At("Lock")->Show(!GamePass::Owns(tier));
	slot->At("Get")->Show(GamePass::IsClaimed(level, tier));
}

} // namespace

void LevelStrip::Created() {
	strip = Find<Scroll>("Scroll View");
	strip->moved.Add([this](Vec2) { ScrollChange(); });
	OnClick("GoBack", &LevelStrip::OnClickGoBack);
}

void LevelStrip::Init(GamePass::Place shownAt) {
	place = shownAt;
	topLevel = GamePass::TopLevel();
	SetText("GoBack/Text", Word(BackToYourLevel));
	for (const CSV::gamepass_lv_def &level : CSV::gamepass_lv_def::ms_table) {
		NodeRef entry = strip->Content()->Child(AsText(level.id()));
		// Entries are named by level, so a later Init finds and refills them instead of adding
		// more.
		if (!entry) entry = PanelUtil::CloneObj(At("Item"), strip->Content());
		entry->name = AsText(level.id());
		ShowLevel(entry, level.id());
	}
	OnClickGoBack();
	// Repeated in the next frame, since new entries have no final layout yet when the position is
	// first set.
	Run(GoBackOnceLaidOut());
}

Task LevelStrip::GoBackOnceLaidOut() {
	co_await NextFrame();
	OnClickGoBack();
}

/// Where there is no third tier, its place takes a second item of the second. Level 0 leaves the entry empty.
void LevelStrip::ShowLevel(const NodeRef &entry, int level) const {
	entry->Find<Text>("Lv")->text = level > 0 ? Format(Word(Level), level) : "";
	entry->At("NowLv")->Show(level == PlayerLevel());
	ShowPrize(entry->At("Icon_1"), level, GamePass::Free, 0);
	ShowPrize(entry->At("Icon_2"), level, GamePass::Second, 0);
	// On the tab this is the second prize of the second tier, at index 1; elsewhere it is the
	// first prize of the third.
	ShowPrize(entry->At("Icon_3"), level, GamePass::LastTier(place), place == GamePass::OnTab ? 1 : 0);
}

void LevelStrip::ScrollChange() {
	// At position 0.2 of 50 levels, 10 have passed. The marked level lies above both these and the
	// player's own, so it is never one already reached.
	int passed = int(strip->Position().x * float(topLevel));
	int marked = GamePass::NextMarkedLevel(std::max(passed, PlayerLevel()));
	ShowLevel(At("MarkLv"), marked);
	At("MarkCard")->Show(marked > 0);
}

void LevelStrip::OnClickGoBack() {
	// Level 11 of 50 is at 10 / 50 = 0.2. From level 47 on the strip goes to its end, at 1.
	strip->SetPosition({HomeOf(topLevel), 1});
	// Called directly because the player's level may have changed although the position has not.
	ScrollChange();
	SetGoBackShow();
}

void LevelStrip::SetGoBackShow() {
	float levelsAway = std::abs(strip->Position().x - HomeOf(topLevel)) * float(topLevel);
	// Normally the button appears beyond one level's distance. Near the top, home is the end and
	// not the player's level, so more is allowed: 3 levels at level 48 of 50.
	At("GoBack")->Show(levelsAway > float(IsNearTheTop(topLevel) ? topLevel - PlayerLevel() + 1 : 1));
}

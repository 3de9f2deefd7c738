/*
 * Leads through a greeting and then a fight with one button. A flag in the progress tells which
 * step is due, so the greeting is not repeated when the panel is opened again.
 */
#include "game/world/places/bosses/Chapter2OldManPanel.h"

#include "game/app/Words.h"
#include "game/world/WorldRecords.h"
#include "game/world/places/Places.h"
#include "game/world/places/bosses/Bosses.h"
#include "tables/monster_riddle_def.h"

COMPONENT_NAME(Chapter2OldManPanel)

namespace {
constexpr int HisPlace = Places::OfBoss(Bosses::OldMan);
enum : int { Greeting = 969 };
} // namespace

void Chapter2OldManPanel::Created() {
	OnClick("True", [this] { OnClickTrueBtn(); });
	ClosesOn({"Ret"});
	Init();
}

void Chapter2OldManPanel::Init() {
	auto *row = CSV::monster_riddle_def::Get(Bosses::OldMan);
	if (!row) return;
	SetDesc("Title", row->monster_name());
	if (WorldRecords::Progress().IsHaveTalkWithOldMan) {
		SetDesc("Desc", row->monster_desc());
		LabelButton("True", HisPlace, Words::Fight);
	} else {
		SetWord("Desc", Greeting);
		SetWord("True/Text", Words::Confirm);
	}
}

void Chapter2OldManPanel::OnClickTrueBtn() {
	// The exchange returns the old flag and sets it at once. The first press therefore only
	// redraws the panel with the fight label, and a later press gets past this line.
	if (!std::exchange(WorldRecords::Progress().IsHaveTalkWithOldMan, true)) return Init();
	if (SetsOutFor(HisPlace)) return;
	Bosses::Fight(Bosses::Create(Bosses::OldMan));
	Close();
}

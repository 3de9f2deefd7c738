/*
 * Holds three small dialogs around an invasion: two that ask whether to go to its map, and one
 * that shows the time until the next. The first two share Jump, which builds their click handlers.
 * HomeInvasionHintPanel switches between view 1, the countdown, and view 2, the warning, and Frame
 * uses the visible view as its state.
 */
#include "game/home/invasion/levels/HomeInvasionHints.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/home/invasion/HomeInvasionModule.h"
#include "game/home/invasion/InvasionLvHintPanel.h"
#include "game/home/invasion/map/InvasionTexts.h"
#include "game/home/invasion/rules/InvasionRecords.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"
#include "game/ui/dialogs/DisplayImagePanel.h"
#include "game/world/MapIds.h"
#include "game/world/MapJumpModule.h"
#include "tables/animal_attack_def.h"

COMPONENT_NAME(IntoHomeInvasionHintPanel)
COMPONENT_NAME(JumpHomeInvasionHintPanel)
COMPONENT_NAME(HomeInvasionHintPanel)
SCREEN(HomeInvasionHintPanel, .world = Screen::SlowAsMenu, .places = Screen::UnderGuide())

using namespace InvasionRecords;

namespace {
enum { TimeLeftIs = 235, ToGo = 382, OnTheirWay = 1370, TakeCommand, Overdue = 1703, Coming };
} // namespace

static auto Jump(NodeRef panel, int map) {
	// Copies the node reference and the map, because the handler runs long after Jump has
	// returned.
	return [=] {
		MapJumpModule::MapJump(map, true);
		LoadPanel::ClosePanel(panel);
	};
}

void IntoHomeInvasionHintPanel::Created() {
	InvasionDialog::Created();
	SetText("Desc", Word(OnTheirWay) + "\n" + Word(TakeCommand));
	// The tick means "do not ask again", so it is the opposite of the stored flag.
	At("Choose/Mark")->Show(!Invasion().IsShowIntoInvasionHint);
	OnClick("True", Jump(node, MapIds::InvadedHome));
	OnClick("False", &IntoHomeInvasionHintPanel::OnClose);
	OnClick("Choose", [this] {
		// A reference into the invasion record, so flipping it changes the setting at once,
		// whichever answer follows.
		bool &isWanted = Invasion().IsShowIntoInvasionHint;
		isWanted = !isWanted;
		At("Choose/Mark")->Show(!isWanted);
	});
}

void JumpHomeInvasionHintPanel::Created() {
	OnClick("True", Jump(node, MapIds::InvadedHome));
	for (const char *button : {"False", "Ret"}) OnClick(button, Jump(node, MapIds::Home));
}

void HomeInvasionHintPanel::Created() {
	InvasionDialog::Created();
	OnClick("Button", &HomeInvasionHintPanel::OnClose);
	OnClick("Help", [] { Open<InvasionHelpPanel>(); });
	OnClick("Formation", [] {
		if (auto picture = Open<DisplayImagePanel>()) picture->Init(LoadSprite::GetFormation(1));
	});
}

void HomeInvasionHintPanel::InitState_1() {
	At("1")->Show(true);
	At("2")->Show(false);
	// The time is cut to whole seconds first, so -0.5 still counts as coming and -1 is overdue.
	SetText("1/Desc", Word(Truncate(HomeInvasionModule::GetNextInvationTime()) >= 0 ? Coming : Overdue));
	SetText("1/Time", InvasionTexts::TimeLeft());
	if (auto *rules = CSV::animal_attack_def::Get(1)) SetText("1/Hint", DescFormat::GetDesc(rules->point_desc()));
}

void HomeInvasionHintPanel::InitState_2() {
	At("1")->Show(false);
	At("2")->Show(true);
	SetText("2/2", Word(TimeLeftIs) + TimeFormat::GetTimeFormat_2(0, "日时分", "") + Word(ToGo));
	SetText("2/4", Word(Words::Count) + Word(Words::Colon) + AsText(Invasion().MonsterNum));
}

void HomeInvasionHintPanel::Frame() {
	// The warning gives way to the countdown once WarnTime reaches 1. The countdown is redrawn
	// each frame while no invasion runs, and otherwise keeps its last text.
	if (At("2")->Shown() ? Invasion().WarnTime >= 1 : !IsRunning()) InitState_1();
}

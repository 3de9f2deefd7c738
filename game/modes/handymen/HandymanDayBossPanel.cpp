/*
 * Shows the boss of the day with its picture and a line of text, and leads into the fight. Init
 * either plays an announcement first or goes straight to the information; both ways end in
 * InitBossInfo. The boss is not kept in the panel but looked up anew at each step, so each step
 * has to cope with there being none.
 */
#include "game/modes/handymen/HandymanDayBossPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/TimeFormat.h"
#include "game/fight/encounters/FightAnimationPanel.h"
#include "game/fight/encounters/FightType.h"
#include "game/modes/handymen/HandyManModule.h"
#include "game/modes/handymen/roster/Roster.h"
#include "game/modes/lost_land/LostLandBossPanel.h"
#include "game/ui/Screen.h"
#include "tables/monster_def.h"
#include "tables/partner_monster_def.h"

COMPONENT_NAME(HandymanDayBossPanel)
SCREEN(HandymanDayBossPanel, .taps = Screen::Guided)

void HandymanDayBossPanel::Created() {
	OnClick("Info/True", [] { OnClickTruebtn(); });
	OnClick("Info/False", [this] { OnClickFalseBtn(); });
	At("Info/False")->Show(false);
	At("Info")->Show(false);
	At("Hint")->Show(false);
}

void HandymanDayBossPanel::Init(int IntoType) {
	// Without a boss the panel closes before any announcement starts.
	if (!HandyManModule::GetBoss(HandymanTrials::OfTheDay)) return LoadPanel::ClosePanel(node);
	IntoType == Comes ? void(Run(Announce())) : InitBossInfo();
}

/// Steps are heard, and the screen flashes.
Task HandymanDayBossPanel::Announce() {
	constexpr double Longest = 2;
	At("Info")->Show(false);
	At("Hint")->Show(true);
	Open<FightAnimationPanel>();
	double start = Clock::Game();
	// The wait ends once the animation panel is gone or 2 seconds of game time have passed,
	// whichever comes first. If that panel never opened, it ends at once.
	co_await Until([start] { return !FightAnimationPanel::Me || Clock::Game() - start >= Longest; });
	InitBossInfo();
}

void HandymanDayBossPanel::InitBossInfo() {
	enum : int { IsHere = 1551, IsBack };
	auto *boss = HandyManModule::GetBoss(HandymanTrials::OfTheDay);
	auto *monster = boss ? CSV::monster_def::Find(boss->monster_id()) : nullptr;
	// A boss whose monster has no row in the table closes the panel just as a missing boss does.
	if (!monster) return LoadPanel::ClosePanel(node);
	At("Hint")->Show(false);
	At("Info")->Show(true);
	Find<Image>("Info/Picture")->sprite = LoadSprite::GetUnitPicture(monster->res_id());
	SetText("Info/Desc", Handymen().DayBossStage == 1
	                         ? Format(Word(IsHere), DescFormat::GetDesc(monster->monster_name()))
	                         : Word(IsBack));
}

void HandymanDayBossPanel::OnClickTruebtn() {
	auto *boss = HandyManModule::GetBoss(HandymanTrials::OfTheDay);
	auto panel = boss ? Open<LostLandBossPanel>() : nullptr;
	// This panel stays open if the fight could not be prepared, so the button can be tapped again.
	if (!panel) return;
	panel->Init(boss->monster_id(), HandyManModule::GetRewards(HandyManModule::OfTheDay), FightType::帮工每日Boss);
	// Who would rather not fight yet is free to go: it waits in front of the hut.
	LoadPanel::ClosePanel("HandymanDayBossPanel");
}

void HandymanDayBossPanel::OnClickFalseBtn() {
	Handymen().DayBossDay = TimeFormat::GetNowDay();
	LoadPanel::ClosePanel(node);
}

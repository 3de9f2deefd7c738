/*
 * Sums up the last exploration once, when the panel is created: the figures of the journey and the
 * list of finds, both read from Land(). Nothing is refreshed afterwards, so the record must be
 * complete before the panel opens.
 */
#include "game/modes/lost_land/run/LostLandConclusionPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/rewards/RewardList.h"
#include "game/modes/lost_land/LostLandModule.h"
#include "game/modes/lost_land/run/Land.h"
#include "game/ui/Screen.h"

COMPONENT_NAME(LostLandConclusionPanel)
SCREEN(LostLandConclusionPanel, .taps = Screen::Guided)

void LostLandConclusionPanel::Created() {
	for (const char *button : {"Ret", "True"}) OnClick(button, [this] { LoadPanel::ClosePanel(node); });
	ShowStatistics();
	Find<RewardList>("Finds")->Show(Land().DropList);
	At("Null")->Show(Land().DropList.empty());
}

void LostLandConclusionPanel::ShowStatistics() {
	// The words follow one another from the first number on, so the order of the names matters:
	// Bosses is 1147.
	enum : int { Places = 1143, Time, Used, Experience, Bosses };
	const LostLandInfo &land = Land();
	// Cut to a whole percentage: 2 wins in 3 fights give 66. Without a fight it is 0, which avoids
	// dividing by zero.
	int won = land.ChallengeBossTimes > 0
	              ? Truncate(float(land.ChallengeBossWinTimes) / float(land.ChallengeBossTimes) * 100)
	              : 0;
	SetText("Top/1", Word(Places) + AsText(land.ExploreBoxNum));
	SetText("Top/2", Word(Time) + TimeFormat::GetTimeFormat_2(LostLandModule::ExploredTime(), "时分秒", ":"));
	SetText("Top/3", Word(Used) + AsText(Truncate(land.ExpendsResourceValue)));
	SetText("Top/4", Word(Experience) + AsText(land.ExploreExperience));
	SetText("Top/5", Format(Word(Bosses), land.ChallengeBossTimes) + AsText(won) + "%");
}

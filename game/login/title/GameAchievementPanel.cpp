/*
 * Draws the player's progress from a table of goals and four counters in the save. Created clones
 * one entry for each type with the goal that NextGoalOf picks, and fills them again when the panel
 * is uncovered; a tap on an entry lists all goals of its type. Both lists are filled by
 * InitAchievementItem, which names an entry after its goal, while the main list finds its entries
 * by type.
 */
#include "game/login/title/GameAchievementPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "engine/ui/Scroll.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/save/FileSaveData.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Uncovered.h"
#include "tables/achievement_start_game_def.h"

COMPONENT_NAME(GameAchievementPanel)

using Goal = CSV::achievement_start_game_def;

namespace {

enum { Reward = 580 };
constexpr int Types = 4;

int CounterOf(int type) {
	const GameAchievement &reached = FileSaveData::Me->GAchievement;
	// The order is that of the type numbers, which start at 1. An unknown type counts as 0.
	const int counters[Types] = {reached.SurvivalDays, reached.OpenChapterNum, reached.KillAnimal, reached.Cumulative};
	return type >= 1 && type <= Types ? counters[type - 1] : 0;
}

/// The row of the first goal that is not reached yet, or of the last.
int NextGoalOf(int type) {
	int last = 0;
	for (const Goal &goal : Goal::ms_table) {
		if (goal.type() != type) continue;
		last = goal.id();
		// Relies on the rows of a type standing in rising order. With goals of 10, 50 and 100, a
		// counter of 50 stops at the third row; with 200 there is no break and the last row stays.
		// A type without rows gives 0.
		if (CounterOf(type) < goal.para_1()) break;
	}
	return last;
}

} // namespace

void GameAchievementPanel::Created() {
	for (int type = 1; type <= Types; type++) {
		NodeRef entry = At("AchievementItem")->Clone(At("AchievementList/Viewport/Content"));
		InitAchievementItem(entry, NextGoalOf(type));
		// Must follow the filling, which has just set the goal's id as the name. The refresh below
		// finds the entries as "1" to "4".
		entry->name = AsText(type);
		// Added here and not in the refresh, which would give the entry one more handler each
		// time.
		entry->Add<Button>()->click.Add([this, type] { InitAchievementTypeListTrans(type); });
	}
	Uncovered::screens->Add(*this, [this] { // one of them counts the days on the island
		for (int type = 1; type <= Types; type++) {
			NodeRef entry = At(Format("AchievementList/Viewport/Content/{0}", type));
			InitAchievementItem(entry, NextGoalOf(type));
			entry->name = AsText(type);
		}
	});
	for (const char *button : {"Button", "Ret"}) OnClick(button, [this] { LoadPanel::ClosePanel(node); });
	for (const char *button : {"AchievementTypeList/True", "AchievementTypeList/Ret"})
		OnClick(button, [this] { At("AchievementTypeList")->Show(false); });
}

void GameAchievementPanel::InitAchievementTypeListTrans(int ClickType) {
	At("AchievementTypeList")->Show(true);
	NodeRef content = At("AchievementTypeList/List/Viewport/Content");
	Util::RemoveChildren(content);
	for (const Goal &goal : Goal::ms_table)
		if (goal.type() == ClickType) InitAchievementItem(At("AchievementItem")->Clone(content), goal.id());
	Find<Scroll>("AchievementTypeList/List")->SetPosition({0, 1});
}

void GameAchievementPanel::InitAchievementItem(NodeRef entry, int AchievementID) {
	const Goal *goal = Goal::Get(AchievementID);
	if (!goal) return;
	int count = CounterOf(goal->type());
	entry->name = AsText(AchievementID);
	entry->Show(true);
	entry->Find<Image>("Icon")->sprite = LoadSprite::GetCommen(Format("AchievementType_{0}", goal->type()));
	entry->Find<Text>("Name")->text = DescFormat::GetDesc(goal->name()) + Word(Words::Colon);
	entry->Find<Text>("Progress")->text = Format("{0}/{1}", count, goal->para_1());
	entry->Find<Text>("Desc")->text = DescFormat::GetDesc(goal->desc());
	entry->Find<Text>("Reward")->text = Word(Reward) + DescFormat::GetDesc(goal->award_desc());
	// The lower bound of 1 keeps a goal of 0 from dividing by zero, and the upper one stops the
	// bar at full: 3 of 10 gives 0.3, 25 of 10 gives 1.
	entry->Find<Image>("Slider/Image")->fill.amount = std::min(float(count) / float(std::max(goal->para_1(), 1)), 1.0f);
	entry->At("FinishTags")->Show(count >= goal->para_1());
}

/*
 * Fills a dialog with the four stage scores of the player's save and their sum. Everything is
 * written once, in the first frame, so a score that changes while the dialog is open does not
 * show. A second button opens the LeaderboardPanel for the score of the achievements.
 */
#include "game/modes/ranks/MyIntegralPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/modes/ranks/LeaderboardPanel.h"
#include "game/save/FileSaveData.h"
#include "tables/achievement_role_def.h"

COMPONENT_NAME(MyIntegralPanel)

namespace {
enum : int {
	ScoresTitle = 642,
	AboutStages = 643,
	AboutAccounts = 644,
	AboutMarks = 645,
	Leaderboard = 646,
	Total = 655
};
}

void MyIntegralPanel::Created() {
	constexpr int ScoreBoard = 4;
	OnClick("True", [this] { LoadPanel::ClosePanel(node); });
	OnClick("LookLeaderboad", [] {
		// Init() has to follow at once, since the new panel starts out with list 1.
		if (auto board = Open<LeaderboardPanel>()) board->Init(ScoreBoard);
	});
}

void MyIntegralPanel::FirstFrame() {
	const auto &achieved = FileSaveData::Me->GAchievement;
	const int Scores[] = {achieved.TaskTips1Integral, achieved.TaskTips2Integral, achieved.TaskTips3Integral,
	                      achieved.TaskTips4Integral};
	const std::pair<const char *, int> Captions[] = {{"Title", ScoresTitle},
	                                                 {"Tips/1", AboutStages},
	                                                 {"Tips/2", AboutAccounts},
	                                                 {"Hint", AboutMarks},
	                                                 {"LookLeaderboad/Text", Leaderboard},
	                                                 {"True/Text", Words::Confirm}};
	for (auto [path, word] : Captions) SetText(path, Word(word));
	int stage = 0;
	// Wider than the scores, so that four large ones cannot overflow it.
	int64_t sum = 0;
	for (int score : Scores) {
		// Blocks and table rows both count from 1: the first score goes to Chapter1 and row 1, the
		// fourth to Chapter4 and row 4.
		std::string block = Format("Chapter{0}", ++stage);
		auto *row = CSV::achievement_role_def::Get(stage);
		SetText(block + "/Name", row ? DescFormat::GetDesc(row->stage_name()) : "");
		SetText(block + "/Num", score == 0 ? "???" : AsText(score));
		sum += score;
	}
	SetText("AllNum", Word(Total) + AsText(sum));
}

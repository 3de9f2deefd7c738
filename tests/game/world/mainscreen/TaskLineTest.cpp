/*
 * Checks the line on the main screen that names the current story task: when it is shown, how its
 * text is shortened, and how progress is counted and coloured. A small task table replaces the
 * game's own, and the test writes id, state and progress into the task record, lets time pass and
 * reads the line. It starts away from home, where the line stays hidden, and then opens the home
 * panel for the rest.
 */
#include "game/world/mainscreen/TaskLine.h"

#include "game/home/HomeFunctionPanel.h"
#include "game/home/invasion/HomeInvasionInfo.h"
#include "game/tasks/MainTaskInfo.h"
#include "tables/maintask_def.h"
#include "tests/game/config/ChangedRows.h"
#include "tests/game/ui/Looks.h"
#include "tests/game/world/mainscreen/MainScreen.h"

#include <gmock/gmock.h>

using TaskLineTest = MainScreen;

TEST_F(TaskLineTest, ShowsTheStorysTaskAtHome) {
	// Row 1 has eleven wide characters before its full stop and fits; row 2 has twelve and is cut
	// to eleven with dots. Row 3 fits whole because Latin letters take less room, and row 4 is cut
	// at a word, losing its semicolon too.
	OnlyRows tasks(CSV::maintask_def::ms_table, R"([
		{"id": 1, "task_type": 66, "type_para4": 5, "task_desc": "一二三四五六七八九十一。<br>二"},
		{"id": 2, "task_type": 68, "type_para4": 5, "task_desc": "一二三四五六七八九十一二"},
		{"id": 3, "task_type": 66, "task_desc": "Latin letters are slim."},
		{"id": 4, "task_type": 66, "task_desc": "An axe only worries tall trees; nobody else"}])");
	MainTaskInfo &task = *PlayerData::Me->mainTaskInfo;
	NodeRef line = Widget("RightDown/TaskData");
	struct {
		int id, state;
		const char *text; ///< empty for none
	} cases[] = {
	    {1, 0, "一二三四五六七八九十一"},
	    {1, 1, "一二三四五六七八九十一(2/5)"},
	    {1, 2, "<color=#ab0e0e>一二三四五六七八九十一(5/5)</color>"},
	    {2, 1, "一二三四五六七八九十一...(0/1)"},
	    {3, 3, "<color=#ab0e0e>Latin letters are slim(1/1)</color>"},
	    {3, 4, ""},
	    {4, 0, "An axe only worries tall trees..."},
	    {9, 1, ""},
	};
	game.Pass(0.1);
	EXPECT_FALSE(line->Shown()) << "not at home";
	PlayerData::Me->homeInvasion->IsLookPlot = true;
	Open<HomeFunctionPanel>();
	for (auto &c : cases) {
		task.TaskID = c.id;
		task.TaskState = c.state;
		// Progress stays at 2 throughout. Row 1 shows it as 2/5, but a done task shows 5/5. Type
		// 68 shows 0/1 despite its 5, and row 3, which gives no amount, counts to 1. State 4 and
		// the unknown id 9 hide the line.
		task.FinishNum = 2;
		game.Pass(0.1);
		EXPECT_EQ(line->Shown(), *c.text != 0) << c.id << " " << c.state;
		if (*c.text) EXPECT_EQ(line->Find<Text>("Text")->text, c.text);
	}
	// The last case has hidden the line, so a done task is put back for the picture and the layout
	// check.
	task.TaskID = 1;
	task.TaskState = 2;
	game.Pass(0.1);
	TakePicture("main-home");
	EXPECT_THAT(Blemishes(LoadPanel::GetPanelTrans("MainPanel")), testing::IsEmpty());
}

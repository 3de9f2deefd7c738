/*
 * Fills a dialog with two pages, the main task and the side tasks. Both share the nodes TaskInfo
 * and SideTaskList, and showing one hides the other. NowTagID holds the page, while the visibility
 * of TaskInfo tells whether the second page is at its list or at one task. Every change of page
 * ends in SetTags, so that the tabs follow NowTagID.
 */
#include "game/tasks/story/TaskPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/save/PlayerData.h"
#include "game/tasks/MainTaskInfo.h"
#include "game/tasks/TaskbarModule.h"
#include "game/tasks/story/MainTaskPanel.h"
#include "game/tasks/story/SideTaskList.h"
#include "game/ui/Screen.h"
#include "game/ui/dialogs/ShowHintInfoPanel.h"
#include "game/world/escape/EscapeClues.h"

COMPONENT_NAME(TaskPanel)
SCREEN(TaskPanel, .taps = Screen::Guided)

static constexpr int MainTag = 1, SideTag = 2;

static MainTaskInfo &MainTask() { return *PlayerData::Me->mainTaskInfo; }

void TaskPanel::Created() {
	details = Find<TaskDetails>("TaskInfo");
	OnClick("Ret", &TaskPanel::OnClickRet);
	OnClick("TaskInfo/True", &TaskPanel::OnClickTaskBtn);
	OnClick("Tag/1", &TaskPanel::OnClickTag);
	OnClick("Tag/2", &TaskPanel::OnClickTag);
	SetText("Tag/1/Text", Word(1833));
	SetText("Tag/2/Text", Word(1834));
	TaskbarModule::UpdateTaskbarState_Type70(0, 0);
	TaskbarModule::UpdateTaskbarState_Type71(0, 0, 0);
	TaskbarModule::UpdateTask();
	Init();
}

// If a caller has already switched to the side tasks by now, the note about the story is left out.
void TaskPanel::FirstFrame() {
	constexpr int StoryRests = 3028, StoryIsTold = 14740; // texts
	MainTaskPanel::NoteSeen(MainTask());
	if (NowTagID != MainTag || MainTask().TaskState != MainTaskInfo::NoneLeft) return;
	if (auto panel = Open<ShowHintInfoPanel>())
		panel->Init(Word(Words::Note), Word(EscapeClues::IsComplete() ? StoryIsTold : StoryRests));
}

void TaskPanel::Init(int TagID) {
	NowTagID = TagID;
	if (NowTagID == MainTag)
		InitTaskInfo(MainTask());
	else
		InitSideTaskListTrans();
	SetTags();
}

void TaskPanel::InitSideTask(MainTaskInfo &task) {
	NowTagID = SideTag;
	InitTaskInfo(task);
	SetTags();
}

// NowTagID stays as it is: a task picked from the list remains on page 2, and OnClickRet relies on
// that.
void TaskPanel::InitTaskInfo(MainTaskInfo &task) {
	At("SideTaskList")->Show(false);
	At("TaskInfo")->Show(true);
	SetText("Title", TaskDetails::Title(task));
	details->Show(task, OpenPanelType::点击主界面图标);
}

void TaskPanel::InitSideTaskListTrans() {
	At("TaskInfo")->Show(false);
	At("SideTaskList")->Show(true);
	SetText("Title", Word(1830));
	// The list keeps this callback, so it holds a Ref and asks it before use.
	Find<SideTaskList>("SideTaskList")->Show([self = Ref(this)](MainTaskInfo &task) {
		if (self) self->InitTaskInfo(task);
	});
}

void TaskPanel::SetTags() {
	for (int tag : {MainTag, SideTag})
		Find<Image>("Tag/" + AsText(tag))->sprite = LoadSprite::GetCommen(tag == NowTagID ? "TagBG_2" : "TagBG_1");
	// Sets the marks at once instead of a frame later.
	Frame();
}

void TaskPanel::Frame() {
	At("Tag/1/Image")->Show(TaskbarModule::IsNews(MainTask()));
	At("Tag/2/Image")->Show(TaskbarModule::HasSideNews());
}

// The tabs' nodes are named by page: pressing "Tag/2" gives "2" and so Init(2).
void TaskPanel::OnClickTag(NodeRef pressed) { Init(ToInt(pressed->name)); }

void TaskPanel::OnClickTaskBtn() {
	LoadPanel::ClosePanel(node); // what follows may show the next task
	details->Act();
}

void TaskPanel::OnClickRet() {
	// Also leads to the list when InitSideTask opened the task directly.
	if (NowTagID == SideTag && At("TaskInfo")->Shown())
		InitSideTaskListTrans();
	else
		LoadPanel::ClosePanel(node);
}

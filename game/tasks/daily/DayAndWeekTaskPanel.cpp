#include "game/tasks/daily/DayAndWeekTaskPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/DescFormat.h"
#include "game/app/LoadSprite.h"
#include "game/app/TimeFormat.h"
#include "game/app/Util.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/tasks/ActivitiesModule.h"
#include "game/tasks/EventHappenTimes.h"
#include "game/tasks/TaskbarModule.h"
#include "game/tasks/books/TaskBooks.h"
#include "game/tasks/daily/TaskBookPage.h"

COMPONENT_NAME(DayAndWeekTaskPanel)

static constexpr int Tags = 5;

static std::string TagPath(int tagID) { return Format("Content/Tag/{0}", tagID); }
static std::string TagMark(int tagID) { return Format("ClickTag_{0}", tagID); }
static std::vector<std::string> &Marks() { return PlayerData::Me->eventHappenTimes->DayTaskInitList; }

bool DayAndWeekTaskPanel::IsNoted(const std::string &mark) { return Util::ArrayContain(Marks(), mark); }
void DayAndWeekTaskPanel::Note(const std::string &mark) {
	if (!IsNoted(mark)) Marks().push_back(mark);
}

void DayAndWeekTaskPanel::Created() {
	static constexpr int Names[Tags] = {2168, 2169, 2170, 222, 2711};
	PlayerData::Me->eventHappenTimes->DayTaskIntoDay = TimeFormat::GetNowDay();
	OnClick("Content/Ret", &DayAndWeekTaskPanel::OnClose);
	for (int i = 0; i < Tags; i++) {
		SetText(TagPath(i + 1) + "/Text", DescFormat::GetWorldStockDesc(Names[i]));
		OnClick(TagPath(i + 1), &DayAndWeekTaskPanel::OnClickTagItem);
	}
}

void DayAndWeekTaskPanel::FirstFrame() {
	TaskbarModule::UpdateTaskbarState_Type70(0, 0);
	TaskbarModule::UpdateTaskbarState_Type71(0, 0, 0);
	TaskbarModule::UpdateTask();
	if (ActivitiesModule::GetHappenHolidy() != 0) ShowFestival();
	InitTag(PageOf(ClickTipsID) ? ClickTipsID : Daily);
}

/// During a festival the screen has another look.
void DayAndWeekTaskPanel::ShowFestival() {
	static constexpr std::pair<const char *, const char *> Look[] = {
	    {"Content/Image", "BG_2"},
	    {"Content/Ret", "Ret_2"},
	    {"Content/1/Top/Slider", "Slider_Null_2"},
	    {"Content/1/Top/Slider/Image", "Slider_2"},
	    {"Content/1/Item", "TaskBG_2"},
	};
	for (auto [path, picture] : Look) Find<Image>(path)->sprite = LoadSprite::GetDayAndWeekTaskRes(picture);
}

// Tabs

/// Both task books share the first page.
NodeRef DayAndWeekTaskPanel::PageOf(int tagID) const {
	return At("Content")->Child(AsText(tagID <= Weekly ? 1 : tagID - 1));
}

void DayAndWeekTaskPanel::InitTag(int tagID) {
	if (!PageOf(tagID)) return LoadPanel::TellNotOpen();
	ClickTipsID = tagID;
	Note(TagMark(tagID));
	for (int tag = Weekly; tag <= Tags; tag++)
		if (NodeRef page = PageOf(tag)) page->Show(page == PageOf(tagID));
	if (tagID <= Weekly) node->Get<TaskBookPage>()->Init(tagID == Weekly);
	UpdateTags();
}

void DayAndWeekTaskPanel::UpdateTags() {
	const GameInfoData &game = *GameInfoData::Me;
	for (int tag = 1; tag <= Tags; tag++) {
		bool isOpen = tag == ClickTipsID;
		Find<Image>(TagPath(tag))->sprite = LoadSprite::GetCommen(isOpen ? "MonthCardTagBG_1" : "MonthCardTagBG_2");
		bool waits = PageOf(tag) && !IsNoted(TagMark(tag));
		if (tag == Daily) waits |= TaskbarModule::IsShowDayOrWeekRedPoint(*game.DayTaskMessage);
		if (tag == Weekly) waits |= TaskbarModule::IsShowDayOrWeekRedPoint(*game.WeekTaskMessage);
		At(TagPath(tag) + "/RedPoint")->Show(waits);
	}
}

void DayAndWeekTaskPanel::OnClickTagItem(NodeRef tab) {
	int tag = ToInt(tab->name);
	if (tag != ClickTipsID) InitTag(tag);
}

void DayAndWeekTaskPanel::OnClose() { LoadPanel::ClosePanel("DayAndWeekTaskPanel"); }

/*
 * Runs the tabbed screen: it opens one page at a time, marks the tabs and gives the screen its
 * festival look. Created sets up texts, buttons and listeners; FirstFrame then brings the tasks up
 * to date and opens the tab in ClickTipsID. Every change of tab goes through InitTag, which notes
 * the tab as seen, shows its page, lets that page draw itself and marks the tabs again. The names
 * noted stay in the save, so a tab counts as new only until it is first opened.
 */
#include "game/tasks/daily/DayAndWeekTaskPanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/media/LoadSprite.h"
#include "game/app/text/DescFormat.h"
#include "game/app/text/TimeFormat.h"
#include "game/save/GameInfoData.h"
#include "game/save/PlayerData.h"
#include "game/shop/cards/MonthCardManager.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/tasks/ActivitiesModule.h"
#include "game/tasks/EventHappenTimes.h"
#include "game/tasks/TaskbarModule.h"
#include "game/tasks/books/TaskBooks.h"
#include "game/tasks/daily/ExchangePage.h"
#include "game/tasks/daily/MonthCardPage.h"
#include "game/tasks/daily/TaskBookPage.h"
#include "game/tasks/pass/PassPage.h"
#include "game/world/clock/UpdateChains.h"

COMPONENT_NAME(DayAndWeekTaskPanel)

static constexpr int Tags = 5;
static constexpr int MonthCardsTitle = 2714; // a text

static std::string TagPath(int tagID) { return Format("Content/Tag/{0}", tagID); }
static std::string TagMark(int tagID) { return Format("ClickTag_{0}", tagID); }
// One list holds both kinds of names: ClickTag_ with a tab's number, and Into with a festival's,
// which is Into0 while none is on.
static std::vector<std::string> &Marks() { return PlayerData::Me->eventHappenTimes->DayTaskInitList; }

bool DayAndWeekTaskPanel::IsNoted(const std::string &mark) { return Util::ArrayContain(Marks(), mark); }
void DayAndWeekTaskPanel::Note(const std::string &mark) {
	// Each name goes in once, so that the saved list does not grow with every tap.
	if (!IsNoted(mark)) Marks().push_back(mark);
}

/// Whether a tab was never looked at, or has something to take.
static bool IsWaiting(int tagID) {
	using enum DayAndWeekTaskPanel::Tag;
	// Comes before all other questions: a tab that was not opened yet is marked even if it has
	// nothing to take.
	if (!DayAndWeekTaskPanel::IsNoted(TagMark(tagID))) return true;
	switch (tagID) {
	case Daily: return TaskbarModule::IsShowDayOrWeekRedPoint(*GameInfoData::Me->DayTaskMessage);
	case Weekly: return TaskbarModule::IsShowDayOrWeekRedPoint(*GameInfoData::Me->WeekTaskMessage);
	case Pass: return TaskbarModule::IsHaveCodexReward() || TaskbarModule::IsHaveCodexTaskFinish();
	case Exchange: return ActivitiesModule::IsShowExchangeRedPoint();
	// What is left is the month cards' tab, where a gift waits only while a card runs.
	default: return *MonthCardManager::IsBuyMonthCard && MonthCardManager::IsCanGetGift();
	}
}

void DayAndWeekTaskPanel::Created() {
	// In the order of the tabs, which count from 1: entry 0 names tab 1.
	static constexpr int Names[Tags] = {2168, 2169, 2170, 222, 2711};
	PlayerData::Me->eventHappenTimes->DayTaskIntoDay = TimeFormat::GetNowDay();
	Note("Into" + AsText(ActivitiesModule::GetHappenHolidy())); // each festival is new
	OnClick("Content/Ret", &DayAndWeekTaskPanel::OnClose);
	for (int i = 0; i < Tags; i++) {
		SetText(TagPath(i + 1) + "/Text", DescFormat::GetWorldStockDesc(Names[i]));
		OnClick(TagPath(i + 1), &DayAndWeekTaskPanel::OnClickTagItem);
	}
	// Has to be read before a page is drawn, since ShowPage writes other titles into the same
	// text. The task books get it back from here.
	ownTitle = Find<Text>("Content/Title")->text;
	node->Get<PassPage>()->changed.Add([this] { UpdateTags(); });
	PurchaseDropModule::delivered->Add(*this, [this](int, int) { InitMonthCard(); });
	// A new day can bring new tasks, gifts or a festival, so the look and the open page are both
	// done again.
	UpdateChains::dateChanged->Add(*this, [this] {
		ShowFestival();
		InitTag(ClickTipsID);
	});
}

void DayAndWeekTaskPanel::CheckTasks() {
	TaskbarModule::UpdateTaskbarState_Type70(0, 0);
	TaskbarModule::UpdateTaskbarState_Type71(0, 0, 0);
	TaskbarModule::UpdateTask();
}

void DayAndWeekTaskPanel::FirstFrame() {
	// Comes before the page is drawn, so that a task met in the meantime is shown as done at once.
	CheckTasks();
	ShowFestival();
	InitTag(ClickTipsID);
}

void DayAndWeekTaskPanel::Frame() {
	// Done each frame, because a gift or a finished task can turn up while the screen stays open.
	for (int tag = 1; tag <= Tags; tag++) At(TagPath(tag) + "/RedPoint")->Show(IsWaiting(tag));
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
	// Without a festival the pictures of the layout stay.
	if (ActivitiesModule::GetHappenHolidy() == 0) return;
	for (auto [path, picture] : Look) Find<Image>(path)->sprite = LoadSprite::GetDayAndWeekTaskRes(picture);
	node->Get<PassPage>()->Dress([](const char *name) { return LoadSprite::GetDayAndWeekTaskRes(name); });
}

// Tabs

/// Both task books share the first page.
NodeRef DayAndWeekTaskPanel::PageOf(int tagID) const {
	// Tabs 1 and 2 give page 1, and tabs 3, 4 and 5 give pages 2, 3 and 4.
	return At("Content")->Child(AsText(tagID <= Weekly ? 1 : tagID - 1));
}

void DayAndWeekTaskPanel::InitTag(int tagID) {
	// A number that is no tab changes nothing; the open tab stays open.
	if (tagID < Daily || tagID > Tags) return;
	ClickTipsID = tagID;
	Note(TagMark(tagID));
	// Compares pages, not tabs: with the daily tab open, page 1 is reached here as that of the
	// weekly one and must stay visible. Starting at Weekly is enough to touch each page once.
	for (int tag = Weekly; tag <= Tags; tag++) PageOf(tag)->Show(PageOf(tag) == PageOf(tagID));
	ShowPage();
	UpdateTags();
}

void DayAndWeekTaskPanel::ShowPage() {
	At("Content/Title")->Show(ClickTipsID != Pass);
	switch (ClickTipsID) {
	// The pass and the task books are components of the screen's own node, the other two of their
	// page's node.
	case Pass: return node->Get<PassPage>()->Init();
	case Exchange:
		SetText("Content/Title", ExchangePage::Title());
		return PageOf(Exchange)->Get<ExchangePage>()->InitExChange();
	case MonthCards:
		SetText("Content/Title", Word(MonthCardsTitle));
		return PageOf(MonthCards)->Get<MonthCardPage>()->InitMonthCard();
	default: SetText("Content/Title", ownTitle); return node->Get<TaskBookPage>()->Init(ClickTipsID == Weekly);
	}
}

void DayAndWeekTaskPanel::InitMonthCard() {
	// Under another tab nothing needs doing, as the page is drawn anew whenever its tab is opened.
	if (ClickTipsID == MonthCards) InitTag(MonthCards);
}

void DayAndWeekTaskPanel::UpdateTags() {
	for (int tag = 1; tag <= Tags; tag++) {
		bool isOpen = tag == ClickTipsID;
		Find<Image>(TagPath(tag))->sprite = LoadSprite::GetCommen(isOpen ? "MonthCardTagBG_1" : "MonthCardTagBG_2");
		At(TagPath(tag) + "/RedPoint")->Show(IsWaiting(tag));
	}
}

void DayAndWeekTaskPanel::OnClickTagItem(NodeRef tab) {
	// A tab's node is named with its number, as in Content/Tag/3.
	int tag = ToInt(tab->name);
	// A tap on the open tab does not build its page again.
	if (tag != ClickTipsID) InitTag(tag);
}

void DayAndWeekTaskPanel::OnClose() { LoadPanel::ClosePanel("DayAndWeekTaskPanel"); }

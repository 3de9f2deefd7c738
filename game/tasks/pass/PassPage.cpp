/*
 * Draws the game pass page and answers its buttons. Show is the centre: it brings the pass up to
 * date, switches between rewards and tasks, and writes every visible part anew from GamePass and
 * the book. Claiming, handing in and delivered purchases change the data elsewhere and then come
 * back to it through Refresh, which does nothing while Content/2 is hidden. The season and level
 * last drawn are remembered, so that Frame and the date handler notice when they no longer match.
 */
#include "game/tasks/pass/PassPage.h"

#include "engine/base/Report.h"
#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/app/text/DescFormat.h"
#include "game/items/DropModule.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/tasks/ActivitiesModule.h"
#include "game/tasks/books/GamePassBook.h"
#include "game/tasks/books/TaskBooks.h"
#include "game/tasks/daily/TaskBookPage.h"
#include "game/tasks/pass/views/BuyLevelsView.h"
#include "game/tasks/pass/views/LevelStrip.h"
#include "game/tasks/pass/views/TierPreview.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/ui/widgets/DeleteNoUsePanel.h"
#include "game/ui/widgets/PanelUtil.h"
#include "game/ui/widgets/Tabs.h"
#include "game/world/clock/UpdateChains.h"
#include "tables/gamepass_lv_def.h"
#include "tables/maintask_def.h"

COMPONENT_NAME(PassPage)

namespace {

// Ids of texts for Word and Toast. DaysLeft and MoreTasksLater are patterns into which Format puts
// a number.
enum {
	RewardsTab = 1078,
	TasksTab = 1156,
	Experience = 2176,
	BuyLevels = 2177,
	BuyThePass = 2182,
	ClaimAll = 2183,
	DaysLeft = 2184,
	Claimed = 2187,
	NothingToClaim = 2188,
	AllIsClaimed = 2198,
	AboutThePass = 2207,
	HowToRise = 2208,
	AboutText = 2209,
	HowToRiseText = 2210,
	HandInTasks = 2219,
	Points = 14820,
	MoreTasksLater = 15840,
	AllTasksDone = 15841,
	ActivityIsFull = 17580
};

// Relative to Content/2, like the result of HeaderOf, because both go through Part, Write or Bind.
constexpr const char *TaskList = "2/Scroll View/Viewport/Content";

std::string HeaderOf(int tier) { return Format("1/Reward/BoxType/{0}", tier); }

/// Shows a view that lies over the page, and gives its component.
template<class View> Ref<View> Raise(const NodeRef &view) {
	view->Show(true);
	return view->Get<View>();
}

} // namespace

// The buttons of HelpUI lie outside Content/2, so Created binds those with OnClick directly.
void PassPage::Bind(const std::string &path, std::function<void()> handler) {
	OnClick("Content/2/" + path, std::move(handler));
}

void PassPage::Created() {
	Bind("Tips/1", [this] { Show(Rewards); });
	Bind("Tips/2", [this] { Show(Tasks); });
	Bind("HelpBtn", [this] { InitHelpUI(); });
	Bind("1/GetReward", [this] { OnClickGetReward(); });
	Bind("1/BuyExp", [this] { OnClickBuyExp(); });
	Bind("1/BuyBox", [this] { OnClickBuyBox(GamePass::Second); });
	// The tier is captured by value because each handler outlives the loop. A header can still be
	// tapped once its tier is bought; OnClickBuyBox then does nothing.
	for (auto tier : {GamePass::Second, GamePass::Third}) Bind(HeaderOf(tier), [this, tier] { OnClickBuyBox(tier); });
	for (const char *button : {"HelpUI/Ret", "HelpUI/TrueBtn"}) OnClick(button, [this] { At("HelpUI")->Show(false); });
	// A bought tier arrives by the delivery, not when the buy button is tapped, so the locks are
	// redrawn here.
	PurchaseDropModule::delivered->Add(*this, [this](int, int) { Refresh(); });
	UpdateChains::dateChanged->Add(*this, [this] { // yesterday's tasks have brought their points
		// A new level changes the rewards or tasks on show, so all is redrawn. Otherwise the days
		// and the experience are enough, and the strip is not scrolled back to the player's level.
		if (shownLevel != GamePass::Book().Lv) return Refresh();
		ShowDaysLeft();
		ShowLevel();
	});
}

void PassPage::Dress(const std::function<const Sprite *(const char *)> &picture) {
	static constexpr std::pair<const char *, const char *> Look[] = {
	    {"Content/2/1/Reward/BoxType/1", "FreeBox_2"}, {"Content/2/1/Reward/BoxType/2", "PayBoxBox_2"},
	    {"Content/2/2/Item", "CodexTaskBG_2"},         {"Content/2/Lv", "LvIcon_2"},
	    {"Content/2/Slider", "BoxSlider_2"},           {"Content/2/Slider/Image", "BoxSliderFull_2"},
	    {"Content/2/1/Reward", "RewardBG_2"},          {"BuyBoxUI/Reward", "PreviewingBG_2"},
	    {"BuyBoxUI/Reward/1/Box", "FreeBox_2"},        {"BuyBoxUI/Reward/2/Box", "PayBoxBox_2"},
	};
	// These paths start at the root of the panel, as BuyBoxUI lies outside Content/2. Each of them
	// must exist in the layout.
	for (auto [path, name] : Look) Find<Image>(path)->sprite = picture(name);
}

void PassPage::Init() {
	Write("Tips/1/Text", Word(RewardsTab));
	Write("Tips/2/Text", Word(TasksTab));
	// From here on Refresh and Frame take effect, since both first ask whether this node is shown.
	At("Content/2")->Show(true);
	Show(Rewards);
}

void PassPage::Refresh() {
	if (At("Content/2")->Shown()) Show(ClickCodexTips);
}

/// At midnight another season may begin. What was chosen for the old one no longer holds.
void PassPage::Frame() {
	if (!At("Content/2")->Shown()) return;
	// The book is compared only while the task list is on screen; a change there draws the list
	// anew.
	if (ClickCodexTips == Tasks && watch.HasChanged(GamePass::Book().ThisTaskDic)) Refresh();
	// Show stores the season it draws, so one change of season leads past this line once and not
	// in every frame.
	if (shownSeason == ActivitiesModule::GetGamePassID()) return;
	for (const char *view : {"BuyExpUI", "BuyBoxUI"}) At(view)->Show(false);
	Refresh();
}

void PassPage::Show(View view) {
	ClickCodexTips = view;
	shownSeason = ActivitiesModule::GetGamePassID();
	// This must come before anything is drawn: it can change the season, the owned tiers and the
	// level, and all the lines below read them.
	GamePass::CatchUp(Place());
	for (View one : {Rewards, Tasks}) {
		// The number of a view is also the name of its nodes: Tasks is 2, so its content is
		// Content/2/2 and its button Content/2/Tips/2.
		Part(AsText(one))->Show(one == view);
		ShowAsTab(Part(Format("Tips/{0}", int(one))), one == view);
	}
	ShowDaysLeft();
	ShowLevel();
	view == Rewards ? InitCodexReward() : InitCodexTask();
	// Sent after every redraw, even a mere change of tab. A listener must not call Refresh on an
	// open page, as that would lead back here without end.
	changed();
}

void PassPage::ShowDaysLeft() {
	// With 3 days remaining after today this gives 4. Season 0 means that none runs, and then 0 is
	// shown.
	int season = ActivitiesModule::GetGamePassID(),
	    days = season != 0 ? ActivitiesModule::GetGamePassResidualsDay(season) + 1 : 0; // today is one of them
	for (View one : {Rewards, Tasks}) Write(AsText(one) + "/Hint", Format(Word(DaysLeft), days));
}

// Experience is measured against the row of the next level. With 30 collected and 120 needed, the
// bar is filled to 0.25 and the text ends in 30/120.
void PassPage::ShowLevel() {
	const CodexMessage &book = GamePass::Book();
	// Null at the top level, which below means a full bar and the experience of the reached level
	// written on both sides of the stroke.
	auto *next = GamePass::LevelsLeft() > 0 ? CSV::gamepass_lv_def::Find(book.Lv + 1) : nullptr;
	auto *reached = CSV::gamepass_lv_def::Find(book.Lv);
	shownLevel = book.Lv;
	Write("Lv/Text", AsText(book.Lv));
	// A next level that needs no experience also gives a full bar, which avoids a division by
	// zero.
	Part("Slider/Image")->Get<Image>()->fill.amount =
	    next && next->exp() > 0 ? float(book.Exp) / float(next->exp()) : 1;
	Write("Activetion", next ? Word(Experience) + Format("{0}/{1}", book.Exp, next->exp())
	                         : Format("{0}/{0}", reached ? reached->exp() : 0));
	Part("Tips/1/RedPoint")->Show(GamePassBook::IsHaveCodexReward());
	Part("Tips/2/RedPoint")->Show(GamePassBook::IsHaveCodexTaskFinish());
}

void PassPage::InitHelpUI() {
	At("HelpUI")->Show(true);
	SetText("HelpUI/Title", Word(AboutThePass));
	SetText("HelpUI/T1/Text", Word(AboutThePass));
	SetText("HelpUI/Desc", Word(AboutText));
	SetText("HelpUI/T2/Text", Word(HowToRise));
	SetText("HelpUI/Desc2", Word(HowToRiseText));
	SetText("HelpUI/TrueBtn/Text", Word(Words::Confirm));
}

// Rewards

void PassPage::InitCodexReward() {
	for (auto tier : {GamePass::Free, GamePass::Second, GamePass::Third}) {
		// On the tab the last tier is the second, so the header of the third is hidden there.
		Part(HeaderOf(tier))->Show(tier <= GamePass::LastTier(Place()));
		Write(HeaderOf(tier) + "/Text", GamePass::NameOf(tier, Place()));
		Part(HeaderOf(tier) + "/Lock")->Show(!GamePass::Owns(tier));
	}
	Part("1/Reward")->Get<LevelStrip>()->Init(Place());
	bool canClaim = GamePass::CanClaim(Place());
	// "All claimed" appears only to an owner of the second tier. For others the button keeps its
	// usual text even when nothing can be claimed now.
	Write("1/GetReward/Text", Word(GamePass::Owns(GamePass::Second) && !canClaim ? AllIsClaimed : ClaimAll));
	ShowAsReady(Part("1/GetReward"), canClaim);
	Part("1/GetReward/RedPoint")->Show(GamePassBook::IsHaveCodexReward());
	Write("1/BuyExp/Text", Word(GamePass::LevelsLeft() > 0 ? BuyLevels : Words::TopLevel));
	ShowAsReady(Part("1/BuyExp"), GamePass::LevelsLeft() > 0);
	Write("1/BuyBox/Text", Word(BuyThePass));
	// This button offers the second tier only; the third is bought through its own header.
	Part("1/BuyBox")->Show(!GamePass::Owns(GamePass::Second));
}

void PassPage::OnClickGetReward() {
	if (GamePass::CanClaim(Place())) {
		Toast(Claimed);
		// Claim runs once, before the first pass of the loop, and has already granted and saved
		// everything. The loop only tells what it was.
		for (const Prize &prize : GamePass::Claim(Place())) DropModule::ShowHint(prize.type, prize.id, prize.count);
	} else {
		Toast(NothingToClaim);
	}
	Refresh();
}

// Tasks

void PassPage::InitCodexTask() {
	auto tasks = GamePass::OpenTasks();
	int level = GamePass::NextLevelWithTasks();
	// Of this text and the next one exactly one is filled: the hint when there are tasks, the
	// other when there are none.
	Write("2/HintDesc", tasks.empty() ? "" : Word(GamePass::LevelsLeft() > 0 ? HandInTasks : ActivityIsFull));
	// With no open tasks and 12 as the next level that brings some, the text names level 12; with
	// 0 it says that all are done.
	Write("2/Null", !tasks.empty() ? "" : level > 0 ? Format(Word(MoreTasksLater), level) : Word(AllTasksDone));
	// Without this, each redraw would add the same tasks again below the old ones.
	DeleteNoUsePanel::DeleteChild(Part(TaskList), "");
	for (const GamePass::OpenTask &task : tasks) CloneTask(task);
}

void PassPage::CloneTask(const GamePass::OpenTask &task) {
	// The task must stand both in the book, under its id as text, and in the task table. Neither
	// result is tested before use.
	const MainTaskInfo &record = **GamePass::Book().ThisTaskDic.Find(AsText(task.id));
	const CSV::maintask_def &row = *CSV::maintask_def::Find(task.id);
	NodeRef item = PanelUtil::CloneObj(Part("2/Item"), Part(TaskList));
	item->name = AsText(task.id);
	item->Find<Text>("Name")->text = DescFormat::GetDesc(row.task_name()) + TaskBookPage::ProgressText(record);
	item->Find<Text>("Desc")->text = DescFormat::GetDesc(row.task_desc());
	item->Find<Text>("Activetion")->text = Format("{0}\n+{1}", Word(Points), task.points);
	item->At("RedPoint")->Show(record.TaskState == MainTaskInfo::Done);
	// The handler keeps its own copy of the task, because the list in InitCodexTask is gone when
	// the player taps.
	item->Get<Button>()->click.Add([this, task] { OnClickCodexTaskItem(task); });
}

void PassPage::OnClickCodexTaskItem(const GamePass::OpenTask &task) {
	if (!GamePass::HandIn(task)) return;
	// Comes before Refresh because the task belongs to the click handler of an item that Refresh
	// clears away.
	Toast(Format("{0}*{1}", Word(Points), task.points));
	Refresh();
}

// Buying

void PassPage::OnClickBuyExp() {
	if (GamePass::LevelsLeft() == 0) return Toast(Words::AtHighestLevel);
	// A price of 0 means that levels are not for sale, so the view is not opened at all.
	if (GamePass::LevelPrice() == 0) return ReportError("the levels of the game pass have no price");
	Raise<BuyLevelsView>(At("BuyExpUI"))->Init(Place());
}

void PassPage::GetCodexLv(int Num) {
	// Granted before the canvas is looked for, so that the levels arrive even when there is no
	// page to redraw.
	GamePass::GrantLevels(Num);
	Toast(Words::Bought);
	NodeRef canvas = LoadPanel::GetCanvasTrans();
	if (!canvas) return;
	// More than one panel can hold such a page. Each closes its buying view, but Refresh redraws
	// only those that are open.
	for (const Ref<PassPage> &page : canvas->All<PassPage>()) {
		page->At("BuyExpUI")->Show(false);
		page->Refresh();
	}
}

void PassPage::OnClickBuyBox(GamePass::Tier tier) {
	if (!GamePass::Owns(tier)) Raise<TierPreview>(At("BuyBoxUI"))->Init(tier, Place());
}

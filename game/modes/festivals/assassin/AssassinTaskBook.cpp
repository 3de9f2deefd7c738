#include "game/modes/festivals/assassin/AssassinTaskBook.h"

#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "engine/ui/Scroll.h"
#include "game/app/Util.h"
#include "game/app/Words.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/DropModule.h"
#include "game/items/currency/CurrencyMananger.h"
#include "game/items/currency/DiamondCount.h"
#include "game/items/rewards/ShowRewardPanel.h"
#include "game/modes/festivals/IslandAssassin.h"
#include "game/modes/festivals/assassin/IslandAssassinMainPanel.h"
#include "game/modes/festivals/assassin/ReceiveAndView.h"
#include "game/shop/TalkingDataMoudle.h"
#include "game/shop/delivery/Purchase.h"
#include "game/tasks/daily/TaskBookPage.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "tables/activity_def.h"
#include "tables/upgrade_rewards_def.h"

#include <algorithm>

COMPONENT_NAME(AssassinTaskBook)

using IslandAssassin::HolidyTaskBook;

namespace {

enum {
	Experience = 1402,
	DailyGift = 3245,
	ThisWeek = 3255,
	Rise = 3477,
	FreeRewards,
	AdvancedRewards,
	EventTasks,
	Reward,
	Refreshing,
	NoFurther = 11601
};
constexpr int ResetPrice = 100;

HolidyTaskBook &Book() { return IslandAssassin::IslandAssassin::Instance->holidyTaskBook; }
void Report(const char *what, std::string_view value) {
	TalkingDataMoudle::GameMonitorByKeyValuePair("孤岛刺客", what, value);
}

} // namespace

void AssassinTaskBook::Created() {
	SetText("Free", Word(FreeRewards));
	SetText("Advanced", Word(AdvancedRewards));
	SetText("DayPack/Text", Word(DailyGift));
	SetText("Tasks/Text", Word(EventTasks));
	SetText("Book/Title", Word(EventTasks));
	OnClick("Help", [] {
		auto *row = CSV::activity_def::Get(HolidyTaskBook::OwnActivity);
		if (row) Tell(Word(Words::Note), DescFormat::GetDesc(row->tips_1()));
	});
	OnClick("DayPack", [this] { OnClickDayPack(); });
	OnClick("Advance", [] { OnClickAdvance(); });
	OnClick("Tasks", [this] {
		At("Book")->Show(true);
		ShowTasks();
	});
	OnClick("Book/Ret", [this] { At("Book")->Show(false); });
	OnClick("Book/Reset", [this] { OnClickResetTask(); });
	Run(CountDown());
}

Task AssassinTaskBook::CountDown() {
	for (;; co_await Seconds(1))
		SetText("Book/Time", Word(Words::AfreshIn) + TimeFormat::RestOfDay(TimeFormat::GetNowSecondsTime(), ":"));
}

void AssassinTaskBook::Frame() {
	bool hasChanged = watch.HasChanged(Book().tasks);
	if (!hasChanged && isDoubled == IslandAssassin::IslandAssassin::OpenHolidyAddition) return;
	At("Tasks/RedPoint")->Show(Book().HaveTaskFinish());
	ShowTasks();
}

void AssassinTaskBook::Refresh() {
	HolidyTaskBook &book = Book();
	SetText("Level", Word(Words::Level) + " " + AsText(book.BookLv));
	bool isAtTheTop = book.BookLv >= book.MaxLv();
	SetText("Hint", Word(isAtTheTop ? NoFurther : Rise));
	SetText("Exp",
	        isAtTheTop ? Word(Words::TopLevel) : Format("{0}{1}/{2}", Word(Experience), book.BookExp, book.NeedExp()));
	Find<Image>("Bar/Image")->fill.amount =
	    isAtTheTop ? 1 : std::min(float(book.BookExp) / float(book.NeedExp()), 1.0f);
	At("DayPack/RedPoint")->Show(book.DayRewardIsCanReceive());
	At("Tasks/RedPoint")->Show(book.HaveTaskFinish());
	auto pass = Purchase::Of(HolidyTaskBook::AdvanceShopType, HolidyTaskBook::AdvanceShopID);
	At("Advance")->Show(pass && !HolidyTaskBook::IsAdvanced());
	if (pass) SetText("Advance/Text", pass->name + " " + pass->PriceText());
	ShowLevels();
	Run(ScrollToNextLevel());
	ShowTasks();
	IslandAssassinMainPanel::Me->ShowTagRedHint(); // what was due may have been taken
}

// Levels

void AssassinTaskBook::ShowLevels() {
	HolidyTaskBook &book = Book();
	Empty("Levels");
	for (auto *row : book.Levels()) {
		int lv = row->grade();
		bool isReached = lv <= book.BookLv;
		NodeRef entry = AddEntry("Levels", lv);
		Put(entry, "Level", AsText(lv));
		auto show = [&](const std::string &path, const Records<PropInfo> &rewards, bool isTaken, bool isLocked) {
			entry->At(path)->Show(!rewards.empty());
			if (!rewards.empty()) PutIcon(entry->At(path), rewards[0]->Type, rewards[0]->ID, rewards[0]->Num);
			entry->At(path + "/Done")->Show(isTaken);
			bool isDue = isReached && !isTaken && !isLocked;
			entry->At(path + "/Click")->Show(isDue);
			std::string state = Word(isTaken     ? Words::Claimed
			                         : isDue     ? Words::Claim
			                         : isReached ? Words::Locked
			                                     : Words::NotYet);
			Put(entry, path + "/State", isDue ? "<color=#FFDE00>" + state + "</color>" : state);
			entry->Find<Button>(path)->click.Set([this, lv] { OnClickLevel(lv); });
		};
		show("Free", book.FreeRewards(lv), Util::ArrayContain(book.ReceiveLvs, lv), false);
		show("Advanced", book.AdvanceRewards(lv), Util::ArrayContain(book.ReceiveAdvancedLvs, lv),
		     !HolidyTaskBook::IsAdvanced());
		entry->At("Lock")->Show(!HolidyTaskBook::IsAdvanced());
	}
	auto *great = book.GetBigReward();
	SetText("Next", great ? Format("{0} {1}", Word(Words::Level), great->grade()) : "");
	int lv = great ? great->grade() : 0;
	ShowGreat("Great", great ? book.FreeRewards(lv) : Records<PropInfo>(), lv);
	ShowGreat("GreatAdvanced", great ? book.AdvanceRewards(lv) : Records<PropInfo>(), lv);
	At("GreatAdvanced/Lock")->Show(!HolidyTaskBook::IsAdvanced());
}

void AssassinTaskBook::ShowGreat(const std::string &path, const Records<PropInfo> &rewards, int lv) {
	At(path)->Show(!rewards.empty());
	if (rewards.empty()) return;
	PutIcon(At(path), rewards[0]->Type, rewards[0]->ID, rewards[0]->Num);
	node->Find<Button>(path)->click.Set([this, lv] { OnClickLevel(lv); });
}

/// The next level stands in the middle, as far as the list goes.
Task AssassinTaskBook::ScrollToNextLevel() {
	constexpr int Seen = 5;
	co_await NextFrame(); // the list has its length then
	int next = Book().BookLv + 1, most = Book().MaxLv();
	Find<Scroll>("Levels")->SetPosition({next < Seen          ? 0
	                                     : next > most - Seen ? 1
	                                                          : (float(next) - 3.3f) / (float(most) - 5.5f),
	                                     0});
}

/// Takes the rewards of all levels that were reached; of one to come it tells them.
void AssassinTaskBook::OnClickLevel(int lv) {
	HolidyTaskBook &book = Book();
	auto window = IslandAssassinMainPanel::Me->node->Find<ReceiveAndView>("ReceiveAndView");
	auto look = [&] { window->Init(book.FreeRewards(lv), book.AdvanceRewards(lv), true); };
	if (lv > book.BookLv) return look();
	Records<PropInfo> rewards = book.ReceiveLvReward();
	if (rewards.empty()) return HolidyTaskBook::IsAdvanced() ? void() : look(); // which offers what brings the rest
	DropModule::AddDropProp(rewards, true, 1);
	HolidyTaskBook::IsAdvanced() ? window->Init_2(rewards)
	                             : window->Init(rewards, book.FindAdvanceAllLvReward(), false);
	Refresh();
}

void AssassinTaskBook::OnClickDayPack() {
	Records<PropInfo> rewards = Book().GetDayRewards();
	if (rewards.empty()) return Toast(Words::HadToday);
	if (auto panel = Open<ShowRewardPanel>()) panel->Init(Word(Words::LookWhatYouGot), rewards, 0, "", {});
	Refresh();
}

void AssassinTaskBook::OnClickAdvance() {
	auto pass = Purchase::Of(HolidyTaskBook::AdvanceShopType, HolidyTaskBook::AdvanceShopID);
	if (pass && !HolidyTaskBook::IsAdvanced() && pass->CheckFunds())
		Ask(Word(Words::Note), pass->QuestionWithDesc(), [pass] { pass->Pay(); });
}

// Tasks

void AssassinTaskBook::ShowTasks() {
	constexpr int Weekly = 2;
	isDoubled = IslandAssassin::IslandAssassin::OpenHolidyAddition;
	Empty("Book/List");
	for (auto &task : Records<MainTaskInfo>(Book().tasks)) {
		NodeRef entry = AddEntry("Book/List", task->TaskID);
		Put(entry, "Name", task->Desc() + TaskBookPage::ProgressText(*task));
		Put(entry, "Reward", Word(Reward) + Join(task->RewardDesc(Book().TaskFactor()), "  "));
		Put(entry, "Week", task->refreshTime == Weekly ? Word(ThisWeek) : "");
		entry->At("True")->Show(task->TaskState == MainTaskInfo::Done);
		entry->At("Done")->Show(task->TaskState == MainTaskInfo::HandedIn);
		Put(entry, "True/Text", Word(Words::Claim));
		entry->Find<Button>("True")->click.Set([this, task] { OnClickTask(task); });
	}
	Uncovered::Keep(Find<Text>("Book/Reset/Text"),
	                [] { return Format("{0} ({1})", Word(Refreshing), DiamondCount::Price(ResetPrice)); });
	At("Book/Reset")->Show(Book().BookLv < Book().MaxLv());
}

void AssassinTaskBook::OnClickTask(std::shared_ptr<MainTaskInfo> task) {
	if (task->TaskState != MainTaskInfo::Done) return;
	task->ReceiveReward(Book().TaskFactor());
	Report("宝典任务完成", task->Desc());
	Refresh();
}

void AssassinTaskBook::OnClickResetTask() {
	constexpr int AskForOthers = 11440;
	if (Book().BookLv >= Book().MaxLv()) return Toast(Words::TopLevel); // experience is all that tasks bring
	if (!Purchase::CheckDiamonds(ResetPrice)) return;
	auto reset = [self = Ref(this)](bool paid) {
		if (!paid) return;
		Book().ClaimDone(true);
		Book().BringOthers();
		Report("宝典任务重置", "*");
		if (self) self->Refresh();
	};
	auto isNewDay = [day = Book().TaskResetDay, today = TimeFormat::GetNowDay()] { // which brings others
		return Book().TaskResetDay != day || TimeFormat::GetNowDay() != today;
	};
	if (auto question = Open<SmallHintPanel>())
		question->Init(Word(Words::Note), Format(Word(AskForOthers), ResetPrice), [reset, isNewDay] {
			if (!isNewDay())
				CurrencyMananger::DeleteCurrency(CurrencyTypeEnum::diamond, 0, ResetPrice, reset, isNewDay);
		});
}

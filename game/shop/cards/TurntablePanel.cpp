/*
 * Shows a wheel whose sectors are the prizes of the current issue, takes draws for diamonds or
 * tickets, and plays the spin. CreatLuckyDraw builds the wheel and ShowState the texts around it,
 * both from what Card() holds. A click on a draw button passes CanDraw, then Card() makes the draw
 * and is given StartSpin, which runs Spin or just tells of the prizes. IsStart is true during a
 * spin and holds back new draws and the rebuilding after a change of day or issue. shownIssue
 * remembers for which issue the wheel was built.
 */
#include "game/shop/cards/TurntablePanel.h"

#include "engine/base/Texts.h"
#include "engine/ui/Scroll.h"
#include "game/app/Words.h"
#include "game/app/text/TimeFormat.h"
#include "game/items/DropModule.h"
#include "game/items/costs/Costs.h"
#include "game/items/currency/DiamondCount.h"
#include "game/net/requests/HttpRequest.h"
#include "game/save/FileSaveData.h"
#include "game/shop/cards/MonthCardExchangePanel.h"
#include "game/shop/cards/MonthCardGrandPrizePanel.h"
#include "game/shop/cards/MonthCardManager.h"
#include "game/shop/cards/PrizeWheel.h"
#include "game/shop/offers/selling/ItemCells.h"
#include "game/tasks/daily/DayAndWeekTaskPanel.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Toast.h"
#include "game/ui/Uncovered.h"
#include "game/ui/dialogs/LongHintPanel.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/ui/dialogs/SystemHelpHintPanel.h"
#include "game/ui/widgets/Tabs.h"
#include "game/world/clock/UpdateChains.h"
#include "tables/roulette_def.h"

COMPONENT_NAME(TurntablePanel)

namespace {

// Numbers of texts. A name without a number follows the one before it, so DaysLeft is 2718,
// Guarantee 2724, NoResetLeft 3235, ResetFor 3236 and Blank 6507; a name put in between would
// shift them.
enum {
	SpinFor = 1290,
	NthDraw = 2712,
	Help = 2717,
	DaysLeft,
	AllWon = 2720,
	TooFewPrizes = 2723,
	Guarantee,
	WaitForWheel = 3234,
	NoResetLeft,
	ResetFor,
	NeedsCard = 6506,
	Blank,
	PiecesLeft = 6512,
	NewPrizes = 10050,
	NothingToBringBack = 11081
};
constexpr int WithoutLimit = -1;

MonthCardManager &Card() { return MonthCardManager::Present(); }

/// Today is one of them. The issue of last month runs on into the first of this one.
int DaysLeftInMonth() {
	DateTime now = TimeFormat::GetDateTime();
	if (now.day == 1 && MonthCardManager::CardDay() < TimeFormat::GetNowDay()) return 1;
	// The division adds a year in December alone: month 12 gives 12 / 12 = 1 and 12 % 12 + 1 = 1,
	// January of the next year, while month 11 gives 0 and 12.
	DateTime next{now.year + now.month / 12, now.month % 12 + 1};
	return int(next.Seconds() / 86400) - TimeFormat::GetNowDay();
}

/// From whom.
bool TakesDiamonds() { return *MonthCardManager::IsBuyMonthCard || FileSaveData::Me->GProperty.Vip.IsBuyVIP; }

// The last row with a tip wins, and "0" counts as no tip. An empty result hides the IssueHint
// button in Created.
std::string IssueHint() {
	std::string hint;
	for (auto &row : CSV::roulette_def::ms_table)
		if (!row.tips().empty() && row.tips() != "0") hint = DescFormat::GetDesc(row.tips());
	return hint;
}

} // namespace

void TurntablePanel::Created() {
	wheel = Find<PrizeWheel>("Wheel");
	Card().Init();
	if (Card().StageTabID == 0) Card().StageTabID = 1; // until the service names an issue
	CreatLuckyDraw();
	ShowState();
	Uncovered::screens->Add(*this, [this] { SetButtonName(); }); // a top-up, or tickets
	UpdateChains::dateChanged->Add(*this, [this] {
		if (IsStart) return; // the wheel shows it when it stands still
		CreatLuckyDraw();
		ShowState();
	});

	OnClick("Ret", [] { LoadPanel::ClosePanel("TurntablePanel"); });
	OnClick("DiamondDraw", &TurntablePanel::OnClickDiamondDraw);
	OnClick("TicketDraw", &TurntablePanel::OnClickTicketDraw);
	OnClick("Reset", &TurntablePanel::OnClickReset);
	OnClick("GrandPrize", &TurntablePanel::InitPrizesViewUITrans);
	OnClick("PrizesView/Ret", [this] { At("PrizesView")->Show(false); });
	OnClick("Exchange", [] { Open<MonthCardExchangePanel>(); });
	OnClick("Help", [] {
		if (auto help = Open<SystemHelpHintPanel>()) help->Init(Word(Words::Note), Word(Help));
	});
	OnClick("Probability", [] {
		if (auto odds = Open<LongHintPanel>()) odds->Init(Word(Words::Note), Card().GetProbabilityDesc());
	});
	At("IssueHint")->Show(!IssueHint().empty());
	OnClick("IssueHint", [] {
		if (auto hint = Open<SmallHintPanel>())
			hint->Init_2(Word(Words::Note), IssueHint(), Word(Words::Confirm), "", nullptr);
	});
}

// What is shown

void TurntablePanel::Frame() {
	if (!IsStart) FollowIssue(); // the wheel shows it when it stands still
}

/// Another issue may have begun, as at eight on the first of a month: nobody pays for prizes that he has not seen.
bool TurntablePanel::FollowIssue() {
	// The layout is dropped here; what counts is StageTabID as it stands after the call.
	// CreatLuckyDraw keeps the same order.
	Card().GetTurntsbleLayout();
	// False means that the wheel is up to date. True tells CanDraw to drop the click, and Spin
	// that the wheel has been rebuilt already.
	if (Card().StageTabID == shownIssue) return false;
	CreatLuckyDraw();
	ShowState();
	At("PrizesView")->Show(false);
	Toast(NewPrizes);
	return true;
}

void TurntablePanel::CreatLuckyDraw() {
	SetText("Time", Format(Word(DaysLeft), DaysLeftInMonth()));
	PrizeIndex = Card().GetTurntsbleLayout();
	shownIssue = Card().StageTabID;
	std::vector<int> weights;
	int golden = -1;
	for (int prize : PrizeIndex) {
		// The size before the push is the index of this prize: an unlimited third prize gives
		// golden = 2. It stays -1 when every prize has a limit.
		if (Card().GetRewardNum(prize) == WithoutLimit) golden = int(weights.size());
		weights.push_back(Card().GetPrizeProbability(prize));
	}
	auto places = wheel->Build(weights, golden);
	for (size_t i = 0; i < places.size(); i++) {
		auto &row = *Card().Issue();
		// Places come in the order of the weights, so sector i belongs to PrizeIndex[i]. That
		// number is a position in the columns of the issue's row, not the id of an item.
		int prize = PrizeIndex[i], left = Card().GetRewardNum(prize);
		ItemCells::Fill(places[i]->At("Item"), row.ordinary_prize_type()[prize], row.ordinary_prize_id()[prize],
		                row.each_reward_contains_num()[prize]);
		// With 5 left it says how many, with -1 it says unlimited, and with 0 it shows the text
		// for a blank.
		places[i]->Find<Text>("Left")->text =
		    left > 0 ? Format(Word(PiecesLeft), left) : Word(left == WithoutLimit ? Words::Unlimited : Blank);
	}
	Find<Button>("GrandPrize")->usable = !Card().GrandPrizesIsEnd();
	At("Reset")->Show(Card().resetTurntableTimes < MonthCardManager::maxResetTurntableTimes);
	ShowAsReady(At("Reset"), !Card().NothingIsGone());
	// The price is captured as it is now, so a new one shows only once CreatLuckyDraw has run
	// again, as it does after a reset.
	Uncovered::Keep(Find<Text>("Reset/Text"), [price = Card().GetResetTurntsbleDiamonds()] {
		return Format("{0} ({1})", Word(Words::Reset), DiamondCount::Price(price));
	});
}

void TurntablePanel::ShowState() {
	int certain = Card().InsuranceGuarantTimes();
	SetText("Guarantee", certain < 1 ? "" : Format(Word(Guarantee), Card().CumulativeTimes, certain));
	SetButtonName();
	Run(InitRewardDesc());
}

// One of the two draw buttons is shown at a time. A single ticket is enough to bring up the ticket
// button, even if a draw needs more; OnClickTicketDraw then refuses.
void TurntablePanel::SetButtonName() {
	int price = Card().GetRaffleNeedDiamond(), tickets = Card().HaveRaffleNeedProp();
	At("TicketDraw")->Show(tickets > 0);
	At("DiamondDraw")->Show(tickets < 1);
	ShowAsReady(At("DiamondDraw"), TakesDiamonds());
	SetText("DiamondDraw/Text", AsText(price) + Word(Words::DiamondsUnit));
	SetText("TicketDraw/Text",
	        Format("{0} {1}{2}", Card().GetRaffleNeedPropName(), Word(Words::Times), Card().GetRaffleNeedProp()));
	SetText("Owned", tickets > 0 ? HaveAndNeed(tickets, Card().GetRaffleNeedProp()) : DiamondCount::OutOf(price));
}

Task TurntablePanel::InitRewardDesc() {
	std::string lines;
	for (int number = 1; const std::string &draw : Card().GetRewardRecordsString()) {
		if (!lines.empty()) lines += '\n';
		lines += Format(Word(NthDraw), number++) + Word(Words::Colon) + (draw.empty() ? Word(Blank) : draw);
	}
	SetText("Records/Viewport/Content/Text", lines);
	At("NoRecords")->Show(lines.empty());
	// The list goes back to its start two frames after the text has changed, not in the same
	// frame.
	co_await Frames(2);
	Find<Scroll>("Records")->SetPosition({0, 0});
}

void TurntablePanel::InitPrizesViewUITrans() {
	NodeRef pattern = At("PrizesView/Prize");
	At("PrizesView")->Show(true);
	// Places from an earlier opening go first, or the prizes would be listed twice.
	ItemCells::Clear(pattern);
	auto *row = Card().Issue();
	for (int i = 0; row && i < row->additional_prize_type().size(); i++) {
		NodeRef place = ItemCells::Add(pattern, AsText(i));
		ItemCells::Fill(place->At("Item"), row->additional_prize_type()[i], row->additional_prize_id()[i],
		                row->additional_prize_number()[i]);
		// Grand prizes are won in the order of the row. With 2 won, places 0 and 1 are marked as
		// won and place 2 as next; once they are all won, none is next.
		place->At("Won")->Show(i < Card().GrandPrizesRecords);
		place->At("Next")->Show(i == Card().GrandPrizesRecords);
	}
}

// Drawing

bool TurntablePanel::CanDraw() {
	if (IsStart) return Toast(WaitForWheel), false;
	// FollowIssue has told the player about the new prizes itself, so the click is dropped without
	// another message.
	if (FollowIssue()) return false;
	if (PrizeIndex.size() < 2) return Toast(TooFewPrizes), false;
	return true;
}

void TurntablePanel::OnClickDiamondDraw() {
	if (!CanDraw()) return;
	// If there is a reason why the state is unknown, the player hears that he is offline and not
	// that he lacks the card.
	if (!TakesDiamonds())
		return NetServices::HttpRequest::WhyUnknown().empty() ? Toast(NeedsCard)
		                                                      : NetServices::HttpRequest::TellOffline();
	if (!isAfterTicket) return Card().DiamondRaffle(StartSpin);
	// The answer may come after the panel has closed or the wheel has changed, since Frame goes on
	// following the issue. Hence the weak reference and the copy of shownIssue.
	auto draw = [self = Ref(this), issue = shownIssue] {
		if (!self) return;
		if (self->shownIssue != issue) return Toast(NewPrizes); // they came while he was asked
		// Cleared before the second call, which would otherwise ask again. That call repeats the
		// other tests, and later draws for diamonds ask nothing until a ticket has been used.
		self->isAfterTicket = false;
		self->OnClickDiamondDraw();
	};
	if (auto question = Open<SmallHintPanel>())
		question->Init(Word(Words::Note), Format(Word(SpinFor), Card().GetRaffleNeedDiamond()), draw);
}

void TurntablePanel::OnClickTicketDraw() {
	if (!CanDraw()) return;
	if (!Card().PropIsEnought()) return Toast(Words::NotEnough);
	isAfterTicket = true;
	Card().PropsRaffle(StartSpin);
}

void TurntablePanel::OnClickReset() {
	if (IsStart) return Toast(WaitForWheel);
	if (Card().resetTurntableTimes >= MonthCardManager::maxResetTurntableTimes) return Toast(NoResetLeft);
	if (Card().NothingIsGone()) return Toast(NothingToBringBack);
	// It captures nothing and looks for Me when it runs, because the panel may have been closed
	// before the reset is done.
	auto showAnew = [] {
		if (!Me) return;
		Me->CreatLuckyDraw();
		Me->ShowState();
	};
	if (auto question = Open<SmallHintPanel>())
		question->Init_2(Word(Words::Note), Format(Word(ResetFor), Card().GetResetTurntsbleDiamonds()), Word(Words::OK),
		                 Word(Words::Cancel), [showAnew] { Card().DiamondResetTurntsble(showAnew); });
}

void TurntablePanel::StartSpin(const std::vector<int> &prizes, bool grand) {
	if (DayAndWeekTaskPanel::Me) DayAndWeekTaskPanel::Me->InitMonthCard(); // it shows the tickets
	// The prizes are already given, so with the panel closed or another spin under way it is
	// enough to tell of them.
	if (Me && !Me->IsStart)
		Me->Run(Me->Spin(prizes, grand));
	else
		ShowDropHint(prizes, grand);
}

// The prizes are taken by value: the coroutine outlives the call, and a reference could dangle
// after the first wait.
Task TurntablePanel::Spin(std::vector<int> prizes, bool grand) {
	constexpr float LongestStep = 1 / 30.0f, SecondsToLook = 2;
	std::vector<int> sectors;
	// Turns prize numbers into sector numbers: with PrizeIndex {4, 7, 9}, prize 9 is sector 2. A
	// prize that is missing from the wheel or has no weight is left out, and then the sizes differ
	// and the wheel is not pushed.
	for (int prize : prizes)
		if (auto at = std::ranges::find(PrizeIndex, prize);
		    at != PrizeIndex.end() && Card().GetPrizeProbability(prize) > 0)
			sectors.push_back(int(at - PrizeIndex.begin()));
	IsStart = true;
	SetButtonName(); // the ticket is used up
	wheel->untold = [=] { ShowDropHint(prizes, grand); };
	// A new issue may have begun with this draw, and the wheel on show does not have its prizes.
	if (sectors.size() == prizes.size()) wheel->Push();
	while (!wheel->IsStill()) {
		co_await NextFrame();
		// A long frame counts as 1/30 s at most, so after a hitch of half a second the wheel turns
		// on from where it was instead of jumping.
		wheel->RunOut(sectors, std::min(float(Clock::Step()), LongestStep));
	}
	// The message is taken out of the wheel before it is called, so it cannot be told a second
	// time from there.
	std::exchange(wheel->untold, {})();
	// The records and the guarantee change only now; earlier they would give away the result.
	ShowState();
	co_await Seconds(SecondsToLook);
	IsStart = false;
	// The rebuilding brings the numbers of pieces left up to date. FollowIssue has done it already
	// when it returns true.
	if (!FollowIssue()) CreatLuckyDraw();
}

void TurntablePanel::ShowDropHint(const std::vector<int> &prizes, bool grand) {
	auto *row = Card().Issue();
	if (!row) return;
	for (int prize : prizes) {
		if (row->each_reward_contains_num()[prize] < 1)
			Toast(Blank);
		else
			DropModule::ShowHint(row->ordinary_prize_type()[prize], row->ordinary_prize_id()[prize],
			                     row->each_reward_contains_num()[prize]);
	}
	// GrandPrizesRecords already counts the prize just won, so with 3 won the new one is at index
	// 2.
	int won = Card().GrandPrizesRecords - 1;
	if (!grand || won < 0) return;
	if (auto panel = Open<MonthCardGrandPrizePanel>())
		panel->Init(row->additional_prize_type()[won], row->additional_prize_id()[won],
		            row->additional_prize_number()[won]);
	if (Card().GrandPrizesIsEnd()) Toast(AllWon);
}

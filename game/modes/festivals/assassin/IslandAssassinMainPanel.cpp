/*
 * Builds the event's screen, switches between its four pages and keeps the one on show up to date.
 * Created sets up the event's data before it fills anything, then ends in ShowPage, which marks
 * the tab, shows the page and calls Refresh. Deliveries, a new date and a new pass level lead to
 * Refresh as well. It fills just the current page, the ticket window if that is open, and the red
 * points.
 */
#include "game/modes/festivals/assassin/IslandAssassinMainPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/modes/festivals/IslandAssassin.h"
#include "game/modes/festivals/assassin/AssassinMall.h"
#include "game/modes/festivals/assassin/AssassinTaskBook.h"
#include "game/modes/festivals/assassin/AssassinTurntable.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/ui/Screen.h"
#include "game/ui/dialogs/LongHintPanel.h"
#include "game/ui/dialogs/SmallHintPanel.h"
#include "game/ui/effects/UIGray.h"
#include "game/world/clock/UpdateChains.h"
#include "tables/activity_def.h"

COMPONENT_NAME(IslandAssassinMainPanel)
SCREEN(IslandAssassinMainPanel, .taps = Screen::Guided)

namespace {

// Numbers of texts. Names without a value count on from the one before, so TicketPacks is 3476 and
// HowToGet is 3600; a name put in between would shift those after it.
enum { MoreAbout = 654, Details = 3475, TicketPacks, Event = 3483, About = 3597, WhatItIs, WhereFrom, HowToGet };
// Indexed by Page, so the order must match that enum.
constexpr const char *Pages[] = {"Tips", "Turntable", "LevelPass", "Packs"};

// The table writes "0" for a text that is not there. Callers test the result for being empty.
std::string TipOf(std::string_view tip) { return tip == "0" ? "" : DescFormat::GetDesc(tip); }

/// From when until when, if the activity does not go on all the time.
std::string PeriodOf(const CSV::activity_def &row) {
	enum { Year = 683, Month };
	auto date = [](CSV::Ints day) {
		return Format("{0}{1}{2}{3}{4}{5}", day[0], Word(Year), day[1], Word(Month), day[2], Word(Words::DayOfDate));
	};
	// The lambda above reads three parts of each date, so both must be complete; otherwise no
	// period is shown.
	bool isSet = row.start_time().size() == 3 && row.end_time().size() == 3;
	return isSet ? "\n" + date(row.start_time()) + " - " + date(row.end_time()) : "";
}

} // namespace

void IslandAssassinMainPanel::Created() {
	auto &assassin = *IslandAssassin::IslandAssassin::Instance;
	// The parts must know their rows before their tasks and stock are renewed, and both must be
	// done before ShowPage reads them.
	assassin.Init();
	assassin.UpdataActivity();
	assassin.IsLook = true;
	SetText("Title", Word(Event));
	SetText("Tips/Title", Word(Details));
	SetText("Tips/Text", Word(WhatItIs));
	SetText("Tips/HowTitle", Word(HowToGet));
	SetText("Tips/How", Word(WhereFrom));
	SetText("Turntable/Packs/Text", Word(TicketPacks));
	SetText("Tickets/Title", Word(TicketPacks));
	OnClick("Ret", [this] { LoadPanel::ClosePanel(node); });
	SetText("Turntable/Details/Text", Word(MoreAbout));
	OnClick("Turntable/Details", [this] { OnClickDetails(); });
	OnClick("Turntable/Packs", [this] { OnClickGiftPack(); });
	if (auto *wheel = CSV::activity_def::Find(Turntable)) ShowTips(*wheel);
	OnClick("Tickets/Ret", [this] { At("Tickets")->Show(false); });
	// The tabs are named by their Page number, from Tag/0 to Tag/3.
	for (int i = Tips; i <= Packs; i++) OnClick(Format("Tag/{0}", i), [this, i] { ShowPage(i); });
	PurchaseDropModule::delivered->Add(*this, [this](int, int) { Refresh(); });
	UpdateChains::dateChanged->Add(*this, [this] { Refresh(); });
	IslandAssassin::HolidyTaskBook::levelChanged->Add(*this, [this](int) { Refresh(); });
	ShowPage(Tips);
}

void IslandAssassinMainPanel::ShowTips(const CSV::activity_def &wheel) {
	SetText("Turntable/Tip", TipOf(wheel.tips_2()));
	SetText("Turntable/Rules/Text", Word(Details));
	std::string rules = TipOf(wheel.tips_3());
	At("Turntable/Rules")->Show(!rules.empty());
	// The text is copied into the handler, because the local one is gone by the time of a click.
	node->Find<Button>("Turntable/Rules")->click.Set([rules] {
		if (auto panel = Open<LongHintPanel>()) panel->Init(Word(Words::Note), rules);
	});
}

void IslandAssassinMainPanel::OnClickGiftPack() {
	// Shown first, because Refresh fills the ticket window only while it is visible.
	At("Tickets")->Show(true);
	Refresh();
}

void IslandAssassinMainPanel::OnClickDetails() {
	auto *row = CSV::activity_def::Find(Turntable);
	std::string tips = row ? TipOf(row->tips_1()) : "";
	if (auto hint = Open<SmallHintPanel>())
		hint->Init_2(Word(HowToGet), (tips.empty() ? "" : tips + "\n") + Word(WhereFrom), Word(TicketPacks),
		             Word(Words::Cancel), [self = Ref(this)] {
			             // The hint may outlast this panel, so the reference is tested before it
			             // is used.
			             if (self) self->OnClickGiftPack();
		             });
}

void IslandAssassinMainPanel::ShowPage(int next) {
	// Set before the loop and Refresh, which both go by it.
	page = next;
	for (const char *window : {"Tickets", "ReceiveAndView"}) At(window)->Show(false);
	for (int i = Tips; i <= Packs; i++) {
		// A page without a row in activity_def gets the general title here and an empty
		// description below.
		auto *row = CSV::activity_def::Find(i);
		PutTab(At("Tag")->At(AsText(i)), row ? DescFormat::GetDesc(row->name()) : Word(About), i == page);
		At(Pages[i])->Show(i == page);
	}
	auto *row = CSV::activity_def::Find(page);
	SetText("Desc", row ? DescFormat::GetDesc(row->desc()) + PeriodOf(*row) : "");
	Refresh();
}

void IslandAssassinMainPanel::Refresh() {
	if (page == Turntable) Find<AssassinTurntable>("Turntable")->InitTurntable();
	if (page == LevelPass) Find<AssassinTaskBook>("LevelPass")->Refresh();
	if (page == Packs) Find<AssassinMall>("Packs")->Init(IslandAssassin::IslandAssassin::Instance->holidyMall);
	if (At("Tickets")->Shown())
		Find<AssassinMall>("Tickets")->Init(IslandAssassin::IslandAssassin::Instance->CurrencyMall);
	ShowTagRedHint();
}

void IslandAssassinMainPanel::ShowTagRedHint() {
	// A shop that was not yet looked into counts as news, even when it has no hint of its own.
	auto hasNews = [](const IslandAssassin::HolidyMall &mall) { return !mall.IsCheckMall || mall.IsShowRedHint(); };
	auto &assassin = *IslandAssassin::IslandAssassin::Instance;
	// Once the ticket packs are sold out their red points stay off, whatever hasNews would say,
	// and the button turns grey.
	bool isSoldOut = assassin.CurrencyMall.MallIsNull(), tickets = !isSoldOut && hasNews(assassin.CurrencyMall);
	Find<UIGray>("Turntable/Packs")->GrayPara = isSoldOut ? 1 : 0;
	At("Tag/1/RedPoint")->Show(tickets);
	At("Turntable/Packs/RedPoint")->Show(tickets);
	At("Tag/2/RedPoint")->Show(assassin.holidyTaskBook.IsShowRedHint());
	At("Tag/3/RedPoint")->Show(hasNews(assassin.holidyMall));
}

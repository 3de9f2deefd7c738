#include "game/modes/festivals/assassin/IslandAssassinMainPanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/modes/festivals/IslandAssassin.h"
#include "game/modes/festivals/assassin/AssassinMall.h"
#include "game/modes/festivals/assassin/AssassinTaskBook.h"
#include "game/modes/festivals/assassin/AssassinTurntable.h"
#include "game/shop/delivery/PurchaseDropModule.h"
#include "game/ui/gestures/GuardedTap.h"
#include "tables/activity_def.h"

COMPONENT_NAME(IslandAssassinMainPanel)

namespace {

enum Texts { Details = 3475, TicketPacks, Event = 3483, About = 3597, WhatItIs, WhereFrom, HowToGet };
constexpr const char *Pages[] = {"Tips", "Turntable", "LevelPass", "Packs"};

auto &Assassin() { return *IslandAssassin::IslandAssassin::Instance; }

} // namespace

void IslandAssassinMainPanel::Created() {
	Assassin().Init();
	Assassin().UpdataActivity();
	Assassin().IsLook = true;
	SetText("Title", Word(Event));
	SetText("Tips/Title", Word(Details));
	SetText("Tips/Text", Word(WhatItIs));
	SetText("Tips/HowTitle", Word(HowToGet));
	SetText("Tips/How", Word(WhereFrom));
	SetText("Turntable/Packs/Text", Word(TicketPacks));
	SetText("Tickets/Title", Word(TicketPacks));
	OnGuardedTap(*node, "Ret", [this] { LoadPanel::ClosePanel(node); });
	OnGuardedTap(*node, "Turntable/Packs", [this] {
		At("Tickets")->Show(true);
		Refresh();
	});
	OnGuardedTap(*node, "Tickets/Ret", [this] { At("Tickets")->Show(false); });
	for (int i = Tips; i <= Packs; i++) OnGuardedTap(*node, Format("Tag/{0}", i), [this, i] { ShowPage(i); });
	PurchaseDropModule::delivered->Add(*this, [this](int, int) { Refresh(); });
	IslandAssassin::HolidyTaskBook::levelChanged->Add(*this, [this](int) { Refresh(); });
	ShowPage(Tips);
}

void IslandAssassinMainPanel::ShowPage(int next) {
	page = next;
	for (int i = Tips; i <= Packs; i++) {
		auto *row = CSV::activity_def::Find(i);
		PutTab(At("Tag")->At(AsText(i)), row ? DescFormat::GetDesc(row->name()) : Word(About), i == page);
		At(Pages[i])->Show(i == page);
	}
	auto *row = CSV::activity_def::Find(page);
	SetText("Desc", row ? DescFormat::GetDesc(row->desc()) : "");
	Refresh();
}

void IslandAssassinMainPanel::Refresh() {
	if (page == Turntable) Find<AssassinTurntable>("Turntable")->InitTurntable();
	if (page == LevelPass) Find<AssassinTaskBook>("LevelPass")->Refresh();
	if (page == Packs) Find<AssassinMall>("Packs")->Init(Assassin().holidyMall);
	if (At("Tickets")->Shown()) Find<AssassinMall>("Tickets")->Init(Assassin().CurrencyMall);
	ShowTagRedHint();
}

void IslandAssassinMainPanel::ShowTagRedHint() {
	auto hasNews = [](const IslandAssassin::HolidyMall &mall) { return !mall.IsCheckMall || mall.IsShowRedHint(); };
	bool tickets = hasNews(Assassin().CurrencyMall);
	At("Tag/1/RedPoint")->Show(tickets);
	At("Turntable/Packs/RedPoint")->Show(tickets);
	At("Tag/2/RedPoint")->Show(Assassin().holidyTaskBook.IsShowRedHint());
	At("Tag/3/RedPoint")->Show(hasNews(Assassin().holidyMall));
}

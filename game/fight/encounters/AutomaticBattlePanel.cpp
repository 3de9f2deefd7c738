#include "game/fight/encounters/AutomaticBattlePanel.h"

#include "game/app/Words.h"
#include "game/fight/encounters/OtherEventPanel.h"
#include "game/fight/encounters/rules/EventKind.h"
#include "game/ui/ListenMouseClick.h"
#include "game/ui/widgets/CountControl.h"
#include "game/units/RaceInfo.h"
#include "tables/instance_event_def.h"

COMPONENT_NAME(AutomaticBattlePanel)

namespace {
enum ChooserText : int { TitleOfFights = 152, StillAround = 153, TitleOfFelling = 155 };
}

void AutomaticBattlePanel::Created() {
	OnClick("True", &AutomaticBattlePanel::OnClickTrue);
	OnClick("Cancel", &AutomaticBattlePanel::OnClickCancel);
	OnClick("Ret", &AutomaticBattlePanel::OnClickCancel);
}

void AutomaticBattlePanel::Init(int EventID, const RaceModelInfo &info, std::shared_ptr<MonsterInfo> m,
                                AutomaticBattleDelegate callback) {
	ThisEventID = EventID;
	monster = std::move(m);
	AutomaticBattleCallback = std::move(callback);
	auto count = Find<CountControl>("ChooseNum");
	count->SetRange(1, std::max(info.Num, 1));
	count->Set(std::max(info.Num, 1));
	SetText("Num", Word(StillAround) + AsText(info.Num));

	auto *event = CSV::instance_event_def::Find(EventID);
	int kind = event ? event->event_type() : 0;
	if (kind == EventKind::Fight) SetText("Title", Word(TitleOfFights));
	if (kind >= EventKind::Fell && kind <= EventKind::PickUp)
		SetText("Title", Word(TitleOfFelling + kind - EventKind::Fell));
}

void AutomaticBattlePanel::OnClickTrue() {
	if (!ListenMouseClick::GetButtonIsCanClick()) return;
	int count = Find<CountControl>("ChooseNum")->CountInRange();
	if (AutomaticBattleCallback)
		AutomaticBattleCallback(count);
	else if (auto work = Open<OtherEventPanel>())
		work->Init(ThisEventID, monster, count);
	LoadPanel::ClosePanel("AutomaticBattlePanel");
}

void AutomaticBattlePanel::OnClickCancel() {
	if (ListenMouseClick::GetButtonIsCanClick()) LoadPanel::ClosePanel("AutomaticBattlePanel");
}

/*
 * Lets the player pick a number within a team's size and passes it on when he confirms. Init
 * stores the event, the monster and the callback, chooses the texts and sets the counter; from
 * then on Frame compares the herd with the last known count and adjusts the range. Confirming
 * gives the number to the callback if there is one, otherwise to a newly opened OtherEventPanel,
 * and closes the panel.
 */
#include "game/fight/encounters/AutomaticBattlePanel.h"

#include "engine/base/Texts.h"
#include "game/app/Words.h"
#include "game/app/media/ColorUtil.h"
#include "game/fight/encounters/Encounter.h"
#include "game/fight/encounters/OtherEventPanel.h"
#include "game/fight/encounters/rules/EventKind.h"
#include "game/fight/encounters/rules/GearWear.h"
#include "game/fight/encounters/rules/MonsterKind.h"
#include "game/items/PropModule.h"
#include "game/items/PropType.h"
#include "game/ui/Screen.h"
#include "game/ui/widgets/CountControl.h"
#include "game/units/Monster.h"
#include "game/units/MonsterInfo.h"
#include "game/units/RaceInfo.h"
#include "game/world/guide/GuidePanel.h"
#include "tables/instance_event_def.h"
#include "tables/monster_grow.h"

COMPONENT_NAME(AutomaticBattlePanel)
SCREEN(AutomaticBattlePanel, .taps = Screen::Guided)

namespace {
// Ids for Word. TitleOfFelling begins a row of titles, one for each kind of work: the kind after
// Fell has 156.
enum ChooserText : int {
	TitleOfFights = 152,
	StillAround = 153,
	TitleOfFelling = 155,
	ClearAll = 8450,
	BeesSting = 15560
};

/// A team that is gone stays away until the last of its whole herd is. Then all of them come back.
bool StaysBare(const RaceModelInfo &team, const MonsterInfo *monster) {
	// More of the race than this team holds means that others are still about. With 7 in all and 3
	// here it stays bare; with 3 in all this team is the last, and the answer is no.
	auto *growth = monster ? CSV::monster_grow::Find(monster->ID) : nullptr;
	return growth && growth->renew() > 0 && Monster::GetRaceNum(monster->ID) > team.Num;
}

/// The bees take about a fifth of his health for each hive.
bool StingsHim(const MonsterInfo *monster) {
	return monster && monster->ID == KnownMonster::Beehive && !GearWear::WearsSmock();
}

/// What is good to know before the work begins: above all what it will cost him.
std::string Advice(const RaceModelInfo &team, const MonsterInfo *monster) {
	// The sting comes first and is told even during the guide. The advice to clear all is held
	// back while a guide panel exists.
	if (StingsHim(monster))
		return InRed(Format(Word(BeesSting), PropModule::GetPropName(PropType::Equipment, GearWear::Smock)));
	return !GuidePanel::Me && StaysBare(team, monster) ? Word(ClearAll) : "";
}
}

void AutomaticBattlePanel::Created() {
	OnClick("True", &AutomaticBattlePanel::OnClickTrue);
	OnClick("Cancel", &AutomaticBattlePanel::OnClickCancel);
	OnClick("Ret", &AutomaticBattlePanel::OnClickCancel);
}

void AutomaticBattlePanel::Init(int EventID, const RaceModelInfo &info, std::shared_ptr<MonsterInfo> m,
                                AutomaticBattleDelegate callback) {
	ThisEventID = EventID;
	// The parameter is empty after the move, so everything below reads the member.
	monster = std::move(m);
	AutomaticBattleCallback = std::move(callback);
	auto *event = CSV::instance_event_def::Find(EventID);
	int kind = event ? event->event_type() : 0;
	// Relies on the kinds of work being numbered without a break from Fell to PickUp, as does the
	// title below.
	bool isWork = kind >= EventKind::Fell && kind <= EventKind::PickUp;
	if (kind == EventKind::Fight) SetText("Title", Word(TitleOfFights));
	if (isWork) SetText("Title", Word(TitleOfFelling + kind - EventKind::Fell));
	SetText("Hint", isWork ? Advice(info, monster.get()) : "");
	ShowTeam(info.Num);
	// Must follow ShowTeam, which sets the range. It proposes the whole team, but a single one
	// where each costs him health.
	Find<CountControl>("ChooseNum")->Set(StingsHim(monster.get()) ? 1 : std::max(info.Num, 1));
	// Remembers the herd's own count, not info.Num. A monster without a herd counts 0 here, and
	// Frame then leaves the number shown above alone.
	inHerd = CountInHerd();
}

void AutomaticBattlePanel::ShowTeam(int count) {
	SetText("Num", Word(StillAround) + AsText(count));
	// The range keeps at least 1, so that it stays valid when the team is empty.
	Find<CountControl>("ChooseNum")->SetRange(1, std::max(count, 1));
}

int AutomaticBattlePanel::CountInHerd() const {
	auto *team = monster ? Encounter::TeamOf(*monster) : nullptr;
	return team ? team->Num : 0;
}

/// The herd grows while the player thinks it over.
void AutomaticBattlePanel::Frame() {
	// The exchange stores the new count and yields the old one, so the texts and the range are
	// touched only in a frame where the number has changed.
	if (int count = CountInHerd(); std::exchange(inHerd, count) != count) ShowTeam(count);
}

void AutomaticBattlePanel::OnClickTrue() {
	int count = Find<CountControl>("ChooseNum")->CountInRange();
	if (AutomaticBattleCallback)
		AutomaticBattleCallback(count);
	else if (auto work = Open<OtherEventPanel>())
		work->Init(ThisEventID, monster, count);
	// Comes last, after the members have been handed on. The panel closes even if the other one
	// could not be opened.
	LoadPanel::ClosePanel("AutomaticBattlePanel");
}

// The callback hears nothing of a refusal.
void AutomaticBattlePanel::OnClickCancel() { LoadPanel::ClosePanel("AutomaticBattlePanel"); }

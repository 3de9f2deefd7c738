/*
 * Shows what the hero has met on a map and carries out his choice. Init checks the event and its
 * target and fills in the texts. OnClickTrueBtn creates the monster, hands it to SkillSetPanel for
 * a fight or to OtherEventPanel for other work, and closes this dialog. ThisEventID carries the
 * event from Init to that click.
 */
#include "game/fight/encounters/popups/MoveEventPanel_Fight.h"

#include "engine/base/Whim.h"
#include "engine/ui/Image.h"
#include "game/app/text/DescFormat.h"
#include "game/fight/encounters/OtherEventPanel.h"
#include "game/fight/encounters/SkillSetPanel.h"
#include "game/fight/encounters/rules/EventKind.h"
#include "game/fight/encounters/rules/MonsterKind.h"
#include "game/save/GameInfoData.h"
#include "game/units/Hero.h"
#include "game/units/Monster.h"
#include "game/world/GameEventData.h"
#include "tables/instance_event_def.h"

COMPONENT_NAME(MoveEventPanel_Fight)

void MoveEventPanel_Fight::Created() {
	OnClick("True", &MoveEventPanel_Fight::OnClickTrueBtn);
	for (const char *button : {"Cancel", "Ret"}) OnClick(button, &MoveEventPanel_Fight::OnClickCancelBtn);
}

void MoveEventPanel_Fight::Init(int EventID) {
	auto *event = CSV::instance_event_def::Get(EventID);
	auto kind = event ? MonsterKind::Of(event->event_target()) : std::nullopt;
	// Takes the way of a refusal, so that the hero's move state is set as well as the panel
	// closed.
	if (!kind) return OnClickCancelBtn();
	ThisEventID = EventID;
	CSV::Texts openings = event->begin_ui_disp();
	bool isAlive = event->event_type() == EventKind::Fight;
	if (!isAlive) SetText("Title", DescFormat::GetDesc(event->event_type_desc())); // a crate does not stir
	// Only a fight shows a level; for other events this stays empty, and the line break below is
	// left out too.
	std::string level = isAlive ? MonsterKind::LevelLine(Level()) : "";
	SetText("Desc", DescFormat::GetDesc(event->event_ui_desc()) + (level.empty() ? "" : "\n" + level));
	SetText("Hint", openings.empty() ? "" : DescFormat::GetDesc(openings[Whim::Range(0, openings.size())]));
	Find<Image>("Icon")->sprite = kind->Portrait();
}

/// It grows with each defeat.
int MoveEventPanel_Fight::Level() const {
	// Entries are found by the event's id written as text. An event without an entry counts as
	// level 1.
	auto *grown = GameInfoData::Me->gameEventData.Find(AsText(ThisEventID));
	return grown ? (*grown)->Lv : 1;
}

void MoveEventPanel_Fight::OnClickTrueBtn() {
	auto *event = CSV::instance_event_def::Get(ThisEventID);
	if (!event) return OnClickCancelBtn();
	auto ofLevel = [&](int level) { return Monster::CreateMonster(event->event_target(), 0, level, false, false, 1); };
	if (event->event_type() != EventKind::Fight) {
		// Work takes its target at level 1, whatever level is stored for the event.
		if (auto work = Open<OtherEventPanel>()) work->Init(ThisEventID, ofLevel(1), 1);
	} else if (auto preparation = Open<SkillSetPanel>()) {
		preparation->Init(ofLevel(Level()), ThisEventID, false, false, FightType::其他);
	}
	LoadPanel::ClosePanel(node);
}

void MoveEventPanel_Fight::OnClickCancelBtn() {
	Hero::SetMoveState();
	LoadPanel::ClosePanel(node);
}

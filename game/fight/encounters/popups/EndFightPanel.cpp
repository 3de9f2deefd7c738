/*
 * Asks before a fight or work is left, with a question chosen by the event's kind, and on consent
 * closes the screens involved.
 */
#include "game/fight/encounters/popups/EndFightPanel.h"

#include "game/app/Words.h"
#include "game/fight/encounters/FightEventPanel.h"
#include "game/fight/encounters/OtherEventPanel.h"
#include "game/fight/encounters/rules/EventKind.h"
#include "tables/instance_event_def.h"

COMPONENT_NAME(EndFightPanel)

void EndFightPanel::Created() {
	OnClick("True", &EndFightPanel::OnClickTrueBtn);
	OnClick("Cancel", [this] { LoadPanel::ClosePanel(node); });
	pause.Begin();
}

void EndFightPanel::Init(int EventID) {
	constexpr int ReallyRun = 173; // followed by the questions for the other kinds
	auto *event = CSV::instance_event_def::Find(EventID);
	// An unknown event is asked about as a fight. A kind two above Fight takes text 175; one
	// outside the range leaves Desc unchanged.
	int kind = event ? event->event_type() : EventKind::Fight;
	if (kind >= EventKind::Fight && kind <= EventKind::PickUp)
		SetText("Desc", Word(ReallyRun + kind - EventKind::Fight));
}

void EndFightPanel::OnClickTrueBtn() {
	// Both calls need their screens, so they come before the closing.
	if (FightEventPanel::Me) FightEventPanel::Me->RunawayEventMonitor();
	if (OtherEventPanel::Me) OtherEventPanel::Me->ShowDropRecord();
	for (const char *panel : {"FightEventPanel", "OtherEventPanel", "EndFightPanel"}) LoadPanel::ClosePanel(panel);
}

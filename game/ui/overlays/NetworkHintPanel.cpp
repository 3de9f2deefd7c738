/*
 * Fills in its texts, keeps itself in Me, and asks in each frame whether the network is reachable,
 * closing itself once it is.
 */
#include "game/ui/overlays/NetworkHintPanel.h"

#include "engine/net/Network.h"
#include "game/app/Words.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"

COMPONENT_NAME(NetworkHintPanel)
SCREEN(NetworkHintPanel, .world = Screen::Still)

Global<Ref<NetworkHintPanel>> NetworkHintPanel::Me;

void NetworkHintPanel::Created() {
	Me = this;
	SetText("Title", Word(Words::Note));
	SetText("Desc", Word(1377));
}

void NetworkHintPanel::Frame() {
	if (Network::Reachable()) LoadPanel::ClosePanel(node);
}

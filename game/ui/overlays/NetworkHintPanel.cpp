#include "game/ui/overlays/NetworkHintPanel.h"

#include "engine/net/Network.h"
#include "game/app/text/DescFormat.h"
#include "game/ui/GameLink.h"
#include "game/ui/LoadPanel.h"

COMPONENT_NAME(NetworkHintPanel)

void NetworkHintPanel::Created() {
	Me = this;
	SetText("Title", DescFormat::GetWorldStockDesc(689));
	SetText("Desc", DescFormat::GetWorldStockDesc(1377));
	GameLink::StopWorld(true);
}

void NetworkHintPanel::Frame() {
	if (Network::Reachable()) LoadPanel::ClosePanel(node);
}

void NetworkHintPanel::Hidden() { GameLink::StopWorld(false); }

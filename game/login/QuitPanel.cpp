#include "game/login/QuitPanel.h"

#include "engine/App.h"
#include "game/app/text/DescFormat.h"
#include "game/host/Stores.h"
#include "game/login/channels/Channels.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"

COMPONENT_NAME(QuitPanel)
SCREEN(QuitPanel, .world = Screen::Still, .under = "GameHintPanel") // it says that the tide will wait

void QuitPanel::Created() {
	SetText("Text", DescFormat::GetWorldStockDesc(732));
	SetText("True/Text", DescFormat::GetWorldStockDesc(734));
	SetText("False/Text", DescFormat::GetWorldStockDesc(733));
	OnClick("True", [] {
		if (Stores::Is({"OPPO"})) ExitThroughChannel(Stores::Name());
		App::Quit();
	});
	OnClick("False", &QuitPanel::Close);
}

/// Above whatever comes, such as a story or the tutorial: else it could not be answered.
void QuitPanel::Frame() {
	int top = node->Parent()->Count() - 1;
	if (node->Order() < top) node->SetOrder(top);
}

void QuitPanel::Close() { LoadPanel::ClosePanel(node); }

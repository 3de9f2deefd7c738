/*
 * Asks the player to agree to a purchase or cancel it, and passes the choice to the caller. `Ask`
 * fills the panel on the main thread, the buttons lead to `Decide`, and `Shown` and `Hidden` tell
 * the rest of the game that a host screen lies over it.
 */
#include "game/host/stores/PracticePaymentPanel.h"

#include "engine/base/Jobs.h"
#include "engine/base/Texts.h"
#include "engine/ui/Image.h"
#include "game/app/Words.h"
#include "game/host/Host.h"
#include "game/shop/ShopModule.h"
#include "game/shop/delivery/Purchase.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/Screen.h"

COMPONENT_NAME(PracticePaymentPanel)
SCREEN(PracticePaymentPanel, .world = Screen::Still) // as behind a store's own; a death would sweep it away unanswered

static constexpr int Price = 5037; // a text

void PracticePaymentPanel::Ask(int shopType, int shopID, int price, std::function<void(bool)> answer) {
	OnMain([=] {
		// The game waits for the player now, and he may take his time.
		LoadPanel::ClosePanel("LoadingPanel");
		auto panel = Open<PracticePaymentPanel>();
		// A filled `decided` means that another purchase still waits for its answer. The new one
		// is declined, so that it cannot replace that callback.
		if (!panel || panel->decided) return answer(false);
		panel->decided = answer;
		if (auto goods = Purchase::Of(shopType, shopID)) panel->SetText("Goods", goods->name);
		panel->SetText("Price", Format(Word(Price), price));
		if (auto *icon = ShopModule::GetShopIcon(shopType, shopID)) panel->Find<Image>("Icon")->sprite = icon;
	});
}

void PracticePaymentPanel::Created() {
	OnClick("True", [this] { Decide(true); });
	OnClick("False", [this] { Decide(false); });
}

void PracticePaymentPanel::Shown() { Host::isInFront = true; }
void PracticePaymentPanel::Hidden() { Host::isInFront = false; }

void PracticePaymentPanel::Decide(bool isAgreed) {
	// Taken out before the call, so a second press finds nothing to answer.
	if (auto answer = std::exchange(decided, {})) answer(isAgreed);
	LoadPanel::ClosePanel(node);
}

/*
 * Fills the confirm dialog with the purchase's question and contents. The callback keeps its own
 * copy of the purchase, because it pays later, when the caller's may be gone.
 */
#include "game/modes/festivals/BuyGoodPanel.h"

#include "game/app/Words.h"
#include "game/items/rewards/RewardList.h"
#include "game/shop/delivery/Purchase.h"
#include "game/ui/LoadPanel.h"
#include "game/world/clock/UpdateChains.h"

COMPONENT_NAME(BuyGoodPanel)

void BuyGoodPanel::Init(const Purchase &purchase, const Records<PropInfo> &contents) {
	Ask(Word(Words::Note), purchase.Question(), Align::MiddleCenter, Word(Words::Confirm), Word(Words::Cancel));
	Find<RewardList>("Contents")->Show(contents);
	TrueCallback = [purchase] { purchase.Pay(); };
	IsIgnoreStop = true;
	UpdateChains::dateChanged->Add(*this, [this] { LoadPanel::ClosePanel(node); }); // its festival may be over
}

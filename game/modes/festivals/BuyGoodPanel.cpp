#include "game/modes/festivals/BuyGoodPanel.h"

#include "game/app/Words.h"
#include "game/items/rewards/RewardList.h"
#include "game/shop/delivery/Purchase.h"

COMPONENT_NAME(BuyGoodPanel)

void BuyGoodPanel::Init(const Purchase &purchase, const Records<PropInfo> &contents) {
	Ask(Word(Words::Note), purchase.Question(), Align::MiddleCenter, Word(Words::Confirm), Word(Words::Cancel));
	Find<RewardList>("Contents")->Show(contents);
	TrueCallback = [purchase] { purchase.Pay(); };
	IsIgnoreStop = true;
}

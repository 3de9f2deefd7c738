/*
 * Asks once more before goods are paid for. Ask looks up the purchase and opens the view only if
 * there is one; the view keeps a copy until the player answers.
 */
#include "game/tasks/pass/views/ConfirmView.h"

#include "game/app/Words.h"
#include "game/shop/Goods.h"

COMPONENT_NAME(ConfirmView)

void ConfirmView::Ask(const NodeRef &panel, int ShopType, int ShopID) {
	auto purchase = Purchase::Of(ShopType, ShopID);
	if (!purchase) return;
	panel->At("ConfirmedUI")->Show(true);
	panel->Find<ConfirmView>("ConfirmedUI")->InitConfirmedUI(*purchase);
}

void ConfirmView::Created() {
	OnClick("True", &ConfirmView::OnClickConfirmedTrueBtn);
	OnClick("False", [this] { node->Show(false); });
}

void ConfirmView::InitConfirmedUI(const Purchase &wanted) {
	purchase = wanted;
	// Only a package is described in the question; other goods, such as a month card, are just
	// named.
	bool isPass = purchase.type == ShopType::Package;
	SetText("Text", isPass ? purchase.QuestionWithDesc() : purchase.Question());
	SetText("True/Text", Word(Words::Confirm));
	SetText("False/Text", Word(Words::Cancel));
}

void ConfirmView::OnClickConfirmedTrueBtn() {
	node->Show(false);
	// The preview beside this view closes only if Pay succeeds; otherwise it stays open for
	// another try.
	if (purchase.Pay()) node->Parent()->At("BuyBoxUI")->Show(false);
}

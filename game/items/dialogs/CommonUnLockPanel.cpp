/*
 * Shows what an unlock asks for, and pays when the player confirms. Both forms of Init end in
 * Fill, which keeps the terms, id and callback for OnClickTrue.
 */
#include "game/items/dialogs/CommonUnLockPanel.h"

#include "game/app/Words.h"
#include "game/items/costs/CostLine.h"
#include "game/ui/Toast.h"

COMPONENT_NAME(CommonUnLockPanel)

void CommonUnLockPanel::Created() {
	OnClick("Ret", &CommonUnLockPanel::OnClose);
	OnClick("TrueBtn", &CommonUnLockPanel::OnClickTrue);
}

void CommonUnLockPanel::Init(int id, int Type, float para1, float para2, float para3, std::string desc,
                             Callback callBack) {
	UnlockTerms one;
	one.Add(Type, para1, para2, para3);
	Fill(std::move(one), id, std::move(desc), std::move(callBack));
}

void CommonUnLockPanel::Fill(UnlockTerms terms, int id, std::string desc, Callback callBack) {
	this->terms = std::move(terms);
	ClickID = id;
	UnLockCallBack = std::move(callBack);
	SetText("Title", Word(Words::Unlock));
	SetText("TrueBtn/Text", Word(Words::Unlock));
	SetText("UnLockDesc", std::move(desc));
	SetText("T2", Word(311));
	Find<CostList>("Materials")->Show(this->terms.Materials());
}

void CommonUnLockPanel::OnClickTrue() {
	// Checks and takes in one step. On a refusal the panel stays open and keeps its callback for
	// another try.
	if (!terms.Pay()) {
		Toast(Words::ConditionsNotMet);
		return;
	}
	Toast(Words::Unlocked);
	OnClose();
	// Moved out of the member first, so the callback stays alive while it runs, even if it fills
	// the panel anew.
	if (auto callback = std::exchange(UnLockCallBack, {})) callback(ClickID);
}

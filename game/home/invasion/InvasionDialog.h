#pragma once

#include "game/home/invasion/rules/InvasionRecords.h"
#include "game/ui/LoadPanel.h"
#include "game/ui/dialogs/Dialog.h"

/// What all dialogs of the invasion are.
class InvasionPanel : public Panel {};

/// Base of the invasion's dialogs: "Ret" closes it.
template<class T> class InvasionDialog : public Dialog<T, InvasionPanel> {
public:
	void Created() override { this->OnClick("Ret", &T::OnClose); }
	void OnClose() { LoadPanel::ClosePanel(this->node); }
};

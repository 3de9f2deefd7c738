/*
 * A dialog whose text comes from outside, through Init after opening.
 */
#pragma once

#include "game/ui/dialogs/Dialog.h"

/// A manuscript to read.
class ManuscriptsPanel : public Dialog<ManuscriptsPanel> {
public:
	void Created() override;
	void Init(std::string desc);

private:
	void OnClose() { LoadPanel::ClosePanel(node); }
};

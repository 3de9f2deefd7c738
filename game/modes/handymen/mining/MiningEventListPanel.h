#pragma once

#include "game/ui/dialogs/Dialog.h"

/// What the suit has come upon and is not dealt with yet, by depth, and one of it in detail.
class MiningEventListPanel : public Dialog<MiningEventListPanel> {
public:
	/// Shows what has changed. What was dealt with stays in the list until it is opened anew.
	void InitEventState();

	void Created() override;
	void Frame() override;

private:
	void InitEventList();
	void InitEventClickState();
	void InitRight();
	static bool IsRefused(int kind);
	std::string Hint(int kind) const;
	void OnClickTrueBtn();
	void OnClickGathering();

	int ClickEventID = 0;
};

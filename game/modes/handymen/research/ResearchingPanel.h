#pragma once

#include "game/ui/dialogs/Dialog.h"

/// What is being researched, and how long it still takes. Whoever closes it after that has collected it.
class ResearchingPanel : public Dialog<ResearchingPanel> {
public:
	void Created() override;
	void Frame() override;

private:
	void Show();
	void OnClose();
	double TimeLeft() const;

	double needed = 0; ///< seconds
	bool isFinished = false;
};

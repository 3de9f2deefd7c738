#pragma once

#include "engine/ui/Panel.h"

/// Keeps fingers away while the game waits for an answer, and says so when it takes long. Opened and closed by name; it
/// gives up by itself in the end.
class LoadingPanel_2 : public Panel {
public:
	void Created() override;
	void Frame() override;

private:
	void MoveDots();
	NodeRef loadTrans;
	Ref<Text> HintText;
	std::string HintDesc;
	double StartTime = 0, LastUpdateTime = 0; ///< real seconds
	float timer = 0;                          ///< seconds of game time
	bool IsFail = false;
};

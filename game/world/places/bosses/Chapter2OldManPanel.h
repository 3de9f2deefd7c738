#pragma once

#include "game/world/places/PlacePanel.h"

/// The old man, who wants to talk before he fights.
class Chapter2OldManPanel : public PlaceDialog<Chapter2OldManPanel> {
public:
	void Created() override;

private:
	void Init();
	void OnClickTrueBtn();
};

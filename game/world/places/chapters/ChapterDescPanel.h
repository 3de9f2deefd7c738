#pragma once

#include "game/world/places/PlacePanel.h"

/// What is known of a chapter that cannot be opened yet.
class ChapterDescPanel : public PlaceDialog<ChapterDescPanel> {
public:
	void Init(int chapterID);

	void Created() override { ClosesOn({"Button", "Ret"}); }
};

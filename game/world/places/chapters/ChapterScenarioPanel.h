#pragma once

#include "game/world/places/PlacePanel.h"

/// Tells how one chapter ends and the next begins. Its last button opens that chapter.
class ChapterScenarioPanel : public PlaceDialog<ChapterScenarioPanel> {
public:
	/// The chapter that is being opened.
	void Init(int chapterID);

	void Created() override;

private:
	void InitStartDesc();
	void OnClickBtn();

	int OpenChapterID = 0;
	bool IsShowAllDesc = false;
};
